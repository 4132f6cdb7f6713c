import { Recusa } from '../../../app/core/recusa';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Clock } from '../../clock';
import type { Database } from '../../database/database';
import { LIMITS } from '../../limits';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/document-change';
import { antesDaLoja, comALoja } from './com-a-loja';
import { peloCliente } from './pelo-cliente';
import { vale } from './vale';

/** Whoever has waited longer is no sign of mischief. */
const HORA_MS = 60 * 60 * 1000;

/**
 * The orders that customers have placed and nobody has paid for or taken on. They cost nothing to make, but ring in the
 * kitchen, and those that wait for a PIX hold what there is little of: so no account and no machine has many of them.
 */
export class PedidosEsperando {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS waiting_order(
        path TEXT PRIMARY KEY, account TEXT NOT NULL, machine TEXT NOT NULL, pix INTEGER NOT NULL,
        since INTEGER NOT NULL) WITHOUT ROWID`);
  }

  /** Refuses one more by throwing. */
  acrescentar(path: string, account: string, machine: string, pix: boolean): void {
    const agora = this.clock.now().getTime();
    this.retirar(path);
    this.database.run('DELETE FROM waiting_order WHERE since NOT BETWEEN ? AND ?', agora - HORA_MS, agora);
    const { ofOneAccount, ofOneMachine, ofAll, ofOneMachineBesides } = pix
      ? LIMITS.waitingForPix
      : LIMITS.waitingOrders;
    const contar = (condicao: string, ...valores: string[]) =>
      this.database.get<{ total: number }>(
        `SELECT count(*) total FROM waiting_order WHERE pix = ? AND ${condicao}`,
        Number(pix),
        ...valores,
      )!.total;
    const daMaquina = contar('machine = ?', machine);
    if (contar('account = ?', account) >= ofOneAccount) {
      throw new Recusa('Você fez muitos pedidos em pouco tempo. Tente novamente mais tarde.');
    }
    if (daMaquina >= ofOneMachine || (daMaquina >= ofOneMachineBesides && contar('true') >= ofAll)) {
      throw new Recusa('Há muitos pedidos esperando. Pague com cartão pelo app ou tente novamente em alguns minutos.');
    }
    this.database.run('INSERT INTO waiting_order VALUES(?, ?, ?, ?, ?)', path, account, machine, Number(pix), agora);
  }

  retirar(path: string): void {
    this.database.run('DELETE FROM waiting_order WHERE path = ?', path);
  }
}

export function pedidosEsperando({ duties, equipe, esperando }: Business): void {
  duties.follow<Pedido>('pedidos', (change) => {
    const { path, uid = '', machine = '' } = change;
    const [antes, agora] = [change.before, change.after].map(espera);
    // Called off, it has rung all the same, and was announced by WhatsApp to whatever number it names.
    const desistiu = antes === 'loja' && change.after?.cli_cancelou;
    if (antes && !agora && !desistiu) esperando.retirar(path);
    if (agora && agora !== antes && peloCliente(equipe, change)) {
      esperando.acrescentar(path, uid, machine, agora === 'pix');
    }
  });
}

/** For what an order waits. */
function espera(pedido: DocumentChange<Pedido>['after']): 'pix' | 'loja' | undefined {
  // For what is free nobody has paid either.
  if (!pedido || (pedido.pago && pedido.valor_total) || !vale(pedido)) return undefined;
  if (comALoja(pedido)) return 'loja';
  return antesDaLoja(pedido) ? 'pix' : undefined;
}
