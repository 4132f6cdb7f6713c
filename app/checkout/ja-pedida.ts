import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { produtoIgual } from './juntar-linha';

/** Whether a line asks for what the order has already, and not for more of it: that stays, whatever has run out since. */
export function jaPedida(linha: ProdutoPedido, antiga: ProdutoPedido): boolean {
  const { qnt, peso } = linha;
  return (
    linha.produto.id === antiga.produto.id &&
    (linha.qntResgatado ?? 0) === (antiga.qntResgatado ?? 0) &&
    (qnt ?? 1) <= (antiga.qnt ?? 1) &&
    (peso ?? 0) <= (antiga.peso ?? 0) &&
    produtoIgual(antiga, { ...linha, observacoes: antiga.observacoes })
  );
}
