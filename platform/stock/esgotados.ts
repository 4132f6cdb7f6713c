import { Medida, type ItemOpcao, type Produto } from '../../app/catalog/produto';
import type { ConfiguracaoEstoque } from '../../app/stock/configuracao-estoque';
import type { Business } from '../business/business';
import { foraDeVenda, type Vendavel } from '../business/catalog/fora-de-venda';
import { lerConfiguracao } from './configuracao-guardada';
import { quantoRestar } from './quanto-restar';
import { COLECOES, type Estocado, type VinculoEmEstoque } from './vinculos-guardados';

type Configuracao = ConfiguracaoEstoque | undefined;

const TODOS = ['produtos', 'itens'] as const;
/** What the staff reads beside it. Only people say when it is over "until the end of the shift". */
const DESATIVADO = { produtos: 'permanente', itens: undefined };

/**
 * What not one more can be made of goes off the menu in that moment. It comes back when there is enough, or when the stock
 * no longer counts it. Answers what is to be done when the settings change.
 */
export function esgotados(business: Business): (local: string, antes: Configuracao, agora: Configuracao) => void {
  const { documents, duties, memory, movimentos, vinculos } = business;
  const cardapio = { produtos: foraDeVenda(business), itens: foraDeVenda(business, 'itens_opcao') };

  movimentos.aoMudar((local, insumoId, antes, depois) => {
    for (const { de, id } of vinculos.queUsamMais(local, insumoId, Math.min(antes, depois))) {
      if (!desativa(lerConfiguracao(memory, local), de)) continue;
      const agora = vinculos.listar(local, de, { ids: [id] });
      const eram = agora.map((um) => (um.insumoId === insumoId ? { ...um, emEstoque: antes } : um));
      seguir(local, de, id, eram, agora);
    }
  });

  vinculos.aoTrocar(({ local }, de, id, antes, agora) => {
    if (desativa(lerConfiguracao(memory, local), de)) seguir(local, de, id, antes, agora);
  });

  // What the staff switches by hand stays as it is. So do products.
  duties.follow<ItemOpcao>('itens_opcao', ({ before, after, byClient, local, id }) => {
    if (byClient && before?.on !== after?.on) cardapio.itens.esquecer(local, id);
  });

  function seguir(local: string, de: Estocado, id: string, antes: VinculoEmEstoque[], agora: VinculoEmEstoque[]): void {
    const registro = documents.get<Vendavel & Pick<Produto, 'medida'>>(`locais/${local}/${COLECOES[de]}/${id}`);
    if (!registro) return;
    const partes = registro.medida === Medida.kilograma ? 1000 : 1;
    const [tinhaAcabado, acabou] = [antes, agora].map((um) => um.length > 0 && !quantoRestar(um, partes).quantidade);
    if (acabou === tinhaAcabado) return;
    const { on = true, desativado } = registro;
    if (acabou) cardapio[de].tirar(local, { id, on, desativado }, 'estoque', DESATIVADO[de]);
    else cardapio[de].devolver(local, id, 'estoque');
  }

  return (local, antes, agora) => {
    for (const de of TODOS) {
      const [desativava, desativando] = [desativa(antes, de), desativa(agora, de)];
      if (desativava === desativando) continue;
      for (const [id, vinculados] of Map.groupBy(vinculos.listar(local, de), (vinculo) => vinculo.id)) {
        seguir(local, de, id, desativava ? vinculados : [], desativando ? vinculados : []);
      }
    }
  };
}

/** Unless the business has said that it does not want that. */
function desativa(configuracao: Configuracao, de: Estocado): boolean {
  if (!configuracao?.ativado) return false;
  return (de === 'produtos' ? configuracao.desativarProdutos : configuracao.desativarItens) ?? true;
}
