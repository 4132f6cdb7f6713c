import assert from 'node:assert/strict';
import { test } from 'node:test';
import { FormaPagamentoTipo } from '../app/core/business-document/local';
import { centavos } from '../app/core/dinheiro';
import type { CaixaFinanceiro } from '../app/finance/caixa-financeiro';
import { recebimentos, vendidoAPrazo } from '../app/orders/record/recebimentos';
import { comFechamento } from '../app/orders/closing/conta-fechada';
import { mudancasAoFechar } from '../app/orders/gravar-pedido';
import { efeitoDe, permiteMover, type NomeMovimento } from '../app/orders/movimentos';
import { faltaPagar, jaPago } from '../app/orders/record/partes-pagas';
import { SEM_VENDA, StatusPedido, type Pedido } from '../app/orders/record/pedido';
import type { Data } from './business/frame/plain-values';
import { antesDaLoja } from './business/orders/com-a-loja';
import { Sorteio } from './demo/month/sorteio';
import { CREDENCIAIS } from './outside/acquirer/adquirente';
import { lineOf, openKitchen, orderOf } from './test/orders';
import { addManager } from './test/people';
import { TestPlatform } from './test/test-platform';

const PEDIDOS = 'locais/centro/pedidos';
const CAIXA = 'locais/centro/caixas_financeiro/noite';
const PASSOS = 400;
const { dinheiro, maquininha, pix, pixOnline, prazo } = FormaPagamentoTipo;

test('whatever the staff and a customer do with orders, in any sequence, the books agree with them', async (t) => {
  const server = await TestPlatform.start();
  t.after(() => server.stop());
  const { adquirente, clock, documents } = server.platform;
  documents.set('locais/centro', { id: 'centro', config: { vendaPrazo: true }, adquirentesAtivas: { pix: 'mp' } });
  documents.set('locais/centro/adquirentes/mp', { id: 'mp', nome: 'MercadoPago', ...CREDENCIAIS.MercadoPago });
  documents.set('locais/centro/usuarios/rui', { uid: 'rui', nome: 'Rui', tipo: 'Cliente' });
  openKitchen(server, 'centro');
  addManager(server, 'centro', 'ana');
  const permissoes = { menu: ['Pedidos'], pedidos: ['Cadastrar', 'Confirmar', 'Finalizar'] };
  documents.set('locais/centro/usuarios/lia', { uid: 'lia', empresa: true, tipo: 'Garçom', permissoes });
  await server.set('ana', CAIXA, { id: 'noite', status: 'aberto', saldoInicial: 0 });

  const sorteio = new Sorteio();
  const naHora = () => sorteio.um([dinheiro, maquininha, pix]);
  const todos = () => documents.find<Pedido>(PEDIDOS) as unknown as (Pedido & { id: string })[];
  const mudar = (quem: string, { id }: Pedido, mudanca: object) =>
    server.update(quem, `${PEDIDOS}/${id}`, { ...mudanca } as Data);
  const mover = (nome: NomeMovimento) => async (pedido: Pedido) => {
    if (permiteMover(pedido, nome)) await mudar('ana', pedido, efeitoDe(nome, pedido));
  };
  const colocado = { status: 'Novo', forma_pagamento: dinheiro };
  const pedirOutro = (quem: string, de: number, ate: number) => (pedido: Pedido) => {
    const pratos = Math.max(pedido.valor_total / 10 + sorteio.inteiro(de, ate), 1);
    return mudar(quem, pedido, { produtos: [lineOf(pratos)], valor_total: pratos * 10 });
  };
  /** A waiter who goes past the app. */
  const escreverPorFora = (pedido: Pedido) => {
    const { valor_total: total } = pedido;
    const escritas: Partial<Pedido>[] = [
      { valor_total: total / 2 },
      { valor_total: total + 6, acrescimo: 6 },
      { valor_total: total - 4, descontoEquipe: 4 },
      { forma_pagamento: null },
      { pago: true },
    ];
    const fechar = sorteio.acontece(0.1) && { status: StatusPedido.finalizado };
    const escrita = { ...sorteio.um(escritas), ...sorteio.um(escritas), ...fechar };
    const metade = (escrita.valor_total ?? total) / 2;
    const dividir = { formasPagamento: [naHora(), naHora()].map((fp) => ({ fp, valor: metade })) };
    return mudar('lia', pedido, { ...escrita, ...(sorteio.acontece(0.5) && dividir) });
  };
  const acoes: ((pedido: Pedido) => Promise<unknown>)[] = [
    escreverPorFora,
    escreverPorFora,
    escreverPorFora,
    escreverPorFora,
    mover('confirmar'),
    mover('cancelar'),
    mover('rejeitar'),
    pedirOutro('ana', -3, 3),
    pedirOutro('rui', -3, 3),
    (pedido) => mudar('rui', pedido, colocado),
    (pedido) => mudar('ana', pedido, { pago: true, forma_pagamento: naHora() }),
    (pedido) => mudar('ana', pedido, { pago: false }),
    async (pedido) => {
      if (vendidoAPrazo(pedido)) await mudar('ana', pedido, { pago: true, fpDaDivida: naHora() });
    },
    async (pedido) => {
      if (!permiteMover(pedido, 'finalizar')) return;
      const fechado = comFechamento(pedido, { forma_pagamento: sorteio.um([naHora(), prazo]) });
      await mudar('ana', pedido, { ...mudancasAoFechar(pedido, fechado), ...efeitoDe('finalizar', pedido) });
    },
    async ({ id: pedidoId }) => {
      const corpo = { localId: 'centro', pedidoId, metodoPagamento: 'pix' };
      await server.call('POST', '/api/pagamento-online/pagar', corpo, 'rui');
      const [cobranca] = adquirente.cobrancas();
      if (!cobranca || !adquirente.pagarPix(cobranca.id)) return;
      await server.call('POST', '/api/pagamento-online/webhook/pix/centro', { id: cobranca.id });
    },
  ];

  for (let passo = 0; passo < PASSOS; passo++) {
    const pedido = todos().at(-sorteio.inteiro(1, 4));
    if (pedido && sorteio.acontece(0.85)) await sorteio.um(acoes)(pedido);
    else {
      const id = String(PASSOS + passo);
      await server.set('rui', `${PEDIDOS}/${id}`, orderOf('rui', 10 * sorteio.inteiro(1, 5)));
      if (sorteio.acontece(0.5)) await server.update('rui', `${PEDIDOS}/${id}`, colocado);
      // Nobody orders so often without a pause.
      clock.set(new Date(clock.now().getTime() + 20 * 60_000));
    }

    const caixa = documents.get<CaixaFinanceiro>(CAIXA)!;
    const { valorPendenteTotal } = documents.get<Data>('locais/centro/clientes_prazo/rui') ?? {};
    const cobrados = documents.find<{ valor: number; pedido: string }>('locais/centro/pagamentos', {
      where: { status: 'CONFIRMADO' },
    });
    // Money for a draft that has changed since goes back a little later.
    const colocados = todos().filter((pedido) => !antesDaLoja(pedido));
    const noApp = cobrados.filter((cobrado) => colocados.some(({ id }) => id === cobrado.pedido));
    const recebido = (...formas: unknown[]) => colocados.flatMap(recebimentos).filter(({ fp }) => formas.includes(fp));
    const valem = todos().filter(({ status }) => !SEM_VENDA.includes(status));
    const devidos = colocados.filter((pedido) => vendidoAPrazo(pedido) && !pedido.pago);
    assert.deepEqual(
      {
        dinheiro: centavos(caixa.recebimentosDinheiro),
        maquininha: centavos(caixa.recebimentosMaquininha),
        noApp: somar(noApp),
        deve: centavos(valorPendenteTotal as number),
        aoTodo: centavos(caixa.saldoFinal),
        semRegistro: [],
      },
      {
        dinheiro: somar(recebido(dinheiro)),
        maquininha: somar(recebido(maquininha)),
        noApp: somar(recebido(pixOnline)),
        deve: somar(devidos.map((pedido) => ({ valor: faltaPagar(pedido) }))),
        aoTodo: somar(valem.map((pedido) => ({ valor: pedido.pago ? pedido.valor_total : jaPago(pedido) }))),
        semRegistro: valem.filter((pedido) => !antesDaLoja(pedido) && faltaNaConta(pedido)),
      },
      `After step ${passo}`,
    );
  }
});

/** Something was taken off the bill, and nobody finds it among the discounts. */
function faltaNaConta({ produtos, acrescimo, descontoEquipe, valor_total }: Pedido): boolean {
  const linhas = somar(produtos);
  return centavos(valor_total) < linhas + centavos(acrescimo) - centavos(descontoEquipe);
}

/** In cents. */
function somar(valores: { valor: number }[]): number {
  return valores.reduce((soma, { valor }) => soma + centavos(valor), 0);
}
