import { createServer } from 'node:http';
import type { Platform } from '../../platform';

/** Where the app looks for the print program of the computer on which it runs. */
const PORT = 3444;

/** Lets the app start the simulated print program again, as it does with a real one. */
export function ouvirReinicio({ equipe, impressora, tokens }: Platform): void {
  const server = createServer((request, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', 'Authorization');
    response.setHeader('Access-Control-Allow-Private-Network', 'true');
    if (request.method === 'OPTIONS') return void response.writeHead(204).end();
    if (request.method !== 'POST' || request.url !== '/restart') return void response.writeHead(404).end();
    const caller = tokens.authenticate(request.headers.authorization ?? '');
    if (!caller || !equipe.trabalha(caller.uid)) return void response.writeHead(401).end();
    // Whoever is off does not answer at all.
    return impressora.reiniciar() ? void response.end() : void request.socket.destroy();
  });
  // A real print program, or that of another server, may run on this computer already.
  server.on('error', () => console.log(`Port ${PORT} is taken, so the simulated print program cannot be restarted.`));
  server.listen(PORT, '127.0.0.1').unref();
}
