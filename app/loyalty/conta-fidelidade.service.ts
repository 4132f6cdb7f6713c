/*
 * Connects orders with the loyalty account by handing `ClienteService.mudarFidelidade` a function
 * that reckons the new account. The rules themselves come from `conta` and `extrato`; this class
 * adds the order, the programme of the current business and a date.
 */
import { Injectable } from '@angular/core';
import type { Timestamp } from 'firebase/firestore';
import type { Usuario } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { LocalService } from '../core/business-document/local.service';
import { TimeService } from '../core/time/time.service';
import { ClienteService } from '../customers/cliente.service';
import type { Pedido } from '../orders/record/pedido';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { devolver } from './conta';
import { gastarPontos, resgatar } from './extrato';

/** What orders take out of a customer's loyalty account, and give back. The account is changed as it is stored. */
@Injectable({ providedIn: 'root' })
export class ContaFidelidadeService {
  constructor(
    private readonly localService: LocalService,
    private readonly timeService: TimeService,
    private readonly clienteService: ClienteService,
  ) {}

  /**
   * Dates the spending by the order's own insertion time and fetches the present time only if that
   * is missing.
   */
  async gastar(pedido: Pedido, usuario: Usuario): Promise<void> {
    const data = pedido.data_insercao ?? (await this.agora());
    await this.clienteService.mudarFidelidade(usuario, (conta) => gastarPontos(conta, pedido, this.programa, data));
  }

  async resgatar(linhas: ProdutoPedido[], { id }: Pedido, usuario: Usuario): Promise<void> {
    const data = await this.agora();
    // The order needs its `id` by now, as it is passed on with the lines being redeemed.
    await this.clienteService.mudarFidelidade(usuario, (conta) => resgatar(conta, id!, linhas, this.programa, data));
  }

  /** Gives back all that the order took. */
  async devolver({ id }: Pedido, usuario: Usuario): Promise<void> {
    await this.clienteService.mudarFidelidade(usuario, (conta) => devolver(conta, id!, this.programa));
  }

  /**
   * Read when the change is reckoned, not when the service is built. The business document must be
   * loaded by then.
   */
  private get programa(): Fidelidade {
    return this.localService.local!.fidelidade;
  }

  private agora(): Promise<Timestamp> {
    return this.timeService.getTimestamp(this.localService.local?.timezone);
  }
}
