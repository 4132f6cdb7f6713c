import { comPrecosDeConsumo, soNasMesas } from '../../../app/catalog/canal-de-venda';
import { podeSerPedido } from '../../../app/catalog/choices/pode-ser-pedido';
import { refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import { valorDaLinha } from '../../../app/catalog/choices/valor-da-linha';
import type { Produto } from '../../../app/catalog/produto';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { lerLinha, type LinhaDesejada } from './desejo';
import { comoAceita, foiVisto, mesmaVenda } from './linha-aceita';
import { versaoVendida, versoesDaLinha, type Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

interface Pedida {
  /** What somebody has read that it costs. */
  lido?: number;
  naMesa?: boolean;
}

/** What the staff can sell, and what it costs where it is eaten. */
export class CardapioDoBalcao {
  constructor(
    private readonly catalogo: Catalogo,
    /** The tables have prices of their own. */
    private readonly naMesa: boolean,
  ) {}

  /** The line as the menu says now, or at the price that was read, if that held a moment ago. */
  vender(linha: LinhaDesejada, lido?: number): Linha {
    return this.procurar(linha, { lido }) ?? this.recusar(linha);
  }

  /** The same, or none when it can no longer be had. */
  procurar(linha: LinhaDesejada, { lido, naMesa = this.naMesa }: Pedida = {}): Linha | undefined {
    if (!this.estaAVenda(linha)) return undefined;
    const precos = (produto: Produto) => {
      // Where the choices make the price, it would cost nothing without them.
      if (!podeSerPedido(produto)) return [];
      return [naMesa || soNasMesas(produto) ? comPrecosDeConsumo(produto) : produto];
    };
    const versoes = versoesDaLinha(this.catalogo, semResgate(linha), { ofertas: precos, refazer: refazerNoBalcao });
    const ofertas = [...versoes].map((versao) => comoAceita(semResgate(linha), versao));
    return ofertas.find(({ valor }) => lido && centavos(valor) === centavos(lido)) ?? ofertas[0];
  }

  recusar(linha: LinhaDesejada): never {
    const mudou = this.estaAVenda(linha) ? 'mudou no cardápio. Escolha novamente.' : 'não está mais à venda.';
    throw new Recusa(`${linha.produto.nome} ${mudou}`);
  }

  /** The line by the menu by which it was sold, whatever is chosen of it now. What that did not have is sold as of today. */
  comoVendida(linha: LinhaDesejada, vendida: Linha): Linha {
    if (mesmaVenda(linha, vendida)) return comoAceita(linha, vendida);
    const versao = versaoVendida(this.catalogo, semResgate(linha), vendida);
    const { pesoPedido } = vendida;
    return versao ? { ...comoAceita(semResgate(linha), versao), pesoPedido } : this.vender(linha);
  }

  /**
   * What was sold at the price of the tables, or at the one of the others, costs what is paid where it is eaten now. Cheaper it
   * becomes by a discount alone, which somebody signs: its customer was told the other price, and may have paid it.
   */
  noOutroLugar(vendida: Linha): Linha {
    const linha = lerLinha(vendida);
    const [aqui, la] = [this.naMesa, !this.naMesa].map((naMesa) => {
      const { produto, opcoes } = this.procurar(linha, { naMesa }) ?? {};
      return produto && { ...vendida, produto, opcoes: opcoes!, valor: valorDaLinha({ ...vendida, produto }) };
    });
    const deLa = (la && foiVisto(la.valor, linha)) || vendidaNaMesa(vendida) === !this.naMesa;
    return aqui && deLa && aqui.valor > vendida.valor ? aqui : vendida;
  }

  /**
   * Lunch has a price of its own, and nobody charges it for dinner. But the staff sees better than the stock whether there is
   * one left.
   */
  private estaAVenda({ produto }: LinhaDesejada): boolean {
    const versoes = this.catalogo.de<Produto>(`produtos/${produto.id}`);
    return versoes.some(({ on, foraPor }) => on || foraPor === 'estoque');
  }
}

/** Only a customer takes rewards. */
function semResgate(linha: LinhaDesejada): LinhaDesejada {
  return { ...linha, qntResgatado: 0 };
}

/**
 * Whether it has the price of the tables by the menu by which it was sold, which may have changed since. Unknown where they
 * have none.
 */
function vendidaNaMesa({ produto }: Linha): boolean | undefined {
  const { precoDiferenteConsumo, precoConsumo, precoInicial } = produto;
  return precoDiferenteConsumo && precoConsumo ? centavos(precoInicial) === centavos(precoConsumo) : undefined;
}
