import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';

const DIA_MS = 24 * 60 * 60 * 1000;
/** So long a customer who left finds his cart again. */
const GUARDADO_MS = 60 * DIA_MS;
const DE_CADA_VEZ = 100;

/** Every visitor has a cart, so those that nobody comes back to are cleared away. */
export function carrinhos({ clock, documents, duties, timetable }: Business): void {
  // By our clock: the device could make it stay for ever.
  duties.complete('carrinhos', (change) => {
    if (change.byClient) change.set({ dataCadastro: change.time });
  });

  timetable.every(60, () => {
    const until = new Date(clock.now().getTime() - GUARDADO_MS);
    attemptEach(documents.find('locais'), ({ id: local }) => {
      const colecao = `locais/${local}/carrinhos`;
      const esquecidos = documents.find(colecao, { orderBy: 'dataCadastro', until, limit: DE_CADA_VEZ, only: ['id'] });
      documents.together(() => esquecidos.forEach(({ id }) => documents.remove(`${colecao}/${id}`)));
    });
  });
}
