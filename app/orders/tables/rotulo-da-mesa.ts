import { TipoPedido, type Pedido } from '../record/pedido';

/** Where an order is eaten: "Consumir - Mesa 7". Nothing for the others, or without a table. */
export function rotuloDaMesa({ tipo, numero_mesa }: Partial<Pick<Pedido, 'tipo' | 'numero_mesa'>>): string | undefined {
  return tipo === TipoPedido.consumir && numero_mesa ? `${tipo} - Mesa ${numero_mesa}` : undefined;
}
