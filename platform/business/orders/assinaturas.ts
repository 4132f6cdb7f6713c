import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { encerrado } from '../../../app/orders/movimentos';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { pagoOnline } from '../../../app/orders/record/pago-online';
import { nomesDosAtendentes, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { porForma } from '../../../app/orders/record/por-forma';
import { recebidoNaLoja, recebimentos } from '../../../app/orders/record/recebimentos';
import type { Business } from '../business';
import { isSameValue, type Stored } from '../frame/plain-values';
import { semResposta } from './com-a-loja';
import { mesmasLinhas } from './mesmas-linhas';
import { pelaEquipe } from './pelo-cliente';
import { interrompeu, terminou } from './terminou';

/**
 * Whose order it is, where and when, and what is to be paid for it; and whatever its customer, or a ticket, has people read: it
 * may send them and their money elsewhere.
 */
const DITOS = [
  'cliente',
  'tipo',
  'numero_mesa',
  'endereco_entrega',
  'enderecoRetirar',
  'previsao',
  'agendado',
  'agendamento',
  'entregador',
  'observacoes',
  'levarSimples',
  'qntPessoas',
  'valor_entrega',
  'st_entrega',
  'acrescimo',
  'valorAcrescimo',
  'acrescimoReais',
  'descontoEquipe',
  'valor_total',
] satisfies (keyof Pedido)[];
/** How that is to be paid. */
const DO_PAGAMENTO = ['forma_pagamento', 'formasPagamento', 'chavePix', 'troco'] satisfies (keyof Pedido)[];

/** Who has decided something about an order, or has taken its money, stands in it by name. */
export function assinaturas({ duties, equipe }: Business): void {
  // An order that is called paid is handed over. If the money is missing in the evening, nothing else tells who has taken it.
  duties.keep<Pedido>('pedidos', ['quemRecebeu']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, byClient, local, uid } = change;
    const recebeu = after.pago && (!before?.pago || recebeuDeNovo(before, after));
    const naLoja = !pagoOnline(after) || recebidoNaLoja(after);
    // The end of a shift takes no money, nor does whoever adds what is still to be paid.
    const nome = recebeu && naLoja && equipe.nome(local, uid);
    // Whoever has said so before still has what he took, also when he has taken that back, or somebody else takes the rest.
    const antes = before?.quemRecebeu;
    if (nome) change.set({ quemRecebeu: [...new Set([...(antes ?? []), nome])] });
    else if (byClient) change.set({ quemRecebeu: antes });
    // Only the back end knows that it was paid in the app.
    else if (recebeu && !naLoja) change.set({ quemRecebeu: undefined });
  });

  duties.keep<Pedido>('pedidos', ['atendentes']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, uid } = change;
    const atendeu = !before || decidiu(before, after);
    // Whoever takes it out has its money, whether or not he is said to bring it.
    const levou = after.status === StatusPedido.entregando && before?.status !== after.status;
    if (!pelaEquipe(equipe, change) || !(atendeu || levou)) return;
    const nome = equipe.nome(local, uid);
    // Whoever comes later must not hide what somebody has decided before him.
    const atendentes = [...new Set([...nomesDosAtendentes(before), nome])];
    change.set({ atendentes, ...(atendeu && { atendente: { uid, nome } }) });
  });
}

/**
 * Whether somebody has placed it or taken it on, entered something, taken something off, called it off or had somebody owe it:
 * he signs that.
 */
function decidiu(before: Stored<Pedido>, after: Stored<Pedido>): boolean {
  if (semResposta(before) && after.status !== before.status) return true;
  // Nobody takes money for what was paid in the app, and still somebody hands it over.
  if (terminou(before, after) && pagoOnline(after)) return true;
  if (!mesmasLinhas(before, after) || !isSameValue(before.atendente, after.atendente)) return true;
  if (interrompeu(before, after)) return true;
  if (devedor(after) && (devedor(after) !== devedor(before) || terminou(before, after))) return true;
  if (recebeuDeOutroJeito(before, after)) return true;
  const mudou = (campo: keyof Pedido) => !isSameValue(before[campo], after[campo]);
  if (DITOS.some(mudou)) return true;
  // The end of a shift takes that for true. Whoever takes the money is named besides.
  const recebeu = after.pago && !before.pago;
  return !encerrado(after) && !recebeu && DO_PAGAMENTO.some(mudou);
}

/** Whether somebody closes a bill that was paid with more on it, or says that its money came otherwise: that is up to him then. */
function recebeuDeNovo(before: Stored<Pedido>, after: Stored<Pedido>): boolean {
  const cobrouMais = terminou(before, after) && centavos(after.valor_total) > centavos(before.valor_total);
  return cobrouMais || recebeuDeOutroJeito(before, after);
}

/** Whether less has come in one way than somebody had said who took it: the cash in the drawer would be nobody's. */
function recebeuDeOutroJeito(...pedidos: [Pedido, Pedido]): boolean {
  const [antes, agora] = pedidos.map((pedido) => porForma(recebimentos(pedido)));
  return [...antes!].some(([fp, valor]) => (agora!.get(fp) ?? 0) < valor);
}

/** Who owes it, or will once it is closed. */
export function devedor(pedido: Stored<Pedido> | undefined): string | undefined {
  return pedido?.forma_pagamento === FormaPagamentoTipo.prazo ? chaveDoCliente(pedido.cliente) : undefined;
}
