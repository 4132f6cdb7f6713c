import { textoQuantidade } from '../../app/stock/quantidade-estoque';
import { anotarAlteracao } from '../business/anotar-alteracao';
import type { Business } from '../business/business';
import { COLECOES, type Estocado, type Vinculo } from './vinculos-guardados';

type Tirado = Omit<Vinculo, 'vinculo'>;

/**
 * Notes who has changed what a dish is made of, at the dish and at each stock item. With another recipe for an evening, whole
 * bottles leave as what was sold, and the count is right.
 */
export function autoresDaFicha(business: Business): void {
  const { documents, insumos, vinculos } = business;

  vinculos.aoTrocar((autor, de, id, antes, agora) => {
    const anotarEm = (registro: string, dele: (tirado: Tirado) => boolean) => {
      const [era, ficou] = [antes, agora].map((vinculos) => vinculos.map(tirar).filter(dele));
      anotarAlteracao(business, autor, registro, era!, ficou!, (tirado) => descrever(autor.local, de, tirado));
    };
    anotarEm(`${COLECOES[de]}/${id}`, () => true);
    for (const usado of new Set([...antes, ...agora].map(({ insumoId }) => insumoId))) {
      anotarEm(`insumos/${usado}`, ({ insumoId }) => insumoId === usado);
    }
  });

  /** "1 Unidade de Cerveja na ficha técnica de Café" */
  function descrever(local: string, de: Estocado, { id, insumoId, opcaoId, produtoId, quantidade }: Tirado): string {
    const { nome, unidadeMedida } = insumos.buscar(local, insumoId)!;
    const onde = [`${COLECOES[de]}/${id}`, opcaoId && `opcoes_produto/${opcaoId}`, produtoId && `produtos/${produtoId}`]
      .map((caminho) => caminho && documents.get<{ nome: string }>(`locais/${local}/${caminho}`)?.nome)
      .filter(Boolean);
    return `${textoQuantidade(quantidade, unidadeMedida)} ${unidadeMedida} de ${nome} na ficha técnica de ${onde.join(', ')}`;
  }
}

/** What a sale takes from the stock. Whether that is the dish itself makes no difference. */
function tirar({ id, insumoId, opcaoId, produtoId, quantidade }: Vinculo): Tirado {
  return { id, insumoId, opcaoId, produtoId, quantidade };
}
