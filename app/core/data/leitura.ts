import { DestroyRef, inject, signal } from '@angular/core';
import { MsgService } from '../messages/msg.service';
import { ErrorHandlerService } from '../reporting/error-handler.service';

/**
 * What is not live: it is read anew when it may have changed, or when something else is chosen, such as another period.
 * Made together with the screen.
 */
export class Leitura<T, Escolha = void> {
  /** What has arrived last. */
  readonly dados = signal<T | undefined>(undefined);
  readonly carregando = signal(false);

  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private vez = 0;

  constructor(
    private readonly buscar: (escolha: Escolha) => Promise<T>,
    private readonly falha: string | { titulo: string; texto: string },
    /** Tells a failure in passing, and nobody has to close the notice. */
    private readonly deLeve = false,
  ) {
    // On another screen nobody knows what has failed.
    inject(DestroyRef).onDestroy(() => this.esquecer());
  }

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
      if (emVigor()) void this.contarFalha(async () => (emVigor() ? this.ler(escolha) : undefined));
    }
    if (emVigor()) this.carregando.set(false);
  }

  /** Nothing is chosen any more. */
  esquecer(): void {
    this.vez++;
    this.dados.set(undefined);
    this.carregando.set(false);
  }

  /** What is chosen already cannot be chosen again, so the person may try once more from here. */
  private async contarFalha(tentarDeNovo: () => Promise<unknown>): Promise<void> {
    const { falha } = this;
    const { titulo, texto } = typeof falha === 'string' ? { titulo: 'ATENÇÃO', texto: falha } : falha;
    if (this.deLeve) return this.msgService.exibirToast(texto);
    const botoes = { nao: 'Fechar', sim: 'Tentar novamente' };
    if (await this.msgService.perguntar(titulo, texto, botoes)) await tentarDeNovo();
  }
}
