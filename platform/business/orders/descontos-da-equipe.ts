import { PermissaoPedido } from '../../../app/accounts/usuario';
import type { Local } from '../../../app/core/business-document/local';
import { decimal, numero } from '../../../app/core/dinheiro';
import type { Cupom } from '../../../app/customers/cupom';
import { abaixoDoMinimo, descontarCupom } from '../../../app/customers/regras-do-cupom';
import { CENTAVO, descontado } from '../../../app/orders/record/descontado';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { pelaEquipe } from './pelo-cliente';

/** What the staff takes off a bill without a word is a discount, too, and the owner finds it among the others. */
export function descontosDaEquipe({ documents, duties, equipe }: Business): void {
  // Where no screen offers surcharges and discounts, a bill is what the menu says: nobody would look for one.
  const semAjustes = (local: string) => !documents.get<Local>(`locais/${local}`)?.config?.permiteAcrescimoJuros;
  for (const campo of ['acrescimo', 'descontoEquipe'] as const) {
    duties.keep<Pedido>('pedidos', [campo], (change) => {
      const subiu = numero(change.after?.[campo]) > numero(change.before?.[campo]);
      return subiu && pelaEquipe(equipe, change) && semAjustes(change.local);
    });
  }

  duties.complete<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const { before, after } = change;
    // Whoever only brings it asks for what the customer was told. At a table, guests may refuse to pay for the service.
    const soLeva =
      after.tipo !== TipoPedido.consumir && !equipe.pode(change.local, change.uid, PermissaoPedido.cadastrar);
    const acrescimo = before?.acrescimo;
    if (soLeva && numero(after.acrescimo) < numero(acrescimo)) change.set({ acrescimo });
    const cupom = cupomQueFica(change);
    const perdeu = numero(before?.cupom) - cupom;
    if (perdeu > 0) change.set({ cupom });
    const jaEstava = naoAnotadoAntes(before) - perdeu;
    const mudou = naoAnotado(after) - jaEstava;
    // Whoever takes off what was too much gives no discount.
    const tirado = naoAnotado(after) - Math.max(jaEstava, 0);
    if (Math.abs(mudou) > CENTAVO && semAjustes(change.local)) {
      const valor_total = decimal(numero(after.valor_total) + mudou);
      // Whoever brings it counts out the change. Of what was paid before, the payment decides.
      const troco = !before?.pago && { troco_do_cliente: trocoDoCliente({ ...after, valor_total }) };
      change.set({ valor_total, ...troco });
    } else if (tirado > CENTAVO) {
      change.set({ descontoEquipe: decimal(numero(after.descontoEquipe) + tirado) });
    }
  });

  /** A coupon gives its part of what is ordered, and nothing below its least amount, also when lines are taken off later. */
  function cupomQueFica({ before, after, local }: DocumentChange<Pedido>): number {
    const dado = numero(before?.cupom);
    const cupom = dado && before?.cupomId && documents.get<Cupom>(`locais/${local}/cupons_desconto/${before.cupomId}`);
    if (!cupom) return dado;
    const valor_entrega = numero(before.valor_entrega);
    const reducaoDe = ({ produtos }: Pick<Pedido, 'produtos'>): number => {
      const cheio = { valor_total: somaDasLinhas(produtos) + valor_entrega - numero(before.desc), valor_entrega };
      return abaixoDoMinimo(cheio, cupom) ? 0 : (descontarCupom(cheio, cupom)?.reducao ?? 0);
    };
    const [antes, agora] = [reducaoDe(before), reducaoDe(after!)];
    return agora < antes ? decimal((dado * agora) / antes) : dado;
  }
}

/** What is off an order besides the discount that the staff has written down: by coupon and points, or without a word. */
function naoAnotado(pedido: Pedido): number {
  return descontado(pedido) - numero(pedido.descontoEquipe);
}

/** The same before a change. A cent too little counts each time, or a bill could go down to nothing cent by cent. */
function naoAnotadoAntes(pedido: Pedido | undefined): number {
  if (!pedido) return 0;
  const [tudo, doCliente] = [naoAnotado(pedido), numero(pedido.cupom) + numero(pedido.desc)];
  return Math.abs(tudo - doCliente) < CENTAVO ? doCliente : tudo;
}
