import { DestroyRef, inject, Injectable } from '@angular/core';
import { AuthService } from '../../../accounts/auth.service';
import { GenericService } from '../../../core/generic.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { AlertaService } from '../../alerta.service';
import { StatusPedido, type Pedido } from '../../record/pedido';

const DURACAO_MS = 3000;

/** Calls the staff when a customer orders at a table, when the order grows, and when he wants to pay. */
@Injectable()
export class AlarmeDasMesas {
  private readonly authService = inject(AuthService);
  private readonly alertaService = inject(AlertaService);
  private readonly genericService = inject(GenericService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  private readonly pediu = som('alerta2');
  private readonly finalizou = som('alerta3');
  private fim?: ReturnType<typeof setTimeout>;
  private pedidos: Pedido[] = [];

  /** Nothing sounds, but what would have sounded counts as told. */
  mudo = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.calar());
  }

  /** Looks at the open orders of the tables after each change. */
  async verificarAlerta(pedidos: Pedido[]): Promise<void> {
    this.pedidos = pedidos;
    const { usuario } = this.authService;
    if (!usuario?.uid || !usuario.recebeNotificacao) return;
    for (const pedido of pedidos) {
      if (this.genericService.tocandoAudioConsumo) return;
      if (pedido.cliente_solicitou) await this.avisar(usuario.uid, pedido);
    }
  }

  private async avisar(uid: string, { id, status, valor_total }: Pedido): Promise<void> {
    const quisFinalizar = status === StatusPedido.finalizadoCliente;
    if (!quisFinalizar && status !== StatusPedido.novo && status !== StatusPedido.andamento) return;
    try {
      const alerta = await this.alertaService.buscarConsumo(uid, id!);
      if (quisFinalizar ? alerta?.finalizou : alerta?.total === valor_total) return;
      this.alertaService.salvarConsumo(uid, id!, valor_total, quisFinalizar);
      this.tocarAlerta(quisFinalizar ? this.finalizou : this.pediu);
    } catch (erro) {
      // Nobody knows whether it has sounded: the next change asks again.
      this.errorHandlerService.registrarErro(erro);
    }
  }

  private tocarAlerta(audio: HTMLAudioElement): void {
    if (this.mudo) return;
    this.genericService.tocandoAudioConsumo = true;
    // A browser that refuses to sound is told of on the dashboard.
    audio.play().catch(() => {});
    this.fim = setTimeout(() => {
      this.calar();
      // What came in during the sound has not had its own.
      void this.verificarAlerta(this.pedidos);
    }, DURACAO_MS);
  }

  private calar(): void {
    clearTimeout(this.fim);
    for (const audio of [this.pediu, this.finalizou]) {
      audio.pause();
      audio.currentTime = 0;
    }
    this.genericService.tocandoAudioConsumo = false;
  }
}

function som(nome: string): HTMLAudioElement {
  const audio = new Audio(`assets/sounds/${nome}.mp3`);
  audio.preload = 'auto';
  return audio;
}
