import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { LoadingService } from '../messages/loading.service';
import { MsgService } from '../messages/msg.service';
import { Aparelho } from './aparelho';

/** Short losses are not worth an alert. */
const TOLERANCIA_MS = 3000;

/** Follows the phone's connection. In the browser `off` stays false. */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  /** True while the phone has no connection. */
  readonly off = new BehaviorSubject(false);

  constructor(
    aparelho: Aparelho,
    private readonly loadingService: LoadingService,
    private readonly msgService: MsgService,
  ) {
    if (!aparelho.instalado) return;
    void aparelho.seguirRede((conectado) => (conectado ? this.voltou() : this.caiu()));
  }

  /** Whether a write can reach the database; if not, the user is told. Offline, a write would neither fail nor end. */
  exigirConexao(): boolean {
    if (navigator.onLine && !this.off.value) return true;
    this.msgService.exibirAlert('Problema na conexão', 'Verifique sua internet e tente novamente!');
    return false;
  }

  private caiu(): void {
    this.off.next(true);
    setTimeout(() => {
      this.loadingService.fechar();
      if (this.off.value) {
        this.msgService.exibirAlert('Problema na conexão', 'Verifique sua internet e tente novamente.');
      }
    }, TOLERANCIA_MS);
  }

  private voltou(): void {
    if (!this.off.value) return;
    this.off.next(false);
    this.loadingService.fechar();
    this.msgService.fecharAlert();
    this.msgService.exibirToast('Conectado!');
  }
}
