import { firstValueFrom } from 'rxjs';
import { linhaDisponivel, linhaIncompleta, linhaMudou } from '../catalog/choices/linha-mudou';
import { recalcularLinha, type IngredientesAtuais } from '../catalog/choices/recalcular-linha';
import { extraDe } from '../catalog/ingrediente';
import type { IngredienteService } from '../catalog/ingrediente.service';
import { regraDosSabores } from '../catalog/preco-dos-sabores';
import type { Produto } from '../catalog/produto';
import type { ProdutoService } from '../catalog/produto.service';
import type { LocalService } from '../core/business-document/local.service';
import type { ProdutoPedido } from '../orders/record/produto-pedido';

/** What keeps a line from being ordered as it is. */
type Impedimento = 'indisponiveis' | 'alteradas' | 'incompletas';

/** A product of the cart was deleted from the menu, so nobody can say what it costs. */
export class ProdutoExcluido extends Error {}

/** Holds the lines of a cart against the menu as it is now. */
export class LinhasNoCardapio {
  constructor(
    private readonly localService: LocalService,
    private readonly produtoService: ProdutoService,
    private readonly ingredienteService: IngredienteService,
  ) {}

  /**
   * The lines that can no longer be ordered, those of which some choice can no longer be had, and those of which the menu
   * now asks something else.
   */
  async conferir(linhas: ProdutoPedido[]): Promise<Record<Impedimento, ProdutoPedido[]>> {
    const impedimentos = await Promise.all(linhas.map((linha) => this.impedimentoDe(linha)));
    const com = (procurado: Impedimento) => linhas.filter((_, i) => impedimentos[i] === procurado);
    return { indisponiveis: com('indisponiveis'), alteradas: com('alteradas'), incompletas: com('incompletas') };
  }

  async mudou(produto: Produto, linha: ProdutoPedido): Promise<boolean> {
    return linhaMudou(produto, linha, await this.buscarIngredientes(produto, linha));
  }

  /** The line as the menu has it now. */
  async recalcular(produto: Produto, linha: ProdutoPedido): Promise<ProdutoPedido> {
    const regra = regraDosSabores(produto, this.localService.config);
    return recalcularLinha(linha, produto, await this.buscarIngredientes(produto, linha), regra);
  }

  /** The same for all of them. Fails with `ProdutoExcluido`. */
  recalcularTodas(linhas: ProdutoPedido[]): Promise<ProdutoPedido[]> {
    return Promise.all(
      linhas.map(async (linha) => {
        const produto = await this.buscarProduto(linha);
        if (!produto) throw new ProdutoExcluido(`${linha.produto.nome} saiu do cardápio.`);
        return this.recalcular(produto, linha);
      }),
    );
  }

  private async impedimentoDe(linha: ProdutoPedido): Promise<Impedimento | undefined> {
    const produto = await this.buscarProduto(linha);
    if (!produto || !linhaDisponivel(produto, linha)) return 'indisponiveis';
    const ingredientes = await this.buscarIngredientes(produto, linha);
    if (linhaMudou(produto, linha, ingredientes)) return 'alteradas';
    return linhaIncompleta(produto, linha, ingredientes) ? 'incompletas' : undefined;
  }

  private buscarProduto({ produto }: ProdutoPedido): Promise<Produto | undefined> {
    return firstValueFrom(this.produtoService.buscarPorIdUmaVez(produto.id));
  }

  /** Those that the customer has added, as the menu has them now for the product. */
  private async buscarIngredientes(atual: Produto, { produto }: ProdutoPedido): Promise<IngredientesAtuais> {
    const ids = (produto.adicionais ?? []).map(({ ingrediente }) => ingrediente.id);
    const extras = await Promise.all(ids.map((id) => this.ingredienteService.buscarPorIdUmaVez(id)));
    return new Map(extras.flatMap((extra, i) => (extra && extraDe(atual, extra) ? [[ids[i]!, extra]] : [])));
  }
}
