import type { ItemOpcao } from '../../app/catalog/produto';
import type { ConfiguracaoEstoque } from '../../app/stock/estoque.service';
import type { Business } from '../business/business';
import { foraDeVenda, type Vendavel } from '../business/catalog/fora-de-venda';
import { lerConfiguracao } from './configuracao-guardada';
import type { Estocado } from './vinculos-guardados';

/** What is made of a stock item goes off the menu in the moment in which that runs out, and comes back with it. */
export function esgotados(business: Business): void {
  const { documents, duties, memory, movimentos, vinculos } = business;
  const produtos = foraDeVenda(business);
  const itens = foraDeVenda(business, 'itens_opcao');

  movimentos.aoMudar((local, insumoId, antes, depois) => {
    const [acabou, voltou] = [antes > 0 && depois <= 0, antes <= 0 && depois > 0];
    const configuracao = acabou || voltou ? lerConfiguracao(memory, local) : undefined;
    if (!configuracao?.ativado) return;
    for (const id of feitosDe('produtos', local, insumoId)) {
      const produto = acabou && desativa(configuracao.desativarProdutos) && ler(local, 'produtos', id);
      // Only the staff says when it is over "until the end of the shift".
      if (produto) produtos.tirar(local, produto, 'estoque', 'permanente');
      else if (voltou && completo('produtos', local, id)) produtos.devolver(local, id, 'estoque');
    }
    for (const id of feitosDe('itens', local, insumoId)) {
      const item = acabou && desativa(configuracao.desativarItens) && ler(local, 'itens_opcao', id);
      if (item) itens.tirar(local, item, 'estoque');
      else if (voltou && completo('itens', local, id)) itens.devolver(local, id, 'estoque');
    }
  });

  // What the staff switches by hand stays as it is. So do products.
  duties.follow<ItemOpcao>('itens_opcao', ({ before, after, byClient, local, id }) => {
    if (byClient && before?.on !== after?.on) itens.esquecer(local, id);
  });

  function feitosDe(de: Estocado, local: string, insumoId: string): Set<string> {
    return new Set(vinculos.listar(local, de, { insumoId }).map(({ id }) => id));
  }

  function completo(de: Estocado, local: string, id: string): boolean {
    return vinculos.listar(local, de, { ids: [id] }).every(({ emEstoque }) => emEstoque > 0);
  }

  function ler(local: string, colecao: string, id: string): (Vendavel & { id: string }) | undefined {
    const registro = documents.get<Vendavel>(`locais/${local}/${colecao}/${id}`);
    return registro && { ...registro, id, on: registro.on !== false };
  }
}

/** Unless the business has said that it does not want that. */
function desativa(ajuste: ConfiguracaoEstoque['desativarProdutos']): boolean {
  return ajuste ?? true;
}
