import { isDeepStrictEqual } from 'node:util';
import { lerLinha } from './desejo';
import { escolhaDe } from './linha-aceita';
import type { Linha } from './versoes-da-linha';

export interface LinhaCasada {
  enviada: Linha;
  /** The stored line that it goes on with; none for one that is new. */
  guardada: Linha | undefined;
  mudou: boolean;
}

/** The lines that somebody has sent, each with the stored one that it was. */
export function casarLinhas(enviadas: Linha[], guardadas: Linha[]): LinhaCasada[] {
  const restantes = [...guardadas];
  const tirar = (serve: (guardada: Linha) => boolean): Linha | undefined => {
    const i = restantes.findIndex(serve);
    return i < 0 ? undefined : restantes.splice(i, 1)[0];
  };
  // Whatever nobody has changed finds its stored line first, and no other line is taken for it.
  const iguais = enviadas.map((enviada) => tirar((guardada) => mesmaLinha(enviada, guardada)));
  return enviadas.map((enviada, i) => {
    const igual = iguais[i];
    return { enviada, guardada: igual ?? tirar((guardada) => continua(enviada, guardada)), mudou: !igual };
  });
}

/** The kitchen may have gone on with it. Older lines get their ids when they are stored again. */
function mesmaLinha(enviada: Linha, guardada: Linha): boolean {
  const { id, statusProduto, exibirOpcoes } = enviada;
  const deAgora = { statusProduto, exibirOpcoes };
  return isDeepStrictEqual({ ...guardada, id: guardada.id || id, ...deAgora }, { ...enviada, id, ...deAgora });
}

/** Whether it is the stored line with something changed. Those of older apps have no ids. */
function continua(enviada: Linha, guardada: Linha): boolean {
  const { id, produto } = guardada;
  if (id) return id === enviada.id && produto.id === enviada.produto.id;
  return escolhaDe(guardada) === escolhaDe(lerLinha(enviada));
}
