import { Injectable } from '@angular/core';
import type { Usuario } from '../accounts/usuario';
import { ambiente, urlGeocodificacao } from '../core/ambiente';
import { novoEndereco, type Endereco } from '../core/business-document/endereco';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { comPrazo } from '../core/data/prazo';
import { numero } from '../core/dinheiro';
import { normalizar, semelhanca } from '../core/lists/texto-de-busca';
import { distanciaDasRotas } from './distancia-das-rotas';
import { enderecoDoLugar } from './endereco-do-lugar';
import { enderecoParaOMapa } from './endereco-para-o-mapa';
import { EnderecoService } from './endereco.service';
import { EnderecosDoClienteService } from './enderecos-do-cliente.service';
import { MapasService } from './maps/mapas.service';
import type { Lugar, Posicao, Previsao, RespostaDoGeocodificador } from './maps/provedor-mapas';
import { melhorResultado } from './melhor-resultado';
import { taxaDaDistancia } from './taxa-da-distancia';

const CEP_COMPLETO = 8;

/** Turns addresses into positions and back, finds places, and measures and prices the way from the business. */
@Injectable({ providedIn: 'root' })
export class LocalizacaoService {
  /** The last measured route in km; undefined when it could not be measured. */
  distancia?: number;

  constructor(
    private readonly http: Http,
    private readonly localService: LocalService,
    private readonly enderecosDoCliente: EnderecosDoClienteService,
    private readonly enderecoService: EnderecoService,
    private readonly mapas: MapasService,
  ) {}

  /** The geocoder's answer for an address; nothing, without asking, when it has no street. */
  async buscarLatLongPorEndereco(endereco: Endereco | null | undefined): Promise<RespostaDoGeocodificador | undefined> {
    return endereco?.logradouro ? this.geocodificar({ address: enderecoParaOMapa(endereco) }) : undefined;
  }

  buscarLatLongPorCidadeCep({ cidade, cep }: Endereco): Promise<RespostaDoGeocodificador> {
    return this.geocodificar({ address: `${cidade ?? ''},${cep ?? ''}` });
  }

  buscarEnderecoPorLatLong(latitude: number, longitude: number): Promise<RespostaDoGeocodificador> {
    return this.geocodificar({ latlng: `${latitude},${longitude}` });
  }

  /**
   * Completes the address, in place, from the geocoder's best answer; a house number that it has stays.
   * Null, and nothing changed, when that answer lies in another city.
   */
  async atualizarLatLongPorEndereco(endereco: Endereco): Promise<Endereco | null> {
    let lugar = melhorResultado((await this.buscarLatLongPorEndereco(endereco))?.results ?? [], endereco);
    if (!lugar) return endereco;
    const achado = enderecoDoLugar(lugar);
    if (endereco.cidade && achado.cidade !== endereco.cidade) return null;
    if (this.ehOutraRua(achado, endereco) && achado.cep?.length !== CEP_COMPLETO) {
      lugar = (await this.buscarLatLongPorCidadeCep(endereco)).results?.[0];
      if (!lugar) return endereco;
    }
    return completar(endereco, enderecoDoLugar(lugar));
  }

  /** A new address from a place; a partial postal code is looked up by the street, or left out. */
  async preencherEnderecoPorPlace(lugar: Lugar): Promise<Endereco> {
    const endereco: Endereco = { ...novoEndereco(), ...enderecoDoLugar(lugar) };
    if (endereco.cep && endereco.cep.length < CEP_COMPLETO) endereco.cep = await this.completarCep(endereco);
    return endereco;
  }

  /** Places that the text may mean, those near the given position or else near the business first. */
  async buscarPrevisoesLugares(texto: string, posicao?: Posicao): Promise<Previsao[]> {
    try {
      const mapas = await this.mapas.abrir();
      const perto = posicao?.lat && posicao.lng ? posicao : this.posicaoDaEmpresa();
      return await comPrazo(mapas.preverLugares(texto, perto));
    } catch (erro) {
      console.error(erro);
      return [];
    }
  }

  async buscarDetalhesDoLocal(placeId: string): Promise<Lugar | null> {
    try {
      return await comPrazo((await this.mapas.abrir()).detalharLugar(placeId));
    } catch (erro) {
      console.error(erro);
      return null;
    }
  }

  /** Measures the way to drive in km. Undefined when a position is missing, there is no way, or nobody answers. */
  async calcularDistancia(
    latitudeOrigem: number | null | undefined,
    longitudeOrigem: number | null | undefined,
    latitudeDestino: number | null | undefined,
    longitudeDestino: number | null | undefined,
  ): Promise<number | undefined> {
    this.distancia = undefined;
    if (!latitudeOrigem || !longitudeOrigem || !latitudeDestino || !longitudeDestino) return undefined;
    const distancia = await this.medir(
      { lat: latitudeOrigem, lng: longitudeOrigem },
      { lat: latitudeDestino, lng: longitudeDestino },
    );
    return (this.distancia = distancia);
  }

  /**
   * Whether the way to an address has to be measured (again). The device remembers where the business was when it last
   * measured; from any other place, all distances that the customer's addresses carry are worthless.
   */
  async isNecessarioCalcularDistancia(endereco: Endereco, cliente: Usuario | null | undefined): Promise<boolean> {
    if (!this.empresaFicouNoLugar()) {
      endereco.distancia = null;
      if (cliente) await this.limparDistanciaEnderecosCliente(cliente);
      return true;
    }
    return !endereco.distancia;
  }

  async limparDistanciaEnderecosCliente(cliente: Usuario): Promise<void> {
    const semDistancia = (enderecos: Endereco[]) => enderecos.map((atual) => ({ ...atual, distancia: null }));
    if (!cliente.enderecos?.some(({ distancia }) => distancia)) return;
    for (const endereco of cliente.enderecos) endereco.distancia = null;
    await this.enderecosDoCliente.alterar(cliente, semDistancia);
  }

  /** Whether the distances known on this device were measured from where the business is now. */
  empresaFicouNoLugar(): boolean {
    const { latitude, longitude } = this.localService.local?.endereco ?? {};
    const lembrada = (chave: string) => Number(localStorage.getItem(chave));
    return Boolean(latitude && longitude) && lembrada('latitude') === latitude && lembrada('longitude') === longitude;
  }

  /** The fee for so many km by the business's prices. */
  calcularTaxa(km: number | string): number {
    return taxaDaDistancia(numero(km), this.localService.local?.taxaPorKm);
  }

  /** The same by its bands, also where it charges by the km; 0 without any. */
  getValorPorFaixaDeKm(km: number): number {
    const { taxaPorKm } = this.localService.local ?? {};
    return taxaPorKm?.faixas?.length ? taxaDaDistancia(km, { ...taxaPorKm, calculoPorFaixaKm: true }) : 0;
  }

  private async medir(origem: Posicao, destino: Posicao): Promise<number | undefined> {
    try {
      const metros = await comPrazo((await this.mapas.abrir()).medirRotas(origem, destino));
      return distanciaDasRotas(metros, this.localService.local?.taxaPorKm?.configRota);
    } catch (erro) {
      console.error(erro);
      return undefined;
    }
  }

  private posicaoDaEmpresa(): Posicao | undefined {
    const { latitude, longitude } = this.localService.local?.endereco ?? {};
    return latitude && longitude ? { lat: latitude, lng: longitude } : undefined;
  }

  private geocodificar(pergunta: Record<string, string>): Promise<RespostaDoGeocodificador> {
    const parametros = new URLSearchParams({ ...pergunta, key: ambiente.location.google });
    return this.http.get(`${urlGeocodificacao}/json?${parametros.toString()}`);
  }

  private ehOutraRua(achado: Partial<Endereco>, { logradouro }: Endereco): boolean {
    return (
      Boolean(achado.logradouro && logradouro) &&
      semelhanca(normalizar(achado.logradouro!), normalizar(logradouro!)) < 0.7
    );
  }

  private async completarCep({ cep, uf, cidade, logradouro, bairro }: Endereco): Promise<string> {
    if (!uf || !cidade || !logradouro || !bairro) return '';
    // Without an answer only the code is missing, and not the address.
    const codigos = await this.enderecoService.buscarCEP(uf, cidade, logradouro).catch(() => []);
    if (!codigos.length) return '';
    const doEndereco = codigos.findLast(
      (codigo) =>
        codigo.logradouro === logradouro &&
        codigo.bairro === bairro &&
        codigo.localidade === cidade &&
        codigo.uf === uf,
    );
    return doEndereco?.cep?.replace('-', '') ?? cep!;
  }
}

/** Takes over what was found. A house number that somebody typed is never replaced: it may be "45B". */
function completar(endereco: Endereco, achado: Partial<Endereco>): Endereco {
  const { numero: achadoNumero, cep, ...outros } = achado;
  Object.assign(endereco, outros);
  endereco.numero ||= achadoNumero ?? null;
  if (cep) endereco.cep = cep.length === CEP_COMPLETO ? cep : null;
  if (endereco.logradouro === endereco.cidade) endereco.logradouro = null;
  if (endereco.bairro === endereco.cidade) endereco.bairro = null;
  return endereco;
}
