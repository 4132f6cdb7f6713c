import { devolver, type ContaCompleta } from '../../../app/loyalty/conta';
import { cobrarPedido } from '../../../app/loyalty/extrato';
import { unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import { storedTime, type Stored } from '../frame/plain-values';
import { vale } from '../orders/vale';
import { ContasFidelidade } from './contas-fidelidade';
import { expirarDevolvidos } from './expiracao';

/** An order spends what its discount and its rewards cost: once, however often it is saved, and nothing when it falls away. */
export function gastos({ documents, duties }: Business): void {
  const contas = new ContasFidelidade(documents);

  duties.follow<Pedido>('pedidos', ({ before, after, id, local, time }) => {
    const usuario = clienteDoPedido(documents, local, (after ?? before)?.cliente);
    const programa = contas.programa(local);
    if (!usuario || !programa) return;
    // Whoever deletes an order that was finished only tidies up.
    if (!after && before?.status === StatusPedido.finalizado) return;
    const gasto = (usuario.pontos ?? []).find((entrada) => entrada.pedido === id);
    const gravar = (conta: ContaCompleta) =>
      contas.gravar(local, usuario, {
        ...conta,
        ...(gasto && expirarDevolvidos(conta as Stored<ContaCompleta>, gasto.data, time)),
      });
    if (!after || !vale(after) || !after.cliente_solicitou || !custa(after)) {
      if (gasto) gravar(devolver(usuario, id, programa));
      return;
    }
    // Later the balance may have grown, and the same discount must not become dearer.
    if (before && vale(before) && mesmoGasto(before, after)) return;
    gravar(cobrarPedido(usuario, { ...after, id }, programa, storedTime(gasto?.data ?? time)));
  });
}

function custa({ desc, produtos }: Pedido): boolean {
  return Boolean(desc || unidadesResgatadas(produtos ?? []));
}

function mesmoGasto(a: Pedido, b: Pedido): boolean {
  const resgates = ({ produtos }: Pedido) => unidadesResgatadas(produtos ?? []);
  return (a.desc ?? 0) === (b.desc ?? 0) && resgates(a) === resgates(b);
}
