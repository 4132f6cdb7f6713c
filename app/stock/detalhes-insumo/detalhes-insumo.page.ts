/*
 * Reads one stock item by its id and shows it as pairs of label and text. The reading has three
 * states: undefined as long as nothing has come, the item itself, or null, on which the screen is
 * left. The pairs are computed from the same signal, so they fill in when the answer arrives.
 */
import { Component, computed, effect, inject, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { DadosEmPares } from '../dados-em-pares';
import { dataComSegundos } from '../data-do-estoque';
import type { Insumo } from '../insumo';
import { lerInsumo } from '../ler-do-estoque';
import { textoQuantidade } from '../quantidade-estoque';

/** One stock item, as it is now. */
@Component({
  selector: 'page-detalhes-insumo',
  imports: [CabecalhoTela, DadosEmPares, IonContent],
  template: `
    <cabecalho-tela titulo="Detalhes do Insumo" />
    <ion-content><dados-em-pares [dados]="dados()" /></ion-content>
  `,
})
export class DetalhesInsumoPage implements OnInit {
  readonly insumoId = input<string>();

  private readonly voltar = inject(NavegacaoService).saidaDaTela();

  /**
   * The signal itself is passed, not its value, because inputs have no value yet while the class
   * is being constructed.
   */
  private readonly leitura = lerInsumo(this.insumoId);
  /**
   * Null becomes undefined here, so descrever has one empty case to deal with.
   */
  protected readonly dados = computed(() => descrever(this.leitura.dados() ?? undefined));

  constructor() {
    effect(() => {
      // Compared strictly with null: undefined is also the state before the answer, and a looser
      // test would leave the screen at once.
      if (this.leitura.dados() === null) void this.voltar();
    });
  }

  ngOnInit(): void {
    // Angular has set the inputs by now, which it has not in the constructor.
    void this.leitura.ler();
  }
}

function descrever(insumo: Insumo | undefined): [string, string | undefined][] {
  // Without an item there is no unit to write a quantity in, so the text stays undefined.
  const quantidade = (valor?: number) => insumo && textoQuantidade(valor, insumo.unidadeMedida);
  return [
    ['Código:', insumo?.codigo],
    ['Nome:', insumo?.nome],
    ['Unidade Medida:', insumo?.unidadeMedida],
    ['Quantidade:', quantidade(insumo?.quantidade)],
    ['Quantidade Mínima:', quantidade(insumo?.quantidadeMinima)],
    ['Descrição:', insumo?.descricao || 'Nenhuma'],
    ['Data de Cadastro:', dataComSegundos(insumo?.dataCadastro)],
    ['Ultima Atualização:', dataComSegundos(insumo?.dataUltimaAtualizacao)],
  ];
}
