/*
 * Gathers the heading of a product's technical sheet: title, labelled data, details and price.
 */
import { dinheiroDigitado } from '../../../core/dinheiro';
import type { FichaTecnica } from '../../../stock/ficha-tecnica';
import type { CabecalhoDaFicha } from '../stock/planilha-da-ficha-tecnica';
import { gruposDe, Medida, type Produto } from '../../produto';
import { semMarcas } from '../../sem-marcas';

export function fichaDoProduto(produto: Produto, { dataUltimaAtualizacao }: FichaTecnica): CabecalhoDaFicha {
  const { nome, codigoInterno, categoria, preco, medida, detalhes } = produto;
  const opcoes = gruposDe(produto);
  // The labels are the keys, and string keys like these keep the order in which they are written.
  const dados = {
    'Nome:': nome,
    'Código:': codigoInterno,
    'Categoria:': categoria?.descricao,
    'Preço:': dinheiroDigitado(preco),
    'Unidade de Medida:': medida === Medida.kilograma ? 'Quilograma' : 'Unidade',
    'Possui Sabores:': opcoes.some(({ sabor }) => sabor) ? 'Sim' : 'Não',
    'Data da Última Alteração:': dataUltimaAtualizacao,
  };
  // The price goes out twice: formatted among the data, and here as the product holds it.
  return { titulo: `Ficha Técnica Produto - ${nome}`, dados, detalhes: semMarcas(detalhes), preco };
}
