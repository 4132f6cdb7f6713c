import { isDeepStrictEqual } from 'node:util';
import { comPrecosDeConsumo, soNasMesas } from '../../../app/catalog/canal-de-venda';
import { refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import { valorDaLinha } from '../../../app/catalog/choices/valor-da-linha';
import type { Produto } from '../../../app/catalog/produto';
import { centavos, numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import { lerLinha, type LinhaDesejada } from './desejo';
import { comoAceita, escolhaDe, foiVisto } from './linha-aceita';
import { versaoVendida, versoesDaLinha, type Linha } from './versoes-da-linha';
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
  { linhas: guardadas, rascunho, antigo, mudouDeLugar }: Anterior,
  { agora, naMesa }: Venda,
): Refeitas {
  const restantes = [...guardadas];
  const tirar = (serve: (guardada: Linha) => boolean): Linha | undefined => {
    const i = restantes.findIndex(serve);
    return i < 0 ? undefined : restantes.splice(i, 1)[0];
  };
  // Whatever nobody has changed finds its stored line first, and no other line is taken for it.
  const iguais = new Set(enviadas.filter((enviada) => tirar((guardada) => mesmaLinha(enviada, guardada))));
  const deHoje: Cardapio = (linha, lido) => doCardapio(catalogo, linha, naMesa, lido);
  /** All of it at the prices that the order had. */
  let antes = 0;
  const produtos = enviadas.flatMap((enviada) => {
    const { produto, statusProduto, exibirOpcoes } = enviada;
    const igual = iguais.has(enviada);
    if (igual) antes += enviada.valor;
    if (igual && !(rascunho && produto.id)) return mudouDeLugar ? noOutroLugar(catalogo, enviada, naMesa) : enviada;
    const linha = lerLinha(enviada);
    const guardada = igual ? undefined : tirar((outra) => continua(linha, outra));
    const vendida = rascunho ? undefined : guardada;
    const refeitas = vendida ? mudada(catalogo, deHoje, linha, vendida) : emLista(deHoje(linha));
    // What a draft holds may have left the menu since.
    const certas = refeitas ?? (igual && !antigo ? [enviada] : undefined);
    if (!certas) {
      const mudou = estaAVenda(catalogo, linha) ? 'mudou no cardápio. Escolha novamente.' : 'não está mais à venda.';
      throw new Recusa(`${linha.produto.nome} ${mudou}`);
    }
    const aosPrecosDeAntes = guardada && mesmaVenda(linha, guardada) ? guardada : certas[0]!;
    if (!igual) antes += comoAceita(linha, aosPrecosDeAntes).valor;
    // Once it is called off, a line is taken out without the password. The kitchen would make one that begins so.
    const situacao = statusProduto === StatusProduto.cancelado ? StatusProduto.aPreparar : statusProduto;
    return certas.map((como) => {
      const certa = mudouDeLugar ? noOutroLugar(catalogo, como, naMesa) : como;
      // At a table the kitchen would make what has no time with each ticket.
      const ps = certa.ps?.length ? certa.ps : (vendida?.ps ?? [agora]);
      return { ...certa, ps, statusProduto: situacao, exibirOpcoes };
    });
  });
  return { produtos, encareceu: somaDasLinhas(produtos) - antes };
}

/**
 * A line that was sold, with something changed in it. What is added to it is a line of its own where it costs more by now. None
 * when that can no longer be had.
 */
function mudada(catalogo: Catalogo, deHoje: Cardapio, linha: LinhaDesejada, vendida: Linha): Linha[] | undefined {
  const comoVendida = (parte: LinhaDesejada): Linha | undefined => {
    if (mesmaVenda(linha, vendida)) return comoAceita(parte, vendida);
    const comoFoi = versaoVendida(catalogo, semResgate(parte), vendida);
    return comoFoi ? comoAceita(semResgate(parte), comoFoi) : deHoje(parte);
  };
  const inteira = comoVendida(linha);
  const [havia, aMais] = repartir(linha, vendida);
  if (!inteira || !aMais) return emLista(inteira);
  const mantida = comoVendida(havia);
  const nova = mantida && deHoje(aMais, inteira.valor - mantida.valor);
  if (!nova) return undefined;
  return centavos(mantida.valor) + centavos(nova.valor) > centavos(inteira.valor) + 1 ? [mantida, nova] : [inteira];
}

/** As much of a line as was sold, and what is wanted besides. What is weighed anew is the same plate, unless it has doubled. */
function repartir(linha: LinhaDesejada, { qnt, peso, ps }: Linha): [LinhaDesejada, LinhaDesejada?] {
  const { id, ...nova } = linha;
  const havia = { ...linha, ps: ps as LinhaDesejada['ps'] };
  const [unidades, quilos] = [numero(linha.qnt) - numero(qnt), numero(linha.peso) - numero(peso)];
  if (qnt && unidades > 0)
    return [
      { ...havia, qnt },
      { ...nova, qnt: unidades },
    ];
  if (peso && quilos > numero(peso))
    return [
      { ...havia, peso },
      { ...nova, peso: quilos },
    ];
  return [linha];
}

function emLista(linha: Linha | undefined): Linha[] | undefined {
  return linha && [linha];
}

/** What was sold at the price of the tables, or at the one of the others, costs what is paid where it is eaten now. */
function noOutroLugar(catalogo: Catalogo, vendida: Linha, naMesa: boolean): Linha {
  const linha = lerLinha(vendida);
  const [aqui, la] = [naMesa, !naMesa].map((lugar) => {
    const { produto, opcoes } = doCardapio(catalogo, linha, lugar) ?? {};
    return produto && { ...vendida, produto, opcoes: opcoes!, valor: valorDaLinha({ ...vendida, produto }) };
  });
  const deLa = (la && foiVisto(la.valor, linha)) || vendidaNaMesa(vendida) === !naMesa;
  return aqui && deLa && aqui.valor > vendida.valor ? aqui : vendida;
}

/** Whether it has the price of the tables by the menu by which it was sold, which may have changed since. Unknown where they have none. */
function vendidaNaMesa({ produto }: Linha): boolean | undefined {
  const { precoDiferenteConsumo, precoConsumo, precoInicial } = produto;
  return precoDiferenteConsumo && precoConsumo ? centavos(precoInicial) === centavos(precoConsumo) : undefined;
}

/** As the menu says now, or at the price that was read, if that held a moment ago. None when it can no longer be had. */
type Cardapio = (linha: LinhaDesejada, lido?: number) => Linha | undefined;

function doCardapio(catalogo: Catalogo, linha: LinhaDesejada, naMesa: boolean, lido?: number): Linha | undefined {
  if (!estaAVenda(catalogo, linha)) return undefined;
  const precos = (produto: Produto) => [naMesa || soNasMesas(produto) ? comPrecosDeConsumo(produto) : produto];
  const versoes = versoesDaLinha(catalogo, semResgate(linha), { ofertas: precos, refazer: refazerNoBalcao });
  const ofertas = [...versoes].map((versao) => comoAceita(semResgate(linha), versao));
  return ofertas.find(({ valor }) => centavos(valor) === centavos(lido)) ?? ofertas[0];
}

/** Only a customer takes rewards. */
function semResgate(linha: LinhaDesejada): LinhaDesejada {
  return { ...linha, qntResgatado: 0 };
}

/**
 * Lunch has a price of its own, and nobody charges it for dinner. But the staff sees better than the stock whether there is
 * one left.
 */
function estaAVenda(catalogo: Catalogo, { produto }: LinhaDesejada): boolean {
  return catalogo.de<Produto>(`produtos/${produto.id}`).some(({ on, foraPor }) => on || foraPor === 'estoque');
}

/** Whether it is the stored line with something changed. Those of older apps have no ids. */
function continua(linha: LinhaDesejada, guardada: Linha): boolean {
  const { id, produto } = guardada;
  return id ? id === linha.id && produto.id === linha.produto.id : escolhaDe(guardada) === escolhaDe(linha);
}

/** Whether what was chosen is what was sold. A reward costs nothing, whatever it weighs: weighed anew, it is charged. */
function mesmaVenda(linha: LinhaDesejada, vendida: Linha): boolean {
  const pesouPremio = linha.qntResgatado && numero(linha.peso) !== numero(vendida.peso);
  return escolhaDe(linha) === escolhaDe(vendida) && !pesouPremio;
}

/** The kitchen may have gone on with it. Older lines get their ids when they are stored again. */
function mesmaLinha(enviada: Linha, guardada: Linha): boolean {
  const { id, statusProduto, exibirOpcoes } = enviada;
  const deAgora = { statusProduto, exibirOpcoes };
  return isDeepStrictEqual({ ...guardada, id: guardada.id || id, ...deAgora }, { ...enviada, id, ...deAgora });
}
