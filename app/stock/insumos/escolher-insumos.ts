/*
 * Narrows the stock items down to those that pass the filters and sorts them if an order was
 * chosen. The code and the name are searched for a part, the other filters must match exactly.
 */
import { normalizar } from '../../core/lists/texto-de-busca';
import type { Ordenacao } from '../../core/export/cabecalho-ordenavel';
import type { Insumo } from '../insumo';

/** What a row must have. An empty text asks for nothing. */
export type FiltrosDeInsumos = Record<'situacaoEstoque' | 'codigo' | 'nome' | 'categoriaId' | 'unidadeMedida', string>;

export const semFiltros: FiltrosDeInsumos = {
  situacaoEstoque: '',
  codigo: '',
  nome: '',
  categoriaId: '',
  unidadeMedida: '',
};

const ordemDosTextos = new Intl.Collator('pt-BR');

/** The rows that the table shows: those that pass every filter, in the order that was chosen. */
export function escolherInsumos(
  insumos: Insumo[],
  { nome, codigo, ...iguais }: FiltrosDeInsumos,
  ordenacao?: Ordenacao,
): Insumo[] {
  const procurado = normalizar(nome);
  // Empty filters are dropped here, since comparing a field with an empty text would refuse every
  // row that has a value.
  const exigidos = Object.entries(iguais).filter(([, valor]) => valor) as [keyof typeof iguais, string][];
  const escolhidos = insumos.filter(
    (insumo) =>
      insumo.codigo.includes(codigo) &&
      normalizar(insumo.nome).includes(procurado) &&
      exigidos.every(([campo, valor]) => insumo[campo] === valor),
  );
  if (!ordenacao) return escolhidos;
  const { campo, ordem } = ordenacao;
  const sentido = ordem === 'asc' ? 1 : -1;
  const valor = (insumo: Insumo) => insumo[campo as keyof Insumo] ?? '';
  // Sorts in place, which leaves the caller's list alone because filter has made a new one.
  return escolhidos.sort((a, b) => sentido * comparar(valor(a), valor(b)));
}

function comparar(a: string | number, b: string | number): number {
  return typeof a === 'number' ? a - Number(b) : ordemDosTextos.compare(a, String(b));
}
