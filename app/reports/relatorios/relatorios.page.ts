/*
 * Shows one card for each report and opens the screen of the card that is tapped. The cards come
 * from a constant list that the template walks through, and the screen name in each entry is what
 * travels from the tap through `abrir` to the navigation service. Nothing is loaded here; the
 * screens that open do their own work.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { NomeTela } from '../../telas';

/**
 * The order here is the order of the cards. Each `tela` has to stay unique, because the template
 * tracks the cards by it. Its type is NomeTela, so a name that is no screen fails to compile.
 */
const RELATORIOS: { titulo: string; descricao: string; tela: NomeTela }[] = [
  {
    titulo: 'Faturamento',
    descricao:
      'Gerencie melhor a sua empresa: saiba o que vendeu hoje, ontem, na última semana, no mês, ano atual e anterior',
    tela: 'DetailRelatorioPage',
  },
  {
    titulo: 'Produtos',
    descricao: 'Faça uma análise de quais produtos mais vendem e menos vendem. Assim vai te ajudar a tomar decisões!',
    tela: 'FiltroProdutoPage',
  },
  {
    titulo: 'Clientes',
    descricao:
      'Saiba como é o perfil de cada cliente do seu negócio: os que mais compram, menos compram, os que nunca compraram e a última vez que fizeram pedido',
    tela: 'FiltroClientePage',
  },
  {
    titulo: 'Entregas',
    descricao: 'Tenha estatísticas dos pedidos de cada entregador, como quantidade e valores',
    tela: 'DetailEntregasPage',
  },
];

/** Where the staff chooses a report. */
@Component({
  selector: 'page-relatorios',
  imports: [CabecalhoTela, IonButton, IonContent],
  template: `
    <cabecalho-tela titulo="Relatórios" />
    <ion-content>
      <ul>
        @for (relatorio of relatorios; track relatorio.tela) {
          <li (click)="abrir(relatorio.tela)">
            <h2>{{ relatorio.titulo }}</h2>
            <p>{{ relatorio.descricao }}</p>
            <ion-button fill="clear" [attr.aria-label]="'Acessar ' + relatorio.titulo">Acessar</ion-button>
          </li>
        }
      </ul>
    </ion-content>
  `,
  styles: `
    ul {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 300px), 1fr));
      gap: 16px;
      width: min(720px, 100% - 32px);
      margin: 8px auto 16px;
      padding: 0;
      list-style: none;
    }

    li {
      display: flex;
      flex-direction: column;
      align-items: center;
      padding: 20px 20px 8px;
      border-radius: var(--raio-cartao);
      text-align: center;
      background: var(--superficie);
      box-shadow: var(--sombra);
      cursor: pointer;
    }

    h2 {
      margin: 0;
      font-size: 1.125rem;
      font-weight: 700;
    }

    p {
      flex: 1;
      margin: 8px 0;
      line-height: 1.45;
      color: var(--texto-suave);
    }
  `,
})
export class RelatoriosPage {
  private readonly navegacao = inject(NavegacaoService);
  /**
   * A template reaches members of its class but not constants of the module, hence this field.
   */
  protected readonly relatorios = RELATORIOS;

  /**
   * Called by the click on the whole card. The button inside has no handler of its own: its click
   * bubbles up to the list item, so a tap on it navigates once. A second handler on the button
   * would navigate twice. For example, a tap on "Produtos" arrives here as 'FiltroProdutoPage'.
   */
  protected async abrir(tela: NomeTela): Promise<void> {
    await this.navegacao.abrir(tela);
  }
}
