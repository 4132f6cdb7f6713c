import type { Endereco } from '../../../app/core/business-document/endereco';
import type { Business } from '../business';

/** Customers' addresses remember how far the business is. When it moves, all of that is forgotten at once. */
export function distancias({ documents, duties }: Business): void {
  duties.follow<{ endereco?: Endereco }>('locais', ({ before, after, path }) => {
    const [de, para] = [before?.endereco, after?.endereco];
    if (!before || !after || (de?.latitude === para?.latitude && de?.longitude === para?.longitude)) return;
    for (const { id, enderecos } of documents.find<{ enderecos?: Endereco[] }>(`${path}/usuarios`)) {
      if (!enderecos?.some(({ distancia }) => distancia)) continue;
      const semDistancia = enderecos.map((endereco) => ({ ...endereco, distancia: null }));
      documents.update(`${path}/usuarios/${id}`, { enderecos: semDistancia });
    }
  });
}
