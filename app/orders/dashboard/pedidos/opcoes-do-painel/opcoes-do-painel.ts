/*
 * Offers to finish all orders once the shift is closed, and tells whether the state of the cash
 * register is to be shown. Finishing goes through two services in order: the register has to be
 * open first, and only then does ControleDoTurno finish the orders.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { LocalService } from '../../../../core/business-document/local.service';
import { ExigirCaixaFinanceiroService } from '../../../../finance/exigir-caixa-financeiro.service';
import { ControleDoTurno } from '../../../../hours/controle-do-turno';

/** For whoever runs the counter: whether the business takes orders, and what becomes of them when it no longer does. */
@Component({
  selector: 'opcoes-do-painel',
  imports: [IonButton, IonToggle],
  templateUrl: './opcoes-do-painel.html',
  styleUrl: './opcoes-do-painel.scss',
})
export class OpcoesDoPainel {
  private readonly localService = inject(LocalService);
  private readonly exigirCaixaFinanceiro = inject(ExigirCaixaFinanceiroService);
  protected readonly turno = inject(ControleDoTurno);

  /** Orders are on the screen. */
  readonly temPedidos = input(false);

  private readonly local = toSignal(this.localService.local$);

  protected readonly exibeFinalizar = computed(
    () => this.turno.isCaixaFechado() && this.temPedidos() && !this.local()?.ocultarFinalizarPedidos,
  );
  /**
   * Reading local() first makes this follow each change of the business, and keeps it falsy until
   * one is loaded.
   */
  protected readonly exibeAberto = computed(() => this.local() && this.localService.isUsarCaixaFinanceiro);

  protected async finalizarTodosPedidos(): Promise<void> {
    const pergunta = 'Para finalizar os pedidos é necessário ter o caixa aberto. Deseja abrir agora?';
    // If exigir gives a falsy answer, the orders stay as they are.
    if (await this.exigirCaixaFinanceiro.exigir(pergunta)) await this.turno.finalizarTodosPedidos();
  }
}
