import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import type { Memory } from '../../business/frame/memory';

interface Visto {
  chave: string;
  /** Every unit that was printed so far, by product and the moment in which it was ordered. */
  unidades: string[];
  /** Those of the last ticket, and on how many tickets they are. */
  ultimas: string[];
  copias: number;
}

const GUARDADOS = 1000;
const VISTOS = 'impressora-simulada/vistos';

/** Remembers what each printer has printed of each order. At the tables they grow. */
export class NovidadesDoPedido {
  constructor(private readonly memory: Memory) {}

  /**
   * The units that this printer has not printed yet, or else one of the `copias` that the business wants of the last
   * ticket. Nothing when another ticket, which was on its way at the same time, has brought everything already.
   */
  separar(chave: string, produtos: ProdutoPedido[], copias: number): ProdutoPedido[] {
    const vistos = this.memory.get<Visto[]>(VISTOS) ?? [];
    const visto = vistos.find((outro) => outro.chave === chave) ?? { chave, unidades: [], ultimas: [], copias: 0 };
    const novas = produtos.flatMap(unidadesDe).filter((unidade) => !visto.unidades.includes(unidade));
    const atual = novas.length
      ? { chave, unidades: [...visto.unidades, ...novas], ultimas: novas, copias: 1 }
      : { ...visto, copias: visto.copias + 1 };
    this.memory.set(VISTOS, [atual, ...vistos.filter((outro) => outro !== visto)].slice(0, GUARDADOS));
    const ultimas = atual.copias <= copias ? atual.ultimas : [];
    return produtos.flatMap((linha) => {
      const doTicket = unidadesDe(linha).filter((unidade) => ultimas.includes(unidade)).length;
      // What nobody has dated is printed each time: better twice than never.
      if (!linha.ps?.length || doTicket === linha.ps.length) return [linha];
      return doTicket ? [{ ...linha, qnt: doTicket }] : [];
    });
  }
}

function unidadesDe({ produto, ps }: ProdutoPedido): string[] {
  return (ps ?? []).map((momento) => `${produto.id} ${(momento as Date).toISOString()}`);
}
