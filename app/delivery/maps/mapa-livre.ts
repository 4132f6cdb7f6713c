import { divIcon, map, marker, tileLayer } from 'leaflet';
import { urlMapas } from '../../core/ambiente';
import type { MapaDesenhado, Posicao } from './provedor-mapas';

const ZOOM = 16.5;

/** Draws the open map. The marker's look stands in the styles of the map. */
export function desenharMapaLivre(
  elemento: HTMLElement,
  centro: Posicao,
  aoMover: (posicao: Posicao) => void,
): MapaDesenhado {
  const mapa = map(elemento, { zoomControl: false, attributionControl: false, zoomSnap: 0.5 }).setView(centro, ZOOM);
  tileLayer(`${urlMapas}/ladrilhos/{z}/{x}/{y}.svg`, { maxZoom: 19 }).addTo(mapa);
  const icone = divIcon({ className: 'marcador', iconSize: [30, 40], iconAnchor: [15, 40] });
  // By keyboard the address is changed in its fields.
  const marcador = marker(centro, { draggable: true, autoPan: true, icon: icone, keyboard: false }).addTo(mapa);
  marcador.on('dragend', () => aoMover(marcador.getLatLng()));
  return {
    centralizar: (posicao) => {
      marcador.setLatLng(posicao);
      mapa.setView(posicao);
    },
    fechar: () => void mapa.remove(),
  };
}
