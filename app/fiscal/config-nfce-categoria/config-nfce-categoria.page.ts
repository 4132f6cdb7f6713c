/*
 * Edits the fiscal codes stored with one category. The id from the input leads to the category,
 * the category fills the form, and saving merges the form back into what was stored. The page
 * closes itself when there is no usable id or when loading fails. Until the category has arrived,
 * neither the form is shown nor can anything be saved.
 */
import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, switchMap } from 'rxjs';
import { novaNotaFiscalProduto } from '../../catalog/nota-fiscal-produto';
import { CategoriaService } from '../../catalog/categoria.service';
import { LocalService } from '../../core/business-document/local.service';
import { atualizarNaoEditados } from '../../core/forms/edicao';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { CodigosFiscais } from '../codigos-fiscais/codigos-fiscais';
import { criarFormularioFiscal } from '../codigos-fiscais/formulario-fiscal';

/** The fiscal codes for the products of a category that have none of their own. */
@Component({
  selector: 'page-config-nfce-categoria',
  imports: [CodigosFiscais, PARTES_DO_EDITOR],
  template: `
    <cabecalho-tela titulo="Configurar Nota Fiscal da Categoria">
      <botao-salvar (click)="salvar()" />
    </cabecalho-tela>
    <ion-content>
      @if (categoria(); as aberta) {
        <div class="formulario titulo">
          <h2>{{ aberta.descricao }}</h2>
          <p class="nota">Ao preencher os dados fiscais, vai ser aplicado em todos produtos desta categoria</p>
        </div>
        <codigos-fiscais [form]="form" />
      }
    </ion-content>
  `,
  styles: `
    .titulo {
      gap: 4px;
      padding-bottom: 0;
    }

    h2 {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 700;
    }
  `,
})
export class ConfigNfceCategoriaPage implements OnInit {
  readonly id = input<string>();

  private readonly categoriaService = inject(CategoriaService);
  private readonly localService = inject(LocalService);

  protected readonly form = criarFormularioFiscal();
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos!',
    feito: 'Salvo com sucesso!',
    tituloDaFalha: 'Alerta',
    falha: 'Ocorreu um erro inesperado ao salvar, solicite suporte!',
  });

  /**
   * A blank id becomes an empty string, which the filter below drops just like a missing one.
   */
  private readonly idValido = computed(() => this.id()?.trim());
  protected readonly categoria = toSignal(
    toObservable(this.idValido).pipe(
      filter(Boolean),
      switchMap((id) => this.categoriaService.buscarPorId(id)),
      catchError(() => {
        // Without this catch, reading the signal would throw the error inside the template. EMPTY
        // ends the stream and leaves the signal at its last value.
        void this.salvamento.sair();
        return EMPTY;
      }),
    ),
  );

  constructor() {
    // Both toObservable and takeUntilDestroyed need an injection context, which the constructor
    // gives. This runs again for each new category value, not just for the first.
    toObservable(this.categoria)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(({ notaFiscal }) =>
        atualizarNaoEditados(this.form, notaFiscal ?? novaNotaFiscalProduto(this.localService.getAliquotaFiscal())),
      );
  }

  ngOnInit(): void {
    // Inputs are not set yet in the constructor, so this check waits until here. The stream above
    // never reacts to an empty id, so it could not close the page itself.
    if (!this.idValido()) void this.salvamento.sair();
  }

  protected async salvar(): Promise<void> {
    const categoria = this.categoria();
    // The save button is shown before the category is loaded, so an early click has to do nothing.
    if (!categoria) return;
    // Stored fields that have no control survive, and the form wins for the rest. getRawValue also
    // includes disabled controls, which `value` would leave out.
    const notaFiscal = { ...categoria.notaFiscal, ...this.form.getRawValue() };
    await this.salvamento.salvar(() => this.categoriaService.atualizarComNf({ id: categoria.id, notaFiscal }));
  }
}
