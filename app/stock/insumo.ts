/** In which a stock item is counted. Units are whole, kilograms and litres go down to the thousandth. */
export const UnidadeMedida = { UN: 'Unidade', KG: 'Quilograma', L: 'Litro' } as const;
export type UnidadeMedida = (typeof UnidadeMedida)[keyof typeof UnidadeMedida];

export const SituacaoEstoque = {
  REGULAR: 'regular',
  ABAIXOMINIMO: 'abaixoMinimo',
  SEMESTOQUE: 'semEstoque',
  NEGATIVO: 'negativo',
} as const;
export type SituacaoEstoque = (typeof SituacaoEstoque)[keyof typeof SituacaoEstoque];

/** A product or option item is the stock item itself, or takes some of it. */
export const TipoVinculo = { PROPRIO: 'Proprio', USA: 'Usa' } as const;
export type TipoVinculo = (typeof TipoVinculo)[keyof typeof TipoVinculo];

/** Something that the business buys and uses up. The stock works out what is left of it, and keeps the dates. */
export interface Insumo {
  id: string;
  /** Five digits. */
  codigo: string;
  nome: string;
  categoriaId: string;
  /** Name of the category. */
  categoria: string;
  unidadeMedida: UnidadeMedida;
  quantidade: number;
  quantidadeMinima: number;
  descricao: string | null;
  situacaoEstoque: SituacaoEstoque;
  /** As JSON has them. */
  dataCadastro: string;
  dataUltimaAtualizacao: string;
}

/** What people say about a stock item. Only a new one brings its quantity along; later on, movements change it. */
export type DadosDoInsumo = Pick<
  Insumo,
  'codigo' | 'nome' | 'categoriaId' | 'unidadeMedida' | 'quantidadeMinima' | 'descricao'
>;
export type NovoInsumo = DadosDoInsumo & { quantidade: number | null };

export interface CategoriaInsumo {
  id: string;
  nome: string;
  quantidadeInsumos: number;
}
