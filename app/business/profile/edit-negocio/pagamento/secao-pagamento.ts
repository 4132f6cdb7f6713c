/*
 * Presents the payment part of the form, with what can be chosen depending on the stored business
 * and on what the form holds at the moment. The computed values read the valores and local inputs,
 * because a computed does not notice changes in the form object itself. Before a save, the page
 * calls concluir so that the lists take in what is still being typed.
 */
import { Component, computed, input, viewChild, viewChildren } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FormaPagamentoTipo, TipoCartao, type Local } from '../../../../core/business-document/local';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { pagaPeloApp } from '../../../../orders/record/pago-online';
import { exibirFormaPagamento } from '../../../../orders/record/textos-do-pagamento';
import type { CamposDoNegocio, FormularioDoNegocio } from '../formulario-do-negocio';
import { formasQuePodeAceitar, temAdquirente } from '../formas-que-pode-aceitar';
import { ListaComTaxa } from './lista-com-taxa';
import { PrazosDoApp } from './prazos-do-app';

/** How the business can be paid, and on which terms. */
@Component({
  selector: 'secao-pagamento',
  imports: [
    Campo,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToggle,
    ListaComTaxa,
    Mascara,
    PrazosDoApp,
    ReactiveFormsModule,
  ],
  templateUrl: './secao-pagamento.html',
  styleUrl: './secao-pagamento.scss',
})
export class SecaoPagamento {
  readonly form = input.required<FormularioDoNegocio>();
  /** What the form holds. */
  readonly valores = input.required<CamposDoNegocio>();
  readonly local = input.required<Local>();

  /**
   * Finds the lists in this component's own template; the one inside PrazosDoApp is out of its
   * reach and is fetched through that component.
   */
  private readonly listas = viewChildren(ListaComTaxa);
  private readonly prazosDoApp = viewChild(PrazosDoApp);

  protected readonly FORMAS = FormaPagamentoTipo;
  protected readonly CARTOES = Object.values(TipoCartao);
  protected readonly exibirFormaPagamento = exibirFormaPagamento;
  /**
   * The keys are the names of the errors that Angular's validators report, here those of
   * criarDias.
   */
  protected readonly errosDosDias = { required: 'Obrigatório', min: 'Valor inválido', max: 'Valor inválido' };

  protected readonly fpsDisponiveis = computed(() => formasQuePodeAceitar(this.local()));
  /**
   * Needs both conditions, as the form may still hold payment in the app after the last acquirer
   * was switched off.
   */
  protected readonly temPagamentoOnline = computed(
    () => this.valores().fps.some(pagaPeloApp) && temAdquirente(this.local()),
  );
  protected readonly diasIguais = computed(() => {
    const { vendaPrazo, diaFaturamentoPrazo, diaFechamento } = this.valores().config;
    // Two empty days are not a conflict: null and null gives false, 10 and 10 gives true.
    return Boolean(vendaPrazo && diaFechamento && diaFaturamentoPrazo === diaFechamento);
  });

  /** Before saving: no entry that was typed is lost. False when one is wrong. */
  concluir(): boolean {
    const listas = [...this.listas(), this.prazosDoApp()?.lista()];
    // map runs through all lists before every looks at the results. Calling concluir inside every
    // would stop at the first wrong list and leave the later ones unfinished. A list that is not
    // rendered gives undefined and passes.
    return listas.map((lista) => lista?.concluir()).every((certa) => certa !== false);
  }

  protected aceita(forma: FormaPagamentoTipo): boolean {
    return this.valores().fps.includes(forma);
  }
}
