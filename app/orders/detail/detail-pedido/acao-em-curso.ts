import { inject, Injectable, signal } from '@angular/core';
import { NetworkService } from '../../../core/device/network.service';
import { AcaoService } from '../../../core/messages/acao.service';

/** Runs what is asked for on the screen of an order: one thing at a time, and a refusal says what has happened. */
@Injectable()
export class AcaoEmCurso {
  private readonly networkService = inject(NetworkService);
  private readonly acaoService = inject(AcaoService);

  readonly ocupado = signal(false);

  async executar(acao: () => Promise<void>, falha = 'Ocorreu um erro inesperado. Tente novamente!'): Promise<void> {
    if (this.ocupado() || !this.networkService.exigirConexao()) return;
    this.ocupado.set(true);
    try {
      await acao();
    } catch (erro) {
      this.acaoService.contarFalha(erro, { aviso: falha });
    } finally {
      this.ocupado.set(false);
    }
  }
}
