import { signal } from '@angular/core';
import type { EstoqueService, FiltrosDoHistorico, OrdemDoHistorico } from '../estoque.service';
import type { HistoricoInsumo } from '../movimentacao';

/** A shorter page is the last one. */
const POR_PAGINA = 10;
const POR_PAGINA_DO_ARQUIVO = 1000;

/** The movements that one question finds, read a page after the other. All its pages have the same filters and order. */
export class Resultado {
  /** Undefined until the first page has come. */
  readonly linhas = signal<HistoricoInsumo[] | undefined>(undefined);
  readonly temMais = signal(true);
  private paginas = 0;
  private lendo?: Promise<void>;

  constructor(
    private readonly estoqueService: EstoqueService,
    private readonly filtros: FiltrosDoHistorico,
    private readonly ordem: OrdemDoHistorico | undefined,
  ) {}

  /** Whoever asks while a page is on its way waits for that one. */
  lerMais(): Promise<void> {
    this.lendo ??= this.lerPagina().finally(() => (this.lendo = undefined));
    return this.lendo;
  }

  /** Everything, for a file, in few large pages, or in as many as the stock makes of it. */
  async lerTudo(): Promise<HistoricoInsumo[]> {
    const paginas = [await this.buscar(1, POR_PAGINA_DO_ARQUIVO)];
    const tamanho = Math.max(paginas[0]!.length, POR_PAGINA);
    while (paginas.at(-1)!.length >= tamanho) {
      paginas.push(await this.buscar(paginas.length + 1, POR_PAGINA_DO_ARQUIVO));
    }
    return semRepetidas(paginas.flat());
  }

  private async lerPagina(): Promise<void> {
    const lidas = await this.buscar(this.paginas + 1, POR_PAGINA);
    this.paginas++;
    this.linhas.update((linhas = []) => semRepetidas([...linhas, ...lidas]));
    this.temMais.set(lidas.length >= POR_PAGINA);
  }

  private buscar(pagina: number, porPagina: number): Promise<HistoricoInsumo[]> {
    return this.estoqueService.buscarHistoricoInsumos(pagina, this.filtros, this.ordem, porPagina);
  }
}

/** What is recorded meanwhile moves the rows on, so that the next page begins with some of the last one. */
function semRepetidas(linhas: HistoricoInsumo[]): HistoricoInsumo[] {
  return [...new Map(linhas.map((linha) => [linha.id ?? linha, linha])).values()];
}
