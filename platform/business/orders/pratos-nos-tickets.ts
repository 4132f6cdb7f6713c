import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Memory } from '../frame/memory';
import type { Stored } from '../frame/plain-values';

interface Trazidos {
  /** Each unit that a ticket had as a new one, by its time. */
  unidades: string[];
  /** How many the order had at its last ticket, and the printers that have had that. */
  total: number;
  impressoras: string[];
}

const NADA: Trazidos = { unidades: [], total: 0, impressoras: [] };

/**
 * At a table a ticket has what is new, or is one more copy. Devices tell what is new by the time of each unit, and what has no
 * time always is. Answers whether it has more than was added since the last one, so that the kitchen makes something again.
 */
export function fazDeNovo(
  memory: Memory,
  caminho: string,
  { produtos }: Pick<Stored<Pedido>, 'produtos'>,
  { impressora, inteiro }: { impressora: string; inteiro: boolean },
): boolean {
  const { unidades, total, impressoras } = memory.get<Trazidos>(chaveDos(caminho)) ?? NADA;
  const trazidas = new Set(unidades);
  const linhas = lerLinhas(produtos).map(({ produto, ps, qnt = 1 }) => {
    const novas = ps.map((momento) => `${produto.id} ${Number(momento)}`).filter((unidade) => !trazidas.has(unidade));
    // One time may stand for several units that were ordered at once.
    return { qnt, novas, traz: novas.length === ps.length ? qnt : novas.length };
  });
  const agora = linhas.reduce((soma, { qnt }) => soma + qnt, 0);
  const traz = linhas.reduce((soma, linha) => soma + linha.traz, 0);
  // What the whole order had, the next ticket has as new all the same.
  const novas = inteiro ? [] : linhas.flatMap((linha) => linha.novas);
  memory.set(chaveDos(caminho), {
    unidades: [...unidades, ...novas],
    total: agora,
    impressoras: [...(traz ? [] : impressoras), impressora],
  } satisfies Trazidos);
  return traz ? traz > Math.max(agora - total, 0) : impressoras.includes(impressora);
}

export function esquecerPratos(memory: Memory, caminho: string): void {
  memory.remove(chaveDos(caminho));
}

function chaveDos(caminho: string): string {
  return `pratos-nos-tickets/${caminho}`;
}
