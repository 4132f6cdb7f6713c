import { isDeepStrictEqual } from 'node:util';
import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import { refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import type { Produto } from '../../../app/catalog/produto';
import { numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import { lerLinha, type LinhaDesejada } from './desejo';
import { comoAceita, escolhaDe, foiVisto } from './linhas-do-cardapio';
import { versaoVendida, versoesDaLinha, type Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

interface Guardadas {
  linhas: Linha[];
  /** Nothing of them has been sold yet. */
  rascunho: boolean;
  /** What is added to them is sold by the menu of today. */
  antigas: boolean;
}

/**
 * The lines of an order as the staff enters them. What a dish is called and costs the menu says, whatever a device has
 * written: for a line that was sold already, the menu by which it was. A total that lies below is a discount.
 */
export function linhasDoBalcao(
  catalogo: Catalogo,
  local: string,
  enviadas: Linha[],
  { linhas: guardadas, rascunho, antigas }: Guardadas,
): Linha[] {
  const daEmpresa = `locais/${local}`;
  const restantes = [...guardadas];
  const tirar = (serve: (guardada: Linha) => boolean): Linha | undefined => {
    const i = restantes.findIndex(serve);
    return i < 0 ? undefined : restantes.splice(i, 1)[0];
  };
  const iguais = new Set(enviadas.filter((enviada) => tirar((guardada) => mesmaLinha(enviada, guardada))));
  return enviadas.map((enviada) => {
    const { produto, statusProduto, exibirOpcoes } = enviada;
    const mesma = iguais.has(enviada);
    if (mesma && !(rascunho && produto.id)) return enviada;
    const linha = lerLinha(enviada);
    // What a draft holds may have left the menu since.
    const ficou = mesma && (doCardapio(linha) ?? (antigas ? undefined : enviada));
    // Once it is called off, a line is taken out without the password. The kitchen would make one that begins so.
    const situacao = statusProduto === StatusProduto.cancelado ? StatusProduto.aPreparar : statusProduto;
    return { ...(ficou || montar(linha)), statusProduto: situacao, exibirOpcoes };
  });

  function montar(linha: LinhaDesejada): Linha {
    const escolha = escolhaDe(linha);
    const daLinha = (guardada: Linha) => {
      const { id, produto } = guardada;
      return id ? id === linha.id && produto.id === linha.produto.id : escolhaDe(guardada) === escolha;
    };
    const anterior = rascunho ? undefined : tirar(daLinha);
    const vendida = antigas && anterior && temMais(linha, anterior) ? undefined : anterior;
    // A reward that is weighed anew is charged: it costs nothing, whatever it weighs.
    const pesouPremio = linha.qntResgatado && numero(linha.peso) !== numero(vendida?.peso);
    if (vendida && escolhaDe(vendida) === escolha && !pesouPremio) return comoAceita(linha, vendida);
    const nova = doCardapio(linha, vendida);
    if (!nova) throw new Recusa(`${linha.produto.nome} mudou no cardápio. Escolha novamente.`);
    return nova;
  }

  /** At the price that was read, or else at the lowest. */
  function doCardapio(linha: LinhaDesejada, vendida?: Linha): Linha | undefined {
    let menor: Linha | undefined;
    for (const versao of oferecidas(linha, vendida)) {
      if (foiVisto(versao.valor, linha)) return versao;
      if (!menor || versao.valor < menor.valor) menor = versao;
    }
    return menor;
  }

  function* oferecidas(linha: LinhaDesejada, vendida: Linha | undefined): Generator<Linha> {
    // Only a customer takes rewards.
    const paga = { ...linha, qntResgatado: 0 };
    const comoFoi = vendida && versaoVendida(catalogo, daEmpresa, paga, vendida, refazerNoBalcao);
    if (comoFoi) yield comoAceita(paga, comoFoi);
    const versoes = catalogo.de<Produto>(`${daEmpresa}/produtos/${linha.produto.id}`);
    if (!versoes.some(podeSerVendido)) return;
    const ofertas = (produto: Produto) => [produto, comPrecosDeConsumo(produto)];
    const quem = { ofertas, refazer: refazerNoBalcao };
    for (const versao of versoesDaLinha(catalogo, daEmpresa, paga, quem)) yield comoAceita(paga, versao);
  }
}

/**
 * Lunch has a price of its own, and nobody charges it for dinner. But the staff sees better than the stock whether there is
 * one left.
 */
function podeSerVendido({ on, foraPor }: Pick<Produto, 'on' | 'foraPor'>): boolean {
  return on || foraPor === 'estoque';
}

function temMais(linha: LinhaDesejada, { qnt, peso }: Linha): boolean {
  return numero(linha.qnt) > numero(qnt) || numero(linha.peso) > numero(peso);
}

/** The kitchen may have gone on with it. Older lines get their ids when they are stored again. */
function mesmaLinha(enviada: Linha, guardada: Linha): boolean {
  const { id, statusProduto, exibirOpcoes } = enviada;
  const deAgora = { statusProduto, exibirOpcoes };
  return isDeepStrictEqual({ ...guardada, id: guardada.id || id, ...deAgora }, { ...enviada, id, ...deAgora });
}
