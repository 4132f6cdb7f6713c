/*
 * Lets the staff tick the opening periods in which a product is sold. The days are loaded and
 * flattened into one list of periods, which the selection works on; the ids from the input are
 * ticked once that list is there. On finishing, the ticked periods go back to the caller as
 * complete entries with their day and times.
 */
import { Component, computed, effect, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Marcacao } from '../../../core/lists/marcacao';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { FuncionamentoService } from '../../../hours/funcionamento.service';
import type { HorarioProduto } from '../../produto';

/** The opening periods in which a product is sold. Hands back `{ selecionados }`. */
@Component({
  selector: 'page-escolha-horarios-produto',
  imports: [BotaoSalvar, CabecalhoTela, IonCheckbox, IonContent, IonItem, IonList],
  templateUrl: './escolha-horarios-produto.page.html',
  styleUrl: './escolha-horarios-produto.page.scss',
})
export class EscolhaHorariosProdutoPage {
  /** Those chosen so far. */
  readonly horarios = input<HorarioProduto[]>([]);
  readonly nomeProduto = input('');

  private readonly sair = inject(NavegacaoService).saidaDaTela();

  protected readonly dias = toSignal(inject(FuncionamentoService).buscarTodos().pipe(avisarFalha()));
  /** Every period of the week, whether the shop opens then or not. */
  protected readonly periodos = computed(() =>
    this.dias()?.flatMap(({ id: diaId, numeroDaSemana, diaDaSemana, horariosDia }) =>
      horariosDia.map(({ id, inicio, termino }) => ({
        id: id!,
        horario: { horarioId: id!, inicio, termino, diaId, numeroDia: numeroDaSemana, nomeDia: diaDaSemana },
      })),
    ),
  );
  protected readonly marcacao = new Marcacao(this.periodos);

  constructor() {
    // The periods are undefined until the days arrive, so the first run may tick nothing. From
    // then on the effect follows both signals: if the days or the input change, the ticks are set
    // again from the input.
    effect(() => {
      if (this.periodos()) this.marcacao.marcar(this.horarios().map(({ horarioId }) => horarioId));
    });
  }

  protected doDia(diaId: string) {
    // Needs the loaded periods, so the template may ask for a day only after dias has a value.
    return this.periodos()!.filter(({ horario }) => horario.diaId === diaId);
  }

  protected finalizar(): Promise<void> {
    // These come from the periods as loaded now, not from the input, so a period whose hours have
    // changed since is handed back with its new times.
    const selecionados = this.marcacao.marcados().map(({ horario }) => horario);
    return this.sair({ selecionados });
  }
}
