import { isDeepStrictEqual } from 'node:util';
import { refazerNoBalcao } from '../../../app/catalog/choices/refazer-escolhas';
import { Recusa } from '../../../app/core/recusa';
import { lerLinha, type LinhaDesejada } from './desejo';
import { comoAceita, escolhaDe, foiVisto } from './linhas-do-cardapio';
import { versoesDaLinha, type Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

/**
 * The lines of an order as the staff enters them. What a dish is called and costs the menu says, whatever a device has
 * written. A total that lies below is a discount.
 */
export function linhasDoBalcao(catalogo: Catalogo, local: string, enviadas: Linha[], guardadas: Linha[]): Linha[] {
  const porId = new Map(guardadas.map((linha) => [linha.id, linha]));
  const mudadas = enviadas.filter((linha) => !mesmaLinha(linha, porId.get(linha.id)));
  const restantes = guardadas
    .filter(({ id }) => !enviadas.some((linha) => linha.id === id && !mudadas.includes(linha)))
    .map((linha) => ({ linha, escolha: escolhaDe(linha) }));
  return enviadas.map((enviada) => {
    if (!mudadas.includes(enviada)) return enviada;
    const { statusProduto, exibirOpcoes } = enviada;
    return { ...montar(lerLinha(enviada)), statusProduto, exibirOpcoes };
  });

  function montar(linha: LinhaDesejada): Linha {
    const aceita = restantes.findIndex(({ escolha }) => escolha === escolhaDe(linha));
    if (aceita >= 0) return comoAceita(linha, restantes.splice(aceita, 1)[0]!.linha);
    // Only a customer takes rewards.
    const paga = { ...linha, qntResgatado: 0 };
    const quem = { naMesa: true, refazer: refazerNoBalcao };
    const versoes = [...versoesDaLinha(catalogo, `locais/${local}`, paga, quem)].map((versao) =>
      comoAceita(paga, versao),
    );
    if (!versoes.length) throw new Recusa(`${linha.produto.nome} mudou no cardápio. Escolha novamente.`);
    const vista = versoes.find(({ valor }) => foiVisto(valor, linha));
    return vista ?? versoes.reduce((menor, versao) => (versao.valor < menor.valor ? versao : menor));
  }
}

/** The kitchen may have gone on with it. */
function mesmaLinha({ statusProduto, exibirOpcoes, ...linha }: Linha, guardada: Linha | undefined): boolean {
  return isDeepStrictEqual({ ...guardada, statusProduto, exibirOpcoes }, { ...linha, statusProduto, exibirOpcoes });
}
