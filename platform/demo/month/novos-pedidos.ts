/*
 * Makes up one order for each call of criar, out of the products, customers, delivery fees and
 * coupons of a demonstration shop. An order begins with its products, its shift and a first total.
 * Then it goes either to a table or to a customer, where delivery fee, coupon and payment are
 * added in this order, because each reads the total that the one before has left. The steps pass
 * on new objects and leave the one they got as it was. The choices share one Sorteio, whose state
 * moves on with each draw, so a draw added, dropped or moved changes what comes after it.
 */
import type { Cliente } from '../../../app/accounts/usuario';
import { montarLinha } from '../../../app/checkout/montar-linha';
import { totalDoPedido } from '../../../app/checkout/total-do-pedido';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { decimal } from '../../../app/core/dinheiro';
import { diaEm } from '../../../app/core/time/fuso';
import { recusaDoCupom } from '../../../app/customers/recusa-do-cupom';
import { descontarCupom } from '../../../app/customers/regras-do-cupom';
import { taxaDoBairro } from '../../../app/delivery/taxa-do-bairro';
import { taxaPeloBairro } from '../../../app/delivery/taxa-do-pedido';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import { novoPedido, StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import type { Business } from '../../business/business';
import { storedTime, type Stored } from '../../business/frame/plain-values';
import { ultimoTurno } from '../../business/hours/turno';
import { CUPONS } from '../pagamentos';
import { identificar } from '../pessoas';
import { EscolhasDeClientes } from './escolhas-de-clientes';
import type { Sorteio } from './sorteio';

const { consumir, entregar, levar } = TipoPedido;
const { dinheiro, maquininha, pix, pixOnline, prazo } = FormaPagamentoTipo;

/**
 * Repetition is the weight: of six equally likely entries, three are entregar, one is levar and
 * two are consumir.
 */
const TIPOS = [entregar, entregar, entregar, levar, consumir, consumir];
const MESAS = 8;

type Pagamento = Pick<Pedido, 'forma_pagamento'> & Partial<Pedido>;
const FORMAS: Pagamento[] = [
  { forma_pagamento: pix, chavePix: 'contato@cantina.com' },
  { forma_pagamento: maquininha, tipoCartao: 'Crédito Visa' },
  { forma_pagamento: maquininha, tipoCartao: 'Débito Mastercard' },
  { forma_pagamento: dinheiro },
];
const NO_APP: Pagamento[] = [...FORMAS, { forma_pagamento: pixOnline }];

/** Orders as the app makes them, of customers who choose by chance. */
export class NovosPedidos {
  private readonly escolhas: EscolhasDeClientes;
  private readonly taxas: TaxaEntrega[];
  private readonly empresa: Stored<Local>;
  /** Writes down what customers say on the phone. */
  private readonly atendente: { uid: string; nome: string };

  constructor(
    private readonly business: Business,
    private readonly local: string,
    private readonly clientes: Cliente[],
    private readonly sorteio: Sorteio,
  ) {
    const { documents } = business;
    this.escolhas = new EscolhasDeClientes(business, local, sorteio);
    this.taxas = documents.find<TaxaEntrega>(`locais/${local}/taxas_entrega`);
    this.empresa = documents.get<Local>(`locais/${local}`)!;
    const { uid, nome } = identificar(business, 'Bruno Costa');
    this.atendente = { uid, nome };
  }

  criar(): Pedido {
    const { clock, documents } = this.business;
    const tipo = this.sorteio.um(TIPOS);
    const ps = [storedTime(clock.now())];
    const produtos = this.escolhas
      .escolher(tipo === consumir)
      .map((pronto) => montarLinha(pronto, { id: documents.newId(), ps, opcoes: [] }));
    // The order carries the start of the latest shift, not the present time, so a shift that has
    // begun must exist before criar is called.
    const data_hora = storedTime(ultimoTurno(documents, this.local)!.inicio!);
    const pedido: Pedido = { ...novoPedido(), versao: 1, tipo, produtos, data_hora };
    // This first total has no reduction. Splitting the bill, the coupon and the change all start
    // from it.
    const comTotal = { ...pedido, valor_total: totalDoPedido(pedido, 0).valor_total };
    return tipo === consumir ? this.servirNaMesa(comTotal) : this.pedirDeCasa(comTotal);
  }

  private servirNaMesa(pedido: Pedido): Pedido {
    // Both ends are included, so parties of 4 and 5, two sizes out of five, split the bill, and
    // the smaller ones pay in one form.
    const qntPessoas = this.sorteio.inteiro(1, 5);
    return {
      ...pedido,
      status: StatusPedido.andamento,
      numero_mesa: this.sorteio.inteiro(1, MESAS),
      qntPessoas,
      ...(qntPessoas > 3 ? dividir(pedido.valor_total) : this.sorteio.um(FORMAS)),
    };
  }

  private pedirDeCasa(pedido: Pedido): Pedido {
    const { uid, nome, celular, email, enderecos, permiteVendaPrazo } = this.sorteio.umDosPrimeiros(this.clientes);
    // Read before the type is looked at, so a customer needs an address even for an order that he
    // fetches himself.
    const endereco = enderecos![0]!;
    const doCliente = {
      ...pedido,
      cliente: { uid: uid!, nome, celular, email },
      ...(pedido.tipo === entregar && {
        endereco_entrega: endereco,
        ...taxaPeloBairro(pedido, taxaDoBairro(this.taxas, endereco, endereco.cidade), this.empresa as Local),
      }),
    };
    const pronto = this.sorteio.acontece(0.5)
      ? this.pedirPeloApp(doCliente)
      : { ...doCliente, status: StatusPedido.confirmado, atendente: this.atendente };
    // Who may buy on credit gets prazo without a draw, and his order skips pagar, so no change is
    // worked out for it.
    return permiteVendaPrazo ? { ...pronto, forma_pagamento: prazo } : this.pagar(pronto);
  }

  private pedirPeloApp(pedido: Pedido): Pedido {
    const doApp = { ...pedido, status: StatusPedido.novo, cliente_solicitou: true };
    return this.sorteio.acontece(0.25) ? this.usarCupom(doApp) : doApp;
  }

  private pagar(pedido: Pedido): Pedido {
    // Only pedirPeloApp sets cliente_solicitou here, so pixOnline can come up for those orders and
    // not for the ones the attendant wrote down.
    const pagamento = this.sorteio.um(pedido.cliente_solicitou ? NO_APP : FORMAS);
    // The customer hands over the next multiple of 50: for 73.40 it is 100, and for exactly 100 it
    // stays 100. Other forms of payment get null.
    const troco = pagamento.forma_pagamento === dinheiro ? Math.ceil(pedido.valor_total / 50) * 50 : null;
    const pago = { ...pedido, ...pagamento, troco };
    return { ...pago, troco_do_cliente: trocoDoCliente(pago) };
  }

  private usarCupom(pedido: Pedido): Pedido {
    const cupom = this.sorteio.um(CUPONS);
    const hoje = diaEm(this.business.clock.now());
    // A refused coupon makes this false, and the order then goes on unchanged, without a second
    // try with another coupon.
    const desconto = !recusaDoCupom(cupom, pedido, { jaComprou: true, hoje }) && descontarCupom(pedido, cupom);
    if (!desconto) return pedido;
    const { valor_total } = totalDoPedido(pedido, desconto.reducao);
    return { ...pedido, cupomId: cupom.id, cupom: desconto.desconto, valor_total };
  }
}

/** Half of the bill each. */
function dividir(total: number): Pick<Pedido, 'forma_pagamento' | 'formasPagamento'> {
  // The second part is what remains, not another half, so that both add up to the total even when
  // the half had to be rounded.
  const metade = decimal(total / 2);
  const partes = [
    { id: 'primeira', fp: pix, valor: metade },
    { id: 'segunda', fp: maquininha, tipoCartao: 'Crédito Visa', valor: decimal(total - metade) },
  ];
  return { forma_pagamento: null, formasPagamento: partes };
}
