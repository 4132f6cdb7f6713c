/*
 * Takes a tap on the add button through a chain of checks and, if all pass, hands the assembled
 * product to the cart. The checks run in a fixed order: customer, stock, open shop, missing
 * choices, and last a reward that has run out. The first one that fails ends the attempt with
 * false. What is being added is read from the shared MontagemDoProduto, which the reward check
 * also changes.
 */
import { inject, Injectable, signal } from '@angular/core';
import { nadaRestou } from '../../catalog/choices/ingredientes';
import { pendencias } from '../../catalog/choices/pendencias';
import { podeSerPedido } from '../../catalog/choices/pode-ser-pedido';
import { qntValida } from '../../catalog/choices/valor-da-linha';
import { CarrinhoService } from '../../checkout/carrinho.service';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { numeroLegivel } from '../../core/numero-legivel';
import { avisoDoItem, itemEmFalta } from '../../stock/limites-de-estoque';
import { MontagemDoProduto } from './montagem-do-produto';
import { RecebendoPedidosService } from './recebendo-pedidos.service';

/** Puts what is on the product screen into the cart, if everything allows it. One for each open product screen. */
@Injectable()
export class AdicionarProdutoService {
  private readonly montagem = inject(MontagemDoProduto);
  private readonly recebendoPedidos = inject(RecebendoPedidosService);
  private readonly carrinhoService = inject(CarrinhoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  /** What is missing stands out from the first try on. */
  readonly tentativa = signal(false);
  private adicionando = false;

  /** Whether the product is now in the cart. A second tap meanwhile does nothing. */
  async adicionar(isEdicao: boolean, formularioValido: boolean): Promise<boolean> {
    // Checking the shop and saving both take time, so without this flag two quick taps could add
    // the product twice. The finally block clears it even after an error, or the button would stay
    // dead.
    if (this.adicionando) return false;
    this.adicionando = true;
    try {
      return (await this.podeAdicionar(formularioValido)) && (await this.guardar(isEdicao));
    } finally {
      this.adicionando = false;
    }
  }

  private async podeAdicionar(formularioValido: boolean): Promise<boolean> {
    if (!this.recebendoPedidos.exigirCliente() || !this.temEstoque()) return false;
    if (!(await this.recebendoPedidos.exigirLojaAberta())) return false;
    // Set only once customer, stock and shop have passed, so a closed shop does not make the
    // missing fields stand out.
    this.tentativa.set(true);
    const falta = this.oQueFalta(formularioValido);
    if (falta) this.msgService.exibirToast(falta);
    // The reward check comes last and only when nothing is missing, because it gives its notice
    // once and switches the reward off.
    return !falta && !this.avisarFimDoResgate();
  }

  /** Nobody pays for what he thought was free. The next tap adds it as an ordinary product. */
  private avisarFimDoResgate(): boolean {
    if (!this.montagem.resgateAcabou()) return false;
    const ganhos = this.montagem.resgatesGanhos();
    this.msgService.exibirAlert(
      'Acabou a quantidade disponível para resgate',
      `Você tem ${ganhos > 1 ? `${ganhos} produtos` : '1 produto'} resgatados em seu carrinho`,
    );
    // An explicit false makes resgateAcabou false as well, which is what lets the next tap
    // through.
    this.montagem.querResgatar.set(false);
    return true;
  }

  /**
   * Names only the first problem found. The weight is asked for just when the product is sold by
   * weight, and 0 counts as not chosen.
   */
  private oQueFalta(formularioValido: boolean): string | undefined {
    const escolhas = this.montagem.escolhas();
    if (!formularioValido) return 'Verifique os campos e tente novamente!';
    if (this.montagem.porPeso() && !this.montagem.peso()) return 'Verifique todas opções e tente novamente.';
    if (!escolhas || nadaRestou(escolhas)) return 'Adicione pelo menos um ingrediente.';
    return pendencias(escolhas).length ? 'Verifique todas opções e tente novamente.' : undefined;
  }

  private temEstoque(): boolean {
    const [produto, pronto, limites] = [this.montagem.produto(), this.montagem.pronto(), this.montagem.limites()];
    // Still loading: the attempt ends without a message.
    if (!produto || !pronto) return false;
    const unidades = qntValida(pronto.qnt);
    // Undefined means that no limit is known and any amount passes, while a product that cannot be
    // ordered gets the limit 0. With a limit of 5, 6 units fail and the alert names 5; with 0 it
    // says that the item is no longer available.
    const limite = podeSerPedido(produto) ? limites.produtos.get(produto.id) : 0;
    const faltaProduto = limite !== undefined && (this.montagem.porPeso() ? (pronto.peso ?? 0) : unidades) > limite;
    const item = itemEmFalta(pronto, unidades, limites);
    if (!faltaProduto && !item) return true;
    const esgotado = 'Este item não está mais disponível';
    const doProduto = limite ? `A quantidade máxima disponível é ${numeroLegivel(limite)}` : esgotado;
    // When both the product and one of its option items fall short, the product's message wins.
    this.msgService.exibirAlert(
      'Não é possível adicionar esse produto no carrinho',
      faltaProduto ? doProduto : avisoDoItem(item!),
    );
    return false;
  }

  private guardar(isEdicao: boolean): Promise<boolean> {
    // The stock check has already refused a missing pronto. The line is undefined for a new
    // product, and also when the line being changed has left the cart meanwhile.
    return this.acaoService.executar(
      () => this.carrinhoService.criarProdutoPedido(this.montagem.pronto()!, this.montagem.linha(), isEdicao),
      'Erro',
      'Ocorreu um erro inesperado. Tente novamente! A nossa equipe já está analisando a situação!',
    );
  }
}
