import type { WhatsAppConfig } from '../../../../app/core/business-document/config-local';
import { recebePedidos } from '../../../../app/hours/horario';
import type { Pedido } from '../../../../app/orders/record/pedido';
import type { Business } from '../../business';
import { attempt } from '../../frame/timetable';
import { ultimoTurno } from '../../hours/turno';
import { assuntoDoStatus } from './assunto-do-status';
import { clienteDe, pedidoDe, type Contato } from './contato';
import { Fala } from './fala';

const DE_UMA_VEZ = 50;

/** What the business's WhatsApp says unasked: how an order is going, and that the menu is still there. */
export function whatsapp(business: Business): void {
  const { documents, duties, memory, timetable } = business;
  const fala = new Fala(business);

  duties.follow<Pedido>('pedidos', ({ after, before, local, path }) => {
    const assunto = after?.status !== before?.status && assuntoDoStatus[after?.status ?? ''];
    // Older apps have stored it as a number.
    const wpp = String(after?.cliente?.celular ?? '').replace(/\D/g, '');
    // Who has called it off himself knows.
    if (!assunto || !wpp || after?.cli_cancelou) return;
    const { ativadoNotificar, notificarAppNativo, notificarSemUID } = configDe(local);
    const { cliente, cliente_solicitou } = after!;
    const querSaber = cliente_solicitou ? notificarAppNativo || !cliente?.device?.isApp : notificarSemUID;
    // An order can be opened again, and take the same step once more.
    if (!ativadoNotificar || !querSaber || !memory.once(`aviso-no-whatsapp/${path}/${assunto}`)) return;
    // An order is never lost for a notice about it.
    attempt(() => fala.dizer({ local, wpp, nome: cliente?.nome ?? '' }, assunto, after));
  });

  timetable.every(60, () => {
    fala.lembretes.keep(DE_UMA_VEZ, ({ moment, note: contato }) => {
      if (configDe(contato.local).enviarMsgPerdidos) recuperar(contato, moment);
    });
  });

  /** Reminds a customer who has had the menu for a while and has not ordered. */
  function recuperar(contato: Contato, quando: Date): void {
    const cliente = clienteDe(documents, contato);
    const pedido = pedidoDe(documents, contato);
    const jaPediu = pedido?.data_insercao && quando.getTime() - pedido.data_insercao.getTime() < 24 * 3600 * 1000;
    const aberto = recebePedidos(ultimoTurno(documents, contato.local));
    if (!jaPediu && aberto && cliente?.recebeMensagens !== false) fala.dizer(contato, 'RecuperarCliente');
  }

  function configDe(local: string): Partial<WhatsAppConfig> {
    const { config } = documents.get<{ config?: { whatsAppConfig?: WhatsAppConfig } }>(`locais/${local}`) ?? {};
    return config?.whatsAppConfig ?? {};
  }
}
