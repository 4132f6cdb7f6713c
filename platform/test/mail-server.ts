import { once } from 'node:events';
import { text } from 'node:stream/consumers';
import { SMTPServer } from 'smtp-server';
import type { MailServer } from '../outside/mail';

interface TestMailServer {
  mail: MailServer;
  letters: string[];
  /** It asks for a later try, and counts them. */
  busy?: { tries: number };
  stop(): void;
}

/** A mail server that keeps what it gets. */
export async function startMailServer(): Promise<TestMailServer> {
  const letters: string[] = [];
  const smtp = new SMTPServer({
    hideSTARTTLS: true,
    allowInsecureAuth: true,
    onAuth: ({ username, password }, _session, answer) =>
      answer(password === 'segredo' ? null : new Error('Wrong password'), { user: username }),
    onData: (stream, { envelope }, answer) => {
      const to = envelope.rcptTo.map(({ address }) => address).join();
      text(stream).then((letter) => {
        if (!server.busy) return answer(letters.push(`${to}\n${letter}`) ? null : undefined);
        server.busy.tries++;
        return answer(Object.assign(new Error('Try again later'), { responseCode: 451 }));
      }, answer);
    },
  });
  smtp.listen(0, '127.0.0.1');
  await once(smtp.server, 'listening');
  const { port } = smtp.server.address() as { port: number };
  const mail = { server: `smtp://lu:segredo@127.0.0.1:${port}`, from: 'Pastelaria da Lu <lu@loja.com>' };
  const server: TestMailServer = { mail, letters, stop: () => smtp.close() };
  return server;
}
