import { AcaoSenhaAdm, type Local } from '../../../app/core/business-document/local';
import { ehRascunho } from '../../../app/orders/movimentos';
import { acoesAoCancelar, acoesAoExcluir } from '../../../app/orders/record/acoes-ao-excluir';
import { mudaPagamento } from '../../../app/orders/record/muda-pagamento';
import { SEM_VENDA, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { retirada, tirouProduto } from '../../../app/orders/record/tirou-produto';
import { exigirSenhaAdm } from '../accounts/senha-adm';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { storedTime } from '../frame/plain-values';
import { pelaEquipe } from './pelo-cliente';

/** More than any evening needs. */
const MAIS_RETIRADAS = 100;

/** What a business guards with its password in an order that it has: the apps ask for it, and here it must have been given. */
export function acoesComSenha(business: Business): void {
  const { documents, duties, equipe } = business;
  duties.refuse<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const temMesas = () => Boolean(documents.get<Local>(`locais/${change.local}`)?.config?.consumir);
    for (const acao of acoesDe(change, temMesas)) exigirSenhaAdm(business, change.local, change.uid!, acao);
  });

  // Guests may have paid for it, and a business without a password is not asked.
  duties.keep<Pedido>('pedidos', ['retiradas']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, time, uid } = change;
    if (!before || !aparece(before) || !pelaEquipe(equipe, change) || !tirouProduto(before, after)) return;
    const nome = equipe.nome(local, uid);
    const nova = { nome, data: storedTime(time), ...retirada(before, after) };
    change.set({ retiradas: [...(before.retiradas ?? []), nova].slice(-MAIS_RETIRADAS) });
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
  const cancelou = after.status !== before.status && SEM_VENDA.includes(after.status);
  // As a draft that is on no table, it could be emptied by anybody.
  const sumiu = after.tipo !== before.tipo && ehRascunho(before) && ehRascunho(after);
  return [
    ...(cancelou ? valendo(acoesAoCancelar(after)) : []),
    ...(mudaPagamento(before, after) ? [AcaoSenhaAdm.alterarFormaPagamentoPedido] : []),
    ...(sumiu || tirouProduto(before, after) ? [AcaoSenhaAdm.excluirProdutoPedido] : []),
  ];
}

/** Whether the staff sees it. On a table it does, wherever its order stands. */
function aparece(pedido: Pick<Pedido, 'status' | 'tipo'>): boolean {
  return naMesa(pedido) || !ehRascunho(pedido);
}

function naMesa({ tipo }: Pick<Pedido, 'tipo'>): boolean {
  return tipo === TipoPedido.consumir;
}
