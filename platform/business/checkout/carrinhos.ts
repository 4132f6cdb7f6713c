import type { Carrinho } from '../../../app/checkout/carrinho';
import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';

const DIA_MS = 24 * 60 * 60 * 1000;
/** So long a customer who left finds his cart again. */
const GUARDADO_MS = 60 * DIA_MS;
const DE_CADA_VEZ = 100;

/** Every visitor has a cart, so those that nobody comes back to are cleared away. */
export function carrinhos({ clock, documents, duties, memory, timetable }: Business): void {
  // By our clock: the device could make it stay for ever. The cart of an order that is being changed has no date.
  duties.complete<Carrinho>('carrinhos', (change) => {
    const { before, after, byClient, time } = change;
    if (byClient && after.dataCadastro) change.set({ dataCadastro: before?.dataCadastro ?? time });
  });

  const semData = (local: string, momento: Date) => `carrinho-sem-data/${local}/${momento.toISOString()}`;
  duties.follow<Carrinho>('carrinhos', ({ before, after, id, local, time }) => {
    if (after && !before && !after.dataCadastro) memory.set(`${semData(local, time)}/${id}`, true);
  });

  timetable.every(60, () => {
    const until = new Date(clock.now().getTime() - GUARDADO_MS);
    attemptEach(documents.find('locais'), ({ id: local }) => {
      const colecao = `locais/${local}/carrinhos`;
      const comData = documents.find(colecao, { orderBy: 'dataCadastro', until, limit: DE_CADA_VEZ, only: ['id'] });
      const chaves = memory.keys(semData(local, new Date(0)), semData(local, until), DE_CADA_VEZ);
      const esquecidos = [...comData.map(({ id }) => id), ...chaves.map((chave) => chave.split('/').at(-1)!)];
      documents.together(() => {
        esquecidos.forEach((id) => documents.remove(`${colecao}/${id}`));
        chaves.forEach((chave) => memory.remove(chave));
      });
    });
  });
}
