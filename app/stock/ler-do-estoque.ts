import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { from } from 'rxjs';
import { Leitura } from '../core/data/leitura';
import type { ConfiguracaoEstoque } from './configuracao-estoque';
import { EstoqueService } from './estoque.service';
import type { CategoriaInsumo, Insumo } from './insumo';

// The stock is not live: a screen reads anew what may have changed. Each of these is made together with its screen.

export function lerCategorias(): Leitura<CategoriaInsumo[]> {
  const estoqueService = inject(EstoqueService);
  return new Leitura(() => estoqueService.buscarCategoriasInsumo(), 'Não foi possível ler as categorias.');
}

export function lerInsumos(): Leitura<Insumo[]> {
  const estoqueService = inject(EstoqueService);
  return new Leitura(() => estoqueService.buscarInsumos(), 'Não foi possível ler os insumos.');
}

/** Null for one that was deleted. */
export function lerInsumo(id: () => string | undefined): Leitura<Insumo | null> {
  const estoqueService = inject(EstoqueService);
  const buscar = async () => {
    const procurado = id();
    return (procurado && (await estoqueService.buscarInsumo(procurado))) || null;
  };
  return new Leitura(buscar, 'Não foi possível ler o insumo.');
}

/** Undefined until it has been read, and on a screen that has to do without it. */
export function lerConfiguracao(): Signal<ConfiguracaoEstoque | undefined> {
  const estoqueService = inject(EstoqueService);
  return toSignal(from(estoqueService.ouNada(estoqueService.buscarConfiguracao())));
}
