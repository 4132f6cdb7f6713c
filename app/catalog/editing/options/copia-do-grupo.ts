import type { ItemOpcao, OpcaoProduto } from '../../produto';

const DO_GRUPO = ['nome', 'obrigatorio', 'qnt', 'qntMin', 'permiteRepetirItem', 'sabor'] as const;

/** With what stands there when the group has no value. */
const DO_ITEM = {
  nome: '',
  detalhes: null,
  ordem: null,
  imagem: null,
  preco: 0,
  precoOriginal: null,
  precoConsumo: null,
  precoOriginalConsumo: null,
  promocaoDelivery: false,
  promocaoConsumo: false,
  dataTerminoPromocaoDelivery: null,
  dataTerminoPromocaoConsumo: null,
} satisfies Partial<ItemOpcao>;

/**
 * The copy that a product has of a group, after the group has changed. It keeps its place and offers what it offered, as
 * far as the group still has it. Of the group and its items, `alternados` were switched on or off.
 */
export function acompanharGrupo(copia: OpcaoProduto, grupo: OpcaoProduto, alternados: string[] = []): OpcaoProduto {
  const venda = ({ id, on }: { id: string; on?: boolean | null }) => alternados.includes(id) && { on: on !== false };
  const itens = (copia.itens ?? []).flatMap((item) => {
    const atual = grupo.itens?.find(({ id }) => id === item.id);
    return atual ? [{ ...item, ...doItem(atual), ...venda(atual) }] : [];
  });
  const doGrupo = Object.fromEntries(DO_GRUPO.map((campo) => [campo, grupo[campo] ?? null]));
  return { ...copia, ...doGrupo, ...venda(grupo), itens };
}

function doItem(item: ItemOpcao): Partial<ItemOpcao> {
  const campos = Object.entries(DO_ITEM) as [keyof typeof DO_ITEM, unknown][];
  return Object.fromEntries(
    campos.map(([campo, vazio]) => [campo, item[campo] === '' ? vazio : (item[campo] ?? vazio)]),
  );
}

/**
 * The groups of a product with a copy of this one, which offers the items with these ids; without any, the product loses
 * the group. It comes to `posicao`, which counts from 1, or stays where it is; a new one goes to the end.
 */
export function colocarGrupo(
  opcoes: OpcaoProduto[],
  grupo: OpcaoProduto,
  itens: string[],
  posicao?: number,
): OpcaoProduto[] {
  const lugar = opcoes.findIndex(({ id }) => id === grupo.id);
  const outras = opcoes.filter(({ id }) => id !== grupo.id);
  if (!itens.length) return lugar < 0 ? opcoes : numerar(outras);
  const copia = { ...grupo, itens: (grupo.itens ?? []).filter(({ id }) => itens.includes(id)) };
  const destino = posicao ? posicao - 1 : lugar < 0 ? outras.length : lugar;
  return numerar(outras.toSpliced(destino, 0, copia));
}

export function numerar<T extends { ordem?: number | null }>(lista: T[]): T[] {
  return lista.map((registro, ordem) => ({ ...registro, ordem }));
}
