/*
 * Edits the settings that govern shifts and lists the weekdays with their hours. The settings live
 * in one form: seguirLocal is given emCampos to turn the business document into field values, and
 * salvar sends them back through lerForm, the reverse mapping. The weekdays come from a separate
 * query and take no part in this form's saving.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { FuncionamentoDoCaixa, Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { criarChave, exigirEnquanto } from '../../core/forms/chave';
import { Salvamento } from '../../core/forms/salvamento';
import { seguirLocal } from '../../core/forms/seguir-local';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AcaoService } from '../../core/messages/acao.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { EditDiaPage } from '../edit-dia/edit-dia.page';
import { FuncionamentoService } from '../funcionamento.service';

/** How shifts behave, and on which days and hours the business opens. */
@Component({
  selector: 'page-edit-funcionamento',
  imports: [BotaoSalvar, CabecalhoTela, Campo, EditDiaPage, IonContent, IonInput, IonToggle, ReactiveFormsModule],
  templateUrl: './edit-funcionamento.page.html',
  styleUrl: './edit-funcionamento.page.scss',
})
export class EditFuncionamentoPage {
  private readonly localService = inject(LocalService);
  private readonly funcionamentoService = inject(FuncionamentoService);
  private readonly acaoService = inject(AcaoService);

  /**
   * The controls bear the names of the stored fields, except minutos and horas, which lerForm
   * turns into tempoFecharCaixaAuto and diferencaTempoCaixaAnterior.
   */
  protected readonly form = new FormGroup({
    finalizarPedidos: criarChave(),
    ocultarPedidosFinalizados: criarChave(),
    exibeAlertCaixa: criarChave(),
    minutos: new FormControl<string | number | null>(null, [
      Validators.required,
      Validators.min(1),
      Validators.max(30),
    ]),
    agendarObrigatorio: criarChave(),
    agendarCaixaFechado: criarChave(),
    exibirFinalizadosCaixaAnterior: criarChave(),
    horas: new FormControl<string | number | null>(null, [Validators.required, Validators.min(1), Validators.max(24)]),
    ocultarFinalizarPedidos: criarChave(),
    ocultarPausarCaixa: criarChave(),
  });

  /**
   * Takes form at once, so it has to stay below it.
   */
  private readonly salvamento = new Salvamento(this.form);

  protected readonly valores = valoresDe(this.form);
  protected readonly dias = toSignal(this.funcionamentoService.buscarTodos().pipe(avisarFalha()));
  /**
   * Undefined until the days have loaded; after that, true if at least one period of one day has
   * agendamento on.
   */
  protected readonly algumAgenda = computed(() =>
    this.dias()?.some(({ horariosDia }) => horariosDia.some(({ agendamento }) => agendamento)),
  );

  constructor() {
    const { exibeAlertCaixa, minutos, exibirFinalizadosCaixaAnterior, horas } = this.form.controls;
    // Each number counts only while its switch is on, so the demand for it is tied to that switch;
    // an empty minutos must not block saving with exibeAlertCaixa off.
    exigirEnquanto(exibeAlertCaixa, minutos);
    exigirEnquanto(exibirFinalizadosCaixaAnterior, horas);
    seguirLocal(this.form, emCampos);
    effect(() => {
      // While the days are loading dias() is undefined, which is not 0 long, so the week is
      // created only once an empty list has really come in.
      if (this.dias()?.length === 0) void this.criarSemana();
    });
  }

  protected async salvar(): Promise<void> {
    const { id } = this.localService.local!;
    await this.salvamento.salvar(() => this.localService.atualizarFuncionamento(id!, this.lerForm()));
  }

  private async criarSemana(): Promise<void> {
    await this.acaoService.executar(() => this.funcionamentoService.cadastrarSemana(), 'Falha ao carregar');
  }

  private lerForm(): FuncionamentoDoCaixa {
    // With exibeAlertCaixa on, minutos 15 is stored as '00:15', and emCampos reads the part after
    // the colon back as '15'. With the switch off null is stored, whatever the field still holds.
    const { minutos, horas, ...chaves } = this.form.getRawValue();
    return {
      ...chaves,
      tempoFecharCaixaAuto: chaves.exibeAlertCaixa ? `00:${minutos}` : null,
      diferencaTempoCaixaAnterior: chaves.exibirFinalizadosCaixaAnterior ? Number(horas) : null,
    };
  }
}

/**
 * A document that lacks a field gets a default: finalizarPedidos counts as on, the other switches
 * as off, and horas starts at 1. Without a stored time minutos stays empty.
 */
function emCampos(local: Local) {
  return {
    finalizarPedidos: local.finalizarPedidos ?? true,
    ocultarPedidosFinalizados: Boolean(local.ocultarPedidosFinalizados),
    exibeAlertCaixa: Boolean(local.exibeAlertCaixa),
    minutos: local.tempoFecharCaixaAuto?.split(':')[1] ?? null,
    agendarObrigatorio: Boolean(local.agendarObrigatorio),
    agendarCaixaFechado: Boolean(local.agendarCaixaFechado),
    exibirFinalizadosCaixaAnterior: Boolean(local.exibirFinalizadosCaixaAnterior),
    horas: local.diferencaTempoCaixaAnterior ?? 1,
    ocultarFinalizarPedidos: Boolean(local.ocultarFinalizarPedidos),
    ocultarPausarCaixa: Boolean(local.ocultarPausarCaixa),
  };
}
