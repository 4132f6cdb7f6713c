import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { InputCustomEvent } from '@ionic/angular';
import type { Chave, PesquisaClientePage } from './pesquisa-cliente.page';

/** A tap on a suggestion comes after the field was left. */
const TEMPO_DO_TOQUE_MS = 500;

/** Opens the suggested customers below the field in which somebody is typing, and closes them when he leaves it. */
export class SugestoesAoDigitar<Campo extends string> {
  /** The field below which customers are suggested. */
  readonly opcaoPesquisa = signal<Campo | undefined>(undefined);
  private fechamento?: ReturnType<typeof setTimeout>;

  /** Nobody is suggested while `atual` is a registered customer. `completo` looks at CPF and e-mail, too. */
  constructor(
    private readonly pesquisa: Signal<PesquisaClientePage | undefined>,
    private readonly atual: () => Chave | null | undefined,
    private readonly completo = false,
  ) {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.fechamento));
  }

  pesquisarPorTermo({ detail }: InputCustomEvent, campo: Campo): void {
    clearTimeout(this.fechamento);
    this.opcaoPesquisa.set(campo);
    // The list for this field may only just be coming.
    setTimeout(() => this.pesquisa()?.procurarClientePorTermo(detail.value, this.atual(), this.completo));
  }

  fecharPesquisa(): void {
    clearTimeout(this.fechamento);
    this.fechamento = setTimeout(() => this.opcaoPesquisa.set(undefined), TEMPO_DO_TOQUE_MS);
  }
}
