/*
 * Shows the cash registers in a table and opens or prints the one that is picked. The rows are
 * built from the visible part of the list, and the actions get back only the place of a row. They
 * look that place up in the same visible list, so the table must keep its order.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { printOutline, searchOutline } from 'ionicons/icons';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { listaDe } from '../../core/lists/lista';
import { MaisLinhas } from '../../core/lists/mais-linhas';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { StatusCaixa, type CaixaFinanceiro } from '../caixa-financeiro';
import { CaixaFinanceiroService } from '../caixa-financeiro.service';
import { ImpressaoDoCaixa } from '../impressao-do-caixa.service';

addIcons({ printOutline, searchOutline });

/**
 * textoDoStatus can be named here before its declaration because function declarations are
 * hoisted. A note of nothing but blanks is trimmed to an empty text and so reads "Não informado",
 * like a missing one.
 */
const COLUNAS: Coluna<CaixaFinanceiro>[] = [
  { titulo: 'Aberto', valor: ({ dataHora }) => dataHora },
  { titulo: 'Fechado', valor: ({ dataFechamento }) => dataFechamento },
  { titulo: 'Usuário', valor: ({ usuario }) => usuario?.nome },
  { titulo: 'Saldo inicial', valor: ({ saldoInicial }) => saldoInicial, tipo: 'dinheiro' },
  { titulo: 'Saldo final', valor: ({ saldoFinal }) => saldoFinal, tipo: 'dinheiro' },
  { titulo: 'Status', valor: textoDoStatus },
  { titulo: 'Observação', valor: ({ observacao }) => observacao?.trim() || 'Não informado' },
  { titulo: 'Depois do fechamento', valor: ({ depoisDeFechado }) => depoisDeFechado, tipo: 'dinheiro', opcional: true },
  { titulo: 'Diferença do fechamento anterior', valor: ({ diferenca }) => diferenca, tipo: 'dinheiro', opcional: true },
];

/** With whoever has closed it, if somebody else had opened it. */
function textoDoStatus({ status, quemFechou, usuario }: CaixaFinanceiro): string {
  // Whatever isn't open is treated as closed.
  if (status === StatusCaixa.aberto) return 'Aberto';
  // Opened by Ana and closed by Bia gives "Fechado por Bia"; closed by Ana herself, or with no
  // name kept, it is just "Fechado". Names are compared, not ids, so two people of the same name
  // look like one.
  return quemFechou && quemFechou !== usuario?.nome ? `Fechado por ${quemFechou}` : 'Fechado';
}

/** Every cash register that the business has opened. */
@Component({
  selector: 'page-historicos-caixa',
  imports: [CabecalhoTela, IonButton, IonContent, IonIcon, MaisLinhas, TabelaNaTela],
  templateUrl: './historicos-caixa.page.html',
  styleUrl: './historicos-caixa.page.scss',
})
export class HistoricosCaixaPage {
  private readonly navegacao = inject(NavegacaoService);
  private readonly impressao = inject(ImpressaoDoCaixa);

  protected readonly caixas = listaDe(inject(CaixaFinanceiroService).listar());
  /**
   * Computed from the visible rows, so it grows along with them.
   */
  protected readonly tabela = computed(() => tabela(this.caixas.visiveis(), COLUNAS));

  protected async ver(lugar: number): Promise<void> {
    // The place is looked up at the moment of the tap and must belong to a visible row; otherwise
    // reading the id throws.
    await this.navegacao.abrirModal('AbrirFecharCaixaPage', { id: this.caixas.visiveis()[lugar]!.id });
  }

  protected async imprimirResumo(lugar: number): Promise<void> {
    await this.impressao.imprimirResumo(this.caixas.visiveis()[lugar]!.id);
  }
}
