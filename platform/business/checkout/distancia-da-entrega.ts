import type { Endereco } from '../../../app/core/business-document/endereco';
import type { Local } from '../../../app/core/business-document/local';
import { chaveDosMapas } from '../../../app/core/chave-dos-mapas';
import { saoParecidos } from '../../../app/core/lists/texto-de-busca';
import { ehQuantia } from '../../../app/core/quantia';
import { distanciaDasRotas } from '../../../app/delivery/distancia-das-rotas';
import { enderecoDoLugar } from '../../../app/delivery/endereco-do-lugar';
import { enderecoParaOMapa } from '../../../app/delivery/endereco-para-o-mapa';
import { linhaReta } from '../../../app/delivery/linha-reta';
import { melhorResultado } from '../../../app/delivery/melhor-resultado';
import { nomeDeLugar } from '../../../app/delivery/nome-de-lugar';
import type { Ponto } from '../../outside/maps/ponto';
import { geocodificar, medirRotas } from '../../outside/maps/procurar';

/** Where a route begins and ends on a street may lie this far from the address. */
const FOLGA_KM = 0.3;
/** Letters. To compare a longer text with all streets would keep everybody else waiting. */
const MAIOR_ENDERECO = 400;

type Distancia = (local: Local) => number | undefined;

/** How far a business has to drive to the address, in km. Nobody knows where the customer's device has measured nothing. */
export function distanciaAte(endereco: Endereco): Distancia {
  return endereco.distancia ? medirAte(endereco) : () => undefined;
}

/**
 * As it was measured by the customer's device, unless the way cannot be that short. Then it is as long as our map says, and
 * where that does not know the street, nobody knows.
 */
export function medirAte(endereco: Endereco): Distancia {
  const km = ehQuantia(endereco.distancia) ? endereco.distancia : 0;
  const achado = acharNoMapa(endereco);
  if (!achado && !chaveDosMapas) return () => undefined;
  return ({ endereco: empresa, taxaPorKm }) => {
    const reta = linhaReta(empresa, endereco);
    if (reta === undefined) return undefined;
    const rotas = achado && medirRotas(ponto(empresa!), ponto(achado));
    // It may have been measured when the business charged for another route.
    const menor = rotas ? distanciaDasRotas(rotas, 'menorDistancia') : 0;
    if (menor === undefined) return undefined;
    if (km >= Math.max(reta, menor) - FOLGA_KM) return km;
    return rotas && achado.logradouro ? distanciaDasRotas(rotas, taxaPorKm?.configRota) : undefined;
  };
}

/** Where our map finds the address. Undefined for a place in another neighbourhood: the order goes where its ticket says. */
function acharNoMapa(endereco: Endereco): Partial<Endereco> | undefined {
  const achado = lugarNoMapa(endereco);
  // People write the same name a little differently.
  const mesmoBairro = saoParecidos(nomeDeLugar(achado?.bairro), nomeDeLugar(endereco.bairro), 0.6);
  return mesmoBairro ? achado : undefined;
}

/**
 * What our map finds for the address, as it does for the customer's device, whatever that one says. Undefined where people
 * use another map.
 */
export function lugarNoMapa(endereco: Endereco): Partial<Endereco> | undefined {
  if (chaveDosMapas) return undefined;
  const texto = enderecoParaOMapa(endereco).replace(/\s+/g, ' ').slice(0, MAIOR_ENDERECO);
  const lugar = melhorResultado(geocodificar(texto), endereco);
  return lugar && enderecoDoLugar(lugar);
}

function ponto({ latitude, longitude }: Partial<Endereco>): Ponto {
  return { lat: latitude!, lng: longitude! };
}
