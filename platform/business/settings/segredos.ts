import { GUARDADO } from '../../../app/core/guardado';
import type { Business } from '../business';
import type { Data } from '../frame/plain-values';

const SEGREDOS = {
  locais: [
    'cscTeste',
    'idTokenNfceTeste',
    'cscProducao',
    'idTokenNfceProducao',
    'tokenHomologacao',
    'tokenProducao',
  ].map((campo) => `defNotaFiscal.${campo}`),
  adquirentes: ['clientSecret'],
};

/**
 * Customers have to read these documents, and a document can only be read whole. So a secret is taken out of it as it
 * arrives; the mark in its place, sent back by a form, means "unchanged".
 */
export function segredos({ duties, memory }: Business): void {
  for (const [colecao, campos] of Object.entries(SEGREDOS)) {
    duties.complete(colecao, (change) => {
      for (const campo of campos) {
        const chave = chaveDoSegredo(change.path, campo);
        const valor = campo.split('.').reduce<unknown>((data, nome) => (data as Data | null)?.[nome], change.after);
        if (valor === GUARDADO) continue;
        if (!valor) memory.remove(chave);
        else {
          memory.set(chave, valor);
          change.set({ [campo]: GUARDADO });
        }
      }
    });
    duties.follow(colecao, ({ after, path }) => {
      if (!after) for (const campo of campos) memory.remove(chaveDoSegredo(path, campo));
    });
  }
}

/** Where the back end finds a secret again. */
export function chaveDoSegredo(documento: string, campo: string): string {
  return `segredo/${documento}/${campo}`;
}
