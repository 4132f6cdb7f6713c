import { PermissaoPedido } from '../../../app/accounts/usuario';
import { decimal, numero } from '../../../app/core/dinheiro';
import type { Cupom } from '../../../app/customers/cupom';
import { cupomQueFica } from '../../../app/customers/cupom-que-fica';
import { descontoQueFica } from '../../../app/loyalty/desconto-que-fica';
import { CENTAVO, descontado } from '../../../app/orders/record/descontado';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Documents } from '../frame/documents';
import type { Stored } from '../frame/plain-values';
import { ContasFidelidade } from '../loyalty/contas-fidelidade';
import { pelaEquipe } from './pelo-cliente';

interface Mudanca {
  local: string;
  before: Stored<Pedido> | undefined;
  after: Stored<Pedido>;
}

/** What the staff takes off a bill without a word is a discount, too, and the owner finds it among the others. */
export function descontosDaEquipe({ documents, duties, equipe }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const { before, after } = change;
    // Whoever only brings it asks for what the customer was told. At a table, guests may refuse to pay for the service.
    const soLeva =
      after.tipo !== TipoPedido.consumir && !equipe.pode(change.local, change.uid, PermissaoPedido.cadastrar);
    const acrescimo = before?.acrescimo;
    if (soLeva && numero(after.acrescimo) < numero(acrescimo)) change.set({ acrescimo });
    const { desc, cupom } = doCliente(documents, change);
    if (desc < numero(before?.desc)) change.set({ desc });
    if (cupom < numero(before?.cupom)) change.set({ cupom });
    // Whoever takes off what was too much gives no discount.
    const tirado = naoAnotado(after) - Math.max(jaEstavaTirado(before, desc + cupom), 0);
    if (tirado > CENTAVO) change.set({ descontoEquipe: decimal(numero(after.descontoEquipe) + tirado) });
  });
}

/**
 * What a bill says where no screen offers surcharges and discounts: nobody would look for one, so it comes to what is on it,
 * whatever was typed.
 */
export function contaSemAjustes(documents: Documents, mudanca: Mudanca): Partial<Stored<Pedido>> {
  const { before, after } = mudanca;
  const semMais = (campo: 'acrescimo' | 'descontoEquipe') =>
    numero(after[campo]) > numero(before?.[campo]) ? before?.[campo] : after[campo];
  const ajustes = { acrescimo: semMais('acrescimo'), descontoEquipe: semMais('descontoEquipe') };
  const { desc, cupom } = doCliente(documents, mudanca);
  const tirado = naoAnotado({ ...after, ...ajustes }) - jaEstavaTirado(before, desc + cupom);
  return {
    ...ajustes,
    ...(Math.abs(tirado) > CENTAVO && { valor_total: decimal(Math.max(numero(after.valor_total) + tirado, 0)) }),
  };
}

/** What the customer's points and his coupon take off an order after a change. */
function doCliente(documents: Documents, { local, before, after }: Mudanca): { desc: number; cupom: number } {
  if (!before?.desc && !before?.cupom) return { desc: 0, cupom: 0 };
  const programa = new ContasFidelidade(documents).programa(local);
  const cupom = documents.get<Cupom>(`locais/${local}/cupons_desconto/${before.cupomId}`);
  const desc = descontoQueFica(programa, before, after);
  return { desc, cupom: cupomQueFica(cupom, before, { ...after, desc }) };
}

/** What is off an order besides the discount that the staff has written down: by coupon and points, or without a word. */
function naoAnotado(pedido: Pedido): number {
  return descontado(pedido) - numero(pedido.descontoEquipe);
}

/**
 * The same before a change, but with what points and coupon give after it. A cent too little counts each time, or a bill
 * could go down to nothing cent by cent.
 */
function jaEstavaTirado(pedido: Stored<Pedido> | undefined, depois: number): number {
  if (!pedido) return 0;
  const [tudo, dado] = [naoAnotado(pedido), numero(pedido.cupom) + numero(pedido.desc)];
  // Where points were worth more than what was left on it, they pay for the next dish, too.
  const sobrou = !numero(pedido.valor_total) && tudo < dado;
  const antes = sobrou || Math.abs(tudo - dado) < CENTAVO ? dado : tudo;
  return antes - dado + depois;
}
