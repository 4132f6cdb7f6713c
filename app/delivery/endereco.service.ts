import { Injectable } from '@angular/core';
import { urlCep } from '../core/ambiente';
import { Http } from '../core/data/http';

/** What the postal service knows about a code; only `erro` for one that it does not know. */
export interface EnderecoPostal {
  /** With a hyphen. */
  cep?: string;
  logradouro?: string;
  complemento?: string;
  bairro?: string;
  localidade?: string;
  uf?: string;
  erro?: unknown;
}

/** The postal codes (CEP). */
@Injectable({ providedIn: 'root' })
export class EnderecoService {
  constructor(private readonly http: Http) {}

  /** The address of a code; null, without asking, for a text that cannot be one. */
  async buscar(texto: string | null | undefined): Promise<EnderecoPostal | null> {
    const cep = (texto ?? '').replace('-', '').replace(/\s/g, '');
    if (/[a-z]/i.test(cep) || cep.length < 8) return null;
    return this.perguntar(cep);
  }

  /** The codes of a street. */
  buscarCEP(uf: string, cidade: string, rua: string): Promise<EnderecoPostal[]> {
    return this.perguntar(uf, cidade, rua);
  }

  private perguntar<T>(...partes: string[]): Promise<T> {
    const caminho = partes.map((parte) => encodeURIComponent(parte).replace(/[()]/g, '')).join('/');
    return this.http.get(`${urlCep}/ws/${caminho}/json/`);
  }
}
