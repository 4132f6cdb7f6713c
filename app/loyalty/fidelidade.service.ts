import { Injectable } from '@angular/core';
import { AuthService } from '../accounts/auth.service';
import type { Usuario } from '../accounts/usuario';
import { valorDaLinha } from '../catalog/choices/valor-da-linha';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { LocalService } from '../core/business-document/local.service';
import { dinheiroDigitado, numero } from '../core/dinheiro';
import { Recusa } from '../core/recusa';
import type { Pedido } from '../orders/record/pedido';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { contaCompleta, devolver, type ContaCompleta } from './conta';
import {
  atingeMinimo,
  descontoDosPontos,
  pontosCobrem,
  pontosGanhos,
  pontosPorValor,
  pontosUsaveis,
  totalFidelidade,
} from './pontos';
import { proximaExpiracao, type Expiracao } from './proxima-expiracao';
import {
  faltamParaGanhar,
  premiaProdutos,
  recompensasDisponiveis,
  unidadesAcumulando,
  unidadesResgatadas,
} from './recompensas';

/** What the loyalty programme offers to a customer. What his orders take of it, the back end books. */
@Injectable({ providedIn: 'root' })
export class FidelidadeService {
  constructor(
    private readonly localService: LocalService,
    private readonly authService: AuthService,
  ) {}

  /** The programme; undefined also for a customer who takes no part in it. */
  get fidelidade(): Fidelidade | undefined {
    return this.isCnpjDesativado() || this.isClienteFidelidadeBloqueada()
      ? undefined
      : this.localService.local?.fidelidade;
  }

  get tipoFidelidade(): 'cashback' | 'produto' | null {
    return this.fidelidade ? (this.fidelidade.tipo ?? 'cashback') : null;
  }

  /** How products expire that were earned; null when they never do. */
  get tipoExpiracao(): 'gradualmente' | 'todos' | null {
    return this.fidelidade?.qntDiasExpirar ? (this.fidelidade.tipoExpiracao ?? 'gradualmente') : null;
  }

  /** Companies take no part, and the signed-in customer is one. */
  isCnpjDesativado(): boolean {
    const desativado = this.localService.local?.fidelidade?.desativarCnpj;
    return Boolean(desativado && this.authService.isCliente() && this.authService.usuario?.cnpj);
  }

  isClienteFidelidadeBloqueada(): boolean {
    return this.authService.isCliente() && Boolean(this.authService.usuario?.fidelidadeBloqueada);
  }

  /** The customer, with an empty account where he has none. */
  usuario<T extends Usuario>(usuario: T): T {
    const { pontos, score, scoreProdutos } = contaCompleta(usuario);
    return Object.assign(usuario, { pontos, ...(this.tipoFidelidade === 'produto' ? { scoreProdutos } : { score }) });
  }

  /** What an order can count on: what it has spent already is still its own. */
  contaPara({ id }: Pedido, usuario: Usuario): ContaCompleta {
    return devolver(usuario, id ?? '', this.localService.local!.fidelidade);
  }

  // Points earned by the money spent.

  isValorMinimo(pedido: Pedido): boolean {
    return atingeMinimo(this.fidelidade, pedido);
  }

  /** The part of the order's total that counts. */
  getTotal(pedido: Pedido): number {
    return totalFidelidade(this.fidelidade, pedido);
  }

  pontosReceber(pedido: Pedido, valorDoPonto: number): number {
    return pontosPorValor(this.getTotal(pedido), valorDoPonto);
  }

  /** Points that the order earns. */
  calcularPontos(pedido: Pedido): number {
    return pontosGanhos(this.fidelidade, pedido);
  }

  /** Points that the order may spend of a balance. */
  getPontos(pedido: Pedido, saldo: number): number {
    return pontosUsaveis(this.fidelidade, pedido, saldo);
  }

  /** Discount in reais for a balance. Ask before it is taken off the order's total. */
  getDesconto(pedido: Pedido, saldo: number): number {
    return descontoDosPontos(this.fidelidade, pedido, saldo);
  }

  /** The discount that the customer can use, as text. */
  getValorDescDisponivel(usuario: Usuario | null): string {
    const { descPt, limDes } = this.fidelidade ?? {};
    const pontos = Math.min(usuario?.score ?? 0, Number(limDes || Infinity));
    return `R$ ${dinheiroDigitado(numero(descPt) * pontos)}`;
  }

  /**
   * An order says itself what it spends, and the back end books that when it is placed. Fails with a `Recusa` when the
   * points were spent elsewhere meanwhile.
   */
  async utilizarPontos(pedido: Pedido, usuario: Usuario): Promise<void> {
    const { score } = this.contaPara(pedido, usuario);
    if (!pontosCobrem(this.fidelidade!, score, pedido.desc ?? 0))
      throw new Recusa('Os seus pontos já foram utilizados.');
  }

  async desfazerUtilizacaoPontos(pedido: Pedido): Promise<void> {
    pedido.desc = null;
  }

  // Products earned by the number of products bought.

  /** Units in the lines that will count towards a reward. */
  getQntProdutosAcumulando(linhas: ProdutoPedido[] = []): number {
    return premiaProdutos(this.fidelidade) ? unidadesAcumulando(this.fidelidade, linhas) : 0;
  }

  temProdutoAcumulando(linhas: ProdutoPedido[] = []): boolean {
    return this.getQntProdutosAcumulando(linhas) > 0;
  }

  /** Units that the customer may take for nothing, those in his cart included. */
  getQntProdutosDisponivel(usuario: Usuario | null): number {
    return premiaProdutos(this.fidelidade) ? recompensasDisponiveis(this.fidelidade, usuario) : 0;
  }

  getQntProdutosResgatados(linhas: ProdutoPedido[] = []): number {
    return premiaProdutos(this.fidelidade) ? unidadesResgatadas(linhas) : 0;
  }

  temProdutoResgatado(linhas: ProdutoPedido[] = []): boolean {
    return this.getQntProdutosResgatados(linhas) > 0;
  }

  getQntParaGanharProduto(usuario: Usuario | null, linhas: ProdutoPedido[] = []): number {
    return usuario && premiaProdutos(this.fidelidade) ? faltamParaGanhar(this.fidelidade, usuario, linhas) : 0;
  }

  /** The lines already take everything that the customer has earned. */
  resgatouQntProdutosDisponivel(usuario: Usuario | null, linhas: ProdutoPedido[] = []): boolean {
    return Boolean(usuario && linhas.length) && !this.podeResgatarProdutos(usuario, linhas);
  }

  /** The customer has earned more than the lines already take. */
  podeResgatarProdutos(usuario: Usuario | null, linhas: ProdutoPedido[] = []): boolean {
    return this.getQntProdutosDisponivel(usuario) > this.getQntProdutosResgatados(linhas);
  }

  /** The same for rewards, which the lines say. */
  async resgatarProdutos(linhas: ProdutoPedido[], pedido: Pedido, usuario: Usuario | null): Promise<void> {
    const conta = usuario && this.contaPara(pedido, usuario);
    if (this.getQntProdutosResgatados(linhas) > this.getQntProdutosDisponivel(conta)) {
      throw new Recusa('Acabou a quantidade disponível para resgate');
    }
  }

  async desfazerResgateProdutos(linhas: ProdutoPedido[]): Promise<void> {
    for (const linha of linhas)
      Object.assign(linha, { qntResgatado: 0, valor: valorDaLinha({ ...linha, qntResgatado: 0 }) });
  }

  /** When the customer's products expire next, and how many he has; undefined when none expire. */
  buscarProdutosAcumuladosExpiracao(usuario: Usuario | null): Expiracao | undefined {
    const expiram = usuario && premiaProdutos(this.fidelidade) && this.fidelidade.qntDiasExpirar;
    return expiram ? proximaExpiracao(usuario) : undefined;
  }
}
