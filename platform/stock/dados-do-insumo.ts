/*
 * Turns the raw body of a request into the data of a stock item. The checks run one after the
 * other and the first that fails throws a `Refusal` with a message for the user, so data is
 * returned only when all have passed. Categories and codes are compared within the one business.
 */
import { ehQuantia } from '../../app/core/quantia';
import { UnidadeMedida, type DadosDoInsumo } from '../../app/stock/insumo';
import { Refusal } from '../business/frame/api';
import type { Data } from '../business/frame/plain-values';
import type { InsumosGuardados } from './insumos-guardados';

const UNIDADES: unknown[] = Object.values(UnidadeMedida);

/** What people say about a stock item, new or stored, or why it cannot be kept. Everything else in the body is ignored. */
export function lerDadosDoInsumo(
  guardados: InsumosGuardados,
  local: string,
  { codigo, nome, categoriaId, unidadeMedida, quantidadeMinima, descricao }: Data,
  id?: string,
): DadosDoInsumo {
  if (typeof codigo !== 'string' || !/^\d{5}$/.test(codigo) || codigo === '00000') {
    throw new Refusal(400, 'Digite um código de cinco números.');
  }
  exigirNome(nome);
  if (!UNIDADES.includes(unidadeMedida)) throw new Refusal(400, 'Escolha a unidade de medida.');
  if (!ehQuantia(quantidadeMinima)) throw new Refusal(400, 'Digite a quantidade mínima.');
  // Finding a stored category with exactly this id is also what makes the cast to `string` below
  // hold.
  if (!guardados.categorias(local).some((categoria) => categoria.id === categoriaId)) {
    throw new Refusal(400, 'Escolha uma categoria.');
  }
  const outro = guardados.comCodigo(local, codigo);
  // An item that is edited may keep its own code. Without an `id`, any holder of the code is a
  // conflict.
  if (outro && outro.id !== id) throw new Refusal(409, `O código ${codigo} já é do insumo "${outro.nome}".`);
  return {
    codigo,
    nome,
    categoriaId: categoriaId as string,
    unidadeMedida: unidadeMedida as UnidadeMedida,
    quantidadeMinima,
    descricao: typeof descricao === 'string' && descricao ? descricao : null,
  };
}

export function exigirNome(nome: unknown): asserts nome is string {
  // The minimum is measured without outer spaces, the maximum with them. The name itself is kept
  // as typed.
  if (typeof nome === 'string' && nome.trim().length >= 3 && nome.length <= 255) return;
  throw new Refusal(400, 'Digite um nome de 3 a 255 caracteres.');
}
