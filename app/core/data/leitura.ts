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
  /** Nothing came, and nobody has asked once more. */
  readonly falhou = signal(false);

  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private vez = 0;
  private escolha?: Escolha;
  /** What `dados` was read for. */
  private lida?: Escolha;

  constructor(
    private readonly buscar: (escolha: Escolha) => Promise<T>,
    private readonly falha: string | { titulo: string; texto: string },
  ) {
    // On another screen nobody knows what has failed.
    inject(DestroyRef).onDestroy(() => this.esquecer());
  }

  /** What was asked for before no longer counts, even if it answers later. */
  async ler(escolha: Escolha): Promise<void> {
    const vez = ++this.vez;
    const emVigor = () => vez === this.vez;
    this.escolha = escolha;
    this.falhou.set(false);
    this.carregando.set(true);
    try {
      const dados = await this.buscar(escolha);
      if (emVigor()) {
        this.lida = escolha;
        this.dados.set(dados);
      }
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      if (emVigor()) {
        // The figures of one month never stand under the name of another.
        if (this.lida !== escolha) this.dados.set(undefined);
        this.falhou.set(true);
        void this.contarFalha(emVigor);
      }
    }
    if (emVigor()) this.carregando.set(false);
  }

  /** The same as last time. */
  lerDeNovo(): Promise<void> {
    return this.ler(this.escolha as Escolha);
  }

  /** Nothing is chosen any more. */
  esquecer(): void {
    this.vez++;
    this.falhou.set(false);
    this.dados.set(undefined);
    this.carregando.set(false);
  }

  private async contarFalha(emVigor: () => boolean): Promise<void> {
    const { falha } = this;
    const { titulo, texto } = typeof falha === 'string' ? { titulo: 'ATENÇÃO', texto: falha } : falha;
    const botoes = { nao: 'Fechar', sim: 'Tentar novamente' };
    if ((await this.msgService.perguntar(titulo, texto, botoes)) && emVigor()) await this.lerDeNovo();
  }
}
