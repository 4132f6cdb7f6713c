/*
 * Shows the tickets that the simulated printer has put out, with one button that takes its paper
 * away or puts it back. The page holds no state of its own: paper and tickets come from
 * ProgramaDeImpressao, and both routes sit behind the access check.
 */
import { html } from 'hono/html';
import type { Authenticator } from '../../auth/identity';
import type { Business } from '../../business/business';
import { createApi, type Api } from '../../business/frame/api';
import { simplePage } from '../../web/simple-page';
import type { ProgramaDeImpressao } from './impressora';

/** What came out of the simulated printer, for whoever may see the outbox, and its paper to take away. */
export function impressoraPage(programa: ProgramaDeImpressao, business: Business, authenticate: Authenticator): Api {
  const page = createApi(authenticate);
  page.use(async (c, next) => {
    if (c.req.query('chave') !== business.outbox.key) business.equipe.exigirGerenciaGeral(c);
    await next();
  });

  page.get('/', (c) =>
    c.html(
      simplePage(
        'Impressora',
        html`<form method="post">
            <p>${programa.semPapel ? 'Está sem papel: nada é impresso.' : 'Está pronta para imprimir.'}</p>
            <button>${programa.semPapel ? 'Colocar papel' : 'Tirar o papel'}</button>
          </form>
          ${programa.tickets.map(
            ({ hora, impressora, texto }) =>
              html`<p>${new Date(hora).toLocaleString('pt-BR')} - ${impressora}</p>
                <pre>${texto}</pre>`,
          )}`,
      ),
    ),
  );

  page.post('/', (c) => {
    // The form sends no wanted state, so a post flips whatever holds at that moment, and sending
    // it twice undoes the change.
    programa.semPapel = !programa.semPapel;
    // Keeps the key in the address, so that a visitor who came in with it can still open the page.
    return c.redirect(`?chave=${c.req.query('chave') ?? ''}`);
  });
  return page;
}
