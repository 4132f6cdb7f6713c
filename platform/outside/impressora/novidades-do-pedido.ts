import type { ProdutoPedido } from '../../../app/orders/produto-pedido';
import type { Memory } from '../../business/frame/memory';

interface Visto {
  chave: string;
  /** Every unit that was printed so far, by product and the moment in which it was ordered. */
  unidades: string[];
  /** Those of the last ticket. */
  ultimas: string[];
}

const GUARDADOS = 200;
const VISTOS = 'impressora-simulada/vistos';

/** Remembers what each printer has printed of the orders that grow at the tables. */
export class NovidadesDoPedido {
  constructor(private readonly memory: Memory) {}

  /** The units that this printer has not printed yet. Without any, it is a copy of the last ticket. */
  separar(chave: string, produtos: ProdutoPedido[]): ProdutoPedido[] {
    const vistos = this.memory.get<Visto[]>(VISTOS) ?? [];
    const visto = vistos.find((outro) => outro.chave === chave);
    const unidades = produtos.flatMap(unidadesDe);
    const novas = unidades.filter((unidade) => !visto?.unidades.includes(unidade));
    const ultimas = novas.length ? novas : (visto?.ultimas ?? []);
    const outros = vistos.filter((outro) => outro !== visto);
    this.memory.set(VISTOS, [{ chave, unidades, ultimas }, ...outros].slice(0, GUARDADOS));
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
