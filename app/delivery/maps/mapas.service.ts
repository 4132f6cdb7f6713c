import { Injectable } from '@angular/core';
import { ambiente } from '../../core/ambiente';
import { comPrazo } from '../../core/data/prazo';
import type { ProvedorMapas } from './provedor-mapas';

/** Chooses the map service: Google's when the app was built with a key and can reach it, else an open one. */
@Injectable({ providedIn: 'root' })
export class MapasService {
  private provedor?: Promise<ProvedorMapas>;

  abrir(): Promise<ProvedorMapas> {
    return (this.provedor ??= ambiente.location.google ? abrirGoogle(ambiente.location.google) : abrirLivre());
  }
}

async function abrirGoogle(chave: string): Promise<ProvedorMapas> {
  const { MapasGoogle } = await import('./mapas-google');
  const google = new MapasGoogle(chave);
  try {
    await comPrazo(google.carregar());
    return google;
  } catch (erro) {
    console.error(erro);
    return abrirLivre();
  }
}

async function abrirLivre(): Promise<ProvedorMapas> {
  const { MapasLivres } = await import('./mapas-livres');
  return new MapasLivres();
}
