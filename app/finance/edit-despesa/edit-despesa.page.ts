/*
 * Edits an expense and, for a new one, plans the expenses that follow it. The form joins the
 * common fields of an account with a nested form for the recurrence, whose copies are worked out
 * again as the first expense changes. The editor loads and saves through three functions given
 * here, which translate between the form's fields and the stored record. A new expense is saved
 * alone when there are no copies, otherwise together with all that follow. Suppliers and
 * categories can be created in a modal screen and are then selected at once.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { map, merge } from 'rxjs';
import type { Mudanca, Novo } from '../../core/data/colecao';
import { avisarFalha } from '../../core/data/avisar-falha';
import { criarChave, exigir } from '../../core/forms/chave';
import { editar } from '../../core/forms/edicao';
import { Editor } from '../../core/forms/editor';
import { mesmoId } from '../../core/forms/mesmo-id';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { valoresDe } from '../../core/forms/valores-do-form';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { diaEm } from '../../core/time/fuso';
import { AO_SALVAR } from '../ao-salvar';
import { camposDaConta, comStatus, emCampos } from '../campos-da-conta/campos-da-conta';
import { DatasDaConta } from '../campos-da-conta/datas-da-conta';
import type { CategoriaDespesa } from '../categoria-despesa';
import { CategoriaDespesaService } from '../categoria-despesa.service';
import { FormaPagamentoFinanceiro, StatusFinanceiro, type Despesa } from '../despesa';
import { DespesaService } from '../despesa.service';
import type { Fornecedor } from '../fornecedor';
import { FornecedorService } from '../fornecedor.service';
import { FREQUENCIAS } from '../recorrencia';
import { FormRecorrencia } from './form-recorrencia';

addIcons({ addOutline });

/** An expense: the stored one with that `id`, or a new one, which may come again. */
@Component({
  selector: 'page-edit-despesa',
  imports: [DatasDaConta, IonButton, IonIcon, IonSelect, IonSelectOption, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './edit-despesa.page.html',
  styleUrl: './edit-despesa.page.scss',
})
export class EditDespesaPage {
  readonly id = input<string>();

  private readonly despesaService = inject(DespesaService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Undefined until the first list arrives, so the template has to cope with that. The same holds
   * for the categories.
   */
  protected readonly fornecedores = toSignal(inject(FornecedorService).listarTodos().pipe(avisarFalha()));
  protected readonly categorias = toSignal(inject(CategoriaDespesaService).listarTodos().pipe(avisarFalha()));
  protected readonly formas = Object.entries(FormaPagamentoFinanceiro);
  protected readonly frequencias = Object.entries(FREQUENCIAS);

  protected readonly form = new FormGroup({
    ...camposDaConta(),
    fornecedor: new FormControl<Fornecedor | null>(null),
    categoria: new FormControl<CategoriaDespesa | null>(null, Validators.required),
    recorrente: criarChave(),
    recorrencia: new FormRecorrencia(),
  });
  protected readonly valores = valoresDe(this.form);
  protected readonly errosDaQuantidade = {
    min: 'Informe de 1 a 48 repetições',
    max: 'Informe de 1 a 48 repetições',
  };

  protected readonly editor = new Editor(
    this.form,
    this.id,
    {
      // Only a new expense can be made to come again.
      buscarPorId: (id) =>
        this.despesaService
          .buscarPorId(id)
          .pipe(map((despesa) => despesa && { ...emCampos(despesa), recorrente: false })),
      cadastrar: (nova) => this.cadastrar(nova),
      // The switch and the plan for recurrence are taken out here, since they belong to the form
      // and not to a change of a stored expense. The paid switch is translated by `comStatus`
      // instead of being stored as it is.
      atualizar: ({ pago, recorrente, recorrencia, ...mudanca }) =>
        // What is saved has been checked, so nothing that is required is empty.
        this.despesaService.atualizar({ ...mudanca, ...comStatus(pago) } as Mudanca<Despesa>),
    },
    AO_SALVAR,
  );

  /**
   * Fields are initialised before this runs, so the form exists. Inputs are bound later, so the
   * subscriptions are in place before an `id` arrives.
   */
  constructor() {
    this.seguirRecorrencia();
  }

  protected readonly mesmo = mesmoId;

  /** The cash register stores the label, and the list may ask either way round. */
  protected readonly mesmaForma = (uma: string | null, outra: string | null) => nomeDaForma(uma) === nomeDaForma(outra);

  protected async abrirFornecedor(): Promise<void> {
    const novo = await this.navegacao.abrirModal<'EditFornecedorPage', Fornecedor>('EditFornecedorPage');
    // When the screen is closed without a new supplier, the present choice stays.
    if (novo) editar(this.form.controls.fornecedor, novo);
  }

  protected async abrirCategoria(): Promise<void> {
    const nova = await this.navegacao.abrirModal<'EditCategoriaDespesaPage', CategoriaDespesa>(
      'EditCategoriaDespesaPage',
    );
    if (nova) editar(this.form.controls.categoria, nova);
  }

  /** What follows the first expense is like it until somebody has changed it there. */
  private seguirRecorrencia(): void {
    const { descricao, valor, dataVencimento, recorrente, recorrencia } = this.form.controls;
    const { quantidade, frequencia, copias } = recorrencia.controls;
    // Recurrence starts switched off, so its required fields can't block the saving of a single
    // expense.
    exigir(false, [recorrencia]);
    // This subscription must come before the one that generates: subscribers are called in order,
    // and a recurrence form that is still disabled yields no copies. When the switch goes off, the
    // same order empties the list.
    recorrente.valueChanges.subscribe((ligada) => exigir(ligada, [recorrencia]));
    // The raw value is read from the controls themselves. A control reports its change before its
    // parent group has updated `value`, which would still hold the old entry here.
    const gerar = () => recorrencia.gerar(this.form.getRawValue());
    // A change of the switch, the number or the frequency rebuilds the copies even if somebody has
    // edited them, and those edits are lost. The rebuild resets them to pristine, so they follow
    // the first expense again.
    merge(recorrente.valueChanges, quantidade.valueChanges, frequencia.valueChanges).subscribe(gerar);
    // One edited copy marks the whole list dirty, and from then on none of the copies follows the
    // first expense.
    merge(descricao.valueChanges, valor.valueChanges, dataVencimento.valueChanges).subscribe(() => {
      if (!copias.dirty) gerar();
    });
  }

  /**
   * Receives the raw form value, which includes disabled controls. Relies on the form having been
   * checked: the `!` on the value and due date has no effect at run time.
   */
  private cadastrar({ pago, recorrente, recorrencia, ...campos }: ReturnType<typeof this.form.getRawValue>) {
    const pendente = { ...campos, status: StatusFinanceiro.pendente } as Novo<Despesa>;
    // `comStatus` is spread after the pending status, so whatever it returns wins. Only the first
    // expense gets it.
    const primeira = { ...pendente, ...comStatus(pago), ...(recorrente && { recorrente }) };
    const { copias, frequencia } = recorrencia;
    // Covers both the switch being off and a number left empty, since either leaves the list
    // without copies.
    if (!copias.length) return this.despesaService.cadastrar(primeira);

    // Counts the followers without the first one: 48 copies make 49 expenses.
    const repeticao = { quantidade: copias.length, frequencia };
    const vencimento = diaEm(campos.dataVencimento!.toDate());
    // Built from the pending expense and not from the first one, so paying the first doesn't mark
    // the others as paid. Each then takes the description, due date and value of the copy at the
    // same position, which keeps what was edited there.
    const seguintes = this.despesaService
      .criarRecorrencia({ ...pendente, dataPagamento: null }, repeticao, campos.valor!, vencimento)
      .map((despesa, i) => ({ ...despesa, ...copias[i] }) as Novo<Despesa>);
    return this.despesaService.salvarRecorrencia(repeticao, primeira, seguintes);
  }
}

/**
 * Turns a label into its key, and returns a key, an unknown text or null unchanged. A label and
 * its own key therefore compare as equal.
 */
function nomeDaForma(forma: string | null): string | null {
  return Object.entries(FormaPagamentoFinanceiro).find(([, rotulo]) => rotulo === forma)?.[0] ?? forma;
}
