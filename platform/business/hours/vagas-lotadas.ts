/*
 * Answers a GET request with the start times of the full slots in one day's opening periods, by
 * the same `vagasDaData` and `lotada` that decide whether a slot is offered. A slot past midnight
 * is listed under the day on which its period began.
 */
import type { Local } from '../../../app/core/business-document/local';
import { TipoPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { isId, Refusal } from '../frame/api';
import { Lugares } from './lugares';
import { lotada, vagasDaData } from './vaga-oferecida';

const DIA = /^\d{4}-\d\d-\d\d$/;

/** Tells whoever schedules an order which slots of that day others have filled. Who they are he may not read. */
export function vagasLotadas(business: Business): void {
  const { api, documents } = business;
  const lugares = new Lugares(business);

  api.get('/agendamentos/lotados', (c) => {
    const { localId, dia = '', tipo, pedidoId = '' } = c.req.query();
    const local = isId(localId) && documents.get<Local>(`locais/${localId}`);
    // The id becomes the last part of a document path, and a slash would make it point elsewhere.
    if (!local || !DIA.test(dia) || pedidoId.includes('/')) throw new Refusal(400, 'Dados incorretos.');
    const tipoPedido = tipo === TipoPedido.entregar ? tipo : TipoPedido.levar;
    const pedido = `locais/${localId}/pedidos/${pedidoId}`;
    const vagas = vagasDaData(business, { ...local, id: localId! }, dia, tipoPedido);
    return c.json({
      lotados: vagas.filter((vaga) => lotada(lugares, pedido, tipoPedido, vaga)).map(({ comeco }) => comeco),
    });
  });
}
