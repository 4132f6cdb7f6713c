import type { Local } from '../../../app/core/business-document/local';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import { StatusPedido, type Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';
import { balancoDosProdutos } from './balanco-dos-produtos';

/** Days that have to be added up, "balanco-produtos/centro/2024-03-10". */
const PENDENTE = 'balanco-produtos/';
const VENDIDO = { status: StatusPedido.finalizado, pago: true };

/**
 * Keeps what was sold of each product on each day. A day is added up anew from its orders soon after one of them has
 * changed, so corrections are in it, and nobody who finishes an order waits for it.
 */
export function balancosProdutos({ documents, duties, memory, timetable }: Business): void {
  duties.follow<Pedido>('pedidos', ({ before, after, local }) => {
    for (const pedido of [before, after]) {
      if (pedido?.status !== StatusPedido.finalizado || !pedido.pago || !pedido.data_hora) continue;
      memory.set(`${PENDENTE}${local}/${diaEm(pedido.data_hora, fusoDe(local))}`, true);
    }
  });
  duties.follow<Local>('locais', ({ before, after, local }) => {
    if (before && after && before.timezone !== after.timezone) somarTodos(local);
  });
  // Orders that were stored before the days were added up are in none of them.
  if (memory.once('balanco-produtos-desde-o-inicio')) {
    for (const { id } of documents.find('locais', { only: [] })) somarTodos(id);
  }
  timetable.every(0.1, () => {
    const [chave] = memory.keys(PENDENTE, `${PENDENTE}~`, 1);
    if (!chave) return;
    try {
      somarDia(chave);
    } finally {
      // A day that cannot be added up holds up no other.
      memory.remove(chave);
    }
  });

  function somarTodos(local: string): void {
    const ponta = (descending: boolean) =>
      documents.find<Pedido>(`locais/${local}/pedidos`, {
        where: VENDIDO,
        orderBy: 'data_hora',
        descending,
        limit: 1,
        only: ['data_hora'],
      })[0]?.data_hora;
    const [primeiro, ultimo] = [ponta(false), ponta(true)];
    if (!primeiro || !ultimo) return;
    // In another time zone the first and the last shift may lie on the days beside.
    const fim = somarDias(diaEm(ultimo), 1);
    for (let dia = somarDias(diaEm(primeiro), -1); dia <= fim; dia = somarDias(dia, 1)) {
      memory.set(`${PENDENTE}${local}/${dia}`, true);
    }
  }

  function somarDia(chave: string): void {
    const [local, dia] = chave.slice(PENDENTE.length).split('/') as [string, string];
    const caminho = `locais/${local}/balancos_produtos/${dia}`;
    const inicio = momentoDe(dia, '00:00', fusoDe(local));
    const pedidos: Stored<Pedido>[] = documents.find<Pedido>(`locais/${local}/pedidos`, {
      where: VENDIDO,
      orderBy: 'data_hora',
      from: inicio,
      until: momentoDe(somarDias(dia, 1), '00:00', fusoDe(local)),
      only: ['data_insercao', 'produtos'],
    });
    if (pedidos.length) documents.set(caminho, { dia: inicio, produtos: balancoDosProdutos(pedidos) });
    else if (documents.get(caminho)) documents.remove(caminho);
  }

  function fusoDe(local: string): string | null | undefined {
    return documents.get<Local>(`locais/${local}`)?.timezone;
  }
}
