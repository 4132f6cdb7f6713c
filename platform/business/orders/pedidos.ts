import type { Business } from '../business';
import { avisos } from './avisos';
import { carimbos } from './carimbos';
import { estornos } from './estornos';
import { pagamentoParcial } from './pagamento-parcial';
import { passosDaEquipe } from './passos-da-equipe';
import { repeticao } from './repeticao';

/** Everything that the back end does for orders by itself, and when it is asked. */
export function pedidos(business: Business): void {
  carimbos(business);
  pagamentoParcial(business);
  estornos(business);
  passosDaEquipe(business);
  avisos(business);
  repeticao(business);
}
