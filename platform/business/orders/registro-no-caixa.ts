import type { Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';

/** Books an order into the cash register that is open when it is paid or finished. */
export function registroNoCaixa({ documents, duties }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local } = change;
    if (after.caixaFinanceiroId) return;
    const pagou = after.pago && !before?.pago;
    const terminou = after.status === 'Finalizado' && before?.status !== 'Finalizado';
    if (!pagou && !terminou) return;
    const ultimo = { orderBy: 'dataHora', descending: true, limit: 1 };
    const [caixa] = documents.find<{ status: string }>(`locais/${local}/caixas_financeiro`, ultimo);
    if (caixa?.status === 'aberto') change.set({ caixaFinanceiroId: caixa.id });
  });
}
