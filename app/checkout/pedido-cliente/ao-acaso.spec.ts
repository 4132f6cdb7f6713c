/*
 * Plays random checkouts and checks that the total built up in the client code is the one the
 * server accepts. For each seed a Sorteio draws the settings of a shop and then the customer's
 * steps. The shop is written into the documents of one shared TestPlatform, and the checkout
 * services under test read from these through small hand-made providers. After the steps the order
 * is placed at lower totals, which must not be answered with 'ok', and then at the total shown,
 * which must be. Games run one after another, since they share the server and the TestBed.
 */
import '@angular/compiler';
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BrowserTestingModule, platformBrowserTesting } from '@angular/platform-browser/testing';
import { of } from 'rxjs';
import { Sorteio } from '../../../platform/demo/month/sorteio';
import { LIMITS } from '../../../platform/limits';
import { lineOf, openKitchen } from '../../../platform/test/orders';
import { TestPlatform } from '../../../platform/test/test-platform';
import { AuthService } from '../../accounts/auth.service';
import type { Usuario } from '../../accounts/usuario';
import { WppService } from '../../accounts/wpp.service';
import type { Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { decimal } from '../../core/dinheiro';
import { AcaoService } from '../../core/messages/acao.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { TimeService } from '../../core/time/time.service';
import type { Cupom } from '../../customers/cupom';
import { DescontoService } from '../../customers/desconto.service';
import { LocalizacaoService } from '../../delivery/localizacao.service';
import { taxaDoBairro } from '../../delivery/taxa-do-bairro';
import { taxaPeloBairro } from '../../delivery/taxa-do-pedido';
import type { TaxaEntrega } from '../../delivery/taxa-entrega';
import { TaxaService } from '../../delivery/taxa.service';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import { PedidoService } from '../../orders/pedido.service';
import { novoPedido, type Pedido } from '../../orders/record/pedido';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { CupomDoPedido } from './cupom-do-pedido';
import { EnderecoDigitado } from './endereco-digitado';
import { EtapasDoCheckout } from './etapas-do-checkout';
import { FidelidadeDoPedido } from './fidelidade-do-pedido';
import { GravacaoDoPedido } from './gravacao-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';
import { TaxaDoPedido } from './taxa-do-pedido';

/**
 * Among these are some that go wrong as soon as a single safeguard is missing. Another game is played with SEMENTE=17, and
 * many with JOGOS=1000 from that one on.
 */
const { JOGOS = 30, SEMENTE = 360 } = process.env;
/**
 * Number of random steps in a game, played after the order has been opened as a pick-up and before
 * its total is tested.
 */
const PASSOS = 6;
/** From this total on, in some businesses. */
const ENTREGA_GRATIS = 70;

/**
 * Assigned by the before hook, so the helpers below can only be called from inside a test.
 */
let server: TestPlatform;
before(async () => {
  // Angular accepts one test environment per process, so it is set up here once, while
  // abrirCheckout only resets the module. Node has no document, hence the empty object for
  // DOCUMENT.
  TestBed.initTestEnvironment(BrowserTestingModule, platformBrowserTesting([{ provide: DOCUMENT, useValue: {} }]));
  // Rui orders without end.
  Object.assign(LIMITS.waitingOrders, { ofOneAccount: Infinity, ofOneMachine: Infinity, ofAll: Infinity });
  server = await TestPlatform.start();
});
after(() => server.stop());

/** A business with one dish, two neighbourhoods, a coupon and points. */
function abrirLoja(local: string, sorteio: Sorteio): void {
  // The order of the draws is part of a game. A draw that is added, removed or moved here shifts
  // what the same seed gives to everything after it, including the steps in jogar.
  const { clock, documents } = server.platform;
  const fidelidade = {
    on: true,
    tipo: 'cashback',
    valPto: sorteio.um(['1,00', '10,00']),
    descPt: sorteio.um(['0,35', '1,00']),
    minPto: 5,
    limDes: sorteio.um([5, 20]),
    valMin: sorteio.um(['0,00', '20,00', '30,00']),
    aceitaTaxaEntrega: sorteio.acontece(0.5),
    onCupom: sorteio.acontece(0.7),
  };
  // Either no limit or 70. One dish at 35.35 stays below that and two make 70.70, so the amounts
  // fall close to the limit on both sides.
  documents.set(`locais/${local}`, { id: local, fidelidade, taxaGratisPorValor: sorteio.um([null, ENTREGA_GRATIS]) });
  openKitchen(server, local);
  // This price has to agree with the 35.35 that jogar multiplies by the quantity. If only one of
  // them changes, the order line and the server's product no longer match.
  documents.update(`locais/${local}/produtos/prato`, { preco: '35,35' });
  documents.set(`locais/${local}/taxas_entrega/centro`, { id: 'centro', bairro: 'Centro', valor: '5,00' });
  documents.set(`locais/${local}/taxas_entrega/batel`, { id: 'batel', bairro: 'Batel', valor: '12,50' });
  // The drawn tipo also decides how the coupon can reach the order: abrirCheckout lists an
  // 'Automático' one by itself, while a 'Cupom' has to be found by its code.
  documents.set(`locais/${local}/cupons_desconto/vale`, {
    id: 'vale',
    on: true,
    tipo: sorteio.um(['Cupom', 'Automático']),
    tipoValor: sorteio.um(['Porcentagem', 'Reais']),
    valorDesconto: sorteio.um([10, 33, 50]),
    valorMinimo: sorteio.um([null, 30]),
    incluiValorEntrega: sorteio.acontece(0.5),
  });
  // A score of 4 lies just below the minPto of 5 set above; 15 and 60 lie over it.
  documents.set(`locais/${local}/usuarios/rui`, { uid: 'rui', tipo: 'Cliente', score: sorteio.um([4, 15, 60]) });
  // It has been like this for a while.
  clock.set(new Date(clock.now().getTime() + 2 * 60 * 60_000));
}

/** The checkout on Rui's phone, as far as it knows what an order costs. */
function abrirCheckout(id: string) {
  // Reads the shop's documents at each call, so abrirLoja must have run for this id; the non-null
  // assertions rest on that.
  const { clock, documents } = server.platform;
  const local = documents.get<Local>(`locais/${id}`)! as Local;
  const usuario = documents.get<Usuario>(`locais/${id}/usuarios/rui`)! as Usuario;
  const cupom = documents.get<Cupom>(`locais/${id}/cupons_desconto/vale`)!;
  const taxas = documents.find<TaxaEntrega>(`locais/${id}/taxas_entrega`) as TaxaEntrega[];
  // These objects have just the members listed, and the casts hide it. A checkout service that
  // begins to read another member gets undefined at run time, without a compile error.
  const localService = { local, local$: of(local) } as unknown as LocalService;
  const conta = { usuario, usuario$: of(usuario), uid: 'rui', isAnonimo: () => false, isCliente: () => true };
  const authService = conta as unknown as AuthService;
  const automatico = cupom.tipo === 'Automático' ? cupom : null;
  // Whatever reaches AcaoService or ErrorHandlerService becomes an assertion failure with the
  // error's text, instead of being reported and passed over.
  const falhar = (erro: unknown) => assert.fail(String(erro));
  // Resetting drops the previous injector, so every call yields new service instances with no
  // state from the checkout before. Services held from an earlier call are stale afterwards.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      [CupomDoPedido, EtapasDoCheckout, FidelidadeDoPedido, PedidoEmMontagem, TaxaDoPedido],
      { provide: LocalService, useValue: localService },
      { provide: AuthService, useValue: authService },
      { provide: FidelidadeService, useValue: new FidelidadeService(localService, authService) },
      { provide: TimeService, useValue: { getDate: () => Promise.resolve(clock.now()) } },
      { provide: LoadingService, useValue: { durante: (fazer: () => Promise<void>) => fazer() } },
      { provide: MsgService, useValue: { exibirToast: () => {}, perguntar: () => Promise.resolve(true) } },
      { provide: AcaoService, useValue: { contarFalha: falhar } },
      { provide: ErrorHandlerService, useValue: { registrarErro: falhar } },
      { provide: GravacaoDoPedido, useValue: { salvarRascunho: () => {} } },
      [EnderecoDigitado, LocalizacaoService, PedidoService, WppService].map((provide) => ({
        provide,
        useValue: {},
      })),
      {
        provide: DescontoService,
        useValue: {
          listarAutomaticos: () => of(automatico ? [automatico] : []),
          // True for a coupon of tipo 'Cupom' only, the opposite case of listarAutomaticos, which
          // then yields an empty list.
          existeCodigo: () => Promise.resolve(!automatico),
          buscarAutomatico: () => of(automatico),
          buscarPorId: () => of(cupom),
          buscarUmaVezPorId: () => Promise.resolve(cupom),
          buscarPeloDigitado: () => Promise.resolve(cupom),
        },
      },
      {
        provide: TaxaService,
        useValue: {
          calcularTaxaPorBairro: (pedido: Pedido) => {
            // The neighbourhood fee comes from the app's own functions, applied to the fees stored
            // for this shop. The result is written into the order object passed in, so the caller
            // sees it there and not in the resolved value.
            Object.assign(pedido, taxaPeloBairro(pedido, taxaDoBairro(taxas, pedido.endereco_entrega, null), local));
            return Promise.resolve();
          },
        },
      },
    ],
  });
  return {
    montagem: TestBed.inject(PedidoEmMontagem),
    fidelidade: TestBed.inject(FidelidadeDoPedido),
    cupom: TestBed.inject(CupomDoPedido),
    taxa: TestBed.inject(TaxaDoPedido),
  };
}

async function jogar(semente: number): Promise<void> {
  // Neighbouring games get seeds 7919 apart, and each has its own shop id, so their documents do
  // not mix on the shared server.
  const sorteio = new Sorteio(semente * 7919);
  const local = `l${semente}`;
  abrirLoja(local, sorteio);
  const qnt = sorteio.inteiro(1, 3);
  // In floating point 3 * 35.35 need not be exactly 106.05, so the product goes through decimal
  // before it becomes the line's value.
  const prato = lineOf(qnt, { valor: decimal(qnt * 35.35) });
  const produtos = [prato as unknown as ProdutoPedido];
  let checkout = abrirCheckout(local);
  // Collects each step with its resulting amounts. It is the message of every assertion, so a
  // failing game can be followed step by step.
  const historia = [`game ${semente}: ${qnt}`];

  async function abrir(pedido: Pedido): Promise<void> {
    // Replaces the variable that the steps read when they run, so after a reopening they all work
    // on the new services.
    checkout = abrirCheckout(local);
    const { cupom, fidelidade, montagem, taxa } = checkout;
    fidelidade.iniciar();
    montagem.trocar({ ...pedido, cliente: { uid: 'rui' }, produtos }, pedido.cupomId ? pedido.cupom! : 0);
    fidelidade.inserirDescontoFidelidade();
    await taxa.buscarTaxaEntrega();
    await cupom.buscarCupons();
    fidelidade.atualizarFidelidade();
  }

  // Steps are drawn by position, so reordering them changes the game behind each seed. The
  // property names become the function names written to the history.
  const passos = {
    entregar: async () => {
      const endereco = { logradouro: 'Rua das Flores', bairro: sorteio.um(['Centro', 'Batel']) };
      checkout.montagem.mudar({ tipo: 'Entregar', endereco_entrega: endereco as Pedido['endereco_entrega'] });
      await checkout.taxa.buscarTaxaEntrega();
    },
    retirar: () => {
      checkout.montagem.mudar({ tipo: 'Levar' });
      checkout.cupom.atualizarDescontos();
    },
    pontos: () => {
      const { podeAtivarFidelidade, utilizarFidelidade } = checkout.fidelidade;
      // Switches the points on if they are off and off if they are on, but only while the checkout
      // allows their use.
      if (podeAtivarFidelidade()) checkout.fidelidade.configurarDescontoFidelidade(!utilizarFidelidade());
    },
    cupom: async () => {
      const { cupomId, desc } = checkout.montagem.pedido();
      checkout.cupom.codigoInformado.set('vale');
      // Takes off a coupon that is there. Otherwise one is entered only while desc is zero, so
      // with a points discount this step does nothing.
      if (cupomId) await checkout.cupom.removerCupomManualmente();
      else if (!desc) await checkout.cupom.inserirCupom();
    },
    // The order is read before abrir replaces the checkout, so the new one starts from what the
    // old one held.
    reabrir: () => abrir(checkout.montagem.pedido()),
  };

  await abrir(novoPedido());
  passos.retirar();
  for (let i = 0; i < PASSOS; i++) {
    const passo = sorteio.um(Object.values(passos));
    await passo();
    // Runs pending effects, so that the amounts read next already reflect the step.
    TestBed.tick();
    const { valor_total, desc, cupom, valor_entrega } = checkout.montagem.pedido();
    historia.push(`${passo.name}: ${valor_total} (points ${desc}, coupon ${cupom}, fee ${valor_entrega})`);
  }
  // As whoever presses the button does.
  await checkout.taxa.buscarTaxaEntrega();
  await checkout.cupom.configurarCupom();
  TestBed.tick();
  // A snapshot taken after the last tick; every attempt below is a copy of it with a few fields
  // replaced.
  const pedido = { ...checkout.montagem.pedido(), cliente_solicitou: true, forma_pagamento: 'Dinheiro' };
  const { valor_total, valor_entrega } = pedido;

  // Stores the order as a draft and then turns it into a new one. The answer to that second write
  // is the one the assertions judge.
  async function pedir(id: string, outros: Partial<Pedido>): Promise<string> {
    const caminho = `locais/${local}/pedidos/${id}`;
    await server.set('rui', caminho, { ...pedido, ...outros, status: 'Em cadastro' });
    return server.update('rui', caminho, { status: 'Novo' });
  }
  // A cent less, no delivery fee, and a flat 70 without fee. With one dish delivered for 12.50 and
  // no discount the total is 47.85: 47.84 and 35.35 are tried, while 70 is skipped below because
  // it is not less.
  const menos: Partial<Pedido>[] = [
    { valor_total: decimal(valor_total - 0.01) },
    { valor_total: decimal(valor_total - valor_entrega), valor_entrega: 0 },
    { valor_total: ENTREGA_GRATIS, valor_entrega: 0 },
  ];
  for (const [i, outros] of menos.entries()) {
    // Only a real underpayment can prove anything. With a fee of 0 the second variant equals the
    // full total and is passed over, as are negative totals.
    if (outros.valor_total! < 0 || outros.valor_total! >= valor_total) continue;
    assert.notEqual(await pedir(`menos-${i}`, outros), 'ok', historia.join('\n'));
  }
  assert.equal(await pedir('certo', {}), 'ok', historia.join('\n'));
}

it('shows what the order costs, whatever was chosen before: the server takes that total, and not a cent less', async () => {
  // Environment values arrive as strings, so without Number the sum would join text. The defaults
  // play games 360 to 389.
  for (let jogo = 0; jogo < Number(JOGOS); jogo++) await jogar(Number(SEMENTE) + jogo);
});
