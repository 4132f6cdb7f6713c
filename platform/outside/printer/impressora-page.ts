/*
 * Shows the tickets that the simulated print program has kept, and lets a tester change the state
 * of that program or add a printer. Both forms post to the same path, where the fields that arrive
 * decide what happens. The page holds nothing itself: state and tickets are read from the program
 * at each request, and a new printer becomes a document that the program finds on its next run.
 */
import { html } from 'hono/html';
import type { Local } from '../../../app/core/business-document/local';
import type { Authenticator } from '../../auth/identity';
import type { Business } from '../../business/business';
import { createApi, Refusal, type Api } from '../../business/frame/api';
import { simplePage } from '../../web/simple-page';
import { criarImpressora, EstadoDoPrograma, type ProgramaDeImpressao } from './impressora';
import type { Linha } from './ticket';

/** Height in pixels of what is as large as a price. */
const LETRA = 13;

/** What came out of the simulated printers, for whoever may see the outbox, and what can go wrong with them. */
export function impressoraPage(programa: ProgramaDeImpressao, business: Business, authenticate: Authenticator): Api {
  const { documents } = business;
  const page = createApi(authenticate);
  // The key of the outbox opens the page without asking for a role; whoever comes without it has
  // to pass the check for general management. Hono runs handlers in the order of registration, so
  // this has to stay above both routes.
  page.use(async (c, next) => {
    if (c.req.query('chave') !== business.outbox.key) business.equipe.exigirGerenciaGeral(c);
    await next();
  });

  // Neither form names an action, so the browser posts to the address it is on, with its query.
  // That is how `chave` reaches the check again when a form is sent.
  page.get('/', (c) =>
    c.html(
      simplePage('Impressora', [
        html`<form method="post">
            <label>
              O programa de impressão
              <select name="estado">
                ${Object.entries(EstadoDoPrograma).map(
                  ([estado, texto]) =>
                    html`<option value="${estado}" ${estado === programa.estado ? 'selected' : ''}>${texto}</option>`,
                )}
              </select>
            </label>
            <button>Mudar</button>
          </form>
          <details>
            <summary>Ligar mais uma impressora</summary>
            <form method="post">
              <label>
                Empresa
                <select name="local">
                  ${documents.find<Local>('locais').map(({ id, nome }) => html`<option value="${id}">${nome}</option>`)}
                </select>
              </label>
              <label>Nome <input name="impressora" placeholder="Bar" required /></label>
              <button>Ligar</button>
            </form>
          </details>`,
        programa.tickets.map(
          ({ hora, impressora, fonte, linhas }) =>
            html`<p>${new Date(hora).toLocaleString('pt-BR')} - ${impressora}</p>
              ${papel(linhas, fonte)}`,
        ),
      ]),
    ),
  );

  page.post('/', async (c) => {
    const { estado, local, impressora } = await c.req.parseBody<Record<string, string>>();
    // The form for the state sends `estado`, the one for a new printer does not. Should both
    // arrive, the state wins and no printer is made.
    if (estado) {
      if (!(estado in EstadoDoPrograma)) throw new Refusal(400, 'Estado desconhecido.');
      programa.estado = estado as EstadoDoPrograma;
    } else {
      // Without `local` this looks for `locais/undefined`, so a missing shop is refused like an
      // unknown one, and `local!` below holds.
      if (!impressora || !documents.get(`locais/${local}`)) throw new Refusal(400, 'Falta o nome da impressora.');
      criarImpressora(local!, impressora, business);
    }
    // An address that begins with `?` stays on this path. The browser follows with a GET, so
    // loading the page again does not add the printer twice.
    return c.redirect(`?chave=${c.req.query('chave') ?? ''}`);
  });
  return page;
}

/** As wide as the paper of a receipt printer. */
function papel(linhas: Linha[], fonte: number) {
  // The sizes multiply: with `fonte` 1, a line of `tamanho` 1.4 gets 13 * 1 * 1.4 = 18.2 pixels.
  return html`<article
    style="width: 80mm; max-width: 100%; padding: 5mm 4mm; background: #fff; color: #000; box-shadow: 0 1px 6px #0004"
  >
    ${linhas.map(({ texto, valor, tamanho, negrito, separa }) => {
      const letra = `font-size: ${LETRA * fonte * tamanho}px; font-weight: ${negrito ? 800 : 500}`;
      const acima = separa ? '; border-top: 1px dashed #000; margin-top: 8px; padding-top: 6px' : '';
      return html`<div
        style="display: flex; gap: 8px; justify-content: space-between; line-height: 1.2; overflow-wrap: anywhere; ${letra}${acima}"
      >
        <span>${texto}</span><span style="white-space: nowrap">${valor ?? ''}</span>
      </div>`;
    })}
  </article>`;
}
