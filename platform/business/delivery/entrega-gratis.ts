import { numero } from '../../../app/core/dinheiro';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import type { Data } from '../frame/plain-values';

interface Precos {
  isTaxaGratis?: boolean;
  valorTaxaQualquer?: number | null;
  taxaPorKm?: Data & { valorPorKm?: Valor; faixas?: (Data & { inicio: unknown; valor: Valor })[] };
}
type Valor = string | number | null;

/** What the fees of a business were before delivery became free. */
interface Guardados {
  valorTaxaQualquer?: number;
  valorPorKm?: Valor;
  /** By the start of the band. */
  faixas: Record<string, Valor>;
}

/** Free delivery for every address: the fees are put aside, and come back when it ends. */
export function entregaGratis({ api, documents, duties, equipe, memory }: Business): void {
  const daEmpresa = (local: string) => `taxas/${local}`;
  const doBairro = (local: string, id: string) => `taxas/${local}/${id}`;

  const guardarPrecos = (local: string, { valorTaxaQualquer, taxaPorKm }: Precos): Data => {
    const guardados = memory.get<Guardados>(daEmpresa(local)) ?? { valorPorKm: taxaPorKm?.valorPorKm, faixas: {} };
    if (valorTaxaQualquer) guardados.valorTaxaQualquer = valorTaxaQualquer;
    if (numero(taxaPorKm?.valorPorKm)) guardados.valorPorKm = taxaPorKm!.valorPorKm;
    for (const { inicio, valor } of taxaPorKm?.faixas ?? []) {
      if (numero(valor)) guardados.faixas[String(inicio)] = valor;
    }
    memory.set(daEmpresa(local), guardados);
    const faixas = taxaPorKm?.faixas?.map((faixa) => ({ ...faixa, valor: '0,00' }));
    return {
      valorTaxaQualquer: null,
      ...(taxaPorKm && { taxaPorKm: { ...taxaPorKm, valorPorKm: '0,00', ...(faixas && { faixas }) } }),
    };
  };

  const devolverPrecos = (local: string, { valorTaxaQualquer, taxaPorKm }: Precos): Data => {
    const guardados = memory.get<Guardados>(daEmpresa(local));
    if (!guardados) return {};
    memory.remove(daEmpresa(local));
    const valorPorKm = numero(taxaPorKm?.valorPorKm) ? taxaPorKm!.valorPorKm : (guardados.valorPorKm ?? null);
    const faixas = taxaPorKm?.faixas?.map((faixa) => ({
      ...faixa,
      valor: numero(faixa.valor) ? faixa.valor : (guardados.faixas[String(faixa.inicio)] ?? faixa.valor),
    }));
    // Without any price, the distance would make every delivery free. The business is asked for one when it begins anew.
    const semPreco = valorPorKm === null && !faixas?.length && { isTaxaPorKm: false };
    return {
      valorTaxaQualquer: valorTaxaQualquer ?? guardados.valorTaxaQualquer ?? null,
      ...(taxaPorKm && { taxaPorKm: { ...taxaPorKm, valorPorKm, ...(faixas && { faixas }), ...semPreco } }),
    };
  };

  api.put('/locais/:id/entrega-gratis', async (c) => {
    const local = c.req.param('id');
    const { gratis } = await readBody(c, { gratis: 'flag' });
    equipe.exigir(c, local, 'Taxas');
    documents.together(() => {
      const precos = documents.get<Precos>(`locais/${local}`)!;
      // Both ways of pricing, so that delivery stays free when the business changes from one to the other.
      const novos = gratis ? guardarPrecos(local, precos) : devolverPrecos(local, precos);
      documents.update(`locais/${local}`, { ...novos, isTaxaGratis: gratis });
      for (const { id, valor } of documents.find<{ valor: Valor }>(`locais/${local}/taxas_entrega`)) {
        const guardado = memory.get<Valor>(doBairro(local, id));
        if (gratis && numero(valor)) memory.set(doBairro(local, id), valor);
        if (!gratis) memory.remove(doBairro(local, id));
        const novo = gratis ? 0 : numero(valor) ? valor : guardado;
        if (novo !== undefined) documents.update(`locais/${local}/taxas_entrega/${id}`, { valor: novo });
      }
    });
    return c.json({ msg: gratis ? 'Entrega grátis para todos.' : 'Taxas de entrega restauradas.' });
  });

  // A fee that is saved while delivery is free waits with the others.
  duties.complete<{ valor: Valor }>('taxas_entrega', (change) => {
    const { after, byClient, id, local } = change;
    if (!byClient || !numero(after.valor)) return;
    if (!documents.get<Precos>(`locais/${local}`)?.isTaxaGratis) return;
    memory.set(doBairro(local, id), after.valor);
    change.set({ valor: 0 });
  });
  duties.complete<Precos>('locais', (change) => {
    const { before, after, byClient, id } = change;
    if (byClient && before?.isTaxaGratis && after.isTaxaGratis) change.set(guardarPrecos(id, after));
  });
  duties.follow('taxas_entrega', ({ after, id, local }) => {
    if (!after) memory.remove(doBairro(local, id));
  });
}
