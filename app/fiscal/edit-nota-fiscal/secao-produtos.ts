/*
 * Lets the person search the products on sale and keeps the lines of the shared `NotaEmEdicao`. A
 * found product becomes a new line, whose count, weight or price can then be changed. Lines are
 * addressed by their place in the list, and a change puts a new line there instead of altering the
 * old one, so that the signals notice it.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { InputCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { createOutline } from 'ionicons/icons';
import { map } from 'rxjs';
import type { ProdutoAVenda } from '../../catalog/choices/escolhas';
import type { Produto } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { dinheiro } from '../../core/dinheiro';
import { numeroLegivel } from '../../core/numero-legivel';
import { CampoDeBusca } from '../../core/forms/campo-de-busca';
import { ContadorQnt } from '../../core/forms/contador-qnt';
import { Mascara } from '../../core/forms/mascara';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { ItemNotaFiscal } from '../nota-fiscal';
import { PesquisaProdutoPage } from '../pesquisa-produto/pesquisa-produto.page';
import { comPreco, comQuantidade, novaLinha, temPreco } from './linha-da-nota';
import { NotaEmEdicao } from './nota-em-edicao';

// Registers the icon by name, which `ion-icon` needs before it can draw it.
addIcons({ createOutline });

/** What was sold, found in the menu by name, category or code. */
@Component({
  selector: 'produtos-da-nota',
  imports: [CampoDeBusca, ContadorQnt, IonButton, IonIcon, IonInput, Mascara, PesquisaProdutoPage],
  templateUrl: './secao-produtos.html',
  styleUrls: ['./secao.scss', './secao-produtos.scss'],
})
export class SecaoProdutos {
  protected readonly edicao = inject(NotaEmEdicao);
  private readonly produtoService = inject(ProdutoService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Throws when read before the view exists, so `procurar` can only be called from then on.
   */
  private readonly pesquisa = viewChild.required(PesquisaProdutoPage);
  protected readonly produtos = toSignal(
    this.produtoService.buscarAtivos().pipe(
      map((produtos) => this.produtoService.ordenar(produtos)),
      avisarFalha(),
    ),
    { initialValue: [] },
  );
  protected readonly termo = signal('');
  protected readonly dinheiro = dinheiro;
  protected readonly temPreco = temPreco;
  protected readonly quilos = (peso: number) => `${numeroLegivel(peso)}kg`;

  protected procurar(termo: string): void {
    this.termo.set(termo);
    this.pesquisa().procurarProdutoPorTermo(termo);
  }

  protected adicionar(produto: Produto): void {
    // A product that is already on the receipt gets a second line; its count does not go up.
    this.edicao.linhas.update((linhas) => [...linhas, novaLinha(produto)]);
    // Empties the search, ready for the next product.
    this.procurar('');
  }

  protected mudarQnt(lugar: number, diferenca: 1 | -1): void {
    const linha = this.edicao.linhas()[lugar]!;
    // A line without a count stands for one: minus one makes 0 and removes it, plus one makes 2.
    const qnt = (linha.qnt ?? 1) + diferenca;
    // A weighed line has no pieces to count, so it is removed whichever way the count was changed.
    if (linha.peso || qnt < 1) this.edicao.linhas.update((linhas) => linhas.filter((_, i) => i !== lugar));
    else this.trocar(lugar, comQuantidade(linha, qnt));
  }

  protected mudarPreco(lugar: number, { detail }: InputCustomEvent): void {
    // An emptied field is passed on as null, not as an empty text.
    this.trocar(lugar, comPreco(this.edicao.linhas()[lugar]!, detail.value || null));
  }

  protected async definirPeso(lugar: number): Promise<void> {
    const { produto, peso: pesoAtual } = this.edicao.linhas()[lugar]!;
    const resposta = await this.navegacao.abrirModal<'EscolherPesoPage', { valor: number }>('EscolherPesoPage', {
      produto: produto as unknown as ProdutoAVenda,
      pesoAtual,
    });
    // The line is read again, as it may have changed while the modal was open. Closing it without
    // a weight, or with 0, leaves the line alone.
    if (resposta?.valor) this.trocar(lugar, comQuantidade(this.edicao.linhas()[lugar]!, resposta.valor));
  }

  private trocar(lugar: number, nova: ItemNotaFiscal): void {
    // `with` copies the array, and throws a RangeError for a place that does not exist.
    this.edicao.linhas.update((linhas) => linhas.with(lugar, nova));
  }
}
