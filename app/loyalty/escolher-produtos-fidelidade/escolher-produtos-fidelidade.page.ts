/*
 * Lists the products with two marks each and saves the changes in one go. Ticks are not written at
 * once: they gather in `marcados`, and `fidelidadeDe` lays them over what is stored, both for
 * display and for saving. `escolher` then compares the result with the stored marks and writes
 * just the products that differ.
 */
import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { map } from 'rxjs';
import { pesquisarProdutos } from '../../catalog/pesquisar-produtos';
import type { FidelidadeProduto, Produto } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { dinheiro, numero } from '../../core/dinheiro';
import { avisarFalha } from '../../core/data/avisar-falha';
import { iguais } from '../../core/data/mesmo-conteudo';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Lista } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { porNome } from '../../core/por-nome';
import { NavegacaoService } from '../../core/screens/navegacao.service';

/** Which products count towards a reward, and which can be the reward. */
@Component({
  selector: 'page-escolher-produtos-fidelidade',
  imports: [BotaoSalvar, IonCheckbox, PARTES_DA_LISTA],
  templateUrl: './escolher-produtos-fidelidade.page.html',
  styleUrl: './escolher-produtos-fidelidade.page.scss',
})
export class EscolherProdutosFidelidadePage {
  private readonly produtoService = inject(ProdutoService);
  private readonly acaoService = inject(AcaoService);
  /**
   * `inject` works only while the component is being created, so the way out is fetched here and
   * called later.
   */
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  protected readonly todosProdutos = toSignal(
    this.produtoService.buscarTodos().pipe(
      map((produtos) => produtos.toSorted(porNome)),
      avisarFalha(),
    ),
  );
  protected readonly lista = new Lista(this.todosProdutos, (produtos, digitado) =>
    pesquisarProdutos(digitado, produtos),
  );
  /** What was ticked here, by the id of the product. */
  private readonly marcados = signal<Record<string, FidelidadeProduto>>({});

  protected fidelidadeDe({ id, fidelidade }: Produto): Required<FidelidadeProduto> {
    // Later parts win: defaults, then the stored marks, then the ticks. With `acumular` stored and
    // `trocar` ticked, both are true.
    return { acumular: false, trocar: false, ...fidelidade, ...this.marcados()[id] };
  }

  protected marcar({ id }: Produto, marca: FidelidadeProduto): void {
    // New objects are made on the way, since a signal given the same object again would notify
    // nobody. Spreading the earlier marks keeps a tick on `acumular` when `trocar` follows.
    this.marcados.update((marcados) => ({ ...marcados, [id]: { ...marcados[id], ...marca } }));
  }

  protected preco({ preco }: Produto): string {
    // A missing or zero price shows nothing instead of R$ 0,00.
    return numero(preco) ? dinheiro(preco) : '';
  }

  protected async escolher(): Promise<void> {
    // While the products are still loading there is nothing to compare, so nothing is written.
    const mudancas = (this.todosProdutos() ?? [])
      .map((produto) => ({ id: produto.id, fidelidade: this.fidelidadeDe(produto), antes: produto.fidelidade }))
      .filter(({ fidelidade, antes }) => !iguais(fidelidade, antes));
    // Leaving is part of the action, so the screen stays open when a write fails. The writes run
    // side by side: the first failure rejects the whole, but those already started are not called
    // back.
    await this.acaoService.executar(async () => {
      await Promise.all(mudancas.map(({ id, fidelidade }) => this.produtoService.atualizar({ id, fidelidade })));
      await this.sair();
    }, 'Falha ao salvar');
  }
}
