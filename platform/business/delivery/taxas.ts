import { numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { nomeDeLugar } from '../../../app/delivery/nome-de-lugar';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import type { Data } from '../frame/plain-values';

interface Taxa extends Partial<Pick<TaxaEntrega, 'bairro' | 'cidade' | 'outraCidade'>> {
  id: string;
  valor: string | number | null;
}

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
export function taxas({ api, documents, duties, equipe, memory }: Business): void {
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
      for (const { id, valor } of documents.find<Taxa>(`locais/${local}/taxas_entrega`)) {
        const guardado = memory.get<Valor>(doBairro(local, id));
        if (gratis && numero(valor)) memory.set(doBairro(local, id), valor);
        if (!gratis) memory.remove(doBairro(local, id));
        const novo = gratis ? 0 : numero(valor) ? valor : guardado;
        if (novo !== undefined) documents.update(`locais/${local}/taxas_entrega/${id}`, { valor: novo });
      }
    });
    return c.json({ msg: gratis ? 'Entrega grátis para todos.' : 'Taxas de entrega restauradas.' });
  });

  // Whoever only takes orders adds what the table lacks, and changes no fee with that.
  duties.refuse<Taxa>('taxas_entrega', ({ before, after, id, local, uid }) => {
    if (before || !after || !uid || equipe.membro(local, uid)?.permissoes.menu.includes('Taxas')) return;
    const tabela = documents.find<Taxa>(`locais/${local}/taxas_entrega`);
    const temTaxa = tabela.some(
      (outra) => outra.id !== id && lugarDa(outra) === lugarDa(after) && outra.valor !== null,
    );
    if (temTaxa) throw new Recusa('Este bairro já tem uma taxa de entrega. Escolha o bairro na lista.');
  });

  // A fee that is saved while delivery is free waits with the others.
  duties.complete<Taxa>('taxas_entrega', (change) => {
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
  duties.follow<Taxa>('taxas_entrega', ({ before, after, byClient, id, local }) => {
    if (!after) return memory.remove(doBairro(local, id));
    if (!byClient && before) return;
    // However it is written, a neighbourhood has one fee: the last that was given.
    for (const outra of documents.find<Taxa>(`locais/${local}/taxas_entrega`)) {
      if (outra.id !== id && lugarDa(outra) === lugarDa(after)) {
        documents.remove(`locais/${local}/taxas_entrega/${outra.id}`);
      }
    }
  });
}

function lugarDa({ bairro, outraCidade, cidade }: Taxa): string {
  return `${nomeDeLugar(bairro)}, ${outraCidade ? nomeDeLugar(cidade) : ''}`;
}
