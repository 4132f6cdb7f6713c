import { Component, inject, input, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import type { Produto } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Lista } from '../../core/lists/lista';
import { Marcacao } from '../../core/lists/marcacao';
import { procurarPor } from '../../core/lists/procurar-por';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { LinhasAMarcar } from '../linhas-a-marcar';

/** Ticks products, those of `produtosAtivos` beforehand. Hands back all that are ticked. */
@Component({
  selector: 'page-escolher-produtos-insumo',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, LinhasAMarcar],
  template: `
    <cabecalho-tela titulo="Escolher Produtos">
      <botao-salvar texto="Pronto" (click)="escolher()" />
    </cabecalho-tela>
    <ion-content>
      <linhas-a-marcar
        vazia="Não há nenhum produto cadastrado"
        semResultado="Nenhum produto correspondente a pesquisa"
        [lista]="produtos"
        [marcacao]="marcacao"
      />
    </ion-content>
  `,
})
export class EscolherProdutosInsumoPage implements OnInit {
  readonly produtosAtivos = input<string[]>([]);

  private readonly fechar = inject(NavegacaoService).saidaDaTela();
  private readonly todosProdutos = toSignal(inject(ProdutoService).buscarTodos().pipe(avisarFalha()));
  protected readonly produtos = new Lista(
    this.todosProdutos,
    procurarPor<Produto>(({ nome }) => [nome]),
  );
  protected readonly marcacao = new Marcacao<Produto>(this.todosProdutos);

  ngOnInit(): void {
    this.marcacao.marcar(this.produtosAtivos());
  }

  protected async escolher(): Promise<void> {
    await this.fechar(this.marcacao.marcados());
  }
}
