/*
 * Answers the map questions over HTTP from the server at urlMapas and leaves the drawing to a
 * separate module. The replies are passed on unconverted, so the server has to send the very
 * shapes that ProvedorMapas promises.
 */
import { urlMapas } from '../../core/ambiente';
import { Http } from '../../core/data/http';
import type { Lugar, MapaDesenhado, Posicao, Previsao, ProvedorMapas } from './provedor-mapas';

/** Maps without a key: an open map component, and the business's own server for places and routes. */
export class MapasLivres implements ProvedorMapas {
  private readonly http = new Http();

  preverLugares(texto: string, perto?: Posicao): Promise<Previsao[]> {
    return this.perguntar('lugares', { texto, perto: emTexto(perto) });
  }

  detalharLugar(id: string): Promise<Lugar | null> {
    return this.perguntar('lugar', { id });
  }

  medirRotas(origem: Posicao, destino: Posicao): Promise<number[]> {
    return this.perguntar('rotas', { origem: emTexto(origem), destino: emTexto(destino) });
  }

  async desenhar(elemento: HTMLElement, centro: Posicao, aoMover: (posicao: Posicao) => void): Promise<MapaDesenhado> {
    // Imported on demand, so Leaflet is loaded only once a map is drawn.
    const { desenharMapaLivre } = await import('./mapa-livre');
    return desenharMapaLivre(elemento, centro, aoMover);
  }

  private perguntar<T>(caminho: string, parametros: Record<string, string>): Promise<T> {
    return this.http.get(`${urlMapas}/${caminho}?${new URLSearchParams(parametros).toString()}`);
  }
}

/**
 * Latitude comes first: lat -23.5 and lng -46.6 give "-23.5,-46.6".
 */
function emTexto(posicao: Posicao | undefined): string {
  return posicao ? `${posicao.lat},${posicao.lng}` : '';
}
