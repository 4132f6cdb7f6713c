import { inject, signal } from '@angular/core';
import { MsgService } from '../core/messages/msg.service';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { momentoDe } from '../core/time/fuso';

/** A statement that is asked for whenever another period is chosen. Made together with the screen. */
export class Extrato<T> {
  /** The last one that has arrived. */
  readonly dados = signal<T | undefined>(undefined);
  readonly carregando = signal(false);

  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private vez = 0;

  constructor(
    private readonly gerar: (dia: Date) => Promise<T>,
    private readonly falha: string,
  ) {}

  /** Of the period in which the day lies, "2024-03-10". What was asked for before no longer counts. */
  async montar(dia: string): Promise<void> {
    const vez = ++this.vez;
    const emVigor = () => vez === this.vez;
    this.carregando.set(true);
    try {
      const dados = await this.gerar(momentoDe(dia));
      if (emVigor()) this.dados.set(dados);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      if (emVigor()) this.msgService.exibirAlert('ATENÇÃO', this.falha);
    }
    if (emVigor()) this.carregando.set(false);
  }
}
