import { isDeepStrictEqual } from 'node:util';
import { comPrecosDeConsumo, soNasMesas } from '../../../app/catalog/canal-de-venda';
import { refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import type { Produto } from '../../../app/catalog/produto';
import { centavos, numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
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
  /** It comes to a table, or leaves it, where other prices hold. */
  trocouPrecos: boolean;
}

interface Venda {
  agora: Date;
  /** The tables have prices of their own. */
  naMesa: boolean;
}

/**
 * The lines of an order as the staff enters them. What a dish is called and costs the menu says, whatever a device has
 * written: for a line that was sold already, the menu by which it was. A total that lies below is a discount.
 */
export function linhasDoBalcao(
  catalogo: Catalogo,
  enviadas: Linha[],
  { linhas: guardadas, rascunho, antigo, trocouPrecos }: Anterior,
  { agora, naMesa }: Venda,
): Linha[] {
  const restantes = [...guardadas];
  const tirar = (serve: (guardada: Linha) => boolean): Linha | undefined => {
    const i = restantes.findIndex(serve);
    return i < 0 ? undefined : restantes.splice(i, 1)[0];
  };
  // Whatever nobody has changed finds its stored line first, and no other line is taken for it.
  const iguais = new Set(enviadas.filter((enviada) => tirar((guardada) => mesmaLinha(enviada, guardada))));
  const doCardapio = cardapioDoBalcao(catalogo, naMesa);
  return enviadas.flatMap((enviada) => {
    const { produto, statusProduto, exibirOpcoes } = enviada;
    const igual = iguais.has(enviada);
    if (igual && !(rascunho && produto.id)) {
      return (trocouPrecos && maisCara(doCardapio(lerLinha(enviada)), enviada)) || enviada;
    }
    const linha = lerLinha(enviada);
    const vendida = rascunho ? undefined : tirar((guardada) => continua(linha, guardada));
    const refeitas = vendida ? mudada(doCardapio, linha, vendida) : emLista(doCardapio(linha));
    // What a draft holds may have left the menu since.
    const certas = refeitas ?? (igual && !antigo ? [enviada] : undefined);
    if (!certas) {
      const mudou = estaAVenda(catalogo, linha) ? 'mudou no cardápio. Escolha novamente.' : 'não está mais à venda.';
      throw new Recusa(`${linha.produto.nome} ${mudou}`);
    }
    // Once it is called off, a line is taken out without the password. The kitchen would make one that begins so.
    const situacao = statusProduto === StatusProduto.cancelado ? StatusProduto.aPreparar : statusProduto;
    return certas.map((certa) => {
      // At a table the kitchen would make what has no time with each ticket.
      const ps = certa.ps?.length ? certa.ps : (vendida?.ps ?? [agora]);
      return { ...certa, ps, statusProduto: situacao, exibirOpcoes };
    });
  });
}

/**
 * A line that was sold, with something changed in it. What is added to it is a line of its own where it costs more by now. None
 * when that can no longer be had.
 */
function mudada(doCardapio: Cardapio, linha: LinhaDesejada, vendida: Linha): Linha[] | undefined {
  const comoVendida = (parte: LinhaDesejada) =>
    mesmaVenda(linha, vendida) ? comoAceita(parte, vendida) : doCardapio(parte, vendida);
  const inteira = comoVendida(linha);
  const [havia, aMais] = repartir(linha, vendida);
  if (!inteira || !aMais) return emLista(inteira);
  const [mantida, nova] = [comoVendida(havia), doCardapio(aMais)];
  if (!mantida || !nova) return undefined;
  return centavos(mantida.valor) + centavos(nova.valor) > centavos(inteira.valor) + 1 ? [mantida, nova] : [inteira];
}

/** As much of a line as was sold, and what is wanted besides. */
function repartir(linha: LinhaDesejada, { qnt, peso, ps }: Linha): [LinhaDesejada, LinhaDesejada?] {
  const [unidades, quilos] = [numero(linha.qnt) - numero(qnt), numero(linha.peso) - numero(peso)];
  if (unidades <= 0 && quilos <= 0) return [linha];
  const { id, ...nova } = linha;
  return [
    { ...linha, ...(qnt && { qnt }), ...(peso && { peso }), ps: ps as LinhaDesejada['ps'] },
    { ...nova, ...(quilos > 0 ? { peso: quilos } : { qnt: unidades }) },
  ];
}

/** Nothing becomes cheaper because the menu is. */
function maisCara(deHoje: Linha | undefined, vendida: Linha): Linha {
  return deHoje && deHoje.valor > vendida.valor ? deHoje : vendida;
}

function emLista(linha: Linha | undefined): Linha[] | undefined {
  return linha && [linha];
}

/** At the price that was read, or else at the lowest. None when it can no longer be had. */
type Cardapio = (linha: LinhaDesejada, vendida?: Linha) => Linha | undefined;

function cardapioDoBalcao(catalogo: Catalogo, naMesa: boolean): Cardapio {
  return (linha, vendida) => {
    let menor: Linha | undefined;
    for (const oferta of ofertas(catalogo, linha, { naMesa, vendida })) {
      if (foiVisto(oferta.valor, linha)) return oferta;
      if (!menor || oferta.valor < menor.valor) menor = oferta;
    }
    return menor;
  };
}

/** By the menu by which it was sold, and those of today. */
function* ofertas(
  catalogo: Catalogo,
  linha: LinhaDesejada,
  { naMesa, vendida }: { naMesa: boolean; vendida: Linha | undefined },
): Generator<Linha> {
  // Only a customer takes rewards.
  const paga = { ...linha, qntResgatado: 0 };
  const comoFoi = vendida && versaoVendida(catalogo, paga, vendida);
  if (comoFoi) yield comoAceita(paga, comoFoi);
  if (!estaAVenda(catalogo, linha)) return;
  const precos = (produto: Produto) => [naMesa || soNasMesas(produto) ? comPrecosDeConsumo(produto) : produto];
  const versoes = versoesDaLinha(catalogo, paga, { ofertas: precos, refazer: refazerNoBalcao });
  for (const versao of versoes) yield comoAceita(paga, versao);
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
