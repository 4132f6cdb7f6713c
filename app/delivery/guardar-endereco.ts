import type { Endereco } from '../core/business-document/endereco';
import { mesmoEndereco } from './mesmo-endereco';

/**
 * A customer's addresses with a new or edited one. The list may have changed on another device since it was shown, so
 * the edited address is looked for; `anterior` is how it was. A default address is the only one.
 */
export function guardarEndereco(
  guardados: Endereco[],
  endereco: Endereco,
  anterior?: Endereco,
  index = -1,
): Endereco[] {
  const outros = guardados.map((guardado) => (endereco.padrao ? { ...guardado, padrao: false } : guardado));
  const procurar = (outro?: Endereco) => guardados.findIndex((guardado) => mesmoEndereco(guardado, outro));
  // Where the edited one is gone, this may be the second try of the same edit.
  const [posicao] = [mesmoEndereco(guardados[index], anterior) ? index : procurar(anterior), procurar(endereco)].filter(
    (achada) => achada >= 0,
  );
  return posicao === undefined ? [...outros, endereco] : outros.with(posicao, endereco);
}
