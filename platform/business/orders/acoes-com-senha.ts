import { AcaoSenhaAdm, type Local } from '../../../app/core/business-document/local';
import { ehRascunho } from '../../../app/orders/movimentos';
import { acoesAoCancelar, acoesAoExcluir } from '../../../app/orders/record/acoes-ao-excluir';
import { mudaPagamento } from '../../../app/orders/record/muda-pagamento';
import type { Pedido } from '../../../app/orders/record/pedido';
import { tirouProduto } from '../../../app/orders/record/tirou-produto';
import { exigirSenhaAdm } from '../accounts/senha-adm';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { aparece, naMesa } from './com-a-loja';
import { pelaEquipe } from './pelo-cliente';
import { interrompeu } from './terminou';

/** What a business guards with its password in an order that it has: the apps ask for it, and here it must have been given. */
export function acoesComSenha(business: Business): void {
  const { documents, duties, equipe } = business;
  duties.refuse<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const temMesas = () => Boolean(documents.get<Local>(`locais/${change.local}`)?.config?.consumir);
    for (const acao of acoesDe(change, temMesas)) exigirSenhaAdm(business, change.local, change.uid!, acao);
  });

  duties.correct<Pedido>('pedidos', ({ before, after }) => {
    const muda = before && after && aparece(before) && naMesa(before) !== naMesa(after);
    return { mudouDeMesa: muda || before?.mudouDeMesa };
  });
}

function acoesDe({ before, after }: DocumentChange<Pedido>, temMesas: () => boolean): AcaoSenhaAdm[] {
  if (!before || !aparece(before)) return [];
  // Where nobody eats, no order gets out of the password's reach by being said to be one of a table.
  const valendo = (acoes: AcaoSenhaAdm[]) => (acoes.length && !temMesas() ? [AcaoSenhaAdm.excluirPedido] : acoes);
  if (!after) return valendo(acoesAoExcluir(before));
  // As a draft that is on no table, it could be emptied by anybody.
  const sumiu = after.tipo !== before.tipo && ehRascunho(before) && ehRascunho(after);
  return [
    ...(interrompeu(before, after) ? valendo(acoesAoCancelar(after)) : []),
    ...(mudaPagamento(before, after) ? [AcaoSenhaAdm.alterarFormaPagamentoPedido] : []),
    ...(sumiu || tirouProduto(before, after) ? [AcaoSenhaAdm.excluirProdutoPedido] : []),
  ];
}
