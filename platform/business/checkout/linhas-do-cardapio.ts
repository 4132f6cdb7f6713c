import { isDeepStrictEqual } from 'node:util';
import { vendidosNoCanal, comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import { StatusCategoria, type Categoria } from '../../../app/catalog/categoria';
import { itensEscolhidos } from '../../../app/catalog/choices/escolher-item';
import { podeSerPedido } from '../../../app/catalog/choices/pode-ser-pedido';
import { pesoValido, qntValida, valorDaLinha, vendidoPorPeso } from '../../../app/catalog/choices/valor-da-linha';
import type { Ingrediente } from '../../../app/catalog/ingrediente';
import { regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Produto } from '../../../app/catalog/produto';
import { refazerLinha } from '../../../app/checkout/refazer-linha';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { ehContagem } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import { TipoPedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Stored } from '../frame/plain-values';
import type { LinhaDesejada } from './desejo';
import type { Catalogo } from './versoes-recentes';

/** In kg, where the business names none. */
const MAIOR_PESO = 10;

type Linha = Stored<ProdutoPedido>;

/**
 * The lines of an order, put together from what was chosen and the menu. Whatever a customer's device says about a
 * product, the kitchen reads what the menu says. He may have chosen at a price of the last hour.
 */
export class LinhasDoCardapio {
  constructor(
    private readonly catalogo: Catalogo,
    private readonly local: string,
  ) {}

  /** `aceitas` are the lines that the order had when it was last accepted: what he already has keeps its price. */
  montar(tipo: TipoPedido | undefined, linhas: LinhaDesejada[], aceitas: Linha[] = []): Linha[] {
    const restantes = aceitas.map((aceita) => ({ aceita, escolha: escolhaDe(aceita) }));
    return linhas.map((linha) => {
      const escolha = escolhaDe(linha);
      for (const [i, outra] of restantes.entries()) {
        const mantida = outra.escolha === escolha && manter(linha, outra.aceita);
        if (!mantida) continue;
        restantes.splice(i, 1);
        return mantida;
      }
      return this.montarLinha(tipo, linha);
    });
  }

  /** The line of a draft: what can no longer be had stays in it as it was chosen, and is told when the order is placed. */
  montarRascunho(linha: LinhaDesejada): Linha {
    const [refeita] = this.versoes(linha, TipoPedido.levar);
    const { qnt, peso, valor = 0 } = linha;
    const quantidade = { ...(qnt !== undefined && { qnt }), ...(peso !== undefined && { peso }) };
    return refeita
      ? { ...refeita, ...quantidade, valor }
      : ({ opcoes: [], ps: [], valor, ...linha } as unknown as Linha);
  }

  private montarLinha(tipo: TipoPedido | undefined, linha: LinhaDesejada): Linha {
    const [atual] = this.catalogo.de<Produto>(this.caminho('produtos', linha.produto));
    if (!atual || !this.estaAVenda(atual, tipo)) {
      const nome = atual?.nome ?? linha.produto.nome ?? 'O produto';
      throw new Recusa(`${nome} não está disponível no momento. Retire do carrinho e tente novamente.`);
    }
    if (!quantidadeValida(linha, atual)) {
      throw new Recusa(`A quantidade de ${atual.nome} está incorreta. Escolha novamente.`);
    }
    let disponivel = false;
    for (const refeita of this.versoes(linha, tipo)) {
      disponivel = true;
      if (foiVisto(refeita.valor, linha)) return refeita;
    }
    const oQue = disponivel ? `O preço de ${atual.nome} mudou` : `${atual.nome} mudou no cardápio`;
    throw new Recusa(`${oQue}. Volte ao carrinho e feche o pedido novamente.`);
  }

  private estaAVenda(produto: Produto, tipo: TipoPedido | undefined): boolean {
    const { categoria, on, vendaInterna } = produto;
    const [atual] = categoria ? this.catalogo.de<Categoria>(this.caminho('categorias', categoria)) : [];
    const noCanal =
      vendidosNoCanal([produto], false).length || (vendidoNaMesa(tipo) && vendidosNoCanal([produto], true).length);
    return (
      on && !vendaInterna && Boolean(noCanal) && atual?.status !== StatusCategoria.desativado && podeSerPedido(produto)
    );
  }

  /**
   * The line as the menu of today gives it, and as those of the last hour did. None when it can no longer be had: what
   * has run out since cannot be had at an old price either.
   */
  private *versoes(linha: LinhaDesejada, tipo: TipoPedido | undefined): Generator<Linha> {
    const doProduto = this.caminho('produtos', linha.produto);
    const extras = (linha.produto.adicionais ?? []).map(({ ingrediente }) => this.caminho('ingredientes', ingrediente));
    const daEmpresa = `locais/${this.local}`;
    let aVenda = false;
    let anterior: unknown[] = [];
    for (const ler of this.catalogo.momentos([doProduto, ...extras, daEmpresa])) {
      const produto = ler<Produto>(doProduto);
      if (!produto) return;
      const ingredientes = extras.flatMap((caminho) => ler<Ingrediente>(caminho) ?? []);
      const regra = regraDosSabores(produto, ler<Local>(daEmpresa)?.config);
      const cardapio = [produto, regra, ...ingredientes];
      // Most of what changes in a business has nothing to do with this line.
      if (cardapio.every((parte, i) => parte === anterior[i])) continue;
      anterior = cardapio;
      const porId = new Map(ingredientes.map((extra) => [extra.id, extra]));
      // The app's rules look at nothing of a choice but what was read of it.
      const refazer = (versao: Produto) => {
        return refazerLinha(linha as unknown as ProdutoPedido, versao, porId, regra) as Linha | undefined;
      };
      const refeita = refazer(produto);
      if (!refeita && !aVenda) return;
      aVenda = true;
      if (refeita) yield refeita;
      const naMesa = vendidoNaMesa(tipo) && refazer(comPrecosDeConsumo(produto));
      if (naMesa) yield naMesa;
    }
  }

  private caminho(colecao: string, { id }: { id: string }): string {
    return `locais/${this.local}/${colecao}/${id}`;
  }
}

/** Whoever has come by the link of a table sees its menu, and fetches what he orders. */
function vendidoNaMesa(tipo: TipoPedido | undefined): boolean {
  return tipo === TipoPedido.levar;
}

/** Whether somebody asks for exactly what the order has, at the same prices. */
export function mesmasLinhas(linhas: LinhaDesejada[], aceitas: Linha[]): boolean {
  const tudo = (todas: (LinhaDesejada | Linha)[]) =>
    todas.map((linha) => `${escolhaDe(linha)} ${linha.qnt} ${linha.peso} ${centavos(linha.valor)}`).sort();
  return isDeepStrictEqual(tudo(linhas), tudo(aceitas));
}

/** What was chosen, whatever the menu says of it. */
function escolhaDe({ produto, opcoes, qntResgatado }: LinhaDesejada | Linha): string {
  const itens = (opcoes ?? []).flatMap(({ id, ...opcao }) =>
    itensEscolhidos(opcao as never).map((item) => `${id} ${item.id} ${item.qnt ?? 1}`),
  );
  const [ingredientes, adicionais] = [produto.ingredientes, produto.adicionais].map((entradas) =>
    (entradas ?? []).map(({ ingrediente, qnt }) => `${ingrediente.id} ${qnt ?? 1}`).sort(),
  );
  return JSON.stringify([produto.id, qntResgatado ?? 0, itens.sort(), ingredientes, adicionais]);
}

/** The line as it was accepted, when it asks for no more of it. */
function manter(linha: LinhaDesejada, aceita: Linha): Linha | undefined {
  const { id, qnt, peso, ps, observacoes, qntPessoas } = linha;
  const cabe = (qnt ?? 1) <= (aceita.qnt ?? 1) && (peso ?? 0) <= (aceita.peso ?? 0);
  if (!cabe || !quantidadeValida(linha, aceita.produto)) return undefined;
  const mantida = {
    ...aceita,
    id: id ?? aceita.id,
    ps: (ps as Linha['ps'] | undefined) ?? aceita.ps,
    observacoes: observacoes?.trim() || null,
    ...(qnt && { qnt }),
    ...(peso && { peso }),
    ...(qntPessoas && { qntPessoas }),
  };
  const valor = qnt === aceita.qnt && peso === aceita.peso ? aceita.valor : valorDaLinha(mantida);
  return foiVisto(valor, linha) ? { ...mantida, valor } : undefined;
}

/** Whether the customer has read this price. */
function foiVisto(preco: number, { valor }: LinhaDesejada): boolean {
  return centavos(preco) === centavos(valor);
}

function quantidadeValida(
  { qnt, peso, qntResgatado }: Pick<LinhaDesejada, 'qnt' | 'peso' | 'qntResgatado'>,
  produto: Pick<Produto, 'medida' | 'minPeso' | 'maxPeso'>,
): boolean {
  const resgates = qntResgatado ?? 0;
  if (!ehContagem(resgates)) return false;
  if (!vendidoPorPeso(produto)) return qnt === qntValida(qnt) && resgates <= qnt && !peso;
  // A reward costs nothing, whatever it weighs. It weighs a kilo where nobody has chosen, and others may have been joined.
  const cabe = !resgates || peso! <= Math.max(numero(produto.maxPeso) || MAIOR_PESO, 1);
  return peso === pesoValido(peso) && peso >= numero(produto.minPeso) && resgates <= 1 && cabe;
}
