/// <reference types="google.maps" />
import { importLibrary, setOptions } from '@googlemaps/js-api-loader';
import type { Lugar, MapaDesenhado, Posicao, Previsao, ProvedorMapas } from './provedor-mapas';

/**
 * In metres, and only a bias: places farther away can still be suggested.
 */
const RAIO_M = 500;

/** Google's maps, loaded piece by piece when they are needed. */
export class MapasGoogle implements ProvedorMapas {
  constructor(key: string) {
    // The loader takes its options before the first library is imported, so this belongs in the
    // constructor, ahead of every method.
    setOptions({ key, language: 'pt-BR', region: 'BR' });
  }

  /** Fails when Google cannot be reached. */
  async carregar(): Promise<void> {
    // Loads the core library only to learn whether Google answers; on a failure here MapasService
    // turns to the open maps.
    await importLibrary('core');
  }

  async preverLugares(input: string, perto?: Posicao): Promise<Previsao[]> {
    const { AutocompleteSuggestion } = await importLibrary('places');
    const { suggestions } = await AutocompleteSuggestion.fetchAutocompleteSuggestions({
      input,
      includedRegionCodes: ['br'],
      locationBias: perto && { center: perto, radius: RAIO_M },
    });
    // A suggestion may come without a place prediction; the empty array drops it from the list.
    return suggestions.flatMap(({ placePrediction }) =>
      placePrediction ? [{ description: placePrediction.text.text, place_id: placePrediction.placeId }] : [],
    );
  }

  async detalharLugar(id: string): Promise<Lugar | null> {
    const { Place } = await importLibrary('places');
    // A Place made from an id holds no details until they are fetched, and only the fields named
    // here are filled in.
    const { place } = await new Place({ id }).fetchFields({
      fields: ['formattedAddress', 'addressComponents', 'location'],
    });
    // Rebuilt in the geocoder's shape, so that callers read a chosen place and a geocoded address
    // in the same way.
    return {
      formatted_address: place.formattedAddress ?? '',
      address_components: (place.addressComponents ?? []).map(({ longText, shortText, types }) => ({
        long_name: longText ?? '',
        short_name: shortText ?? '',
        types,
      })),
      geometry: place.location ? { location: place.location.toJSON() } : undefined,
    };
  }

  async medirRotas(origin: Posicao, destination: Posicao): Promise<number[]> {
    const { Route } = await importLibrary('routes');
    const { routes } = await Route.computeRoutes({
      origin,
      destination,
      travelMode: 'DRIVING',
      units: google.maps.UnitSystem.METRIC,
      computeAlternativeRoutes: true,
      fields: ['distanceMeters'],
    });
    // Without routes the list is empty, while a route without a length counts as 0 metres.
    return (routes ?? []).map(({ distanceMeters }) => distanceMeters ?? 0);
  }

  async desenhar(elemento: HTMLElement, center: Posicao, aoMover: (posicao: Posicao) => void): Promise<MapaDesenhado> {
    const [{ Map }, { Marker }] = await Promise.all([importLibrary('maps'), importLibrary('marker')]);
    const map = new Map(elemento, { center, zoom: 16.5, disableDefaultUI: true });
    const marcador = new Marker({ map, position: center, draggable: true });
    marcador.addListener('dragend', ({ latLng }: google.maps.MapMouseEvent) => {
      // The event's position can be null; toJSON turns Google's object into the plain lat and lng
      // of Posicao.
      if (latLng) aoMover(latLng.toJSON());
    });
    return {
      // Moving the marker from code fires no dragend, so aoMover hears only of moves made by a
      // person.
      centralizar: (posicao) => {
        marcador.setPosition(posicao);
        map.setCenter(posicao);
      },
      fechar: () => google.maps.event.clearInstanceListeners(marcador),
    };
  }
}
