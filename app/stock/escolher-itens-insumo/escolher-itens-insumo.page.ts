import { Component, inject, input, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ItemOpcaoService } from '../../catalog/item-opcao.service';
import type { ItemOpcao } from '../../catalog/produto';
import { avisarFalha } from '../../core/data/avisar-falha';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Lista } from '../../core/lists/lista';
import { Marcacao } from '../../core/lists/marcacao';
import { procurarPor } from '../../core/lists/procurar-por';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { LinhasAMarcar } from '../linhas-a-marcar';

/** Ticks option items, those of `itensOpcaoAtivos` beforehand. Hands back all that are ticked. */
@Component({
  selector: 'page-escolher-itens-insumo',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, LinhasAMarcar],
  template: `
    <cabecalho-tela titulo="Escolher Itens">
      <botao-salvar texto="Pronto" (click)="escolher()" />
    </cabecalho-tela>
    <ion-content>
      <linhas-a-marcar
        vazia="Não há nenhum item cadastrado"
        semResultado="Nenhum item correspondente a pesquisa"
        [lista]="itens"
        [marcacao]="marcacao"
      />
    </ion-content>
  `,
})
export class EscolherItensInsumoPage implements OnInit {
  readonly itensOpcaoAtivos = input<string[]>([]);

  private readonly fechar = inject(NavegacaoService).saidaDaTela();
  private readonly todosItens = toSignal(inject(ItemOpcaoService).buscarTodos().pipe(avisarFalha()));
  protected readonly itens = new Lista(
    this.todosItens,
    procurarPor<ItemOpcao>(({ nome }) => [nome]),
  );
  protected readonly marcacao = new Marcacao<ItemOpcao>(this.todosItens);

  ngOnInit(): void {
    this.marcacao.marcar(this.itensOpcaoAtivos());
  }

  protected async escolher(): Promise<void> {
    await this.fechar(this.marcacao.marcados());
  }
}
