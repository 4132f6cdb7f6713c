import { dinheiro } from '../../../app/core/dinheiro';
import type { Avaliacao } from '../../../app/history/avaliacao';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { limitRequests, readBody, Refusal } from '../frame/api';
import type { Aviso } from '../push';
import { antesDaLoja, comALoja } from './com-a-loja';
import { exigirPedido } from './exigir-pedido';

const AVISOS_POR_PEDIDO = 30;

const PARA_O_CLIENTE: Record<string, string> = {
  [StatusPedido.confirmado]: 'Seu pedido foi confirmado!',
  [StatusPedido.andamento]: 'Seu pedido está sendo preparado.',
  [StatusPedido.entregando]: 'Seu pedido saiu para entrega!',
  [StatusPedido.prontoRetirar]: 'Seu pedido está pronto para retirar!',
  [StatusPedido.finalizado]: 'Seu pedido foi finalizado. Obrigado pela preferência!',
  [StatusPedido.rejeitado]: 'Infelizmente não conseguimos atender o seu pedido.',
  [StatusPedido.cancelado]: 'Seu pedido foi cancelado.',
};

/** What the staff hears of an order besides its arrival. */
const NOVIDADES: Record<string, string> = {
  [StatusPedido.aguardandoPagamento]: 'pix',
  [StatusPedido.cancelado]: 'cancelamento',
};

/**
 * Tells the other side about an order. The app sends the whole order along, but only its id counts: what is said, and
 * to whom, comes from the stored one.
 */
export function avisos(business: Business): void {
  const { api, attempts, documents, duties, equipe, memory, push } = business;
  api.post('/notificar', async (c) => {
    const { destino, local, pedido } = await readBody(c, { destino: 'text', local: 'id', pedido: 'record' });
    const guardado = exigirPedido(business, c, local, pedido['id']);
    if (destino === 'cliente') equipe.exigir(c, local);
    limitar(local, guardado.id);

    if (destino === 'equipe') avisarEquipe(local, guardado);
    const body = PARA_O_CLIENTE[guardado.status ?? ''];
    if (destino === 'cliente' && body && guardado.cliente?.uid) {
      push.enviar(local, guardado.cliente.uid, { ...sobre(local, guardado), body });
    }
    return c.json({ msg: 'Notificação enviada.' });
  });

  // The app tells of an order that is placed in it, but a PIX is often paid when the customer has left it. Whoever calls off
  // what he was given already, such as an order for tomorrow, would not have his app tell of that.
  duties.follow<Pedido>('pedidos', ({ before, after, byClient, id, local }) => {
    if (!after) return;
    const chegou = !byClient && antesDaLoja(before) && comALoja(after);
    const desistiu = comALoja(before) && after.cli_cancelou;
    if (chegou || desistiu) avisarEquipe(local, { ...after, id });
  });

  api.post('/notificar-resposta', async (c) => {
    const { local, avaliacaoId, pedido } = await readBody(c, { local: 'id', pedido: 'record', avaliacaoId: 'id' });
    equipe.exigir(c, local, 'Avaliações');
    const { id, cliente } = exigirPedido(business, c, local, pedido['id']);
    const avaliacao = documents.get<Avaliacao>(`locais/${local}/avaliacoes/${avaliacaoId}`);
    const body = avaliacao?.idDoPedido === id && avaliacao.resposta?.descricao;
    if (!body) throw new Refusal(404, 'Resposta não encontrada.');
    limitar(local, id);
    const aviso = { title: nomeDoLocal(local), tipo: 'avaliacao', pedido_id: id, avaliacaoId } as const;
    if (cliente?.uid) push.enviar(local, cliente.uid, { ...aviso, body });
    return c.json({ msg: 'Notificação enviada.' });
  });

  function avisarEquipe(local: string, pedido: Pedido): void {
    // The app says so once more when the order that was being paid has been placed.
    if (pedido.status === StatusPedido.emCadastro) return;
    const oQue = NOVIDADES[pedido.status!] ?? 'pedido';
    const mudou = !memory.once(`${oQue}-anunciado/${local}/${pedido.id}`);
    // Its customer changes nothing more once the business has taken it on, and nothing of note while he still has to pay.
    if (mudou && !comALoja(pedido)) return;
    push.enviarAEquipe(local, { ...sobre(local, pedido), body: paraAEquipe(pedido, mudou) });
  }

  function sobre(local: string, { id }: Pedido): Omit<Aviso, 'body'> {
    return { title: nomeDoLocal(local), tipo: 'pedido', pedido_id: id };
  }

  function limitar(local: string, pedido: string): void {
    const limites = { [`aviso ${local} ${pedido}`]: AVISOS_POR_PEDIDO };
    limitRequests(attempts, limites, 'Muitas notificações. Tente novamente mais tarde.');
  }

  function nomeDoLocal(local: string): string {
    return documents.get<{ nome?: string }>(`locais/${local}`)?.nome ?? 'Pedidos';
  }
}

/** `mudou`: the staff has heard of it before. */
function paraAEquipe({ status, cliente, numero, valor_total }: Pedido, mudou: boolean): string {
  const nome = cliente?.nome || 'Um cliente';
  const total = dinheiro(valor_total);
  if (status === StatusPedido.cancelado) return `${nome} cancelou o pedido ${numero ?? ''}`.trimEnd() + '.';
  if (status === StatusPedido.aguardandoPagamento) return `${nome} fez um pedido de ${total} e vai pagar por PIX.`;
  if (mudou) return `${nome} alterou o pedido ${numero}. Total: ${total}.`;
  if (status === StatusPedido.agendado) return `${nome} agendou um pedido de ${total}.`;
  return `Novo pedido de ${nome}: ${total}.`;
}
