import { itensDo, type ItemOpcao, type OpcaoProduto } from '../../produto';
import { precosParaDocumento, precosParaForm } from './precos/precos-digitados';

/**
 * The items of a group with this one: at its place as it is now, or at the end. There it keeps the price that it has in the
 * group, which may differ from one group to the next.
 */
export function comItem(grupo: Pick<OpcaoProduto, 'itens'>, item: ItemOpcao): ItemOpcao[] {
  const itens = itensDo(grupo);
  const anterior = itens.find(({ id }) => id === item.id);
  const { id, nome, detalhes = null, imagem = null, on = true, cadastrar = null } = item;
  const precos = precosParaDocumento(precosParaForm(anterior ?? item));
  const novo = { id, nome, detalhes, imagem, on, cadastrar, ...precos };
  if (!anterior)
    return [...itens, { ...novo, ordem: Math.max(-1, ...itens.map(({ ordem }, lugar) => ordem ?? lugar)) + 1 }];
  return itens.map((outro, lugar) => (outro === anterior ? { ...novo, ordem: outro.ordem ?? lugar } : outro));
}
