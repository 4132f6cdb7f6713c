import type { Memory } from '../../business/frame/memory';

type Destino = [chave: string, impressoras: string[]];

const GUARDADOS = 200;
const DESTINOS = 'impressora-simulada/destinos';

/** Remembers to which printers each order was sent. Their tickets come and go one by one. */
export class DestinosDoPedido {
  constructor(private readonly memory: Memory) {}

  /** All of them, with those of the tickets that are there now. */
  juntar(chave: string, impressoras: string[]): string[] {
    const destinos = this.memory.get<Destino[]>(DESTINOS) ?? [];
    const antes = destinos.find(([outra]) => outra === chave)?.[1] ?? [];
    const todas = [...new Set([...antes, ...impressoras])];
    const outros = destinos.filter(([outra]) => outra !== chave);
    this.memory.set(DESTINOS, [[chave, todas], ...outros].slice(0, GUARDADOS));
    return todas;
  }
}
