/*
 * Takes a new closing hour and applies it to the period of the running shift. The page is tied to
 * that shift: a subscription leaves it once the shift is no longer open, and salvar tests the
 * status again. A valid hour then passes the question about tomorrow before adiarTermino is
 * called.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { EMPTY, filter, take } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { AcaoService } from '../../core/messages/acao.service';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../core/messages/msg.service';
import { diaEm, naHora } from '../../core/time/fuso';
import { TimeService } from '../../core/time/time.service';
import { CaixaService } from '../caixa.service';
import { criarHora } from '../criar-hora';
import { FuncionamentoService } from '../funcionamento.service';
import { StatusHorario } from '../horario';

/** Puts off the end of the opening period in which the current shift runs, for today only. */
@Component({
  selector: 'page-edit-horario-termino',
  imports: [PARTES_DO_EDITOR],
  templateUrl: './edit-horario-termino.page.html',
})
export class EditHorarioTerminoPage {
  private readonly caixaService = inject(CaixaService);
  private readonly funcionamentoService = inject(FuncionamentoService);
  private readonly timeService = inject(TimeService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly sair = perguntarAoSair(() => this.form.dirty);

  protected readonly form = new FormGroup({
    termino: criarHora(),
  });

  constructor() {
    const { horario } = this.caixaService;
    // Without a shift EMPTY completes at once and does not close the page; salvar finds no open
    // shift later and leaves. A shift that no longer exists also passes the filter below, since
    // undefined differs from aberto, and take(1) limits this to one departure.
    const caixa$ = horario ? this.caixaService.buscarPorId(horario.id) : EMPTY;
    caixa$
      .pipe(
        filter((caixa) => caixa?.status !== StatusHorario.aberto),
        take(1),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.sair());
  }

  protected async salvar(): Promise<void> {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique o campo e tente novamente!');
      return;
    }
    if (this.caixaService.horario?.status !== StatusHorario.aberto) {
      this.msgService.exibirAlert('Não foi possível atualizar', 'O caixa já foi fechado !');
      await this.sair();
      return;
    }
    // Comes after the validity check because the day is worked out from the typed hour.
    if (!(await this.confirmarAmanha())) return;
    await this.acaoService.executar(() => this.atualizarHorario(), 'Não foi possível atualizar');
  }

  /** "11:30" is soon typed for half past eleven in the evening. */
  private async confirmarAmanha(): Promise<boolean> {
    const { termino } = this.form.getRawValue();
    // Both moments are reduced to their day. At 20:00, 23:30 falls on the same day and passes
    // without a question, whereas 11:30 falls on the next day and has to be confirmed.
    const agora = await this.timeService.getDate();
    if (diaEm(naHora(termino, agora)) === diaEm(agora)) return true;
    return this.msgService.perguntar(
      'Fechar Depois',
      `O caixa vai fechar somente amanhã, às ${termino}. Está correto?`,
    );
  }

  /** A shift that was opened by hand belongs to no period, so it has no end to put off. */
  private async atualizarHorario(): Promise<void> {
    const { horarioId } = this.caixaService.horario!;
    // With no horarioId nothing is called and adiou stays falsy, so the page closes with the
    // second message. If adiarTermino throws, the lines below are skipped and the failure goes to
    // executar.
    const adiou =
      horarioId && (await this.funcionamentoService.adiarTermino(horarioId, this.form.getRawValue().termino));
    await this.sair();
    this.msgService.exibirToast(adiou ? 'Horário de hoje atualizado com sucesso!' : 'Não foi possível atualizar !');
  }
}
