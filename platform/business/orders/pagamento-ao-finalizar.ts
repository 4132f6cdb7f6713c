import type { Business } from '../business';

interface Pedido {
  status: string;
  pago?: boolean;
  forma_pagamento?: string | null;
  formasPagamento?: unknown[] | null;
}

const NA_ENTREGA = ['Dinheiro', 'Pix', 'Maquininha de cartão'];

/** What is paid when it is handed over has been paid once the order is finished. */
export function pagamentoAoFinalizar({ duties }: Business): void {
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after } = change;
    if (after.status !== 'Finalizado' || before?.status === 'Finalizado') return;
    // Credit is paid later, and an online payment by its charge only.
    const dividida = after.formasPagamento?.length && after.forma_pagamento !== 'A prazo';
    if (dividida || NA_ENTREGA.includes(after.forma_pagamento ?? '')) change.set({ pago: true });
  });
}
