/*
 * Forwards a browser's requests to the server on the given port, whatever host they name. Plain
 * requests come straight to `pass`; for HTTPS the browser first asks for a tunnel, whose socket
 * goes to a second server that handles the encryption and calls the same `pass`.
 */
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { createServer, request, type RequestListener } from 'node:http';
import { createServer as createSecureServer } from 'node:https';
import type { AddressInfo } from 'node:net';

/**
 * Stands between a browser and the server as in a real shop: under the shop's own name, with and without HTTPS, and on
 * the usual ports alone.
 */
export async function startProxy(port: number): Promise<{ server: string; stop: () => void }> {
  const pass: RequestListener = (incoming, outgoing) => {
    // Plain proxy requests carry a full address, those out of a tunnel only a path, which needs
    // some base to be parsed.
    const url = new URL(incoming.url!, 'https://any');
    // `port` is empty when the address uses the usual port of its scheme.
    if (url.port) return void outgoing.writeHead(502).end();
    const headers = { ...incoming.headers, 'x-forwarded-for': '203.0.113.7' };
    const options = { port, path: url.pathname + url.search, method: incoming.method, headers };
    const onward = request(options, (answer) => answer.pipe(outgoing.writeHead(answer.statusCode!, answer.headers)));
    onward.on('error', () => outgoing.destroy());
    outgoing.on('close', () => onward.destroy());
    incoming.pipe(onward);
  };
  const secure = createSecureServer({ pfx: readFileSync('test/certificado-a1.pfx'), passphrase: 'cantina' }, pass);
  const plain = createServer(pass).on('connect', ({ url }, socket) => {
    if (!url?.endsWith(':443')) return socket.end('HTTP/1.1 502 Bad Gateway\r\n\r\n');
    socket.write('HTTP/1.1 200 OK\r\n\r\n');
    // The secure server never listens itself; it lives on the sockets handed over here.
    return secure.emit('connection', socket);
  });
  // Port 0 lets the system pick a free one, known only after "listening".
  await once(plain.listen(0, '127.0.0.1'), 'listening');
  const stop = () => {
    plain.close();
    plain.closeAllConnections();
  };
  return { server: `http://127.0.0.1:${(plain.address() as AddressInfo).port}`, stop };
}
