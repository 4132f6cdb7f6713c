import { isDeepStrictEqual } from 'node:util';
import { comPrecosDeConsumo } from '../../../app/catalog/canal-de-venda';
import { refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import type { Produto } from '../../../app/catalog/produto';
import { numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { lerLinha, type LinhaDesejada } from './desejo';
import { comoAceita, escolhaDe, foiVisto } from './linhas-do-cardapio';
import { versaoVendida, versoesDaLinha, type Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

/**
 * The lines of an order as the staff enters them. What a dish is called and costs the menu says, whatever a device has
 * written: for a line that the order has already, the menu by which it was sold. A total that lies below is a discount.
 */
export function linhasDoBalcao(catalogo: Catalogo, local: string, enviadas: Linha[], guardadas: Linha[]): Linha[] {
  const daEmpresa = `locais/${local}`;
  const restantes = [...guardadas];
  const tirar = (serve: (guardada: Linha) => boolean): Linha | undefined => {
    const i = restantes.findIndex(serve);
    return i < 0 ? undefined : restantes.splice(i, 1)[0];
  };
  const iguais = new Set(enviadas.filter((enviada) => tirar((guardada) => mesmaLinha(enviada, guardada))));
  return enviadas.map((enviada) => {
    if (iguais.has(enviada)) return enviada;
    const { statusProduto, exibirOpcoes } = enviada;
    return { ...montar(lerLinha(enviada)), statusProduto, exibirOpcoes };
  });

  function montar(linha: LinhaDesejada): Linha {
    const escolha = escolhaDe(linha);
    const vendida = tirar((guardada) => {
      const { id, produto } = guardada;
      return id ? id === linha.id && produto.id === linha.produto.id : escolhaDe(guardada) === escolha;
    });
    // A reward that is weighed anew is charged: it costs nothing, whatever it weighs.
    const pesouPremio = linha.qntResgatado && numero(linha.peso) !== numero(vendida?.peso);
    if (vendida && escolhaDe(vendida) === escolha && !pesouPremio) return comoAceita(linha, vendida);
    const versoes: Linha[] = [];
    for (const versao of oferecidas(linha, vendida)) {
      if (foiVisto(versao.valor, linha)) return versao;
      versoes.push(versao);
    }
    if (!versoes.length) throw new Recusa(`${linha.produto.nome} mudou no cardápio. Escolha novamente.`);
    return versoes.reduce((menor, versao) => (versao.valor < menor.valor ? versao : menor));
  }

  function* oferecidas(linha: LinhaDesejada, vendida: Linha | undefined): Generator<Linha> {
    // Only a customer takes rewards.
    const paga = { ...linha, qntResgatado: 0 };
    const comoFoi = vendida && versaoVendida(catalogo, daEmpresa, paga, vendida, refazerNoBalcao);
    if (comoFoi) yield comoAceita(paga, comoFoi);
    const ofertas = (produto: Produto) => [produto, comPrecosDeConsumo(produto)];
    const quem = { ofertas, refazer: refazerNoBalcao };
    for (const versao of versoesDaLinha(catalogo, daEmpresa, paga, quem)) yield comoAceita(paga, versao);
  }
}

/** The kitchen may have gone on with it. Older lines get their ids when they are stored again. */
function mesmaLinha(enviada: Linha, guardada: Linha): boolean {
  const { id, statusProduto, exibirOpcoes } = enviada;
  const deAgora = { statusProduto, exibirOpcoes };
  return isDeepStrictEqual({ ...guardada, id: guardada.id || id, ...deAgora }, { ...enviada, id, ...deAgora });
}
