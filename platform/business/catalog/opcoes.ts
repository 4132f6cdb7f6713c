import { isDeepStrictEqual } from 'node:util';
import { acompanharGrupo } from '../../../app/catalog/editing/options/copia-do-grupo';
import type { Ingrediente } from '../../../app/catalog/ingrediente';
import { gruposDe, itensDo, type ItemOpcao, type OpcaoProduto, type Produto } from '../../../app/catalog/produto';
import { numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import type { Business } from '../business';

type Ligavel = Pick<OpcaoProduto, 'id' | 'on'>;
type ComPreco = Partial<Record<(typeof PRECOS)[number], string | number | null>>;

/** Those of a promotion come back when it ends. */
const PRECOS = ['preco', 'precoConsumo', 'precoOriginal', 'precoOriginalConsumo'] as const;

/** Products carry copies of their option groups, which change and go with them. */
export function opcoes({ documents, duties, sweeps }: Business): void {
  const seguirNosProdutos = sweeps.define<Produto, { grupo: string; alternados: string[] }>({
    name: 'grupo-nos-produtos',
    collection: 'produtos',
    where: () => ({ aceitaOpcoes: true }),
    perform(produto, local, { grupo: procurado, alternados }) {
      const { id } = produto;
      const opcoes = gruposDe(produto);
      if (!opcoes.some((copia) => copia.id === procurado)) return;
      const grupo = documents.get<OpcaoProduto>(`locais/${local}/opcoes_produto/${procurado}`);
      const atuais = opcoes.flatMap((copia) => {
        if (copia.id !== procurado) return [copia];
        return grupo ? [acompanharGrupo(copia, grupo, alternados)] : [];
      });
      if (!isDeepStrictEqual(atuais, opcoes)) documents.update(`locais/${local}/produtos/${id}`, { opcoes: atuais });
    },
  });

  // Whoever looks after the options does not price the dishes, so nothing that is chosen with one makes it cheaper. Nor does
  // a product that stands beside it on the bill: that would be a discount which nobody has signed.
  const recusarDescontos = <Tipo>(colecao: string, itensDe: (documento: Tipo) => ComPreco[]) => {
    const descontos = (documento: Tipo | undefined) =>
      (documento ? itensDe(documento) : [])
        .flatMap((item) => PRECOS.map((preco) => Math.max(-numero(item[preco]), 0)))
        .reduce((soma, desconto) => soma + desconto, 0);
    duties.refuse<Tipo>(colecao, ({ before, after, byClient }) => {
      if (byClient && descontos(after as Tipo) > descontos(before as Tipo)) throw new Recusa('O preço está incorreto.');
    });
  };
  recusarDescontos<Produto>('produtos', (produto) => [produto, ...gruposDe(produto).flatMap(itensDo)]);
  recusarDescontos<OpcaoProduto>('opcoes_produto', itensDo);
  recusarDescontos<Ingrediente>('ingredientes', (ingrediente) => [ingrediente]);

  duties.follow<OpcaoProduto>('opcoes_produto', ({ before, after, local, id }) => {
    if (!before) return;
    const antes = after ? [before, ...(before.itens ?? [])] : [];
    const depois = after ? [after, ...(after.itens ?? [])] : [];
    seguirNosProdutos(local, { grupo: id, alternados: alternados(antes, depois) });
  });

  // What is off sale is so in every group.
  duties.follow<ItemOpcao>('itens_opcao', ({ before, after, local, id }) => {
    if (!before || !after || aVenda(before) === aVenda(after)) return;
    for (const grupo of documents.find<OpcaoProduto>(`locais/${local}/opcoes_produto`)) {
      if (!grupo.itens?.some((item) => item.id === id)) continue;
      const itens = grupo.itens.map((item) => (item.id === id ? { ...item, on: aVenda(after) } : item));
      documents.update(`locais/${local}/opcoes_produto/${grupo.id}`, { itens });
    }
  });
}

/** The ids of what was switched on or off. */
function alternados(antes: Ligavel[], depois: Ligavel[]): string[] {
  return depois
    .filter((atual) => antes.some((outro) => outro.id === atual.id && aVenda(outro) !== aVenda(atual)))
    .map(({ id }) => id);
}

function aVenda({ on }: Pick<Ligavel, 'on'>): boolean {
  return on !== false;
}
