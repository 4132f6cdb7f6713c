import type { ItemOpcao, OpcaoProduto } from '../../produto';
import { precosParaDocumento, precosParaForm } from './precos/precos-digitados';

/**
 * The items of a group with this one: at its place as it is now, or at the end. Flavours keep the price that they have in
 * the group, since that differs from one size to the next.
 */
export function comItem({ itens = [], sabor }: Pick<OpcaoProduto, 'itens' | 'sabor'>, item: ItemOpcao): ItemOpcao[] {
  const anterior = itens.find(({ id }) => id === item.id);
  const { id, nome, detalhes = null, imagem = null, on = true, cadastrar = null } = item;
  const precos = precosParaDocumento(precosParaForm(sabor && anterior ? anterior : item));
  const novo = { id, nome, detalhes, imagem, on, cadastrar, ...precos };
  if (!anterior) return [...itens, { ...novo, ordem: itens.length }];
  return itens.map((outro, lugar) => (outro === anterior ? { ...novo, ordem: outro.ordem ?? lugar } : outro));
}
