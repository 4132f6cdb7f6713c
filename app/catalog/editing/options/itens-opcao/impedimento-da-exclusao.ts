import type { OpcaoProduto } from '../../../produto';

/** Why an item that these groups have cannot be deleted: one of them needs it. */
export function impedimentoDaExclusao(comItem: OpcaoProduto[]): string | undefined {
  for (const { nome, itens = [], qntMin } of comItem) {
    if (itens.length === 1) return `Não é possível excluir. A opção ${nome} possui apenas este item.`;
    if (qntMin > 0 && qntMin >= itens.length) {
      return `Não é possível excluir. A opção ${nome} precisa ter no mínimo ${qntMin} itens.`;
    }
  }
  return undefined;
}
