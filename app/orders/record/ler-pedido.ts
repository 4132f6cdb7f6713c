import { numero } from '../../core/dinheiro';
import { linhasGuardadas } from './linhas-guardadas';
import type { ClientePedido, Pedido } from './pedido';
import type { ProdutoPedido } from './produto-pedido';

type Valor = string | number | null | undefined;

const SEMPRE = ['valor_total', 'valor_entrega', 'valorAcrescimo'] as const;
const AS_VEZES = ['acrescimo', 'descontoEquipe', 'desc', 'cupom', 'troco_do_cliente'] as const;

type Guardado = Pick<Pedido, (typeof SEMPRE | typeof AS_VEZES)[number]> & {
  produtos: Linha[];
  cliente?: Pick<ClientePedido, 'celular'> | null;
};

/**
 * A stored order with what everybody reckons with. Older apps have left amounts out, or stored them as text, and phone
 * numbers as numbers. What somebody does with a line finds it by its id: one that has none is known by its place.
 */
export function lerPedido<T extends Guardado>(guardado: T): T {
  const produtos = lerLinhas(guardado.produtos).map((linha, i) => ({ ...linha, id: linha.id || `linha-${i}` }));
  const pedido = { ...guardado, produtos };
  for (const membro of SEMPRE) pedido[membro] = numero(guardado[membro] as Valor);
  for (const membro of AS_VEZES) if (guardado[membro]) pedido[membro] = numero(guardado[membro] as Valor);
  const { cliente } = guardado;
  if (cliente?.celular) pedido.cliente = { ...cliente, celular: String(cliente.celular) };
  return pedido;
}

type Linha = Pick<ProdutoPedido, 'id' | 'opcoes' | 'valor' | 'qnt' | 'peso'> & { produto: object; ps: unknown[] };

/** Its lines alone. Screens send them back in this form, so the back end compares them in it. */
export function lerLinhas<T extends Linha>(produtos: (T | null)[] | null | undefined): T[] {
  return linhasGuardadas(produtos).map((linha) => ({
    ...linha,
    ps: linha.ps ?? [],
    valor: numero(linha.valor as Valor),
    ...(linha.qnt && { qnt: numero(linha.qnt as Valor) }),
    ...(linha.peso && { peso: numero(linha.peso as Valor) }),
  }));
}
