/*
 * Supplies the fields that describe a stock item, in three parts that a screen combines: a
 * function that creates the controls, one that reads their values into the data to be stored, and
 * a component that draws them. The screen puts the controls into its own form and places the
 * component inside it, where the fields find their controls by name. The minimum quantity is
 * created and read here, but the screen has to draw it. The names of the controls therefore tie
 * all three parts together.
 */
import { Component, inject, input, output } from '@angular/core';
import { ControlContainer, FormControl, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { FORMULARIO_AO_REDOR } from '../core/forms/formulario-ao-redor';
import { PARTES_DO_EDITOR } from '../core/forms/partes-do-editor';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { formatoDoCodigo } from './codigo-insumo';
import { UnidadeMedida, type CategoriaInsumo, type DadosDoInsumo } from './insumo';
import { lerQuantidade } from './quantidade-estoque';
import { ERROS_DO_NOME, regrasDoNome } from './regras-do-nome';

/** What has to be known of every stock item. */
export function criarCamposDoInsumo() {
  // Each call makes new controls, so two forms never share a value. The pattern asks for at least
  // one digit from 1 to 9 anywhere in the code: `0000` is refused, `0010` passes. An empty code
  // passes the pattern and is caught by `required`. A minimum quantity of 0 is allowed, as only an
  // empty field fails `required`.
  return {
    categoriaId: new FormControl('', { nonNullable: true, validators: Validators.required }),
    codigo: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/[1-9]/)] }),
    nome: new FormControl('', { nonNullable: true, validators: regrasDoNome }),
    unidadeMedida: new FormControl<UnidadeMedida | null>(null, Validators.required),
    quantidadeMinima: new FormControl<number | null>(null, Validators.required),
  };
}

/** Where there is only one, nobody has to choose it. */
export function sugerirCategoria(categoriaId: FormControl<string>, categorias: CategoriaInsumo[] | undefined): void {
  // A list of one leaves `outras` empty and its id is set. With two categories, with none, or
  // while the list is undefined, nothing happens. A category that is already chosen is never
  // replaced, so this can be called again after each loading.
  const [unica, ...outras] = categorias ?? [];
  if (unica && !outras.length && !categoriaId.value) categoriaId.setValue(unica.id);
}

/**
 * Derived from the controls, so a field added above has to be handed in here too. Unit and minimum
 * quantity can be null, as in an unfinished form.
 */
type Valores = {
  [Campo in keyof ReturnType<typeof criarCamposDoInsumo>]: ReturnType<typeof criarCamposDoInsumo>[Campo]['value'];
};

/** Only what has been checked is read. */
export function lerCamposDoInsumo(valores: Valores): Omit<DadosDoInsumo, 'descricao'> {
  // The caller must have validated the form first: the `!` on the unit only quiets the type check
  // and would let a null through. The description is not among these fields, and the caller has to
  // add it.
  const { categoriaId, codigo, nome, unidadeMedida, quantidadeMinima } = valores;
  return {
    categoriaId,
    codigo,
    nome,
    unidadeMedida: unidadeMedida!,
    quantidadeMinima: lerQuantidade(quantidadeMinima, unidadeMedida),
  };
}

/** These fields, but for the quantity. They stand in the form of their screen. */
@Component({
  selector: 'campos-do-insumo',
  imports: [IonButton, IonSelect, IonSelectOption, PARTES_DO_EDITOR],
  viewProviders: [FORMULARIO_AO_REDOR],
  template: `
    @if (categorias()?.length === 0) {
      <div>
        <p class="nota">Nenhuma categoria cadastrada.</p>
        <ion-button fill="clear" (click)="abrirCadastroCategoria()">
          Cliquei aqui para cadastrar uma categoria agora
        </ion-button>
        @if (formulario.control?.get('categoriaId')?.touched) {
          <p class="erro" role="alert">Obrigatório</p>
        }
      </div>
    } @else {
      <ion-select
        interface="action-sheet"
        label="Categoria"
        formControlName="categoriaId"
        [erros]="{ required: 'Obrigatório' }"
      >
        @for (categoria of categorias(); track categoria.id) {
          <ion-select-option [value]="categoria.id">{{ categoria.nome }}</ion-select-option>
        }
      </ion-select>
    }
    <ion-input
      label="Código"
      formControlName="codigo"
      [mascara]="formatoDoCodigo"
      [erros]="{ required: 'Obrigatório', pattern: 'Obrigatório' }"
    />
    <ion-input label="Nome" autocapitalize="sentences" formControlName="nome" [erros]="errosDoNome" />
    <ion-select
      interface="action-sheet"
      formControlName="unidadeMedida"
      [label]="rotuloDaUnidade()"
      [erros]="{ required: 'Obrigatório' }"
    >
      @for (unidade of unidades; track unidade) {
        <ion-select-option [value]="unidade">{{ unidade }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: `
    :host {
      display: contents;
    }
    .erro {
      margin: 0;
      font-size: 0.75rem;
      color: var(--ion-color-danger);
    }
  `,
})
export class CamposDoInsumo {
  /**
   * Undefined and empty differ: an empty list shows the notice with the button for a new category,
   * while undefined still shows the select, without options.
   */
  readonly categorias = input.required<CategoriaInsumo[] | undefined>();
  readonly rotuloDaUnidade = input('Unidade medida');
  /** The person may have added a category. */
  readonly mudouCategorias = output();

  private readonly navegacao = inject(NavegacaoService);
  /**
   * The form around this component. With no category there is no select to show its own error, so
   * the template looks up `categoriaId` here and shows the message once that control is touched.
   */
  protected readonly formulario = inject(ControlContainer);
  /**
   * Each value serves both as what the form stores and as the text of its option.
   */
  protected readonly unidades = Object.values(UnidadeMedida);
  /**
   * A template reaches only members of its class, so imported constants have to be repeated here.
   */
  protected readonly formatoDoCodigo = formatoDoCodigo;
  protected readonly errosDoNome = ERROS_DO_NOME;

  protected async abrirCadastroCategoria(): Promise<void> {
    await this.navegacao.abrirModal('EditCategoriaInsumoPage');
    // Sent whenever the dialog has closed, also if nothing was added, because its result is not
    // looked at. The list is an input, so the screen has to load it again.
    this.mudouCategorias.emit();
  }
}
