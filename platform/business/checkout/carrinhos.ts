import type { Business } from '../business';
import { attemptEach } from '../frame/timetable';

/** So long a customer who left finds his cart again. */
const GUARDADO_MS = 60 * 24 * 60 * 60 * 1000;
const DE_CADA_VEZ = 100;

/** Every visitor has a cart, so those that nobody comes back to are cleared away. */
export function carrinhos({ clock, documents, timetable }: Business): void {
  timetable.every(60, () => {
    const desde = new Date(clock.now().getTime() - GUARDADO_MS);
    attemptEach(documents.find('locais', { only: [] }), ({ id: local }) => {
      const esquecidos = documents.unchangedSince(`locais/${local}/carrinhos`, desde, DE_CADA_VEZ);
      documents.together(() => esquecidos.forEach((caminho) => documents.remove(caminho)));
    });
  });
}
