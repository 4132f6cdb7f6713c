import { ambiente } from '../../core/ambiente';

declare const self: ServiceWorkerGlobalScope;

const PERGUNTA = 'https://www.google.com/images/cleardot.gif';

// When the database client loses its server, it asks this address whether there is any internet, and only logs the
// answer. A shop that runs on a machine of its own tells nobody outside about its visitors.
if (!ambiente.production) {
  self.addEventListener('fetch', (evento) => {
    if (evento.request.url.startsWith(PERGUNTA)) evento.respondWith(Response.error());
  });
}
