/*
 * Turns a found place or a postal code into an address. A place is resolved by
 * `LocalizacaoService` first; `porCep` steps in only when that yields a postal code without a
 * street, and the place's own address stays the fallback.
 */
import { Injectable } from '@angular/core';
import { novoEndereco, type Endereco } from '../core/business-document/endereco';
import { EnderecoService } from './endereco.service';
import { LocalizacaoService } from './localizacao.service';
import type { Lugar } from './maps/provedor-mapas';

/** Makes addresses of what `<busca-endereco>` finds. */
@Injectable({ providedIn: 'root' })
export class AcharEndereco {
  constructor(
    private readonly localizacaoService: LocalizacaoService,
    private readonly enderecoService: EnderecoService,
  ) {}

  async porLugar(lugar: Lugar): Promise<Endereco> {
    const endereco = await this.localizacaoService.preencherEnderecoPorPlace(lugar);
    return (endereco.cep && !endereco.logradouro && (await this.porCep(endereco.cep))) || endereco;
  }

  /** A postal code names the street; the door is asked for. Undefined for a code that nobody knows. */
  async porCep(cep: string): Promise<Endereco | undefined> {
    const postal = await this.enderecoService.buscar(cep);
    // Without a neighbourhood the answer is dropped, which lets `porLugar` keep the address it
    // already has.
    if (!postal?.bairro || !postal.cep) return undefined;
    const { logradouro = '', bairro, localidade = null, uf = null } = postal;
    const rua = { ...novoEndereco(), cep: postal.cep.replace('-', ''), logradouro, bairro, cidade: localidade, uf };
    // The lookup gets a copy and only the coordinates are taken from its answer, so street and
    // city stay as the postal code gave them. If nothing is found, both coordinates are undefined.
    const achado = await this.localizacaoService.atualizarLatLongPorEndereco({ ...rua });
    return { ...rua, latitude: achado?.latitude, longitude: achado?.longitude };
  }
}
