import { Component, inject, input, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Lista } from '../../core/lists/lista';
import { Marcacao } from '../../core/lists/marcacao';
import { procurarPor } from '../../core/lists/procurar-por';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { EstoqueService } from '../estoque.service';
import type { Insumo } from '../insumo';
import { Leitura } from '../leitura';
import { LinhasAMarcar } from '../linhas-a-marcar';

/** Ticks stock items, those of `insumosAtivos` beforehand. Hands back all that are ticked. */
@Component({
  selector: 'page-escolher-insumos',
  imports: [BotaoSalvar, CabecalhoTela, IonButton, IonContent, LinhasAMarcar],
  template: `
    <cabecalho-tela titulo="Escolher Insumos">
      <botao-salvar texto="Pronto" (click)="escolher()" />
    </cabecalho-tela>
    <ion-content>
      <linhas-a-marcar
        vazia="Não há nenhum insumo cadastrado"
        semResultado="Nenhum insumo correspondente a pesquisa"
        [lista]="insumos"
        [marcacao]="marcacao"
      />
      @if (insumos.situacao() === 'vazia' || insumos.situacao() === 'nada encontrado') {
        <div class="abaixo-da-lista">
          <ion-button fill="clear" (click)="abrirCadastro()">Cadastrar novo insumo</ion-button>
        </div>
      }
    </ion-content>
  `,
})
export class EscolherInsumosPage implements OnInit {
  readonly insumosAtivos = input<string[]>([]);

  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly fechar = this.navegacao.saidaDaTela();

  private readonly leitura = new Leitura(() => this.estoqueService.buscarInsumos());
  protected readonly insumos = new Lista(
    this.leitura.valor,
    procurarPor<Insumo>(({ nome }) => [nome]),
  );
  protected readonly marcacao = new Marcacao<Insumo>(this.leitura.valor);

  ngOnInit(): void {
    this.buscarInsumos();
  }

  protected async abrirCadastro(): Promise<void> {
    await this.navegacao.abrirModal('EditInsumoPage');
    this.buscarInsumos();
  }

  protected async escolher(): Promise<void> {
    await this.fechar(this.marcacao.marcados());
  }

  private buscarInsumos(): void {
    this.marcacao.marcar(this.insumosAtivos());
    this.leitura.reler();
  }
}
