/*
 * Edits one link between a stock item and what takes it: the quantity, and where inputs allow it
 * the kind of link, the product and the option group. The row writes straight into the form group
 * that it is given, and only asks its parent to remove it. The products and groups on offer come
 * from the rules in restricoes, which weigh this link against the other ones. Until the row is
 * touched, its menus hold no more than the current choice.
 */
import { ChangeDetectorRef, Component, computed, inject, input, output, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Campo } from '../../core/forms/campo';
import { CampoQuantidade } from '../campo-quantidade';
import type { TipoVinculo } from '../insumo';
import { quantidadeMinimaDe, textoQuantidade } from '../quantidade-estoque';
import { opcoesPossiveis, produtosPossiveis, type Cardapio, type Restricao } from './restricoes';
import type { VinculoEmEdicao } from './vinculo-em-edicao';
import type { VinculosEmEdicao } from './vinculos-em-edicao';

/** One row of a recipe: how much of a stock item, and for an option item perhaps also where. */
@Component({
  selector: 'linha-do-vinculo',
  imports: [Campo, CampoQuantidade, IonButton, IonSelect, IonSelectOption, ReactiveFormsModule],
  host: { role: 'listitem', '(pointerdown)': 'oferecer()', '(focusin)': 'oferecer()' },
  template: `
    <header>
      <h2>{{ vinculo().registro.nome }}</h2>
      <ion-button
        fill="clear"
        size="small"
        color="danger"
        [attr.aria-label]="'Excluir ' + vinculo().registro.nome"
        (click)="excluir.emit()"
      >
        Excluir
      </ion-button>
    </header>
    <div class="campos" [formGroup]="vinculo()">
      @if (tipos(); as tipos) {
        <ion-select
          interface="action-sheet"
          label="Tipo de Vinculo"
          formControlName="vinculo"
          [erros]="{ required: 'Obrigatório' }"
        >
          <ion-select-option value="Proprio">{{ tipos.Proprio }}</ion-select-option>
          <ion-select-option value="Usa">{{ tipos.Usa }}</ion-select-option>
        </ion-select>
      }
      <div>
        <p class="nota">{{ rotulo() }}</p>
        <campo-quantidade
          nome="quantidade"
          rotuloAcima
          [rotulo]="rotulo()"
          [unidade]="vinculo().unidade"
          [erros]="erros()"
        />
      </div>
      @if (produtos().length) {
        <ion-select interface="action-sheet" label="Para qual produto? (Opcional)" formControlName="produtoId">
          @for (produto of oferecidos(produtos(), vinculo().restricao().produtoId); track produto.id) {
            <ion-select-option [value]="produto.id">{{ produto.nome }}</ion-select-option>
          }
        </ion-select>
      }
      @if (opcoes().length) {
        <ion-select interface="action-sheet" label="Para qual opção? (Opcional)" formControlName="opcaoId">
          @for (opcao of oferecidos(opcoes(), vinculo().restricao().opcaoId); track opcao.id) {
            <ion-select-option [value]="opcao.id">{{ opcao.nome }}</ion-select-option>
          }
        </ion-select>
      }
    </div>
  `,
  styleUrl: './linha-do-vinculo.scss',
})
export class LinhaDoVinculo {
  readonly vinculo = input.required<VinculoEmEdicao>();
  /** What the quantity means. */
  readonly rotulo = input.required<string>();
  /** The two kinds of links by their names, where the person chooses between them. */
  readonly tipos = input<Record<TipoVinculo, string>>();
  /** Of an option item, which may take the same stock item at several places. */
  readonly vinculos = input<Pick<VinculosEmEdicao, 'outras' | 'cardapio'>>();
  /**
   * The row does not remove itself; whoever holds the list of links has to do so.
   */
  readonly excluir = output();

  /**
   * Only the messages are made here, by the name of the failed check. The minimum depends on the
   * unit, so its text is worked out anew when the link changes.
   */
  protected readonly erros = computed(() => {
    const { unidade } = this.vinculo();
    const minimo = textoQuantidade(quantidadeMinimaDe(unidade), unidade);
    return { required: 'Obrigatório', min: `A quantidade mínima é ${minimo}` };
  });
  protected readonly produtos = computed(() => this.possiveis(produtosPossiveis));
  protected readonly opcoes = computed(() => this.possiveis(opcoesPossiveis));

  private readonly detector = inject(ChangeDetectorRef);
  /**
   * Goes from false to true once and never back, so a row that was used keeps its full menus.
   */
  private readonly tocada = signal(false);

  /** A menu of hundreds of products in every row would take seconds on a phone, so only the row in use has it. */
  protected oferecidos<T extends { id: string }>(possiveis: T[], escolhido: string | null): T[] {
    // The chosen entry stays even in an untouched row, because the select needs its option to show
    // the name. With nothing chosen, null matches no id and the menu is empty, but the select
    // still appears: the template checks the full list for that.
    return this.tocada() ? possiveis : possiveis.filter(({ id }) => id === escolhido);
  }

  /**
   * Called for a pointer press and for focus, so that the keyboard fills the menus too. One tap
   * can cause both, and the second call returns at once.
   */
  protected oferecer(): void {
    if (this.tocada()) return;
    this.tocada.set(true);
    // The list opens in the same moment.
    this.detector.detectChanges();
  }

  /**
   * Shared by products and option groups, which differ only in the rule passed as escolher.
   * Without vinculos there is nothing to restrict, and the empty list hides both selects.
   */
  private possiveis<T>(escolher: (restricao: Restricao, outras: Restricao[], cardapio: Cardapio) => T[]): T[] {
    const [vinculo, vinculos] = [this.vinculo(), this.vinculos()];
    return vinculos ? escolher(vinculo.restricao(), vinculos.outras(vinculo), vinculos.cardapio) : [];
  }
}
