import { Medida, type Produto } from '../catalog/produto';
import { UnidadeMedida } from './insumo';

/** In which a product is sold, in the words of the stock. */
export function unidadeDeVenda(produto: Pick<Produto, 'medida'> | undefined): UnidadeMedida {
  return produto?.medida === Medida.kilograma ? UnidadeMedida.KG : UnidadeMedida.UN;
}
