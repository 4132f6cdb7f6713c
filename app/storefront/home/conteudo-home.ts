import { Component, computed, effect, inject, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { porCategoria } from '../../catalog/por-categoria';
import { ProdutoService } from '../../catalog/produto.service';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/messages/avisar-falha';
import { PesquisarProdutosPage } from '../pesquisar-produtos/pesquisar-produtos.page';
import { ProdutosClientePage } from '../produtos-cliente/produtos-cliente.page';

/** All of the customer's menu that needs the business or its products. */
@Component({
  selector: 'conteudo-home',
  imports: [PesquisarProdutosPage, ProdutosClientePage],
  templateUrl: './conteudo-home.html',
  styleUrl: './conteudo-home.scss',
})
export class ConteudoHome {
  /** What the frame should show as its title. */
  readonly titulo = output<string>();

  private readonly local = toSignal(inject(LocalService).local$);
  /** Undefined while they are loading. */
  protected readonly produtos = toSignal(inject(ProdutoService).buscarAtivos().pipe(avisarFalha()));
  protected readonly secoes = computed(() => porCategoria(this.produtos() ?? []));
  protected readonly exibeTudo = signal(true);

  constructor() {
    effect(() => this.titulo.emit(this.local()?.nome ?? 'Cardápio'));
  }
}
