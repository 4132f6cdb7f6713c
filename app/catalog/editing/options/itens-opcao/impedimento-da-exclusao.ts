import { itensDo, type OpcaoProduto } from '../../../produto';

/** Why an item that these groups have cannot be deleted: one of them needs it. */
export function impedimentoDaExclusao(comItem: OpcaoProduto[]): string | undefined {
  for (const opcao of comItem) {
    const { nome, qntMin } = opcao;
    const itens = itensDo(opcao);
    if (itens.length === 1) return `Não é possível excluir. A opção ${nome} possui apenas este item.`;
    if (qntMin > 0 && qntMin >= itens.length) {
      return `Não é possível excluir. A opção ${nome} precisa ter no mínimo ${qntMin} itens.`;
    }
  }
  return undefined;
}
