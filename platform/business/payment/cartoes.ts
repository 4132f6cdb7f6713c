/*
 * Serves the routes by which customers register as payers, keep, read and delete cards, and ask
 * for brands and ways to pay. A card lives in two places under one id: the acquirer takes the
 * number and answers with id and mask, and a document below the unit and the customer's uid has
 * the rest. Adding, replacing and deleting therefore touch both, and reading a card needs both.
 */
import { ADQUIRENTE_DO_CARTAO, mesmoCartao, type Cartao, type CartaoNovo } from '../../../app/payment/cartao';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { limitRequests, readBody, Refusal } from '../frame/api';
import type { Data } from '../frame/plain-values';
import { ACEITAS, bandeiraDo } from './bandeira';
import { Pagadores } from './pagadores';

/** Within a quarter of an hour. */
const CARTOES_POR_PESSOA = 20;
const CARTOES_POR_APARELHO = 100;
/**
 * Longer texts are cut, not refused.
 */
const MAIOR_TEXTO = 500;
/**
 * Digits alone: a number typed with spaces does not pass.
 */
const NUMERO = /^\d{14,16}$/;

/** The cards that customers keep with the acquirers. Number and security code pass through here and stay nowhere. */
export function cartoes(business: Business): void {
  const { api, adquirente, attempts, documents } = business;
  const pagadores = new Pagadores(business);

  api.post('/pagamento-online/usuario', async (c) => {
    const { localId, metodoPagamento } = await readBody(c, { localId: 'id', metodoPagamento: 'text' });
    const uid = pagadores.exigirPessoa(c);
    const ativo = pagadores.adquirente(localId, metodoPagamento);
    // Without an active acquirer for this kind of payment the answer is an empty object, not an
    // error.
    return c.json(ativo ? { id: pagadores.registrar(localId, uid, ativo.nome) } : {});
  });

  api.get('/pagamento-online/cartao', (c) => {
    // A device may name the payer wrongly: it has had other accounts, or has been in other units.
    const { localId = '', cartaoId = '' } = c.req.query();
    const uid = pagadores.exigirPessoa(c);
    // A card that the acquirer has lost is not shown, even if its document is still there. The
    // path has the caller's own uid, so the id of somebody else's card finds nothing.
    const cartao = adquirente.buscarCartao(cartaoId) && documents.get<Cartao>(caminhoDoCartao(localId, uid, cartaoId));
    return c.json({ resultado: { cartao } });
  });

  api.post('/pagamento-online/cartao', async (c) => {
    const { localId, cartao } = await readBody(c, { localId: 'id', cartao: 'record' });
    const uid = pagadores.exigirPessoa(c);
    // The cast checks nothing at run time, hence the tests below. Taking `numero` out here keeps
    // it out of `dados`, and so out of the document and the answer.
    const { numero, ...dados } = cartao as unknown as CartaoNovo;
    const ativo = pagadores.adquirente(localId, ADQUIRENTE_DO_CARTAO[dados.tipo]);
    // The app must name the acquirer that is active now, because the card is registered under that
    // one.
    if (!ativo || ativo.id !== dados.adquirenteId) throw new Refusal(400, 'O pagamento pelo app não está disponível');
    if (typeof numero !== 'string' || !NUMERO.test(numero)) throw new Refusal(400, 'Número do cartão inválido');
    // Counted after the checks, so malformed requests use up no attempts, and before the acquirer
    // is given anything.
    limitRequests(attempts, {
      [`cartao ${uid}`]: CARTOES_POR_PESSOA,
      [`cartao ${addressOf(c)}`]: CARTOES_POR_APARELHO,
    });
    const pagador = pagadores.registrar(localId, uid, ativo.nome);
    // A number that starts with 4 gives "visa", kept as "Visa". An unknown brand becomes an empty
    // text.
    const bandeira = (bandeiraDo(numero) ?? '').replace(/^./, (letra) => letra.toUpperCase());
    // The acquirer comes first, since its id names the document.
    const { id, mascara } = adquirente.guardarCartao(pagador, numero, bandeira);
    const guardado = { ...oQueSeGuarda(dados), id, mascara, bandeira };
    trocar(localId, uid, guardado);
    return c.json({ data: { id }, resultado: { cartao: guardado } });
  });

  api.delete('/pagamento-online/cartao/:localId/:pagador/:cartaoId/:tipo', (c) => {
    const { localId, cartaoId } = c.req.param();
    const uid = pagadores.exigirPessoa(c);
    // The document under the caller's uid shows that the card is his before the acquirer forgets
    // it. Payer and kind in the path are not used, and deleting a card twice gets the same answer.
    if (documents.get(caminhoDoCartao(localId, uid, cartaoId))) {
      documents.remove(caminhoDoCartao(localId, uid, cartaoId));
      adquirente.esquecerCartao(cartaoId);
    }
    return c.json({ msg: 'Cartão excluído.' });
  });

  api.post('/pagamento-online/bandeira-cartao', async (c) => {
    const { numeroCartao } = await readBody(c, { numeroCartao: 'text' });
    return c.json({ bandeira: bandeiraDo(numeroCartao) });
  });

  api.get('/pagamento-online/buscar-bandeiras/:localId/:tipo', (c) => {
    const { localId, tipo } = c.req.param();
    // The list is the same for each kind of payment that has an active acquirer.
    return c.json({ bandeiras: pagadores.adquirente(localId, tipo) ? ACEITAS : [] });
  });

  api.get('/pagamento-online/metodos-disponiveis/:localId', (c) => {
    const metodos = ['credito', 'debito', 'pix'].filter((tipo) => pagadores.adquirente(c.req.param('localId'), tipo));
    return c.json({ metodos });
  });

  /** A card that is registered once more takes the place of the old one, and so do the cards that the acquirer lost. */
  function trocar(local: string, uid: string, novo: Cartao): void {
    const antigos = documents
      .find<Cartao>(cartoesDe(local, uid))
      .filter((antigo) => mesmoCartao(antigo, novo) || !adquirente.buscarCartao(antigo.id));
    // The old documents go and the new one comes in one step. The acquirer forgets the old cards
    // only afterwards, so if this step throws, they still work.
    documents.together(() => {
      for (const { id } of antigos) documents.remove(caminhoDoCartao(local, uid, id));
      documents.set(caminhoDoCartao(local, uid, novo.id), { ...novo });
    });
    for (const { id } of antigos) adquirente.esquecerCartao(id);
  }
}

function cartoesDe(local: string, uid: string): string {
  return `locais/${local}/usuarios/${uid}/cartoes`;
}

export function caminhoDoCartao(local: string, uid: string, cartao: string): string {
  return `${cartoesDe(local, uid)}/${cartao}`;
}

/** Only what the app reads again, whatever else was sent. */
function oQueSeGuarda(dados: Omit<CartaoNovo, 'numero'>): Omit<Cartao, 'id' | 'mascara'> {
  // `tipo` and `adquirenteId` pass unchanged, as the route has already found the active acquirer
  // by the one and compared the other with it.
  const { tipo, adquirenteId, nome, dataVencimento, token, nomeCompleto, doc, email, contato } = dados;
  // A text of 600 characters keeps its first 500, and what is no text becomes null, or an empty
  // text for name and expiry.
  const texto = (valor: unknown) => (typeof valor === 'string' ? valor.slice(0, MAIOR_TEXTO) : null);
  return {
    tipo,
    adquirenteId,
    nome: texto(nome) ?? '',
    dataVencimento: texto(dataVencimento) ?? '',
    token: texto(token),
    nomeCompleto: texto(nomeCompleto),
    doc: texto(doc),
    email: texto(email),
    contato: texto(contato),
  } satisfies Omit<Cartao, 'id' | 'mascara'> & Data;
}
