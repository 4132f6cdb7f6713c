import { once } from 'node:events';
import { text } from 'node:stream/consumers';
import { SMTPServer } from 'smtp-server';
import type { MailServer } from '../outside/mail';

/** A mail server that keeps what it gets. */
export async function startMailServer(): Promise<{ mail: MailServer; letters: string[]; stop: () => void }> {
  const letters: string[] = [];
  const server = new SMTPServer({
    hideSTARTTLS: true,
    allowInsecureAuth: true,
    onAuth: ({ username, password }, _session, answer) =>
      answer(password === 'segredo' ? null : new Error('Wrong password'), { user: username }),
    onData: (stream, { envelope }, answer) => {
      const to = envelope.rcptTo.map(({ address }) => address).join();
      text(stream).then((letter) => answer(letters.push(`${to}\n${letter}`) ? null : undefined), answer);
    },
  });
  server.listen(0, '127.0.0.1');
  await once(server.server, 'listening');
  const { port } = server.server.address() as { port: number };
  const mail = { server: `smtp://lu:segredo@127.0.0.1:${port}`, from: 'Pastelaria da Lu <lu@loja.com>' };
  return { mail, letters, stop: () => server.close() };
}
