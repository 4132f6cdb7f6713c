import type { Business } from '../business';
import type { Found } from '../frame/documents';
import type { Memory } from '../frame/memory';
import { attemptEach } from '../frame/timetable';

const EM_CURSO = 'recontagem/';
const PAGINA = 50;

interface Posicao {
  colecao: string;
  /** The last document that was counted. */
  ate?: string;
}

/**
 * Counts everything that a business has stored once more, from the first document to the last. Nobody waits for it: it is
 * done a page at a time, each in a commit of its own, and a server that comes back goes on where it was. What changes
 * meanwhile is counted once: by whoever follows it if its turn has been, and otherwise when that comes.
 */
export class Recontagem {
  private readonly colecoes = new Map<string, (registro: Found<never>, local: string) => void>();

  constructor(private readonly business: Pick<Business, 'documents' | 'memory' | 'timetable'>) {
    business.timetable.every(0.1, () => this.continuar());
  }

  /** Collections have their turn in the order in which they are added. */
  incluir<Registro>(colecao: string, contar: (registro: Found<Registro>, local: string) => void): void {
    this.colecoes.set(colecao, contar);
  }

  comecar(local: string): void {
    const [colecao] = this.colecoes.keys();
    this.business.memory.set(EM_CURSO + local, { colecao });
  }

  /** Whether the document is among those that are counted already. */
  contou(local: string, colecao: string, id: string): boolean {
    const posicao = this.business.memory.get<Posicao>(EM_CURSO + local);
    if (!posicao) return true;
    if (colecao === posicao.colecao) return id <= (posicao.ate ?? '');
    const ordem = [...this.colecoes.keys()];
    return ordem.indexOf(colecao) < ordem.indexOf(posicao.colecao);
  }

  private continuar(): void {
    const { documents, memory } = this.business;
    const [chave] = memory.keys(EM_CURSO);
    if (!chave) return;
    const local = chave.slice(EM_CURSO.length);
    const { colecao, ate } = memory.get<Posicao>(chave)!;
    const contar = this.colecoes.get(colecao)!;
    const pagina = documents.find(`locais/${local}/${colecao}`, { after: ate, limit: PAGINA });
    documents.together(() => {
      attemptEach(pagina, (registro) => contar(registro as never, local));
      const ordem = [...this.colecoes.keys()];
      const proxima = ordem[ordem.indexOf(colecao) + 1];
      if (pagina.length === PAGINA) memory.set(chave, { colecao, ate: pagina.at(-1)!.id });
      else if (proxima) memory.set(chave, { colecao: proxima });
      else memory.remove(chave);
    });
  }
}

/** Whether the sums of a business are still incomplete. */
export function estaRecontando(memory: Memory, local: string): boolean {
  return memory.get(EM_CURSO + local) !== undefined;
}
