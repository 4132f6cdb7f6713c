import { DestroyRef, inject, Injectable } from '@angular/core';
import { AuthService } from '../../../accounts/auth.service';
import { LocalService } from '../../../core/business-document/local.service';
import { MsgService } from '../../../core/messages/msg.service';
import { AlertaService } from '../../alerta.service';
import { StatusPedido, TipoPedido, type Pedido } from '../../record/pedido';
import { SomDoPainel } from './som-do-painel';

const INTERVALO_MS = 5500;
/** Within this time after an order came in, nobody can have heard of it before. */
const RECENTE_MS = 5000;

/** Calls the staff when an order comes in, and again until somebody has looked after it. */
@Injectable()
export class AlarmeDoPainel {
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly alertaService = inject(AlertaService);
  private readonly msgService = inject(MsgService);
  private readonly som = inject(SomDoPainel);

  private pedidos: Pedido[] = [];
  /** The tables are shown, which have sounds of their own. */
  private consumo = false;
  /** Orders of which this member has heard, or is just about to. */
  private readonly avisados = new Set<string>();
  private repeticao?: ReturnType<typeof setInterval>;

  constructor() {
    this.agendarRepeticao();
    inject(DestroyRef).onDestroy(() => clearInterval(this.repeticao));
  }

  /** The member hears alerts at all. */
  private get recebeNotificacao(): boolean {
    return Boolean(this.authService.usuario?.recebeNotificacao);
  }

  ativarAudio(): void {
    if (this.recebeNotificacao) {
      this.som.ativar();
      return;
    }
    this.som.fecharAlert();
    this.msgService.exibirToast('Ative as notificações em seu Perfil.');
  }

  desativarAudio(): void {
    this.som.desativar();
  }

  /** A touch anywhere turns the sound on, once. */
  ativarAudioFecharAlert(): void {
    if (this.som.showAlert()) this.ativarAudio();
  }

  /** Follows the orders on the screen: sounds for a new one, and is silent at once when none is left waiting. */
  acompanhar(pedidos: Pedido[], consumo: boolean): void {
    this.pedidos = pedidos;
    this.consumo = consumo;
    if (!this.algumEspera()) this.som.pauseAudio();
    void this.verificarAlerta();
  }

  private async verificarAlerta(): Promise<void> {
    const { usuario } = this.authService;
    if (!this.recebeNotificacao || this.som.tocando()) return;
    const novos = this.pedidos.filter(
      ({ id, status, atendente }) =>
        status === StatusPedido.novo && atendente?.uid !== usuario!.uid && !this.avisados.has(id!),
    );
    await Promise.all(novos.map((pedido) => this.avisar(usuario!.uid!, pedido)));
  }

  /** Each member hears of an order once, on the first device that learns of it. */
  private async avisar(uid: string, { id, data_insercao }: Pedido): Promise<void> {
    this.avisados.add(id!);
    try {
      const idade = Math.abs(Date.now() - (data_insercao?.toMillis() ?? 0));
      // To ask whether it has sounded already would only delay the sound.
      if (idade > RECENTE_MS && (await this.alertaService.buscar(uid, id!))) return;
      this.tocarAlerta();
      this.alertaService.salvar(uid, id!);
    } catch {
      // Without an answer nobody knows whether it has sounded: the next change of the list asks again.
      this.avisados.delete(id!);
    }
  }

  private tocarAlerta(): void {
    if (this.consumo || !this.recebeNotificacao || this.som.tocando()) return;
    this.som.playAudio();
    this.agendarRepeticao();
  }

  /** Counted from the last sound, so that they follow each other evenly. */
  private agendarRepeticao(): void {
    clearInterval(this.repeticao);
    this.repeticao = setInterval(() => this.repetirAlerta(), INTERVALO_MS);
  }

  private repetirAlerta(): void {
    // An order that came in during the last sound has not had its own.
    void this.verificarAlerta();
    if (this.localService.config?.repetirAlerta && this.algumEspera()) this.tocarAlerta();
  }

  private algumEspera(): boolean {
    return this.pedidos.some(
      ({ status, tipo }) => status === StatusPedido.novo && (tipo === TipoPedido.consumir) === this.consumo,
    );
  }
}
