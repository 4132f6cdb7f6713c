import type { Endereco } from '../../../app/core/business-document/endereco';
import type { Business } from '../business';

/** Customers' addresses remember how far the business is. When it moves, all of that is forgotten. */
export function distancias({ documents, duties, sweeps }: Business): void {
  const esquecer = sweeps.define<{ enderecos?: Endereco[] }>({
    name: 'esquecer-distancias',
    collection: 'usuarios',
    perform({ id, enderecos }, local) {
      if (!enderecos?.some(({ distancia }) => distancia)) return;
      const semDistancia = enderecos.map((endereco) => ({ ...endereco, distancia: null }));
      documents.update(`locais/${local}/usuarios/${id}`, { enderecos: semDistancia });
    },
  });

  duties.follow<{ endereco?: Endereco }>('locais', ({ before, after, local }) => {
    const [de, para] = [before?.endereco, after?.endereco];
    if (!before || !after || (de?.latitude === para?.latitude && de?.longitude === para?.longitude)) return;
    esquecer(local);
  });
}
