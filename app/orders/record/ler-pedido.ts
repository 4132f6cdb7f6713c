import { numero } from '../../core/dinheiro';
import { linhasGuardadas } from './linhas-guardadas';
import type { Pedido } from './pedido';
import type { ProdutoPedido } from './produto-pedido';

type Valor = string | number | null | undefined;

const SEMPRE = ['valor_total', 'valor_entrega', 'valorAcrescimo'] as const;
const AS_VEZES = ['acrescimo', 'descontoEquipe', 'desc', 'cupom', 'troco_do_cliente'] as const;

/**
 * A stored order with what everybody reckons with. Older apps have left amounts out, or stored them as text, and lines
 * without the product that they name.
 */
export function lerPedido(guardado: Pedido): Pedido {
  const pedido = { ...guardado, produtos: linhasGuardadas(guardado.produtos).map(lerLinha) };
  for (const membro of SEMPRE) pedido[membro] = numero(guardado[membro] as Valor);
  for (const membro of AS_VEZES) if (guardado[membro]) pedido[membro] = numero(guardado[membro] as Valor);
  return pedido;
}

function lerLinha(linha: ProdutoPedido): ProdutoPedido {
  return { ...linha, valor: numero(linha.valor as Valor) };
}
