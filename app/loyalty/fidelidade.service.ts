import { Injectable } from '@angular/core';
import { AuthService } from '../accounts/auth.service';
import type { Usuario } from '../accounts/usuario';
import type { Fidelidade } from '../core/business-document/fidelidade';
import { LocalService } from '../core/business-document/local.service';
import { dinheiroDigitado, numero } from '../core/dinheiro';
import type { ProdutoPedido } from '../core/produto-pedido';
import { faltamParaGanhar, premiaProdutos, recompensasDisponiveis, unidadesResgatadas } from './recompensas';

/** What the loyalty programme offers to a customer. */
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

  /** Companies take no part, and the signed-in customer is one. */
  isCnpjDesativado(): boolean {
    const desativado = this.localService.local?.fidelidade?.desativarCnpj;
    return Boolean(desativado && this.authService.isCliente() && this.authService.usuario?.cnpj);
  }

  isClienteFidelidadeBloqueada(): boolean {
    return this.authService.isCliente() && Boolean(this.authService.usuario?.fidelidadeBloqueada);
  }

  // Points earned by the money spent.

  /** The discount that the customer can use, as text. */
  getValorDescDisponivel(usuario: Usuario | null): string {
    const { descPt, limDes } = this.fidelidade ?? {};
    const pontos = Math.min(usuario?.score ?? 0, Number(limDes || Infinity));
    return `R$ ${dinheiroDigitado(numero(descPt) * pontos)}`;
  }

  // Products earned by the number of products bought.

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

  /** The customer has earned more than the lines already take. */
  podeResgatarProdutos(usuario: Usuario | null, linhas: ProdutoPedido[] = []): boolean {
    return this.getQntProdutosDisponivel(usuario) > this.getQntProdutosResgatados(linhas);
  }
}
