/*
 * Edits which features the products of a business have and decides whether to offer an import of a
 * menu. The switches are filled and stored through Ajustes, under config. Separately, the
 * constructor starts a lookup in the catalogue, and its result sets exibeImportarIfood. What the
 * stored business is, and whether it has branches, is derived from the same local that Ajustes
 * follows.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { CategoriaService } from '../../catalog/categoria.service';
import { ProdutoService } from '../../catalog/produto.service';
import type { ConfigLocal } from '../../core/business-document/config-local';
import { LocalService } from '../../core/business-document/local.service';
import { Campo } from '../../core/forms/campo';
import { criarChave } from '../../core/forms/chave';
import { valoresDe } from '../../core/forms/valores-do-form';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { Ajustes, exibirConfig } from '../ajustes';
import { soRevende } from '../so-revende';

/** What products of this business have: ingredients, options, flavours, notes. */
@Component({
  selector: 'secao-produtos',
  imports: [Campo, IonButton, IonSelect, IonSelectOption, IonToggle, ReactiveFormsModule],
  templateUrl: './secao-produtos.html',
})
export class SecaoProdutos {
  private readonly localService = inject(LocalService);
  private readonly categoriaService = inject(CategoriaService);
  private readonly produtoService = inject(ProdutoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * valorDoSabor starts without a validator, so older settings that left it open can still be
   * saved; alteraSabor adds the rule.
   */
  protected readonly form = new FormGroup({
    ingredientes: criarChave(),
    opcoesProduto: criarChave(),
    exibeSabor: criarChave(),
    valorDoSabor: new FormControl<ConfigLocal['valorDoSabor']>(null),
    mesmoCardapioFiliais: criarChave(),
    observacoesProduto: criarChave(),
    exibeInputQntProduto: criarChave(),
    promocaoItem: criarChave(),
  });
  private readonly ajustes = new Ajustes(this.form, exibirConfig);

  protected readonly valores = valoresDe(this.form);
  protected readonly segmento = computed(() => this.ajustes.local()?.config?.segmento);
  /**
   * The bare name in the function is the imported helper, not this field.
   */
  protected readonly soRevende = computed(() => soRevende(this.segmento()));
  protected readonly temFiliais = computed(() => {
    // Takes both a business marked as matriz and more than one business in the list; a matriz on
    // its own gives false.
    return Boolean(this.ajustes.local()?.matriz) && this.localService.locais.length > 1;
  });
  /** Whoever has no menu yet may bring one along. */
  protected readonly exibeImportarIfood = signal(false);

  constructor() {
    // A constructor cannot wait for a promise. Nothing is lost by ignoring it, as the method
    // handles its own errors.
    void this.verificarCardapioIfood();
  }

  salvar(): Promise<boolean> {
    return this.ajustes.salvar((config) => ({ config }));
  }

  /** Who begins to sell flavours has to say what they cost. Who did so long ago may have left it open. */
  protected alteraSabor(): void {
    const { exibeSabor, valorDoSabor } = this.form.controls;
    // Replaces the validator according to the switch: required when flavours are on, none when
    // they are off.
    valorDoSabor.setValidators(exibeSabor.value ? Validators.required : null);
    // setValidators does not recheck the control by itself; without this call the old verdict
    // would stay until the value changes.
    valorDoSabor.updateValueAndValidity();
  }

  protected async abrirImportarIfood(): Promise<void> {
    await this.navegacao.abrir('ImportarCardapioIfoodPage');
  }

  private async verificarCardapioIfood(): Promise<void> {
    try {
      // One category is enough to know that a menu exists. An empty answer leaves categoria
      // undefined.
      const [categoria] = await this.categoriaService.buscarAlgumaUmaVez();
      // Products are looked up only when no category was found, which saves the second request for
      // a business that has one.
      const [produto] = categoria ? [] : await this.produtoService.buscarAlgumUmaVez();
      // True only if both lookups came back empty; a product without any category also counts as a
      // menu.
      this.exibeImportarIfood.set(!categoria && !produto);
    } catch (erro) {
      // The error is recorded without a message on screen, and the signal keeps its initial false,
      // so no import is offered on an uncertain answer.
      this.errorHandlerService.registrarErro(erro);
    }
  }
}
