import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import { CardapioDoBalcao } from './cardapio-do-balcao';
import { lerLinha } from './desejo';
import { comoAceita, mesmaVenda } from './linha-aceita';
import { linhaMudada } from './linha-mudada';
import { casarLinhas, type LinhaCasada } from './linhas-casadas';
import type { Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

/** The order as it was before the staff has changed it. */
interface Anterior {
  linhas: Linha[];
  /** Nothing of it has been sold yet. */
  rascunho: boolean;
  /** It was begun more than a day ago: what has left the menu since is not sold with it. */
  antigo: boolean;
  /** It was to be eaten elsewhere. */
  mudouDeLugar: boolean;
}

interface Venda {
  agora: Date;
  /** The tables have prices of their own. */
  naMesa: boolean;
}

interface Refeitas {
  produtos: Linha[];
  /** By how much they cost more than at the prices that the order had. Nobody has read that yet. */
  encareceu: number;
}

/**
 * The lines of an order as the staff enters them. What a dish is called and costs the menu says, whatever a device has
 * written: for a line that was sold already, the menu by which it was. A total that lies below is a discount.
 */
export function linhasDoBalcao(
  catalogo: Catalogo,
  enviadas: Linha[],
  anterior: Anterior,
  { agora, naMesa }: Venda,
): Refeitas {
  const cardapio = new CardapioDoBalcao(catalogo, naMesa);
  let aosPrecosDeAntes = 0;
  const produtos = casarLinhas(enviadas, anterior.linhas).flatMap((casada) => {
    const linhas = refazer(cardapio, casada, anterior, agora);
    aosPrecosDeAntes += valorDeAntes(casada, linhas[0]!);
    return anterior.mudouDeLugar ? linhas.map((linha) => cardapio.noOutroLugar(linha)) : linhas;
  });
  return { produtos, encareceu: somaDasLinhas(produtos) - aosPrecosDeAntes };
}

/** The line by the menu that holds for it. It becomes two when some of it costs more than the rest. */
function refazer(
  cardapio: CardapioDoBalcao,
  { enviada, guardada, mudou }: LinhaCasada,
  { rascunho, antigo }: Anterior,
  agora: Date,
): Linha[] {
  // Older apps have stored some without a product.
  if (!mudou && !(rascunho && enviada.produto.id)) return [enviada];
  const linha = lerLinha(enviada);
  const vendida = rascunho ? undefined : guardada;
  // What a draft holds may have left the menu since.
  const doRascunho = mudou || antigo ? undefined : enviada;
  const linhas = vendida
    ? linhaMudada(cardapio, linha, vendida)
    : [cardapio.procurar(linha) ?? doRascunho ?? cardapio.recusar(linha)];
  const { statusProduto, exibirOpcoes } = enviada;
  return linhas.map((certa) => ({
    ...certa,
    // At a table the kitchen would make what has no time with each ticket.
    ps: certa.ps?.length ? certa.ps : (vendida?.ps ?? [agora]),
    // Once it is called off, a line is taken out without the password. The kitchen would make one that begins so.
    statusProduto: statusProduto === StatusProduto.cancelado ? StatusProduto.aPreparar : statusProduto,
    exibirOpcoes,
  }));
}

/** What the line comes to for whoever has sent it: he reckons with the prices that the order had. */
function valorDeAntes({ enviada, guardada, mudou }: LinhaCasada, certa: Linha): number {
  if (!mudou) return enviada.valor;
  const linha = lerLinha(enviada);
  return comoAceita(linha, guardada && mesmaVenda(linha, guardada) ? guardada : certa).valor;
}
