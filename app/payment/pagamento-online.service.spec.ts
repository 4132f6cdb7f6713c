/*
 * Exercises keeping, charging, finding and removing cards against one test shop that takes credit
 * and PIX through Pagar.me. A customer is signed in before the tests, while those about people
 * without an account open visits of their own and build a service on each. The tests run in order
 * and leave their changes in the shop's documents, so a setting made in one still holds in the
 * next. The services share the list of acquirers made for the signed-in customer.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom } from 'rxjs';
import { CREDENCIAIS } from '../../platform/outside/acquirer/adquirente';
import { Shop } from '../../test/shop';
import { Http, mensagemDaRecusa } from '../core/data/http';
import type { Pedido } from '../orders/record/pedido';
import { AdquirenteService } from './adquirente.service';
import { cartaoDoPedido, type CartaoNovo } from './cartao';
import { CartaoService } from './cartao.service';
import { MercadoPagoService } from './mercado-pago.service';
import { PagamentoOnlineService } from './pagamento-online.service';

let shop: Shop;
let uid: string;
let pagamentoOnlineService: PagamentoOnlineService;
let cartaoService: CartaoService;
let adquirentes: AdquirenteService;

before(async () => {
  shop = await Shop.open();
  const { documents } = shop.platform;
  // Debit gets no acquirer here, which the last test relies on.
  documents.update('locais/cantina', { adquirentesAtivas: { credito: 'pagarme', pix: 'pagarme' } });
  const pagarMe = { id: 'pagarme', nome: 'Pagar.me', ...CREDENCIAIS['Pagar.me'] };
  documents.set('locais/cantina/adquirentes/pagarme', pagarMe);
  const { nuvem, localService, authService } = await shop.enter({ nome: 'Rui Alves', tipo: 'Cliente' });
  await authService.usuarioPronto();
  uid = authService.uid!;
  adquirentes = new AdquirenteService(localService);
  // The service reads the current acquirer without waiting for it, so the tests may start only
  // once one has arrived.
  const credito = await firstValueFrom(adquirentes.adquirenteCredito$.pipe(filter(Boolean)));
  // The secret was stored with the acquirer above, but must not reach a customer.
  assert.equal(credito.clientSecret, undefined);
  pagamentoOnlineService = servicoDe({ nuvem, localService, authService });
  cartaoService = new CartaoService(localService, authService, pagamentoOnlineService);
});
after(() => shop.close());

function servicoDe({ nuvem, localService, authService }: ReturnType<Shop['visit']>): PagamentoOnlineService {
  const sdk = new MercadoPagoService(adquirentes, localService);
  return new PagamentoOnlineService(new Http(), nuvem, localService, authService, adquirentes, sdk);
}

/**
 * The security code and the last four digits come back in the assertions below.
 */
const novo: CartaoNovo = {
  numero: '4111111111111234',
  cvv: '987',
  tipo: 'CREDITO',
  adquirenteId: 'pagarme',
  nome: 'RUI ALVES',
  mascara: '**** 1234',
  dataVencimento: '12/2030',
  enderecoCobranca: {},
};

it('keeps a card, pays with it once although the first answer was lost, and removes it', async () => {
  // Comes first, because the lookup and the removal send the customer's id at the acquirer and
  // give null without one.
  assert.equal(await pagamentoOnlineService.salvarUsuario({ metodoPagamento: 'credito' }), true);
  const { resultado } = await pagamentoOnlineService.salvarCartao({ cartao: novo });
  const cartao = resultado!.cartao!;
  // The code was stored under `data.id` of the answer, so this also proves that it is the same id
  // as that of the card in `resultado`.
  assert.equal(pagamentoOnlineService.buscarCVV(cartao.id), '987');
  const busca = { cartaoId: cartao.id, tipoCartao: cartao.tipo };
  assert.equal((await pagamentoOnlineService.buscarCartao(busca))?.resultado?.cartao?.id, cartao.id);

  const produto = { id: 'pizza', nome: 'Pizza', preco: 25, on: true };
  const pedido = {
    id: 'p',
    status: 'Em cadastro',
    tipo: 'Levar',
    cliente: { uid },
    produtos: [{ id: 'l', produto, qnt: 1, valor: 25, opcoes: [], ps: [] }],
    valor_total: 25,
    cartaoPagamento: cartaoDoPedido(cartao),
  };
  const { adquirente, documents } = shop.platform;
  // A charge sends only the id of the order, so the product, an open till and the order itself
  // must be stored before paying.
  documents.set('locais/cantina/produtos/pizza', produto);
  documents.set('locais/cantina/horarios_caixa/t', { status: 'Aberto', inicio: new Date() });
  documents.set('locais/cantina/pedidos/p', pedido);
  adquirente.proximo = 'semResposta';
  const pagar = () => pagamentoOnlineService.pagar({ pedido: pedido as unknown as Pedido });
  // A lost answer must carry no message of refusal, or it would look like a declined card.
  await assert.rejects(pagar(), (erro) => mensagemDaRecusa(erro) === undefined);
  // The second call is told that the order is paid, yet the acquirer has still taken one charge,
  // not two.
  assert.equal((await pagar()).pago, true);
  assert.equal(adquirente.cobrancas().length, 1);

  // Null would mean that nobody was asked, so the empty list below would prove nothing about the
  // removal.
  assert.notEqual(await cartaoService.excluir(cartao.id, 'credito'), null);
  assert.deepEqual(await firstValueFrom(cartaoService.listarTodos()), []);
});

it('knows each card of somebody without an account once, also when he has typed it in again', async () => {
  shop.platform.documents.update('locais/cantina', { 'config.login': ['anônimo'] });
  const visita = shop.visit();
  const { authService, localService } = visita;
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  await authService.loginAnonimo();
  // Cards are added only to anonymous data that already exist, so an empty record is stored first.
  authService.salvarAnonimoLocalStorage({});
  const servico = servicoDe(visita);
  for (const numero of ['4111111111111234', '5555555555554321', '4111111111111234']) {
    await servico.salvarCartao({ cartao: { ...novo, numero } });
  }
  // Saving a card again drops the earlier entry and appends the new one: 1234, then 1234 and 4321,
  // then 4321 and 1234. The masks come from the answers, as `novo` has the same one for all three.
  const { cartoes } = authService.getDadosAnonimo()!;
  assert.deepEqual(
    cartoes?.map(({ mascara }) => mascara),
    ['**** 4321', '**** 1234'],
  );
});

it('finds the card of somebody without an account also when he comes back as another one', async () => {
  const visita = shop.visit();
  const { authService, localService } = visita;
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const servico = servicoDe(visita);
  // Goes the whole way from login to lookup, so that the second run depends on nothing that the
  // first identity had registered.
  const achar = async () => {
    await authService.loginAnonimo(true);
    await servico.salvarUsuario({ metodoPagamento: 'credito' });
    const { resultado } = await servico.salvarCartao({ cartao: novo });
    const { id, tipo } = resultado!.cartao!;
    return (await servico.buscarCartao({ cartaoId: id, tipoCartao: tipo }))?.resultado?.cartao?.id === id;
  };
  assert.equal(await achar(), true);
  await authService.sair();
  assert.equal(await achar(), true);
});

it('offers no acquirer that refuses the business', async () => {
  // Waits for the first value that has, or lacks, an acquirer. Values of the other sort are
  // skipped, as the change may arrive late.
  const ativo = (sim: boolean) =>
    firstValueFrom(adquirentes.adquirenteCredito$.pipe(filter((adquirente) => Boolean(adquirente) === sim)));
  // Without an acquirer at the start, the null below could not be put down to the wrong secret.
  await ativo(true);
  const { documents } = shop.platform;
  documents.update('locais/cantina/adquirentes/pagarme', { clientSecret: 'errado' });
  assert.equal(await ativo(false), null);
  // Puts the working credentials back, since the shop is shared.
  documents.update('locais/cantina/adquirentes/pagarme', CREDENCIAIS['Pagar.me']);
});

// No acquirer takes debit, so there is no customer id to send and the card id is never looked up.
it('says so when nobody could be asked to remove a card', async () => {
  assert.equal(await cartaoService.excluir('qualquer', 'debito'), null);
});
