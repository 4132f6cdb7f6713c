/*
 * Takes products off sale and brings them back as opening periods and shifts begin and end. The
 * reasons that keep a product off are handed to `cardapio`, here 'hora' for the period and
 * 'categoria' for a category that is off. A timer notices when the current periods change, a
 * followed write covers a product whose own periods change, and the end of a shift brings back
 * what was off temporarily.
 */
import type { Categoria } from '../../../app/catalog/categoria';
import { recebePedidos } from '../../../app/hours/horario';
import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';
import type { Turno } from '../hours/turno';
import { motivoDe } from './categorias';
import { foraDeVenda, type Vendavel } from './fora-de-venda';
import { PeriodosDeVenda } from './periodos-de-venda';

interface Produto extends Vendavel {
  categoria?: { id?: string };
}

/**
 * Products that are sold in certain opening periods go on and off with these. What the staff has switched off until the
 * end of the shift comes back after it.
 */
export function vendaPorHorario(business: Business): void {
  const { clock, documents, duties, memory, timetable } = business;
  const cardapio = foraDeVenda(business);

  timetable.every(1, () => {
    attemptEach(documents.find('locais', { only: [] }), acompanharPeriodos);
  });

  duties.follow('produtos/horarios', ({ local, path }) => {
    // In `locais/x/produtos/y/horarios/z` the product is the fourth part, at index 3.
    const produto = path.split('/')[3]!;
    const atual = documents.get<Produto>(`locais/${local}/produtos/${produto}`);
    if (atual) atualizar(local, { ...atual, id: produto }, periodosDe(local));
  });

  duties.complete<Produto>('produtos', (change) => {
    const { before, after, byClient } = change;
    // This belongs to the same write as the switch. Client writes that leave `on` alone keep
    // `foraPor`.
    if (byClient && after.foraPor && before?.on !== after.on) change.set({ foraPor: null });
  });

  // A switch by hand holds until the next period begins or ends.
  duties.follow<Produto>('produtos', ({ before, after, byClient, local, id }) => {
    if (byClient && before?.on !== after?.on) cardapio.esquecer(local, id);
  });

  duties.follow<Turno>('horarios_caixa', ({ before, after, local }) => {
    // Just the step from taking orders to not taking them counts; other changes to a shift bring
    // nothing back.
    if (recebePedidos(before) && !recebePedidos(after)) religarTemporarios(local);
  });

  function acompanharPeriodos({ id: local }: { id: string }): void {
    const periodos = periodosDe(local);
    const chave = `periodos-em-curso/${local}`;
    const emCurso = [...periodos.emCurso].join();
    // Going from lunch to no period changes 'almoco' to '' and lets the products be looked at.
    // With nothing remembered, '' is assumed, so a local first seen while closed is left alone.
    if ((memory.get<string>(chave) ?? '') === emCurso) return;
    documents.together(() => {
      memory.set(chave, emCurso);
      for (const produto of documents.find<Produto>(`locais/${local}/produtos`)) atualizar(local, produto, periodos);
    });
  }

  function atualizar(local: string, produto: Produto & { id: string }, periodos: PeriodosDeVenda): void {
    if (periodos.vendem(produto.id)) cardapio.devolver(local, produto.id, 'hora');
    else cardapio.tirar(local, produto, 'hora');
  }

  function religarTemporarios(local: string): void {
    // Categories come first: those switched on again here stay out of the set, so they no longer
    // hold back their products.
    const desativadas = new Set<string | undefined>();
    for (const categoria of documents.find<Categoria>(`locais/${local}/categorias`)) {
      const { id, status } = categoria;
      if (status === 'Ativado') continue;
      if (motivoDe(business, local, categoria) !== 'temporario') desativadas.add(id);
      else documents.update(`locais/${local}/categorias/${id}`, { status: 'Ativado' });
    }
    const periodos = periodosDe(local);
    const where = { on: false, desativado: 'temporario' };
    for (const { id, categoria } of documents.find<Produto>(`locais/${local}/produtos`, { where })) {
      // The list names the reasons that still apply. At the end of lunch, a product sold only then
      // gets ['hora'] and waits, while one without periods in an active category gets an empty
      // list.
      cardapio.repor(local, id, [
        ...(periodos.vendem(id) ? [] : (['hora'] as const)),
        ...(desativadas.has(categoria?.id) ? (['categoria'] as const) : []),
      ]);
    }
  }

  // Reads the schedule anew for the present moment, so whoever goes through many products builds
  // it once and passes it on.
  function periodosDe(local: string): PeriodosDeVenda {
    return new PeriodosDeVenda(documents, local, clock.now());
  }
}
