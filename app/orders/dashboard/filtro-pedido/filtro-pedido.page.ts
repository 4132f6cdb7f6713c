/*
 * Collects a status, a payment situation and a span of days, and closes with them as one filter.
 * The span is either today or two typed days, and both ways meet in `limitesDe`, which supplies
 * the two dates of the filter. Typed days that are incomplete keep the screen open.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, FormsModule, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Campo } from '../../../core/forms/campo';
import { Mascara } from '../../../core/forms/mascara';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { diaEm } from '../../../core/time/fuso';
import { limitesDe, periodoDe } from '../../../core/time/periodos';
import { StatusPedido } from '../../record/pedido';
import { SITUACOES, STATUS_DO_FILTRO, type FiltroPedido } from './filtro-pedido';

/** Hands back a `FiltroPedido`, or nothing when it is closed. */
@Component({
  selector: 'page-filtro-pedido',
  imports: [
    CabecalhoTela,
    Campo,
    FormsModule,
    IonButton,
    IonContent,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToggle,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './filtro-pedido.page.html',
})
export class FiltroPedidoPage {
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  protected readonly status = STATUS_DO_FILTRO;
  protected readonly situacoes = SITUACOES;
  protected readonly statusSelecionado = signal<FiltroPedido['status']>(StatusPedido.todos);
  /**
   * Left at 'Todas', the payment does not narrow the list: `pagoDoFiltro` turns it into null.
   */
  protected readonly situacaoSelecionada = signal<FiltroPedido['situacao']>('Todas');
  protected readonly somenteHoje = signal(true);
  /** Used only while `somenteHoje` is off. */
  protected readonly dias = new FormGroup({
    inicio: new FormControl('', { nonNullable: true, validators: Validators.required }),
    termino: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  protected async filtrar(): Promise<void> {
    // Marked before the check, so that a day left empty counts as touched even if nobody entered
    // its field.
    this.dias.markAllAsTouched();
    // Both days start empty and are required, so the group is invalid from the outset. That must
    // not stop a filter for today, which ignores them.
    if (!this.somenteHoje() && this.dias.invalid) return;
    // `getRawValue` gives the same pair, `inicio` and `termino`, that is needed for today.
    const dias = this.somenteHoje() ? periodoDe('hoje', diaEm(new Date())) : this.dias.getRawValue();
    const { inicio, termino } = limitesDe(dias);
    const filtro: FiltroPedido = {
      status: this.statusSelecionado(),
      situacao: this.situacaoSelecionada(),
      dataInicial: inicio,
      dataFinal: termino,
    };
    await this.sair(filtro);
  }
}
