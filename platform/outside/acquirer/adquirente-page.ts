/*
 * Serves a page on which a tester decides how the test acquirer behaves, and two addresses that
 * are open to customers. The order of registration matters: the script and the PIX image come
 * before the check of the key, and everything registered after it is guarded. The page is drawn
 * from what `adquirente` has stored. Its forms post back to the same address, where the handler
 * acts on the fields that came and redirects to a freshly drawn page.
 */
import { html } from 'hono/html';
import { renderSVG } from 'uqr';
import { dinheiro } from '../../../app/core/dinheiro';
import type { Authenticator } from '../../auth/identity';
import type { Business } from '../../business/business';
import { createApi, type Api } from '../../business/frame/api';
import { attempt } from '../../business/frame/timetable';
import { Cobrancas } from '../../business/payment/cobrancas';
import { simplePage } from '../../web/simple-page';
import { escolha, SALVAR_ESCOLHA } from '../escolha';
import { Conduta, CREDENCIAIS, Desfecho, type Adquirente, type CartaoGuardado, type Cobranca } from './adquirente';
import { SDK } from './sdk';

/**
 * The `Record` type demands a text for each `Desfecho`, so a new outcome does not compile until it
 * has one here.
 */
const DESFECHOS: Record<Desfecho, string> = {
  aceito: 'Aceitar',
  recusado: 'Recusar',
  falha: 'Falhar sem cobrar',
  semResposta: 'Cobrar, mas perder a resposta',
  demorado: 'Cobrar só depois de um minuto',
};

const CONDUTAS: Record<Conduta, string> = {
  avisa: 'Avisa quando um PIX é pago',
  calada: 'Não avisa de nada',
  foraDoAr: 'Está fora do ar',
};

/** Where a tester plays the acquirer: whoever may see the outbox decides what becomes of payments. */
export function adquirentePage(business: Business, authenticate: Authenticator): Api {
  const { adquirente, documents, equipe, outbox } = business;
  const cobrancas = new Cobrancas(business);
  const page = createApi(authenticate);

  page.get('/sdk.js', (c) => c.body(SDK, 200, { 'Content-Type': 'text/javascript; charset=utf-8' }));

  // Whoever has the order has this address, and the code can only be used to pay.
  page.get('/pix/:arquivo', (c) => {
    const id = c.req.param('arquivo').replace(/\.svg$/, '');
    const cobranca = adquirente.buscarCobranca(id);
    // The image is reached step by step: charge, payment with that charge, order of the payment,
    // and the code in its `pixOnline`. If one of them is missing, `chave` stays undefined and the
    // answer is 404.
    const [pagamento] = cobranca
      ? documents.find(`locais/${cobranca.local}/pagamentos`, { where: { cobranca: id } })
      : [];
    const pedido = pagamento && documents.get(`locais/${cobranca!.local}/pedidos/${pagamento['pedido'] as string}`);
    const { chave } = (pedido?.['pixOnline'] ?? {}) as { chave?: string };
    if (!chave) return c.notFound();
    return c.body(renderSVG(chave, { ecc: 'M', border: 2 }), 200, { 'Content-Type': 'image/svg+xml' });
  });

  // Either proof is enough: with the key of the outbox nobody has to be signed in, and without it
  // the general management is required.
  page.use(async (c, next) => {
    if (c.req.query('chave') !== outbox.key) equipe.exigirGerenciaGeral(c);
    await next();
  });

  page.get('/', (c) =>
    c.html(
      simplePage(
        'Adquirente de teste',
        [
          decisao(adquirente),
          tabelaDeCobrancas(adquirente.cobrancas()),
          tabelaDeCartoes(adquirente.cartoes()),
          tabelaDeCredenciais(),
        ],
        { wide: true, script: SALVAR_ESCOLHA },
      ),
    ),
  );

  page.post('/', async (c) => {
    const { proximo = '', conduta = '', pix, avisar, esquecer } = await c.req.parseBody<Record<string, string>>();
    if (proximo in DESFECHOS) adquirente.proximo = proximo as Desfecho;
    if (conduta in CONDUTAS) adquirente.conduta = conduta as Conduta;
    // `pagarPix` answers only if the charge was still pending, so confirming the same PIX twice
    // gives no second notice. Under `calada` it becomes paid without any notice, until somebody
    // asks.
    const pago = pix && adquirente.pagarPix(pix);
    if (pago && adquirente.conduta === Conduta.avisa) cobrancas.avisar(pago.local, pago.id);
    // Gives notice by hand, also under `calada`. `buscarCobranca` finds the charge even under
    // `foraDoAr`, when `consultar` would throw.
    const avisada = avisar && adquirente.buscarCobranca(avisar);
    // Whoever hears of it asks, and may get no answer.
    if (avisada) attempt(() => cobrancas.avisar(avisada.local, avisada.id));
    if (esquecer) adquirente.esquecerCartao(esquecer);
    // The key goes along in the address; without it, the next request would need a signed-in
    // manager.
    return c.redirect(`?chave=${c.req.query('chave') ?? ''}`);
  });

  return page;
}

/**
 * The hint about 0002 has to agree with `CARTAO_RECUSADO`, by which the acquirer marks such a card
 * when it is stored.
 */
function decisao({ conduta, proximo }: Pick<Adquirente, 'conduta' | 'proximo'>) {
  return html`<p>
      Aqui nada é cobrado de verdade. Use qualquer número de cartão; os que terminam em 0002 são sempre recusados.
    </p>
    ${escolha('proximo', 'Próximo pagamento com cartão', DESFECHOS, proximo)}
    ${escolha('conduta', 'A adquirente', CONDUTAS, conduta)}`;
}

/**
 * Only a pending PIX gets a button to confirm it; a delayed card charge becomes paid when it is
 * asked for after a minute. The amount given back shows only while the charge is `paga`: of 50
 * reais with 30 to stay, it says 20. Once all has gone back, `estornada` says enough.
 */
function tabelaDeCobrancas(cobrancas: Cobranca[]) {
  if (!cobrancas.length) return html`<p>Ainda não houve nenhuma cobrança.</p>`;
  return html`<table>
    <tr>
      <th>Hora</th>
      <th>Meio</th>
      <th>Valor</th>
      <th>Descrição</th>
      <th>Situação</th>
      <th></th>
    </tr>
    ${cobrancas.map(
      ({ id, hora, cartao, valor, descricao, situacao, devolvido }) =>
        html`<tr>
          <td>${new Date(hora).toLocaleString('pt-BR')}</td>
          <td>${cartao ? 'Cartão' : 'PIX'}</td>
          <td>${dinheiro(valor)}</td>
          <td>${descricao}</td>
          <td>
            ${situacao === 'pendente' && !cartao ? botao('pix', id, 'Confirmar PIX') : situacao}
            ${situacao === 'paga' && devolvido ? `(${dinheiro(devolvido)} estornados)` : ''}
          </td>
          <td>${botao('avisar', id, 'Avisar')}</td>
        </tr>`,
    )}
  </table>`;
}

/**
 * Losing a card deletes it from the acquirer. A new charge to it is then refused, unless the next
 * payment is set to fail anyway.
 */
function tabelaDeCartoes(cartoes: CartaoGuardado[]) {
  if (!cartoes.length) return '';
  return html`<h2>Cartões guardados</h2>
    <table>
      ${cartoes.map(
        ({ id, bandeira, mascara }) =>
          html`<tr>
            <td>${bandeira} ${mascara}</td>
            <td>${botao('esquecer', id, 'Perder o cartão')}</td>
          </tr>`,
      )}
    </table>`;
}

/**
 * These are the very pairs that `conhece` compares with, so what is copied from here into the app
 * is accepted.
 */
function tabelaDeCredenciais() {
  return html`<h2>Credenciais</h2>
    <p>Para cadastrar uma adquirente no app. Outras são recusadas.</p>
    <table>
      ${Object.entries(CREDENCIAIS).map(
        ([nome, { clientId, clientSecret }]) =>
          html`<tr>
            <td>${nome}</td>
            <td>${clientId}</td>
            <td>${clientSecret}</td>
          </tr>`,
      )}
    </table>`;
}

/**
 * A form without an action posts to the address of the page, key included. Only the pressed button
 * is sent, so its name says what to do and its value to which charge or card, as in `pix` with the
 * id of a charge.
 */
function botao(nome: string, valor: string, texto: string) {
  return html`<form method="post" style="margin: 0">
    <button name="${nome}" value="${valor}">${texto}</button>
  </form>`;
}
