/** What the app asks of a map service. Nothing outside this folder knows which one answers. */
export interface ProvedorMapas {
  /** Places that a text may mean, in Brazil, those around a point first. */
  preverLugares(texto: string, perto?: Posicao): Promise<Previsao[]>;
  /** Null when the place is unknown. */
  detalharLugar(placeId: string): Promise<Lugar | null>;
  /** Lengths in metres of the ways to drive, the recommended one first; empty when there is none. */
  medirRotas(origem: Posicao, destino: Posicao): Promise<number[]>;
  /** Draws a map with a marker that people can move. */
  desenhar(elemento: HTMLElement, centro: Posicao, aoMover: (posicao: Posicao) => void): Promise<MapaDesenhado>;
}

export interface Posicao {
  lat: number;
  lng: number;
}

export interface Previsao {
  description: string;
  place_id: string;
}

/** A place, or one answer of the geocoder. */
export interface Lugar {
  formatted_address: string;
  address_components: ComponenteDeEndereco[];
  geometry?: { location: Posicao };
}

export interface ComponenteDeEndereco {
  long_name: string;
  short_name: string;
  types: string[];
}

/** `results` is missing when the service refuses. */
export interface RespostaDoGeocodificador {
  results?: Lugar[];
}

export interface MapaDesenhado {
  /** Brings the marker and the middle of the map to a point. */
  centralizar(posicao: Posicao): void;
  fechar(): void;
}
