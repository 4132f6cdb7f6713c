/*
 * Shows the details of one stock movement as pairs of label and text. The caller hands over the
 * whole movement, so nothing is read here; descrever turns it into the pairs, and these follow the
 * input when it changes. Below them appear a button for the attached invoice and one for the
 * order, when the movement has a urlNotaFiscal or a pedidoId.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { DadosEmPares } from '../dados-em-pares';
import { dataComSegundos } from '../data-do-estoque';
import { ROTULO_DA_OPERACAO, ROTULO_DO_MOTIVO, ROTULO_DO_TIPO, type HistoricoInsumo } from '../movimentacao';
import { textoPreco } from '../preco-de-custo';
import { textoQuantidade } from '../quantidade-estoque';

/** One movement of the stock, with its invoice or the order that it comes from. */
@Component({
  selector: 'page-detalhes-historico',
  imports: [CabecalhoTela, DadosEmPares, IonButton, IonContent],
  template: `
    <cabecalho-tela titulo="Detalhes do Histórico" />
    <ion-content>
      <dados-em-pares [dados]="dados()" />
      @if (historico().urlNotaFiscal; as nota) {
        <div class="abaixo-da-lista">
          <ion-button target="_blank" rel="noopener" [href]="nota">Visualizar nota fiscal anexada</ion-button>
        </div>
      }
      @if (historico().pedidoId; as id) {
        <div class="abaixo-da-lista"><ion-button (click)="verPedido(id)">Visualizar o pedido</ion-button></div>
      }
    </ion-content>
  `,
})
export class DetalhesHistoricoPage {
  /**
   * Required, so the screen cannot be opened without a movement and the template needs no empty
   * state.
   */
  readonly historico = input.required<HistoricoInsumo>();

  private readonly navegacao = inject(NavegacaoService);
  protected readonly dados = computed(() => descrever(this.historico()));

  protected async verPedido(id: string): Promise<void> {
    // The order opens as a modal above this screen, which stays as it is underneath.
    await this.navegacao.abrirModal('DetailPedidoPage', { id });
  }
}

/**
 * The order of the pairs is the order on the screen. Labels must differ from one another, because
 * DadosEmPares tracks its rows by them.
 */
function descrever(historico: HistoricoInsumo): [string, string | undefined][] {
  // The three quantities, before, moved and after, are written in the movement's own unit.
  // CadastroInsumo is worded here instead of being looked up among the labels. A missing
  // motivoCorrecao becomes a dash, and an empty observacao is treated like a missing one.
  const { unidadeMedida, tipo, motivoCorrecao } = historico;
  return [
    ['Insumo:', historico.insumo?.nome],
    ['Quantidade:', textoQuantidade(historico.quantidade, unidadeMedida)],
    ['Operação:', ROTULO_DA_OPERACAO[historico.operacao]],
    ['Quantidade Anterior:', textoQuantidade(historico.quantidadeAnterior, unidadeMedida)],
    ['Tipo:', tipo === 'CadastroInsumo' ? 'Cadastro de Insumo' : ROTULO_DO_TIPO[tipo]],
    ['Quantidade Final:', textoQuantidade(historico.quantidadeFinal, unidadeMedida)],
    ['Data:', dataComSegundos(historico.data)],
    ['Motivo Correção:', motivoCorrecao ? ROTULO_DO_MOTIVO[motivoCorrecao] : '-'],
    ['Unidade Medida:', unidadeMedida],
    ['Preço custo:', textoPreco(historico.precoCusto)],
    ['Observação:', historico.observacao || 'Nenhuma observação'],
  ];
}
