import { isDeepStrictEqual } from 'node:util';
import { PermissaoPedido } from '../../../app/accounts/usuario';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { encerrado } from '../../../app/orders/movimentos';
import { ajustesDaEquipe } from '../../../app/orders/record/ajustes-da-equipe';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { CENTAVO, descontado } from '../../../app/orders/record/descontado';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import { pagoOnline } from '../../../app/orders/record/pago-online';
import { SEM_VENDA, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { recebidoNaLoja } from '../../../app/orders/record/recebimentos';
import { tirouProduto } from '../../../app/orders/record/tirou-produto';
import { SEM_PERMISSAO } from '../accounts/equipe';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import type { Stored } from '../frame/plain-values';
import { ultimoTurno } from '../hours/turno';
import { antesDaLoja } from './com-a-loja';
import { pelaEquipe } from './pelo-cliente';
import { terminou } from './terminou';

/** What a customer has decided, or the back end for him. */
const DO_CLIENTE = [
  'cliente_solicitou',
  'cli_cancelou',
  'desc',
  'pontos',
  'cupom',
  'cupomId',
  'cartaoPagamento',
  'adquirentePix',
  'pendenteNovo',
  'pendenteAgendamento',
] satisfies (keyof Pedido)[];

/** What the staff enters and changes is noted, and whoever only takes orders further changes nothing of what was ordered. */
export function passosDaEquipe({ documents, duties, equipe }: Business): void {
  duties.keep<Pedido>('pedidos', DO_CLIENTE, (change) => pelaEquipe(equipe, change));
  // Whoever has ordered in the app earns and owes what the order brings.
  duties.keep<Pedido>('pedidos', ['cliente'], ({ before, after }) => {
    return Boolean(before?.cliente_solicitou && before.cliente?.uid !== after?.cliente?.uid);
  });
  // Whoever brings it asks for what the customer was told. What the staff takes off then is a discount.
  duties.keep<Pedido>('pedidos', ['tipo', 'valor_entrega'], ({ before, after }) => {
    const semTaxa = after?.tipo !== before?.tipo || numero(after?.valor_entrega) < numero(before?.valor_entrega);
    // Whatever somebody calls it since.
    return Boolean(before?.data_entrega) && semTaxa;
  });

  // Only whoever carries it says that it has arrived. Then nobody asks for its money at the door any more.
  duties.keep<Pedido>('pedidos', ['entregou'], ({ before, local, uid }) => {
    const entregador = equipe.membro(local, uid)?.entregador?.id;
    return !entregador || entregador !== before?.entregador?.id;
  });

  // Which fields and steps each permission opens, the access rules say. They cannot look into the lines, nor add up.
  duties.refuse<Pedido>('pedidos', (change) => {
    const { before, after, local, uid } = change;
    if (!before || !after || !pelaEquipe(equipe, change)) return;
    if (equipe.membro(local, uid)?.permissoes.pedidos.includes(PermissaoPedido.cadastrar)) return;
    const mesmaConta = mesmasLinhas(before, after) && Math.abs(semAjustes(before) - semAjustes(after)) < CENTAVO;
    // What a line took would be back in the stock, and nobody else would know what became of it.
    if (!mesmaConta || tirouProduto(before, after)) throw new Recusa(SEM_PERMISSAO);
  });

  // An order that is called paid is handed over. If the money is missing in the evening, nothing else tells who has taken it.
  duties.keep<Pedido>('pedidos', ['quemRecebeu']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, uid } = change;
    // Whoever closes a bill that was paid takes the money for what he adds to it.
    const cobrouMais = terminou(before, after) && centavos(after.valor_total) > centavos(before?.valor_total);
    if (!after.pago || (before?.pago && !cobrouMais)) return;
    if (pagoOnline(after) && !recebidoNaLoja(after)) return change.set({ quemRecebeu: undefined });
    // Whoever has said so before still has what he took, also when he has taken that back, or somebody else takes the rest.
    // The end of a shift takes no money.
    const nome = equipe.membro(local, uid)?.nome;
    if (nome) change.set({ quemRecebeu: [...new Set([...(after.quemRecebeu ?? []), nome])] });
  });

  duties.complete<Pedido>('pedidos', (change) => {
    if (!pelaEquipe(equipe, change)) return;
    const { before, after, local, uid } = change;
    // Whoever enters something signs it, and so does he who takes something off, calls it off or has somebody owe it.
    const subiu = (desconto: (pedido: Pedido) => number) => desconto(after) > (before ? desconto(before) : 0);
    const descontou = subiu(({ descontoEquipe }) => numero(descontoEquipe)) || subiu(descontoTirado);
    const desfez = SEM_VENDA.includes(after.status) && after.status !== before?.status;
    const fiou = devedor(after) && devedor(after) !== devedor(before);
    const mudou = !before || !mesmasLinhas(before, after);
    if (mudou || descontou || desfez || fiou || !isDeepStrictEqual(after.atendente ?? null, before.atendente ?? null)) {
      change.set({ atendente: { uid, nome: equipe.membro(local, uid)?.nome ?? '' } });
    }
    if (before) change.set({ data_hora: dataDoTurno(change) });
    // A new order has both once the duties run again, and its shift is not looked up once more.
    else if (!('cliente_solicitou' in after)) change.set({ data_hora: dataDoTurno(change), cliente_solicitou: false });
  });

  /**
   * With other lines, moved to a table or away from it, saved again or begun only then, an order belongs to the shift of that
   * moment, or else to the last opening of the cash drawer.
   */
  function dataDoTurno({ before, after, local, time }: DocumentChange<Pedido>): Date | null | undefined {
    if (before) {
      const aComecar = !before.status || antesDaLoja(before) || before.status === StatusPedido.agendado;
      const comecou = aComecar && after!.status !== before.status;
      const mesma = after!.tipo === before.tipo && isDeepStrictEqual(after!.data_hora, before.data_hora);
      if (encerrado(before) || (mesma && !comecou && mesmasLinhas(before, after!))) return before.data_hora;
    }
    const ultimo = { orderBy: 'dataHora', descending: true, limit: 1 };
    const caixa = () => documents.find<CaixaFinanceiro>(`locais/${local}/caixas_financeiro`, ultimo)[0];
    return ultimoTurno(documents, local)?.inicio ?? caixa()?.dataHora ?? time;
  }
}

/** In cents. Somebody else may have written it down long before. */
function descontoTirado(pedido: Pedido): number {
  const tirado = descontado(pedido) - numero(pedido.cupom) - numero(pedido.desc);
  return Math.min(centavos(pedido.descontoEquipe), centavos(tirado));
}

function devedor(pedido: Stored<Pedido> | undefined): string | undefined {
  return pedido?.forma_pagamento === FormaPagamentoTipo.prazo ? chaveDoCliente(pedido.cliente) : undefined;
}

/** Wherever the kitchen stands with them. Older lines get their ids when they are stored again. */
function mesmasLinhas(...pedidos: [Pedido, Pedido]): boolean {
  const [antes, agora] = pedidos.map(({ produtos }) =>
    lerLinhas(produtos).map(({ id, statusProduto, ...linha }): Partial<ProdutoPedido> => linha),
  );
  return isDeepStrictEqual(antes, agora);
}

/** What was ordered, without what is added and taken off when it is paid. */
function semAjustes(pedido: Pedido): number {
  return numero(pedido.valor_total) - numero(pedido.valor_entrega) - ajustesDaEquipe(pedido);
}
