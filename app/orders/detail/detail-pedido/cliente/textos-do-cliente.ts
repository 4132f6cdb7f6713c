import { StatusEntrega, StatusPedido, type Pedido } from '../../../record/pedido';

/** What the customer is told while the fee of his delivery is open. */
export function msgTaxa({ status, st_entrega }: Pedido): string | undefined {
  const aberta = st_entrega === StatusEntrega.novoBairro || st_entrega === StatusEntrega.distanciaMaior;
  if (!status || !aberta) return undefined;
  if (status === StatusPedido.rejeitado) return 'Infelizmente não conseguimos te atender!';
  return st_entrega === StatusEntrega.novoBairro
    ? 'Vamos verificar se conseguiremos entregar no seu bairro'
    : 'Vamos verificar se conseguiremos entregar nessa distância';
}
