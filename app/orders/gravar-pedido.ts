import { FormaPagamentoTipo } from '../core/business-document/local';
import { iguais } from '../core/data/mesmo-conteudo';
import { centavos, dinheiro, numero } from '../core/dinheiro';
import { Recusa } from '../core/recusa';
import { ajustesDaEquipe } from './record/ajustes-da-equipe';
import { pagoOnline } from './record/pago-online';
import { ambosMudaramDeLugar, decidiuPelosPratos, juntarEdicoes } from './juntar-edicoes';
import { encerrado, statusAoSalvar } from './movimentos';
import { TipoPedido, type Pedido } from './record/pedido';

/** The order has gone another way since it was read. */
export class PedidoMudou extends Recusa {
  constructor(
    /** As it is stored now. */
    readonly pedido: Pedido,
    agora = `está "${pedido.status}"`,
  ) {
    super(`O pedido foi alterado por outra pessoa e agora ${agora}.`, 'O pedido mudou');
  }
}

/** The bill is another one than that on which somebody has decided. */
function contaMudou(guardado: Pedido): PedidoMudou {
  return new PedidoMudou(guardado, `custa ${dinheiro(guardado.valor_total)}`);
}

/** Brings an order into the form in which it is stored: in the object itself, so that the caller sees the new ids. */
export function prepararPedido(pedido: Pedido, novoId: () => string): void {
  pedido.endereco_entrega = pedido.tipo === TipoPedido.entregar ? ({ ...pedido.endereco_entrega } as never) : null;
  // The slot chosen on the screen is an object of a class, which the database refuses.
  if (pedido.agendamento) pedido.agendamento = { ...pedido.agendamento };
  pedido.produtos = Array.from(pedido.produtos ?? [], (linha) => Object.assign(linha, { id: linha.id || novoId() }));
  for (const forma of pedido.formasPagamento ?? []) forma.id ||= novoId();
  for (const [nome, valor] of Object.entries(pedido)) {
    if (Number.isNaN(valor)) Object.assign(pedido, { [nome]: 0 });
  }
}

/** An online payment has been made for exactly this. */
const DO_PAGAMENTO_ONLINE: readonly string[] = ['pago', 'forma_pagamento', 'cartaoPagamento'];

/**
 * What saving a copy changes in the stored order. `lido` is the order as it was when the copy was made: with it, only
 * what was edited is written, and what others have done meanwhile stays.
 */
export function mudancasAoSalvar(guardado: Pedido, copia: Pedido, lido?: Pedido): Partial<Pedido> {
  // What is added to a closed bill, nobody would ever pay.
  if (encerrado(guardado) && !(copia.status === guardado.status && mesmaConta(copia, guardado))) {
    throw new PedidoMudou(guardado);
  }
  const junto = lido && conciliar(lido, copia, guardado);
  if (junto) return mudancasAoSalvar(guardado, junto, guardado);
  const editados = Object.entries(copia).filter(([nome, valor]) => {
    if (pagoOnline(guardado) && DO_PAGAMENTO_ONLINE.includes(nome)) return false;
    return !lido || !iguais(valor, lido[nome as keyof Pedido]);
  });
  const mudancas: Partial<Pedido> = Object.fromEntries(editados);
  if ('status' in mudancas) mudancas.status = statusAoSalvar(guardado, copia);
  // Nobody can tell whether a bare copy says "not paid" on purpose, or was made before the payment.
  const semSaber = !lido && guardado.pago && copia.forma_pagamento !== FormaPagamentoTipo.prazo;
  if (semSaber) delete mudancas.pago;
  return mudancas;
}

/**
 * Whoever comes second must not undo what somebody else has added meanwhile: gives the order with the work of both, where both
 * have changed the bill.
 */
function conciliar(lido: Pedido, copia: Pedido, guardado: Pedido): Pedido | undefined {
  const outraConta = !mesmaConta(guardado, lido);
  if (outraConta && decideDaConta(copia, lido)) throw contaMudou(guardado);
  if (ambosMudaramDeLugar(lido, copia, guardado)) throw new PedidoMudou(guardado, 'tem outros dados de entrega');
  const mexeram = [copia, guardado].every((agora) => !mesmaConta(agora, lido) || decidiuPelosPratos(lido, agora));
  if (!mexeram) return undefined;
  const junto = juntarEdicoes(lido, copia, guardado);
  if (!junto) throw contaMudou(guardado);
  return junto;
}

/** Whoever takes the money, or something off the bill, has a certain bill before him. */
function decideDaConta(copia: Pedido, lido: Pedido): boolean {
  const recebeu = copia.pago && !lido.pago && !pagoOnline(copia);
  return recebeu || numero(copia.descontoEquipe) > numero(lido.descontoEquipe);
}

/** Percentages leave parts of a cent in a total, of which a person sees and types none. Somewhat more than a half. */
const MEIO_CENTAVO = 0.0051;

/** What the closing of an order decides, and it alone. */
export function mudancasAoFechar(guardado: Pedido, copia: Pedido): Partial<Pedido> {
  // Whoever closes it has seen a certain bill. If something was added to it since, that would never be paid.
  if (Math.abs(semAjustes(guardado) - semAjustes(copia)) > MEIO_CENTAVO) throw contaMudou(guardado);
  const { forma_pagamento, formasPagamento, tipoCartao, chavePix, troco, troco_do_cliente } = copia;
  const { acrescimo, descontoEquipe, valor_total, pago } = copia;
  const pagamento = { forma_pagamento, formasPagamento, tipoCartao, chavePix, troco, troco_do_cliente };
  // Of what was paid in the app, only a surcharge is left to pay.
  const resta = !pagoOnline(guardado) || centavos(valor_total) > centavos(guardado.valor_total);
  return {
    ...(resta && pagamento),
    acrescimo,
    descontoEquipe,
    valor_total,
    pago: guardado.pago || pago,
  };
}

/** Whether both say the same of what was ordered and what it costs. */
export function mesmaConta(a: Pedido, b: Pedido): boolean {
  return iguais(a.produtos, b.produtos) && iguais(a.valor_total, b.valor_total);
}

/** The bill before surcharge and discount. */
function semAjustes(pedido: Pedido): number {
  return pedido.valor_total - ajustesDaEquipe(pedido);
}
