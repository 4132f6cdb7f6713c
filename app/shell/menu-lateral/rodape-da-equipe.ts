/*
 * Offers staff the controls for taking orders at the foot of the menu. Without the financial cash
 * drawer, a pause shows the button to resume to whoever sees this footer, while opening and
 * closing are for those who operate the till. With it, operators get `CaixaNoMenu`, which is
 * hidden rather than removed when a long section is open, so its watch on the drawer goes on.
 * `FimDoPeriodo` is provided here and lives as long as this component, also when no button is
 * shown.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { operaCaixa } from '../../accounts/acesso';
import { LocalService } from '../../core/business-document/local.service';
import { MenuService } from '../../core/screens/menu.service';
import { ControleDoTurno } from '../../hours/controle-do-turno';
import { CaixaNoMenu } from './caixa-no-menu';
import { FimDoPeriodo } from './fim-do-periodo';
import { SituacaoService } from './situacao.service';

/** The intake of orders at hand: open it, resume it, or end it. A business with a cash drawer has that there instead. */
@Component({
  selector: 'rodape-da-equipe',
  imports: [CaixaNoMenu, IonButton],
  providers: [FimDoPeriodo],
  template: `
    @if (!usaCaixaFinanceiro()) {
      @if (turno.isPausado()) {
        <ion-button expand="block" (click)="fazer(retomar)">Retomar pedidos</ion-button>
      } @else if (operador()) {
        @if (turno.isCaixaAberto()) {
          <ion-button expand="block" fill="outline" (click)="fazer(fechar)">Fechar caixa</ion-button>
          @if (fimDoPeriodo.chegou()) {
            <ion-button expand="block" fill="clear" (click)="fazer(adiar)">Fechar mais tarde</ion-button>
          }
        } @else {
          <ion-button expand="block" (click)="fazer(abrir)">Abrir caixa agora</ion-button>
        }
      }
    } @else if (operador()) {
      <caixa-no-menu [hidden]="semLugar()" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 8px 20px calc(12px + env(safe-area-inset-bottom));
      border-top: 1px solid var(--linha);
      background: var(--superficie);
    }
    :host:empty,
    :host:has(> [hidden]) {
      display: none;
    }
  `,
})
export class RodapeDaEquipe {
  private readonly menu = inject(MenuService);
  private readonly localService = inject(LocalService);

  protected readonly situacao = inject(SituacaoService);
  protected readonly turno = inject(ControleDoTurno);
  /**
   * Injecting it is what creates it, and its constructor sets up the effect that asks at the end
   * of the period.
   */
  protected readonly fimDoPeriodo = inject(FimDoPeriodo);
  /**
   * False until a business is loaded. Reading `local()` also makes this compute again when the
   * business changes.
   */
  protected readonly usaCaixaFinanceiro = computed(
    () => Boolean(this.situacao.local()) && this.localService.isUsarCaixaFinanceiro,
  );
  protected readonly operador = computed(() => operaCaixa(this.situacao.usuario()));

  /** The long sections need all of the height. */
  protected readonly semLugar = computed(() => ![undefined, 'Estoque'].includes(this.situacao.secaoAberta()));

  /**
   * The four actions are arrow functions because the template hands them to `fazer` as bare
   * values; ordinary methods would lose `this` there.
   */
  protected readonly abrir = () => this.turno.abrirCaixaManual();
  protected readonly fechar = () => this.turno.fecharCaixa();
  protected readonly retomar = () => this.turno.retomarCaixa();
  /**
   * Brings up the same question that is asked by itself at the end of the period, so the person
   * can still choose to close now.
   */
  protected readonly adiar = () => this.fimDoPeriodo.perguntar();

  protected fazer(acao: () => Promise<void>): void {
    // The menu closes first, so that it does not cover a question the action may ask. The action's
    // promise is not awaited.
    this.menu.fechar();
    void acao();
  }
}
