import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { GenericService } from '../../../core/generic.service';

const DURACAO_MS = 2800;

/** The dashboard's one sound. Browsers let a page sound only after somebody has touched it. */
@Injectable()
export class SomDoPainel {
  private readonly genericService = inject(GenericService);
  private readonly audio = new Audio('assets/sounds/alerta.mp3');
  private fim?: ReturnType<typeof setTimeout>;

  readonly audioMutado = signal(true);
  /** The sound plays at this moment. */
  readonly tocando = signal(false);
  /** The notice that the sound is off may show. */
  readonly showAlert = signal(true);

  constructor() {
    this.audio.preload = 'auto';
    inject(DestroyRef).onDestroy(() => this.pauseAudio());
    void this.testAudio();
  }

  /** Finds out whether the sound, once turned on, can go on without a touch. */
  private async testAudio(): Promise<void> {
    const escolha = localStorage.getItem('audio-ativo');
    if (!escolha || escolha === 'false') return;
    if (await this.destravar()) {
      this.audioMutado.set(false);
      this.showAlert.set(false);
    } else {
      this.showAlert.set(localStorage.getItem('exibe-alert-audio') !== 'false');
    }
  }

  /** To be called by a touch: from then on the browser lets the sound play at any time. */
  ativar(): void {
    localStorage.setItem('audio-ativo', 'true');
    this.audioMutado.set(false);
    this.fecharAlert();
    if (!this.tocando()) void this.destravar();
  }

  desativar(): void {
    localStorage.setItem('audio-ativo', 'false');
    this.audioMutado.set(true);
    this.pauseAudio();
  }

  /** `lembrar` keeps the notice away from this device also after the next start. */
  fecharAlert(lembrar = false): void {
    this.showAlert.set(false);
    if (lembrar) localStorage.setItem('exibe-alert-audio', 'false');
  }

  playAudio(): void {
    if (this.audioMutado() || this.tocando()) return;
    this.marcar(true);
    this.audio.muted = false;
    this.audio.play().catch((erro: DOMException) => this.recusado(erro));
    this.fim = setTimeout(() => this.pauseAudio(), DURACAO_MS);
  }

  pauseAudio(): void {
    if (!this.tocando()) return;
    clearTimeout(this.fim);
    this.audio.pause();
    // Back at its beginning, the next one starts without delay.
    this.audio.currentTime = 0;
    this.marcar(false);
  }

  /** Nobody would hear the next order either: say so, and ask for a touch. */
  private recusado({ name }: DOMException): void {
    if (name === 'AbortError') return;
    this.pauseAudio();
    this.audioMutado.set(true);
    this.showAlert.set(true);
  }

  private async destravar(): Promise<boolean> {
    this.audio.muted = true;
    try {
      await this.audio.play();
      if (!this.tocando()) {
        this.audio.pause();
        this.audio.currentTime = 0;
      }
      return true;
    } catch {
      return false;
    }
  }

  private marcar(tocando: boolean): void {
    this.tocando.set(tocando);
    this.genericService.tocandoAudio = tocando;
  }
}
