/*
 * Turns the latest shift into the state of the shop, and that state into lines of text, the first
 * of them with a coloured dot. While the state is unknown nothing is drawn. For a closed shop an
 * effect also asks the service for the next opening hours.
 */
import { Component, computed, effect, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { CaixaService } from '../../hours/caixa.service';
import { avisosDaLoja, estadoDaLoja } from '../../hours/estado-da-loja';

/** Whether the business takes orders now, and when it does if not. */
@Component({
  selector: 'funcionamento-agora',
  template: `
    @if (estado(); as estado) {
      @for (aviso of avisos(); track aviso) {
        <span>
          @if ($first) {
            <i [class.fechado]="estado.naoRecebe"></i>
          }
          {{ aviso }}
        </span>
      }
    }
  `,
  styles: `
    span {
      display: block;
      font-size: 0.875rem;
      font-weight: 600;
      line-height: 1.5;
    }
    i {
      display: inline-block;
      width: 9px;
      height: 9px;
      margin-inline-end: 6px;
      border: 2px solid #fff;
      border-radius: 50%;
      background: var(--aberto);
    }
    .fechado {
      background: var(--fechado);
    }
  `,
})
export class FuncionamentoAgora {
  readonly local = input.required<Local>();

  private readonly localService = inject(LocalService);
  private readonly caixaService = inject(CaixaService);
  /** Undefined until it is known. */
  private readonly turnos = toSignal(this.caixaService.buscarUltimoHorarioCaixa().pipe(avisarFalha()));

  protected readonly estado = computed(() => {
    const turnos = this.turnos();
    // Tells "not known yet" from "no shift": an empty list is truthy, so `estadoDaLoja` is called
    // with undefined and decides what that means.
    return turnos && estadoDaLoja(turnos[0], this.localService.podeRetirar());
  });
  protected readonly avisos = computed(() => {
    const estado = this.estado();
    return (
      estado && avisosDaLoja(estado, this.caixaService.proximoHrAbrir, this.caixaService.aceitaAgendar(this.local()))
    );
  });

  constructor() {
    // Kept in an effect because it starts work in the service, which a computed value must not do.
    // It runs again whenever the state changes, but acts only on 'fechada'.
    effect(() => {
      if (this.estado()?.situacao === 'fechada') this.caixaService.proximoHorario();
    });
  }
}
