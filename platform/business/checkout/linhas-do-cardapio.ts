import { comPrecosDeConsumo, vendidosNoCanal } from '../../../app/catalog/canal-de-venda';
import { StatusCategoria, type Categoria } from '../../../app/catalog/categoria';
import { podeSerPedido } from '../../../app/catalog/choices/pode-ser-pedido';
import { pesoValido, qntValida, vendidoPorPeso } from '../../../app/catalog/choices/valor-da-linha';
import type { Produto } from '../../../app/catalog/produto';
import { numero } from '../../../app/core/dinheiro';
import { ehContagem } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import { TipoPedido } from '../../../app/orders/record/pedido';
import type { LinhaDesejada } from './desejo';
import { comoAceita, escolhaDe, foiVisto } from './linha-aceita';
import { versoesDaLinha, type Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

/** In kg, where the business names none. */
const MAIOR_PESO = 10;

/**
 * The lines of an order, put together from what was chosen and the menu. Whatever a customer's device says about a
 * product, the kitchen reads what the menu says. He may have chosen at a price of the last hour.
 */
export class LinhasDoCardapio {
  constructor(
    private readonly catalogo: Catalogo,
    private readonly agora: Date,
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
    const [atual] = this.catalogo.de<Produto>(`produtos/${linha.produto.id}`);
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
      // At a table the kitchen would make what has no time with each ticket.
      if (foiVisto(refeita.valor, linha)) return refeita.ps?.length ? refeita : { ...refeita, ps: [this.agora] };
    }
    const oQue = disponivel ? `O preço de ${atual.nome} mudou` : `${atual.nome} mudou no cardápio`;
    throw new Recusa(`${oQue}. Volte ao carrinho e feche o pedido novamente.`);
  }

  private estaAVenda(produto: Produto, tipo: TipoPedido | undefined): boolean {
    const { categoria, on, vendaInterna } = produto;
    const [atual] = categoria ? this.catalogo.de<Categoria>(`categorias/${categoria.id}`) : [];
    return (
      on && !vendaInterna && atual?.status !== StatusCategoria.desativado && this.ofertas(produto, tipo).length > 0
    );
  }

  private versoes(linha: LinhaDesejada, tipo: TipoPedido | undefined): Generator<Linha> {
    return versoesDaLinha(this.catalogo, linha, {
      ofertas: (produto) => this.ofertas(produto, tipo),
    });
  }

  /**
   * The product at the prices of the menus that have it; none while it lacks what has to be chosen with it. Whoever has come
   * by the link of a table sees its menu, and fetches what he orders. Without tables nobody looks after their prices.
   */
  private ofertas(produto: Produto, tipo: TipoPedido | undefined): Produto[] {
    if (!podeSerPedido(produto)) return [];
    const temMesas = this.catalogo.empresa()?.config?.consumir;
    const naMesa = tipo === TipoPedido.levar && temMesas ? vendidosNoCanal([produto], true) : [];
    return [...vendidosNoCanal([produto], false), ...naMesa.map(comPrecosDeConsumo)];
  }
}

/** The line as it was accepted, when it asks for no more of it. */
function manter(linha: LinhaDesejada, aceita: Linha): Linha | undefined {
  const { qnt, peso } = linha;
  const cabe = (qnt ?? 1) <= (aceita.qnt ?? 1) && (peso ?? 0) <= (aceita.peso ?? 0);
  if (!cabe || !quantidadeValida(linha, aceita.produto)) return undefined;
  const mantida = comoAceita(linha, aceita);
  return foiVisto(mantida.valor, linha) ? mantida : undefined;
}

function quantidadeValida(
  { qnt, peso, qntResgatado }: Pick<LinhaDesejada, 'qnt' | 'peso' | 'qntResgatado'>,
  produto: Pick<Produto, 'medida' | 'minPeso' | 'maxPeso'>,
): boolean {
  const resgates = qntResgatado ?? 0;
  if (!ehContagem(resgates)) return false;
  if (!vendidoPorPeso(produto)) return qnt === qntValida(qnt) && resgates <= qnt;
  // A reward costs nothing, whatever it weighs. It weighs a kilo where nobody has chosen, and others may have been joined.
  const cabe = !resgates || peso! <= Math.max(numero(produto.maxPeso) || MAIOR_PESO, 1);
  return peso === pesoValido(peso) && peso >= numero(produto.minPeso) && resgates <= 1 && cabe;
}
