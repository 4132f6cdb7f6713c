import { isDeepStrictEqual } from 'node:util';
import { PermissaoMenu } from '../../../app/accounts/usuario';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { ehQuantia } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import { formasAoFechar } from '../../../app/orders/closing/formas-oferecidas';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { pagoOnline } from '../../../app/orders/record/pago-online';
import { faltaPagar, partesDoPagamento, restante } from '../../../app/orders/record/partes-pagas';
import type { FormaPagamentoPedido, Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { compraAPrazo } from '../customers/clientes-a-prazo';
import { isId } from '../frame/api';
import type { Stored } from '../frame/plain-values';
import { terminou } from './terminou';

const { online, prazo } = FormaPagamentoTipo;
const SEM_CREDITO = 'Este cliente não pode comprar a prazo. Quem cuida dos clientes pode liberar em "Clientes".';
const SO_A_CONTA_INTEIRA = 'Só a conta inteira pode ser vendida a prazo. Escolha outra forma de pagamento.';

/** Who pays for an order in parts pays all of it, and who pays later is known by name. */
export function fechamento(business: Business): void {
  const { documents, duties, equipe } = business;
  duties.refuse<Pedido>('pedidos', ({ before, after, byClient }) => {
    if (!byClient || !after) return;
    const fecha = terminou(before, after);
    // What was paid in the app is among the parts only once the order is closed.
    const mudou = fecha || !isDeepStrictEqual(before?.formasPagamento, after.formasPagamento);
    if (mudou) exigirPartes(before, after, fecha || after.pago);
    const { uid, id } = after.cliente ?? {};
    if (![uid, id].filter(Boolean).every(isId)) throw new Recusa('Escolha o cliente novamente.');
    if (fecha && after.forma_pagamento === prazo && !chaveDoCliente(after.cliente)) {
      throw new Recusa('Para vender a prazo, escolha o cliente do pedido.');
    }
  });

  duties.refuse<Pedido>('pedidos', ({ before, after, byClient, local, uid }) => {
    if (!byClient || after?.forma_pagamento !== prazo) return;
    const jaEra = before?.forma_pagamento === prazo;
    // Where nothing is sold on credit, nobody looks for debts.
    const empresa: Partial<Stored<Local>> = documents.get<Local>(`locais/${local}`) ?? {};
    if (!jaEra && !formasAoFechar(empresa).includes(prazo)) throw new Recusa('Escolha outra forma de pagamento.');
    const cliente = chaveDoCliente(after.cliente);
    if (!cliente || (jaEra && cliente === chaveDoCliente(before.cliente))) return;
    const cuidaDosClientes = equipe.pode(local, uid, PermissaoMenu.clientes);
    if (!compraAPrazo(business, `locais/${local}/usuarios/${cliente}`) && !cuidaDosClientes)
      throw new Recusa(SEM_CREDITO);
  });
}

/**
 * A split payment can be added up and says how each part comes: cash is in the drawer. Once somebody has the money, it pays what
 * was still open, or else all of it.
 */
function exigirPartes(before: Pedido | undefined, after: Pedido, recebido: boolean): void {
  const { formasPagamento: partes, valor_total } = after;
  if (!partes) return;
  // Of what was paid before, a surcharge is still open. At the shop, all of it may have been said wrong.
  const pago = before?.pago ? partesDoPagamento(before, before.valor_total) : [];
  const partesPagas = after.partesPagas?.length ? after.partesPagas : pago;
  const deNovo = partesPagas === pago && !(before && pagoOnline(before));
  const aPagar = [faltaPagar({ valor_total, partesPagas }) || valor_total, ...(deNovo ? [valor_total] : [])];
  const certa = (parte?: FormaPagamentoPedido) => ehQuantia(parte?.valor) && parte?.fp && parte.fp !== online;
  const certas = Array.isArray(partes) && partes.every(certa);
  if (!certas || (recebido && partes.length && aPagar.every((valor) => restante(valor, partes)))) {
    throw new Recusa('A soma dos valores não está igual ao total do pedido.');
  }
  // Nobody would owe it: a debt is a whole bill.
  if (partes.some(({ fp }) => fp === prazo)) throw new Recusa(SO_A_CONTA_INTEIRA);
}
