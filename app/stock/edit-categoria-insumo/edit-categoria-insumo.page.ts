/*
 * Edits the single field of a category, its name, and saves it as new or under an existing id. The
 * inputs decide between the two through guardada, which the title, the initial value and the
 * saving all consult. Salvamento holds the form and the messages, and is given the call to the
 * service when the person saves.
 */
import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import { ERROS_DO_NOME, regrasDoNome } from '../regras-do-nome';

/** A new category of stock items, or another name for the one with that `id`. */
@Component({
  selector: 'page-edit-categoria-insumo',
  imports: [PARTES_DO_EDITOR],
  template: `
    <cabecalho-tela [titulo]="(guardada() ? 'Editar' : 'Cadastrar') + ' Categoria Insumo'">
      <botao-salvar (click)="salvar()" />
    </cabecalho-tela>
    <ion-content>
      <form class="formulario" [formGroup]="form">
        <ion-input label="Nome" autocapitalize="sentences" formControlName="nome" [erros]="errosDoNome" />
      </form>
    </ion-content>
  `,
})
export class EditCategoriaInsumoPage implements OnInit {
  /**
   * An id alone is not enough: with id 7 and no nome, guardada is undefined and saving creates a
   * category.
   */
  readonly id = input<string>();
  readonly nome = input<string>();

  private readonly estoqueService = inject(EstoqueService);

  /** Only one that comes with its name is renamed. */
  protected readonly guardada = computed(() => (this.nome() ? this.id() : undefined));
  protected readonly form = new FormGroup({
    nome: new FormControl('', { nonNullable: true, validators: regrasDoNome }),
  });
  protected readonly errosDoNome = ERROS_DO_NOME;
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos',
    // A function, because the name is to be read when the message is shown and not when the screen
    // is built.
    feito: () => `Categoria "${this.form.getRawValue().nome}" foi salvo com sucesso`,
    duracao: AVISO_DO_ESTOQUE_MS,
  });

  ngOnInit(): void {
    // A reset fills the field and leaves the form pristine, so the stored name does not count as a
    // change by the person.
    if (this.guardada()) this.form.reset({ nome: this.nome() });
  }

  protected async salvar(): Promise<void> {
    // The call is handed over as a function, so Salvamento decides when it runs. An undefined id
    // marks the category as new.
    await this.salvamento.salvar(() =>
      this.estoqueService.salvarCategoriaInsumo({ id: this.guardada(), ...this.form.getRawValue() }),
    );
  }
}
