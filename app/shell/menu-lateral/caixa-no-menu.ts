/*
 * Gives access to the cash drawer and its history, and warns about a drawer left open. One stream
 * of the open drawer feeds both the coloured dot and the warning; the warning also follows the
 * unit, starting its wait again whenever the unit's id is emitted. Both pages go through the
 * administrator's password check, but only the history replaces the open screen and so has to ask
 * whether that may be left.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cashOutline } from 'ionicons/icons';
import { distinct, first, switchMap } from 'rxjs';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { insistir } from '../../core/data/insistir';
import { quandoHouverTempo } from '../../core/quando-houver-tempo';
import { MenuService } from '../../core/screens/menu.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { abertoHaMuito } from '../../finance/aberto-ha-muito';
import { CaixaFinanceiroService } from '../../finance/caixa-financeiro.service';
import { SaidaPeloMenu } from './saida-pelo-menu';

// Ionicons also registers the name in kebab case, which is how the template finds `cash-outline`.
addIcons({ cashOutline });

/** The cash drawer at hand. Whoever comes to a unit is told when its drawer was left open. */
@Component({
  selector: 'caixa-no-menu',
  imports: [IonIcon],
  template: `
    <button type="button" (click)="abrirPaginaCaixa()">
      <ion-icon aria-hidden="true" name="cash-outline" />
      <span>
        <i role="img" [class.aberto]="aberto()" [attr.aria-label]="aberto() ? 'Aberto' : 'Fechado'"></i>
        Caixa
      </span>
    </button>
    <button type="button" (click)="abrirPaginaHistoricoCaixa()">Histórico <br />do Caixa</button>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 8px;
    }
    button {
      display: flex;
      gap: 8px;
      align-items: center;
      justify-content: center;
      min-height: 64px;
      padding: 8px;
      border: 1px solid var(--linha);
      border-radius: var(--raio);
      font: inherit;
      font-weight: 650;
      line-height: 1.3;
      color: inherit;
      background: var(--superficie-2);
      cursor: pointer;
    }
    ion-icon {
      flex: none;
      font-size: 1.5rem;
      color: var(--texto-suave);
    }
    i {
      display: inline-block;
      width: 10px;
      height: 10px;
      border-radius: 50%;
      background: var(--fechado);
    }
    .aberto {
      background: var(--aberto);
    }
  `,
})
export class CaixaNoMenu {
  private readonly menu = inject(MenuService);
  private readonly saida = inject(SaidaPeloMenu);
  private readonly navegacao = inject(NavegacaoService);
  private readonly senhaAdmService = inject(SenhaAdmService);

  /**
   * Subscribed to in two places, by the signal below and by the warning in the constructor, so
   * `insistir` applies to both.
   */
  private readonly aberto$ = inject(CaixaFinanceiroService).buscarAberto().pipe(insistir());
  private readonly caixa = toSignal(this.aberto$);
  /**
   * Before the first value arrives the signal is undefined, which shows as closed.
   */
  protected readonly aberto = computed(() => Boolean(this.caixa()));

  constructor() {
    quandoHouverTempo(() => this.navegacao.adiantar('AbrirFecharCaixaPage'));
    // A new id drops the wait for the previous unit's drawer. `first(Boolean)` passes over empty
    // values and takes a single drawer, so later changes to that drawer do not bring the warning
    // back.
    const encontrado$ = inject(LocalService).id$.pipe(switchMap(() => this.aberto$.pipe(first(Boolean))));
    encontrado$
      .pipe(
        distinct(({ id }) => id),
        takeUntilDestroyed(),
      )
      .subscribe((caixa) => {
        // Judged once, at the moment the drawer is found. Without a message no alert is opened.
        const mensagem = abertoHaMuito(caixa.dataHora.toDate(), new Date());
        if (mensagem)
          void this.navegacao.abrirModal('AlertaCaixaPage', { mensagem }, { classe: 'alerta-caixa', fixo: true });
      });
  }

  protected async abrirPaginaCaixa(): Promise<void> {
    // The drawer opens as a modal above the current screen, so the menu is closed directly and
    // `saida` is not needed.
    this.menu.fechar();
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.abrirFecharCaixa, () =>
      this.navegacao.abrirModal('AbrirFecharCaixaPage'),
    );
  }

  protected async abrirPaginaHistoricoCaixa(): Promise<void> {
    const abrir = () => this.navegacao.trocar('HistoricosCaixaPage');
    // Here the screen is replaced: first the question of leaving, then the password, and only then
    // `abrir`.
    await this.saida.ir(() => this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.historicoCaixa, abrir));
  }
}
