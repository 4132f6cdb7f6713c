import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { first } from 'rxjs';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { insistir } from '../../core/data/insistir';
import { quandoHouverTempo } from '../../core/quando-houver-tempo';
import { MenuService } from '../../core/screens/menu.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { abertoHaMuito } from '../../finance/aberto-ha-muito';
import { CaixaFinanceiroService } from '../../finance/caixa-financeiro.service';

/** The cash drawer at hand. At the start of the app it also says when the drawer was left open. */
@Component({
  selector: 'caixa-no-menu',
  template: `
    <button type="button" (click)="abrirPaginaCaixa()">
      <img src="assets/imgs/caixa-eletronico.png" alt="" />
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
    :host([hidden]) {
      display: none;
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
    img {
      width: 32px;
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
  private readonly navegacao = inject(NavegacaoService);
  private readonly senhaAdmService = inject(SenhaAdmService);

  private readonly aberto$ = inject(CaixaFinanceiroService).buscarAberto().pipe(insistir());
  private readonly caixa = toSignal(this.aberto$);
  protected readonly aberto = computed(() => Boolean(this.caixa()));

  constructor() {
    quandoHouverTempo(() => this.navegacao.adiantar('AbrirFecharCaixaPage'));
    this.aberto$.pipe(first(Boolean), takeUntilDestroyed()).subscribe((caixa) => {
      const mensagem = abertoHaMuito(caixa.dataHora.toDate(), new Date());
      if (mensagem)
        void this.navegacao.abrirModal('AlertaCaixaPage', { mensagem }, { classe: 'alerta-caixa', fixo: true });
    });
  }

  protected async abrirPaginaCaixa(): Promise<void> {
    this.menu.fechar();
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.abrirFecharCaixa, () =>
      this.navegacao.abrirModal('AbrirFecharCaixaPage'),
    );
  }

  protected async abrirPaginaHistoricoCaixa(): Promise<void> {
    this.menu.fechar();
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.historicoCaixa, () =>
      this.navegacao.trocar('HistoricosCaixaPage'),
    );
  }
}
