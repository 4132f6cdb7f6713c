import { inject, signal } from '@angular/core';
import { MsgService } from '../messages/msg.service';
import { ErrorHandlerService } from '../reporting/error-handler.service';

/** What is read anew whenever something else is chosen, such as another period. Made together with the screen. */
export class Leitura<Escolha, T> {
  /** What has arrived last. */
  readonly dados = signal<T | undefined>(undefined);
  readonly carregando = signal(false);

  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private vez = 0;

  constructor(
    private readonly buscar: (escolha: Escolha) => Promise<T>,
    private readonly falha: string,
    /** Tells a failure in passing, and nobody has to close the notice. */
    private readonly deLeve = false,
  ) {}

  /** What was asked for before no longer counts, even if it answers later. */
  async ler(escolha: Escolha): Promise<void> {
    const vez = ++this.vez;
    const emVigor = () => vez === this.vez;
    this.carregando.set(true);
    try {
      const dados = await this.buscar(escolha);
      if (emVigor()) this.dados.set(dados);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      if (emVigor()) this.contarFalha();
    }
    if (emVigor()) this.carregando.set(false);
  }

  /** Nothing is chosen any more. */
  esquecer(): void {
    this.vez++;
    this.dados.set(undefined);
    this.carregando.set(false);
  }

  private contarFalha(): void {
    if (this.deLeve) this.msgService.exibirToast(this.falha);
    else this.msgService.exibirAlert('ATENÇÃO', this.falha);
  }
}
