import { isDeepStrictEqual } from 'node:util';
import { StatusCategoria, type Categoria } from '../../../app/catalog/categoria';
import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import { itensEscolhidos } from '../../../app/catalog/choices/escolher-item';
import type { IngredientesAtuais } from '../../../app/catalog/choices/recalcular-linha';
import {
  pesoValido,
  qntValida,
  valorDaLinha,
  valorRecalculado,
  vendidoPorPeso,
} from '../../../app/catalog/choices/valor-da-linha';
import type { Ingrediente } from '../../../app/catalog/ingrediente';
import { regraDosSabores, type RegraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Produto } from '../../../app/catalog/produto';
import { jaPedida } from '../../../app/checkout/ja-pedida';
import { refazerLinha } from '../../../app/checkout/refazer-linha';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { ehContagem } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Catalogo } from './versoes-recentes';

/** A menu as it is, or was a moment ago: one product, with what may be added to it. */
interface Cardapio {
  produto: Produto;
  ingredientes: IngredientesAtuais;
  regra: RegraDosSabores;
}

/**
 * The lines of an order, put together once more from the menu. Whatever a customer's device says about a product, the
 * kitchen reads what the menu says. He may have chosen at a price of the last hour.
 */
export class LinhasDoCardapio {
  constructor(private readonly catalogo: Catalogo) {}

  /** `aceitas` are the lines that the order had when it was last accepted: what he already has keeps its price. */
  refazer(local: string, linhas: ProdutoPedido[], aceitas: ProdutoPedido[] = []): ProdutoPedido[] {
    const restantes = new Set(aceitas);
    return linhas.map((linha) => {
      for (const antiga of restantes) {
        const mantida = comoAntes(linha, antiga);
        if (mantida && restantes.delete(antiga)) return mantida;
      }
      return this.refazerLinha(local, linha);
    });
  }

  private refazerLinha(local: string, linha: ProdutoPedido): ProdutoPedido {
    const [atual] = this.catalogo.de<Produto>(`locais/${local}/produtos/${linha.produto.id}`);
    if (!atual?.on || atual.vendaInterna || !this.categoriaAtiva(local, atual)) {
      const nome = atual?.nome ?? linha.produto.nome;
      throw new Recusa(`${nome} não está disponível no momento. Retire do carrinho e tente novamente.`);
    }
    if (!quantidadeValida(linha, atual)) {
      throw new Recusa(`A quantidade de ${atual.nome} está incorreta. Escolha novamente.`);
    }
    let disponivel = false;
    for (const { produto, ingredientes, regra } of this.cardapios(local, linha)) {
      const refeita = refazerLinha(linha, produto, ingredientes, regra);
      if (!refeita || !mesmosNomes(refeita, linha)) continue;
      disponivel = true;
      const valor = valores(refeita).find((honesto) => centavos(honesto) === centavos(linha.valor));
      if (valor !== undefined) return { ...refeita, valor };
    }
    const oQue = disponivel ? `O preço de ${atual.nome} mudou` : `${atual.nome} mudou no cardápio`;
    throw new Recusa(`${oQue}. Volte ao carrinho e feche o pedido novamente.`);
  }

  private categoriaAtiva(local: string, { categoria }: Pick<Produto, 'categoria'>): boolean {
    const [atual] = categoria ? this.catalogo.de<Categoria>(`locais/${local}/categorias/${categoria.id}`) : [];
    return atual?.status !== StatusCategoria.desativado;
  }

  /** The menu of today comes first, since nearly everybody has chosen from it. */
  private *cardapios(local: string, { produto: { id, adicionais } }: ProdutoPedido): Generator<Cardapio> {
    const produtos = this.catalogo.de<Produto>(`locais/${local}/produtos/${id}`);
    const extras = (adicionais ?? []).map(({ ingrediente }) =>
      this.catalogo.de<Ingrediente>(`locais/${local}/ingredientes/${ingrediente.id}`),
    );
    const locais = this.catalogo.de<Local>(`locais/${local}`);
    const mudancas = Math.max(1, ...extras.map(({ length }) => length));
    for (const produto of produtos) {
      const regras = new Set(locais.map(({ config }) => regraDosSabores(produto, config)));
      for (const regra of regras) {
        for (let i = 0; i < mudancas; i++) {
          const versoes = extras.map((versoes) => versoes[i] ?? versoes.at(-1)).filter((extra) => extra !== undefined);
          const ingredientes = new Map(versoes.map((extra) => [extra.id, extra]));
          yield { produto, ingredientes, regra };
          // Whoever has come by the link of a table sees its prices.
          yield { produto: comPrecosDeConsumo(produto), ingredientes, regra };
        }
      }
    }
  }
}

/** The line as it was accepted, when it asks for the same, and not for more of it. */
function comoAntes(linha: ProdutoPedido, antiga: ProdutoPedido): ProdutoPedido | undefined {
  const { id, qnt, peso, ps, observacoes, qntPessoas } = linha;
  if (!jaPedida(linha, antiga) || !quantidadeValida(linha, antiga.produto)) return undefined;
  const quantidade = { ...(qnt && { qnt }), ...(peso && { peso }) };
  const refeita = { ...antiga, id, ...quantidade, ps, observacoes, ...(qntPessoas && { qntPessoas }) };
  const honestos = quantidade.qnt === antiga.qnt && quantidade.peso === antiga.peso ? [antiga.valor] : valores(refeita);
  const valor = honestos.find((honesto) => centavos(honesto) === centavos(linha.valor));
  return valor === undefined ? undefined : { ...refeita, valor };
}

/** A new line by weight and one that was changed in the cart add up their choices in different ways. */
function valores(linha: ProdutoPedido): number[] {
  return [valorDaLinha(linha), valorRecalculado(linha)];
}

function quantidadeValida(
  { qnt, peso, qntResgatado }: ProdutoPedido,
  produto: Pick<Produto, 'medida' | 'minPeso'>,
): boolean {
  const resgates = qntResgatado ?? 0;
  if (!ehContagem(resgates)) return false;
  if (!vendidoPorPeso(produto)) return qnt === qntValida(qnt) && resgates <= qnt && !peso;
  return peso === pesoValido(peso) && peso >= numero(produto.minPeso) && resgates <= 1;
}

/** Whether the line calls everything by the name that it has in the menu. */
function mesmosNomes(a: ProdutoPedido, b: ProdutoPedido): boolean {
  return isDeepStrictEqual(nomes(a), nomes(b));
}

function nomes({ produto, opcoes }: ProdutoPedido): Set<string> {
  const adicionais = (produto.adicionais ?? []).map(({ ingrediente }) => ingrediente.nome);
  const itens = (opcoes ?? []).flatMap(itensEscolhidos).map((item) => item.nome);
  return new Set([produto.nome, ...itens, ...adicionais]);
}
