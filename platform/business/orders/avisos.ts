import { dinheiro } from '../../../app/core/dinheiro';
import { StatusPedido, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';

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

/**
 * Tells the other side about an order. The app sends the whole order along, but only its id counts: what is said, and
 * to whom, comes from the stored one.
 */
export function avisos({ api, attempts, documents, equipe, push }: Business): void {
  api.post('/notificar', async (c) => {
    const { destino, local, pedido } = await readBody(c, { destino: 'text', local: 'id', pedido: 'record' });
    const guardado = lerPedido(c, local, pedido['id']);
    if (destino === 'cliente') equipe.exigir(c, local);
    limitar(local, guardado.id!);

    const aviso = { title: nomeDoLocal(local), tipo: 'pedido', pedido_id: guardado.id } as const;
    if (destino === 'equipe') push.enviarAEquipe(local, { ...aviso, body: paraAEquipe(guardado) });
    const body = PARA_O_CLIENTE[guardado.status ?? ''];
    if (destino === 'cliente' && body && guardado.cliente?.uid) {
      push.enviar(local, guardado.cliente.uid, { ...aviso, body });
    }
    return c.json({ msg: 'Notificação enviada.' });
  });

  api.post('/notificar-resposta', async (c) => {
    const corpo = await readBody(c, { local: 'id', pedido: 'record', avaliacaoId: 'id', resposta: 'text' });
    const { local, avaliacaoId, resposta } = corpo;
    equipe.exigir(c, local, 'Avaliações');
    const { id, cliente } = lerPedido(c, local, corpo.pedido['id']);
    limitar(local, id!);
    const aviso = { title: nomeDoLocal(local), tipo: 'avaliacao', pedido_id: id, avaliacaoId } as const;
    if (cliente?.uid) push.enviar(local, cliente.uid, { ...aviso, body: resposta });
    return c.json({ msg: 'Notificação enviada.' });
  });

  /** Only for the staff, and for the customer whose order it is. */
  function lerPedido(c: ApiContext, local: string, id: unknown): Pedido {
    const guardado = typeof id === 'string' && id && documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
    const uid = c.get('uid');
    const permitido = guardado && uid && (guardado.cliente?.uid === uid || equipe.membro(local, uid));
    if (!permitido) throw new Refusal(uid ? 404 : 401, 'Pedido não encontrado.');
    return { ...guardado, id };
  }

  function limitar(local: string, pedido: string): void {
    if (attempts.count({ [`aviso ${local} ${pedido}`]: AVISOS_POR_PEDIDO })) {
      throw new Refusal(429, 'Muitas notificações. Tente novamente mais tarde.');
    }
  }

  function nomeDoLocal(local: string): string {
    return documents.get<{ nome?: string }>(`locais/${local}`)?.nome ?? 'Pedidos';
  }
}

function paraAEquipe({ status, cliente, numero, valor_total }: Pedido): string {
  const nome = cliente?.nome || 'Um cliente';
  if (status === StatusPedido.cancelado) return `${nome} cancelou o pedido ${numero ?? ''}`.trimEnd() + '.';
  if (status === StatusPedido.agendado) return `${nome} agendou um pedido de ${dinheiro(valor_total)}.`;
  if (status === StatusPedido.novo) return `Novo pedido de ${nome}: ${dinheiro(valor_total)}.`;
  return `${nome} fez um pedido de ${dinheiro(valor_total)} e vai pagar por PIX.`;
}
