/*
 * Keeps promotions in step with the calendar and `temPromocao` of categories in step with their
 * products. A timer goes through each local once per local day, while client writes are corrected
 * as they come in. Both rely on `encerrarPromocoes`, which yields just the fields to change.
 */
import type { Produto } from '../../../app/catalog/produto';
import type { Local } from '../../../app/core/business-document/local';
import { diaEm } from '../../../app/core/time/fuso';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { encerrarPromocoes } from './encerrar-promocao';

const COM_PROMOCOES = ['produtos', 'opcoes_produto', 'itens_opcao'];

/** Ends promotions after their last day, and lets each category say whether it holds one. */
export function promocoes({ clock, documents, duties, memory, timetable }: Business): void {
  const hojeEm = (local: Local | undefined) => diaEm(clock.now(), local?.timezone);

  timetable.every(60, () => {
    attemptEach(documents.find<Local>('locais'), (local) => {
      const chave = `promocoes-encerradas/${local.id}`;
      const hoje = hojeEm(local);
      // The day is that of the local's own timezone, so two locals can get past this line at
      // different hours.
      if (memory.get(chave) === hoje) return;
      documents.together(() => {
        for (const colecao of COM_PROMOCOES) encerrarVencidas(`locais/${local.id}/${colecao}`, hoje);
        memory.set(chave, hoje);
      });
    });
  });

  // A form that was opened before midnight would bring the promotion back.
  for (const colecao of COM_PROMOCOES) {
    duties.complete<Data>(colecao, (change) => {
      if (!change.byClient) return;
      change.set(encerrarPromocoes(change.after, hojeEm(documents.get<Local>(`locais/${change.local}`))));
    });
  }

  duties.follow<Produto>('produtos', ({ before, after, local }) => {
    // Moving a promoted product from one category to another gives two ids, and both are counted
    // again. Switching it off gives an id and undefined; a new price gives the same id twice and
    // stops below.
    const [antes, depois] = [categoriaEmPromocao(before), categoriaEmPromocao(after)];
    if (antes === depois) return;
    for (const id of [antes, depois]) if (id) atualizarCategoria(local, id);
  });

  // Worked out on the way in, so a value that a form sends along does not stick.
  duties.complete('categorias', (change) => change.set({ temPromocao: temPromocao(change.local, change.id) }));

  function encerrarVencidas(colecao: string, hoje: string): void {
    for (const { id, ...registro } of documents.find(colecao)) {
      // An empty result means no write, so untouched records set nothing else in motion.
      const mudancas = encerrarPromocoes(registro, hoje);
      if (Object.keys(mudancas).length) documents.update(`${colecao}/${id}`, mudancas);
    }
  }

  function atualizarCategoria(local: string, id: string): void {
    const caminho = `locais/${local}/categorias/${id}`;
    // A product may still name a category that has been removed.
    if (documents.get(caminho)) documents.update(caminho, { temPromocao: temPromocao(local, id) });
  }

  function temPromocao(local: string, categoria: string): boolean {
    const where = { 'categoria.id': categoria, isPromocao: true, on: true };
    return documents.find(`locais/${local}/produtos`, { where, limit: 1 }).length > 0;
  }
}

function categoriaEmPromocao(produto: Produto | undefined): string | undefined {
  return produto?.on && produto.isPromocao ? produto.categoria?.id : undefined;
}
