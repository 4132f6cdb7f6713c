import { Component, computed, effect, inject, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { DadosEmPares } from '../dados-em-pares';
import { dataComSegundos } from '../data-do-estoque';
import { EstoqueService } from '../estoque.service';
import type { Insumo } from '../insumo';
import { Leitura } from '../leitura';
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

  private readonly estoqueService = inject(EstoqueService);
  private readonly voltar = inject(NavegacaoService).saidaDaTela();

  /** Null for one that was deleted. */
  private readonly leitura = new Leitura(async () => {
    const id = this.insumoId();
    return (id && (await this.estoqueService.buscarInsumo(id))) || null;
  });
  protected readonly dados = computed(() => descrever(this.leitura.valor() ?? undefined));

  constructor() {
    effect(() => {
      if (this.leitura.valor() === null) void this.voltar();
    });
  }

  ngOnInit(): void {
    this.leitura.reler();
  }
}

function descrever(insumo: Insumo | undefined): [string, string | undefined][] {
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
