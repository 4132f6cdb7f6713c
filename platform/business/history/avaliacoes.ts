/*
 * Registers three duties on ratings. A client's new rating is refused when its order already has
 * one, then dated, and once stored its effect on the average is worked out. The sum and count of
 * visible stars stay in memory for each business, so a change normally costs one difference
 * instead of a reading of all ratings. The result is written to the document of the business.
 */
import { Recusa } from '../../../app/core/recusa';
import type { Avaliacao } from '../../../app/history/avaliacao';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';

interface Soma {
  estrelas: number;
  quantas: number;
}

/** Takes one rating of each order, dates it, and keeps the average of those that customers can read, in hundredths of a star. */
export function avaliacoes({ documents, duties, memory }: Business): void {
  duties.refuse<Avaliacao>('avaliacoes', ({ before, after, byClient, hasSiblings, id, local }) => {
    if (!byClient || before || !after) return;
    const doPedido = { where: { idDoPedido: after.idDoPedido }, only: [] };
    // The new rating may itself be among those found, so it does not count against itself.
    const outras = documents.find(`locais/${local}/avaliacoes`, doPedido).filter((outra) => outra.id !== id);
    if (hasSiblings || outras.length) throw new Recusa('Este pedido já foi avaliado.');
  });

  duties.complete<Avaliacao>('avaliacoes', (change) => {
    if (!change.before) change.set({ data: change.time });
  });

  duties.follow<Avaliacao>('avaliacoes', ({ before, after, local }) => {
    const [antes, agora] = [visivel(before), visivel(after)];
    // An answer, for instance, leaves both alike, and nothing is written.
    if (antes.quantas === agora.quantas && antes.estrelas === agora.estrelas) return;
    const chave = `avaliacoes/locais/${local}`;
    const anterior = memory.get<Soma>(chave);
    // The first time, ratings from before may be there. They include this one.
    const soma = anterior
      ? {
          estrelas: anterior.estrelas + agora.estrelas - antes.estrelas,
          quantas: anterior.quantas + agora.quantas - antes.quantas,
        }
      : contar(local);
    memory.set(chave, soma);
    // With 5, 2 and 4 stars, hiding the 2 turns 11 of 3 into 9 of 2, which gives 450.
    const mediaAvaliacoes = soma.quantas ? Math.round((soma.estrelas * 100) / soma.quantas) : 0;
    if (documents.get(`locais/${local}`)) documents.update(`locais/${local}`, { mediaAvaliacoes });
  });

  function contar(local: string): Soma {
    const todas = documents.find<Avaliacao>(`locais/${local}/avaliacoes`, { only: ['estrelas', 'ocultar'] });
    const visiveis = todas.map(visivel);
    return {
      estrelas: visiveis.reduce((soma, { estrelas }) => soma + estrelas, 0),
      quantas: visiveis.reduce((soma, { quantas }) => soma + quantas, 0),
    };
  }
}

/**
 * A missing or hidden rating weighs nothing, so creating, hiding, showing and removing all come
 * down to the same subtraction.
 */
function visivel(avaliacao: Stored<Avaliacao> | undefined): Soma {
  return avaliacao && !avaliacao.ocultar ? { estrelas: avaliacao.estrelas, quantas: 1 } : { estrelas: 0, quantas: 0 };
}
