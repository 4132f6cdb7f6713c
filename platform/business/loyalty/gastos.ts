import { devolver, gastoDe } from '../../../app/loyalty/conta';
import { cobrarPedido } from '../../../app/loyalty/extrato';
import { usadosVencidos } from '../../../app/loyalty/produtos-guardados';
import { unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import { storedTime } from '../frame/plain-values';
import { vale } from '../orders/vale';
import { ContasFidelidade } from './contas-fidelidade';

/** An order spends what its discount and its rewards cost: once, however often it is saved, and nothing when it falls away. */
export function gastos({ documents, duties }: Business): void {
  const contas = new ContasFidelidade(documents);

  duties.follow<Pedido>('pedidos', ({ before, after, id, local, time }) => {
    const usuario = clienteDoPedido(documents, local, (after ?? before)?.cliente);
    const programa = contas.programa(local);
    if (!usuario || !programa) return;
    // Whoever deletes an order that was finished only tidies up.
    if (!after && before?.status === StatusPedido.finalizado) return;
    const cobra = after && vale(after) && after.cliente_solicitou && custa(after);
    // Later the balance may have grown, and the same discount must not become dearer.
    if (cobra && before && vale(before) && mesmoGasto(before, after)) return;
    if (!cobra && !usuario.pontos?.some((entrada) => gastoDe(id, entrada))) return;
    const conta = cobra
      ? cobrarPedido(usuario, { ...after, id }, programa, storedTime(time))
      : devolver(usuario, id, programa);
    // Products that have expired while the order held them are lost as if it had never done so.
    const perdidos = usadosVencidos(usuario.pontos ?? []) - usadosVencidos(conta.pontos);
    contas.gravar(local, usuario, { ...conta, scoreProdutos: conta.scoreProdutos - perdidos });
  });
}

function custa({ desc, produtos }: Pedido): boolean {
  return Boolean(desc || unidadesResgatadas(produtos ?? []));
}

function mesmoGasto(a: Pedido, b: Pedido): boolean {
  const resgates = ({ produtos }: Pedido) => unidadesResgatadas(produtos ?? []);
  return (a.desc ?? 0) === (b.desc ?? 0) && resgates(a) === resgates(b);
}
