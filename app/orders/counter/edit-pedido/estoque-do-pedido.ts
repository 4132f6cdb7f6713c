/*
 * Asks the stock how much is left and checks the order's lines against the answers.
 * buscarEstoqueDisponivel comes first, because it loads the configuration that the later requests
 * depend on; atualizarEstoqueDisponivel then adds the limits of a single line. Both fill the same
 * two maps, which permiteMais and verificarEstoqueDisponivel read without waiting for a request. A
 * request that fails is registered and not thrown, so the order can still be worked on, with the
 * limits known so far.
 */
import { inject, Injectable } from '@angular/core';
import { MsgService } from '../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import type { ConfiguracaoEstoque } from '../../../stock/configuracao-estoque';
import { EstoqueService } from '../../../stock/estoque.service';
import {
  avisoDoItem,
  demandaDoItem,
  itemEmFalta,
  itensDasLinhas,
  lerLimites,
  limitaVendas,
  type QuantidadeDisponivel,
} from '../../../stock/limites-de-estoque';
import type { ProdutoPedido } from '../../record/produto-pedido';
import { faltaNoPedido } from './falta-no-pedido';
import { PedidoEmEdicao } from './pedido-em-edicao';

/** Keeps the order within the stock. What the stock has not answered yet has no limit. */
@Injectable()
export class EstoqueDoPedido {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly estoqueService = inject(EstoqueService);
  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /**
   * Set only once sales turn out to be limited. While it is missing, atualizarEstoqueDisponivel
   * asks for nothing and the maps stay empty.
   */
  private configuracao?: ConfiguracaoEstoque;
  private readonly produtos = new Map<string, number>();
  private readonly itens = new Map<string, number>();

  async buscarEstoqueDisponivel(linhas: ProdutoPedido[]): Promise<void> {
    try {
      const configuracao = await this.estoqueService.buscarConfiguracao();
      if (!limitaVendas(configuracao)) return;
      this.configuracao = configuracao;
      await this.buscar(linhas);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  async atualizarEstoqueDisponivel(linha: ProdutoPedido): Promise<void> {
    try {
      if (this.configuracao) await this.buscar([linha]);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  /** Whether the line may have one unit more. */
  permiteMais(linha: ProdutoPedido, linhas: ProdutoPedido[]): boolean {
    // A line without a quantity counts as one, so it asks for two. With 3 available, a line of 2
    // may grow to 3, but a line of 3 asks for 4 and is refused.
    const qnt = (linha.qnt ?? 1) + 1;
    if (qnt > (this.produtos.get(linha.produto.id) ?? Infinity)) {
      this.msgService.exibirToast('Essa é a quantidade máxima disponível');
      return false;
    }
    // The line itself is left out because it is counted with its new quantity. The comparison is
    // by reference, so the caller has to pass the very object that is in the list; a copy would be
    // counted twice.
    const outras = linhas.filter((outra) => outra !== linha);
    const falta = itemEmFalta(linha, qnt, this.limites, ({ id }) => demandaDoItem(outras, id));
    if (falta) this.msgService.exibirToast(avisoDoItem(falta));
    return !falta;
  }

  /** Whether there is enough of everything in the order. */
  verificarEstoqueDisponivel(linhas: ProdutoPedido[]): boolean {
    const faltas = faltaNoPedido(linhas, this.limites);
    // At most two alerts appear, since faltaNoPedido names no more than one product and one option
    // item.
    for (const falta of faltas) this.msgService.exibirAlert('Não foi possível finalizar pedido', falta);
    return !faltas.length;
  }

  private async buscar(linhas: ProdutoPedido[]): Promise<void> {
    if (!linhas.length) return;
    const produtos = linhas.map(({ produto }) => produto.id);
    const itens = itensDasLinhas(linhas).map(({ id }) => id);
    const pedidoId = this.edicao.pedido()?.id ?? undefined;
    // Both answers are awaited before either is remembered, so when one request fails neither map
    // changes. Without option items the second request is skipped.
    const [dosProdutos, dosItens] = await Promise.all([
      this.estoqueService.buscarQuantidadeDisponivelProdutos(undefined, produtos, pedidoId),
      itens.length ? this.estoqueService.buscarQuantidadeDisponivelItens(undefined, itens, pedidoId) : [],
    ]);
    this.lembrar(this.produtos, dosProdutos);
    this.lembrar(this.itens, dosItens);
  }

  /** The first answer holds, so the limits stay as they are while somebody works on the order. */
  private lembrar(limites: Map<string, number>, quantidades: QuantidadeDisponivel[]): void {
    // Relies on the configuration being there, so buscar may run only after it is set, as both of
    // its callers ensure.
    for (const [id, quantidade] of lerLimites(this.configuracao!, quantidades)) {
      if (!limites.has(id)) limites.set(id, quantidade);
    }
  }

  private get limites() {
    return { produtos: this.produtos, itens: this.itens };
  }
}
