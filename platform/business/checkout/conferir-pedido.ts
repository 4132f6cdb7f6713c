import { isDeepStrictEqual } from 'node:util';
import { abaixoDoMinimoDeVenda, pedidoGratis, totalDoPedido } from '../../../app/checkout/total-do-pedido';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { centavos, dinheiro } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { pagaPeloApp, pagoOnline } from '../../../app/orders/record/pago-online';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';
import { Descontos } from './descontos';
import { LinhasDoCardapio } from './linhas-do-cardapio';
import { exigirLojaAberta } from './loja-aberta';
import { TaxaDeEntrega } from './taxa-de-entrega';
import type { Catalogo } from './versoes-recentes';

type PedidoDoCliente = Stored<Pedido> & { id: string };

/** What an order is worth follows from these. */
export const CONTA = [
  'tipo',
  'produtos',
  'endereco_entrega',
  'valor_entrega',
  'cupomId',
  'cupom',
  'desc',
  'valor_total',
] as const satisfies (keyof Pedido)[];

const COM_A_LOJA: (string | null)[] = [StatusPedido.novo, StatusPedido.agendado];

/**
 * Puts a customer's order together once more, from what he may choose and from the catalog. What he has sent has to be
 * worth the same, to the cent. For one order at one moment.
 */
export class ConferirPedido {
  private readonly linhas: LinhasDoCardapio;
  private readonly taxa: TaxaDeEntrega;
  private readonly descontos: Descontos;
  private readonly contas: ContasFidelidade;

  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents' | 'memory'>,
    private readonly catalogo: Catalogo,
  ) {
    this.linhas = new LinhasDoCardapio(catalogo);
    this.taxa = new TaxaDeEntrega(business, catalogo);
    this.descontos = new Descontos(business, catalogo);
    this.contas = new ContasFidelidade(business.documents);
  }

  /**
   * Throws what is wrong, in words for the customer, and answers what the order then says of its products and delivery.
   * `aceito` is the order as it was last accepted: as long as nothing changes, it stays so.
   */
  conferir(local: string, pedido: PedidoDoCliente, aceito?: Stored<Pedido>): Partial<Pedido> {
    if (!aceito) exigirLojaAberta(this.business, this.catalogo, local, pedido);
    const pagamento = this.conferirPagamento(local, pedido, aceito);
    const mesmaConta = aceito && CONTA.every((campo) => isDeepStrictEqual(pedido[campo], aceito[campo]));
    const comALoja = aceito && COM_A_LOJA.includes(aceito.status);
    if (comALoja && pagoOnline(aceito) && !(mesmaConta && COM_A_LOJA.includes(pedido.status))) {
      throw new Recusa('O pedido já foi pago e não pode mais ser alterado. Recomendamos que faça outro pedido.');
    }
    if (mesmaConta) return pagamento;
    if (!pedido.produtos.length) throw new Recusa('Para fazer o pedido, é necessário ter escolhido os produtos.');
    const produtos = this.linhas.refazer(local, pedido.produtos, aceito?.produtos);
    const linhas = produtos.reduce((soma, { valor }) => soma + valor, 0);
    const entrega = this.taxa.conferir(local, pedido, linhas);
    this.conferirTotal(local, { ...pedido, produtos, ...entrega });
    const mudou = !isDeepStrictEqual(produtos, pedido.produtos);
    return { ...pagamento, ...(mudou && { produtos }), ...entrega };
  }

  /** What is paid for in the app is not made before, and credit is given by the business. */
  private conferirPagamento(local: string, pedido: PedidoDoCliente, aceito?: Stored<Pedido>): Partial<Pedido> {
    const { status, pago, cliente, forma_pagamento: forma } = pedido;
    // It waits for its PIX, whatever was agreed before.
    if (!COM_A_LOJA.includes(status)) return pago ? {} : { forma_pagamento: FormaPagamentoTipo.pixOnline };
    if (forma === FormaPagamentoTipo.prazo && forma !== aceito?.forma_pagamento) {
      const { config } = this.catalogo.de<Local>(`locais/${local}`)[0] ?? {};
      const usuario = this.contas.ler(local, cliente);
      if (!config?.vendaPrazo || !usuario?.permiteVendaPrazo) throw new Recusa('Escolha outra forma de pagamento.');
    }
    if (!pagaPeloApp(pedido) || pago || pedidoGratis(pedido)) return {};
    if (!aceito || !COM_A_LOJA.includes(aceito.status)) throw new Recusa('O pagamento ainda não foi confirmado.');
    // An order that the business has already is paid for as it was agreed, until the other payment has come.
    return { forma_pagamento: aceito.forma_pagamento };
  }

  private conferirTotal(local: string, pedido: Pedido & { id: string }): void {
    const semDescontos = { ...pedido, valor_total: totalDoPedido({ ...pedido, desc: 0 }, 0).valor_total };
    const { desconto, reducao } = this.descontos.conferirCupom(local, semDescontos);
    this.descontos.conferirFidelidade(local, semDescontos, reducao);
    // A coupon that was applied after the points has less to take off.
    const [menor, maior] = [reducao, 0].map((maximo) => centavos(totalDoPedido(pedido, maximo).valor_total));
    const total = centavos(pedido.valor_total);
    if (total < menor! || total > maior! || centavos(pedido.cupom) > centavos(desconto)) {
      throw new Recusa('O total do pedido mudou. Confira o pedido e tente novamente.');
    }
    const { config } = this.catalogo.de<Local>(`locais/${local}`)[0] ?? {};
    const semMinimo = pedido.tipo !== TipoPedido.entregar || unidadesResgatadas(pedido.produtos);
    if (!semMinimo && abaixoDoMinimoDeVenda(pedido, config?.valorMinimoVenda)) {
      const minimo = dinheiro(config?.valorMinimoVenda);
      throw new Recusa(`Para fazer o pedido, é necessário comprar no mínimo ${minimo}.`);
    }
  }
}
