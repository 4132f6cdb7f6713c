/*
 * Edits a revenue that is entered by hand, with a card brand or a fee depending on how it is paid.
 * The form's values are exposed as a signal, from which the kind of card, the brands on offer and
 * the visibility of the fee are computed. The editor loads and saves through functions that
 * translate between the form and the stored revenue, turning the paid switch into a status and
 * leaving out an empty fee.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import type { Mudanca, Novo } from '../../core/data/colecao';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Editor } from '../../core/forms/editor';
import { exigidoSe } from '../../core/forms/exigido-se';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AO_SALVAR } from '../ao-salvar';
import { camposDaConta, comStatus, emCampos } from '../campos-da-conta/campos-da-conta';
import { DatasDaConta } from '../campos-da-conta/datas-da-conta';
import { getBandeiras, getTipoCartao } from '../cartoes-aceitos';
import { FormaPagamentoFinanceiro, StatusFinanceiro } from '../despesa';
import type { Receita } from '../receita';
import { ReceitaService } from '../receita.service';

/** A revenue: a new one, or the stored one with that `id`. */
@Component({
  selector: 'page-edit-receita',
  imports: [DatasDaConta, IonSelect, IonSelectOption, PARTES_DO_EDITOR],
  templateUrl: './edit-receita.page.html',
})
export class EditReceitaPage {
  readonly id = input<string>();

  private readonly receitaService = inject(ReceitaService);
  private readonly local = toSignal(inject(LocalService).local$.pipe(avisarFalha()));

  /**
   * Must stay above the fields that read it, since they are initialised from top to bottom.
   */
  protected readonly form = this.criarForm();
  protected readonly valores = valoresDe(this.form);
  protected readonly formas = Object.values(FormaPagamentoFinanceiro);

  private readonly tipoCartao = computed(() => getTipoCartao(this.valores().formaPagamento));
  protected readonly porCartao = computed(() => Boolean(this.tipoCartao()));
  /** The fee of a card is that of its brand. */
  protected readonly temTaxa = computed(
    () => !this.tipoCartao() && this.valores().formaPagamento !== FormaPagamentoFinanceiro.dinheiro,
  );
  /**
   * Computed anew when the payment changes or when the business's data arrives; until then the
   * accepted cards are undefined.
   */
  protected readonly bandeiras = computed(() => getBandeiras(this.tipoCartao(), this.local()?.tipoCartoes));

  protected readonly editor = new Editor(
    this.form,
    this.id,
    {
      buscarPorId: (id) =>
        this.receitaService.buscarPorId(id).pipe(map((receita) => receita && { ...emCampos(receita), taxa: null })),
      // The type is fixed, and the pending status comes before `comStatus`, so that what this
      // returns for the paid switch takes precedence.
      cadastrar: ({ pago, ...campos }) =>
        this.receitaService.cadastrar({
          ...semTaxaVazia(campos),
          tipo: 'outraReceita',
          status: StatusFinanceiro.pendente,
          ...comStatus(pago),
        } as Novo<Receita>),
      atualizar: ({ pago, ...mudanca }) =>
        // What is saved has been checked, so nothing that is required is empty.
        this.receitaService.atualizar({ ...semTaxaVazia(mudanca), ...comStatus(pago) } as Mudanca<Receita>),
    },
    AO_SALVAR,
  );

  private criarForm() {
    const campos = camposDaConta();
    const { formaPagamento } = campos;
    // The validator reads another control each time it runs, so the brand is required only while
    // the chosen payment is a kind of card.
    const bandeiraCartao = new FormControl<string | null>(
      null,
      exigidoSe(() => Boolean(getTipoCartao(formaPagamento.value))),
    );
    // Angular doesn't run a control's validators when a different control changes. Without this,
    // the brand would keep the validity it had under the previous payment.
    formaPagamento.valueChanges.subscribe(() => bandeiraCartao.updateValueAndValidity());
    return new FormGroup({ ...campos, bandeiraCartao, taxa: new FormControl<number | null>(null) });
  }
}

/** The field begins empty also where a fee is stored, which then stays. */
function semTaxaVazia<T extends { taxa?: number | null }>({ taxa, ...campos }: T) {
  // Null and undefined drop the key entirely, so an update doesn't touch the stored fee. A fee of
  // 0 is kept, which a plain truth test would lose.
  return { ...campos, ...(taxa !== null && taxa !== undefined && { taxa }) };
}
