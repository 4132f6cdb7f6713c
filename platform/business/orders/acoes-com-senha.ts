import { AcaoSenhaAdm, type Local } from '../../../app/core/business-document/local';
import { ehRascunho } from '../../../app/orders/movimentos';
import { mudaPagamento } from '../../../app/orders/record/muda-pagamento';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { tirouProduto } from '../../../app/orders/record/tirou-produto';
import { exigirSenhaAdm } from '../accounts/senha-adm';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { pelaEquipe } from './pelo-cliente';

/** What a business guards with its password in an order that it has: the apps ask for it, and here it must have been given. */
export function acoesComSenha(business: Business): void {
  const { documents, duties, equipe } = business;
  duties.refuse<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const temMesas = () => Boolean(documents.get<Local>(`locais/${change.local}`)?.config?.consumir);
    for (const acao of acoesDe(change, temMesas)) exigirSenhaAdm(business, change.local, change.uid!, acao);
  });
}

function acoesDe({ before, after }: DocumentChange<Pedido>, temMesas: () => boolean): AcaoSenhaAdm[] {
  if (!before) return [];
  const naMesa = before.tipo === TipoPedido.consumir;
  const rascunho = ehRascunho(before);
  // What stands on a table is seen there, wherever its order stands.
  if (rascunho && !naMesa) return [];
  // Where nobody eats, no order gets out of the password's reach by being said to be one of a table.
  if (!after) return [naMesa && temMesas() ? AcaoSenhaAdm.excluirPedidoConsumo : AcaoSenhaAdm.excluirPedido];
  // As a draft that is on no table, it could be emptied by anybody.
  const sumiu = rascunho && after.tipo !== before.tipo && ehRascunho(after);
  return [
    ...(mudaPagamento(before, after) ? [AcaoSenhaAdm.alterarFormaPagamentoPedido] : []),
    ...(sumiu || tirouProduto(before, after) ? [AcaoSenhaAdm.excluirProdutoPedido] : []),
  ];
}
