import type { Endereco } from '../../../app/core/business-document/endereco';
import type { Local } from '../../../app/core/business-document/local';
import { chaveDosMapas } from '../../../app/core/chave-dos-mapas';
import { ehQuantia } from '../../../app/core/quantia';
import { enderecoParaOMapa } from '../../../app/delivery/endereco-para-o-mapa';
import { linhaReta } from '../../../app/delivery/linha-reta';
import { melhorResultado } from '../../../app/delivery/melhor-resultado';
import type { Ponto } from '../../outside/maps/ponto';
import { geocodificar, medirRotas } from '../../outside/maps/procurar';

/** Where a route begins and ends on a street may lie this far from the address. */
const FOLGA_KM = 0.3;

/**
 * How far a business has to drive to the address, in km: as the customer's device has measured it, unless the way cannot
 * be that short. Then nobody knows.
 */
export function distanciaAte(endereco: Endereco): (local: Local) => number | undefined {
  const { distancia: km } = endereco;
  if (!ehQuantia(km) || km <= 0) return () => undefined;
  const lugar = posicaoNoMapa(endereco);
  if (!lugar && !chaveDosMapas) return () => undefined;
  return ({ endereco: empresa }) => {
    const reta = linhaReta(empresa, endereco);
    if (reta === undefined) return undefined;
    const caminho = lugar ? menorCaminho({ lat: empresa!.latitude!, lng: empresa!.longitude! }, lugar) : 0;
    return km >= Math.max(reta, caminho) - FOLGA_KM ? km : undefined;
  };
}

/**
 * Where our map finds the address, as it does for the customer's device, whatever that one says. Undefined where people
 * use another map.
 */
function posicaoNoMapa(endereco: Endereco): Ponto | undefined {
  if (chaveDosMapas) return undefined;
  return melhorResultado(geocodificar(enderecoParaOMapa(endereco)), endereco)?.geometry?.location;
}

function menorCaminho(de: Ponto, ate: Ponto): number {
  const rotas = medirRotas(de, ate);
  return rotas.length ? Math.min(...rotas) / 1000 : Infinity;
}
