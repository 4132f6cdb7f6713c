import type { Usuario } from '../../../app/accounts/usuario';
import type { Endereco } from '../../../app/core/business-document/endereco';
import type { Local } from '../../../app/core/business-document/local';
import type { Business } from '../business';
import { medirAte } from '../checkout/distancia-da-entrega';
import { estado } from '../checkout/leitores';
import { isSameValue } from '../frame/plain-values';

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

  // When he orders by telephone, the staff takes the fee from what somebody has written there.
  duties.complete<Usuario>('usuarios', (change) => {
    const { before, after, byClient, id, local, uid } = change;
    if (!byClient || !after.enderecos || isSameValue(before?.enderecos, after.enderecos)) return;
    const empresa = documents.get<Local>(`locais/${local}`);
    const enderecos = after.enderecos.map((endereco) => ({
      ...endereco,
      ...(endereco.uf && { uf: estado(String(endereco.uf)) }),
      // The staff has it measured once it is needed.
      ...((uid === id || endereco.distancia) &&
        empresa?.taxaPorKm?.isTaxaPorKm && { distancia: medirAte(endereco)(empresa) || null }),
    }));
    change.set({ enderecos });
  });
}
