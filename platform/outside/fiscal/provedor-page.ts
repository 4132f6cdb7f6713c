/*
 * Serves two audiences from one router: whoever holds a receipt's id gets its PDF, and a tester
 * gets a page that lists receipts and sets the outcome of the next one. The order of registration
 * separates them, because the access check comes after the PDF route and covers the routes below
 * it. The chosen outcome is kept by provedorFiscal, whose emitir uses it once and then returns to
 * authorizing.
 */
import { html } from 'hono/html';
import { dinheiro } from '../../../app/core/dinheiro';
import type { Authenticator } from '../../auth/identity';
import type { Business } from '../../business/business';
import { createApi, type Api } from '../../business/frame/api';
import { simplePage } from '../../web/simple-page';
import { escolha, SALVAR_ESCOLHA } from '../escolha';
import { Desfecho, type NotaNoProvedor } from './provedor';

/**
 * The Record type makes a new outcome without a label fail to compile. The 10 seconds in the text
 * repeat DEMORA_MS in provedor.ts, so change both together.
 */
const DESFECHOS: Record<Desfecho, string> = {
  autorizada: 'Autorizar',
  recusada: 'Recusar',
  demorada: 'Autorizar depois de 10 segundos',
  contingencia: 'Emitir em contingência',
  semResposta: 'Autorizar, mas perder a resposta',
  perdida: 'Perder a nota no caminho',
};

/** Where a tester plays the fiscal provider, and where everybody finds the printable receipt that he has a link to. */
export function provedorPage(business: Business, authenticate: Authenticator): Api {
  const { equipe, outbox, provedorFiscal } = business;
  const page = createApi(authenticate);

  page.get('/danfe/:arquivo', async (c) => {
    const nota = provedorFiscal.buscarPorId(c.req.param('arquivo').replace(/\.pdf$/, ''));
    // A refused receipt is stored with an empty chave, so it gets the same 404 as an unknown id.
    if (!nota?.chave) return c.notFound();
    const { danfe } = await import('./danfe');
    return c.body(await danfe(nota).arrayBuffer(), 200, { 'Content-Type': 'application/pdf' });
  });

  page.use(async (c, next) => {
    // The result of this call is ignored and next() follows, so it can stop a request only by
    // throwing.
    if (c.req.query('chave') !== outbox.key) equipe.exigirGerenciaGeral(c);
    await next();
  });

  page.get('/', (c) =>
    c.html(
      simplePage(
        'Provedor fiscal de teste',
        [
          html`<p>Aqui nada chega à Sefaz.</p>`,
          escolha('proximo', 'Próxima nota fiscal', DESFECHOS, provedorFiscal.proximo),
          tabelaDeNotas(provedorFiscal.notas()),
        ],
        { wide: true, script: SALVAR_ESCOLHA },
      ),
    ),
  );

  page.post('/', async (c) => {
    const { proximo = '' } = await c.req.parseBody<{ proximo?: string }>();
    if (proximo in DESFECHOS) provedorFiscal.proximo = proximo as Desfecho;
    // Carries the key along, since without it the page that follows would fall back to the
    // management check.
    return c.redirect(`?chave=${c.req.query('chave') ?? ''}`);
  });

  return page;
}

function tabelaDeNotas(notas: NotaNoProvedor[]) {
  if (!notas.length) return html`<p>Ainda não houve nenhuma nota fiscal.</p>`;
  // A reason takes the place of the status when there is one. The contingency note disappears once
  // efetivar has set efetiva, and a receipt without a chave gets no link.
  return html`<table>
    <tr>
      <th>Hora</th>
      <th>Referência</th>
      <th>Valor</th>
      <th>Situação</th>
      <th></th>
    </tr>
    ${notas.map(
      ({ hora, referencia, declaracao, situacao, motivo, efetiva, chave, danfe }) =>
        html`<tr>
          <td>${new Date(hora).toLocaleString('pt-BR')}</td>
          <td>${declaracao.modelo} ${referencia}</td>
          <td>${dinheiro(declaracao.total)}</td>
          <td>${motivo || situacao}${efetiva ? '' : ', em contingência'}</td>
          <td>${chave && html`<a href="${danfe}">Danfe</a>`}</td>
        </tr>`,
    )}
  </table>`;
}
