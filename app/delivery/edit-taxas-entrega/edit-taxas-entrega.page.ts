import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { filter, switchMap, take } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { TaxaEntrega } from '../taxa-entrega';
import { TaxaService } from '../taxa.service';

/** The delivery fee of one neighbourhood. */
@Component({
  selector: 'page-edit-taxas-entrega',
  imports: [BotaoSalvar, CabecalhoTela, Campo, IonContent, IonInput, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './edit-taxas-entrega.page.html',
})
export class EditTaxasEntregaPage {
  /** The row to edit; without it a new one is created. */
  readonly id = input<string>();

  private readonly taxaService = inject(TaxaService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly form = new FormGroup({
    bairro: new FormControl('', { nonNullable: true, validators: Validators.required }),
    valor: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(2)],
    }),
    gratis: new FormControl(false, { nonNullable: true }),
    outraCidade: new FormControl(false, { nonNullable: true }),
    cidade: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly valores = toSignal(this.form.valueChanges);
  protected readonly titulo = computed(() => (this.taxa().id ? 'Editar Taxa' : 'Cadastrar Taxa'));

  private readonly taxa = signal<TaxaEntrega>({ outraCidade: false });

  constructor() {
    const { gratis, valor, outraCidade, cidade } = this.form.controls;
    cidade.disable();
    outraCidade.valueChanges.subscribe((fora) => (fora ? cidade.enable() : cidade.disable()));
    gratis.valueChanges.subscribe((ligada) => {
      // The amount does not come back by itself: whoever ends free delivery has to type one.
      if (ligada) valor.setValue('0');
      if (ligada) valor.disable();
      else valor.enable();
    });
    toObservable(this.id)
      .pipe(
        filter(Boolean),
        switchMap((id) => this.taxaService.buscarPorId(id).pipe(take(1))),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((taxa) => (taxa ? this.preencher(taxa) : void this.navegacao.voltar()));
  }

  protected async finalizar(): Promise<void> {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos.');
      return;
    }
    await this.acaoService.executar(async () => {
      const taxa = this.lerForm();
      await (taxa.id ? this.taxaService.atualizar(taxa) : this.taxaService.cadastrar(taxa));
      this.msgService.exibirToast('Salvo com sucesso.');
      await this.navegacao.voltar();
    }, 'Falha ao salvar');
  }

  private preencher(taxa: TaxaEntrega): void {
    this.taxa.set(taxa);
    const { bairro = '', valor, outraCidade = false, cidade } = taxa;
    // "0,00" is an amount that somebody typed, and stays one.
    const gratis = Number(valor ?? 0) === 0;
    this.form.reset({ bairro, valor: String(valor ?? ''), gratis, outraCidade, cidade: cidade ?? '' });
  }

  private lerForm(): TaxaEntrega {
    const { bairro, valor, gratis, outraCidade, cidade } = this.form.getRawValue();
    return {
      ...this.taxa(),
      bairro: bairro.trim(),
      valor: gratis ? 0 : valor,
      outraCidade,
      cidade: outraCidade ? cidade : null,
    };
  }
}
