import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Endereco } from '../../core/business-document/endereco';
import { LocalService } from '../../core/business-document/local.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { enderecoDoLugar } from '../endereco-do-lugar';
import { EnderecoService } from '../endereco.service';
import { LocalizacaoService } from '../localizacao.service';
import type { Lugar, Posicao } from '../maps/provedor-mapas';
import { mesmoEndereco } from '../mesmo-endereco';
import { nomeDeLugar } from '../nome-de-lugar';
import { EnderecoEmEdicao } from './endereco-em-edicao';

/**
 * The ways in which the address on the screen is found: by a place, a postal code, a point on the map or its own text.
 * An answer that comes late never replaces a newer one, and one that fails leaves the fields as they are.
 */
@Injectable()
export class PreencherEndereco {
  private readonly localService = inject(LocalService);
  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly enderecoService = inject(EnderecoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly endereco = inject(EnderecoEmEdicao);

  private readonly local = toSignal(this.localService.local$);
  /** Customers may be found on the map: always with prices by distance, else if the business wants it. */
  readonly usaMapa = computed(
    () => Boolean(this.local()?.taxaPorKm?.isTaxaPorKm) || this.local()?.config?.cadastroEndereco?.googleMaps !== false,
  );

  /** Another street is another door, also in the same neighbourhood. */
  outraRuaOutraPorta = false;

  private ultima = 0;
  private emAndamento?: Promise<void>;

  async porLugar(lugar: Lugar): Promise<void> {
    await this.buscar(
      () => this.localizacaoService.preencherEnderecoPorPlace(lugar),
      (achado) => this.trocar(achado, !achado.numero),
    );
    const { cep, logradouro } = this.endereco.ler();
    if (cep && !logradouro) await this.porCep(cep);
  }

  /** Nothing happens for a code that the postal service does not know. */
  async porCep(cep: string): Promise<void> {
    await this.buscar(
      () => this.enderecoService.buscar(cep),
      (postal) => {
        if (!postal?.bairro || !postal.cep) return;
        const { logradouro = '', bairro, localidade: cidade, uf } = postal;
        const antes = this.endereco.ler();
        const outraRua = antes.logradouro && antes.logradouro !== logradouro;
        const outraPorta = outraRua && (this.outraRuaOutraPorta || antes.bairro !== bairro);
        const achado = { cep: postal.cep.replace('-', ''), logradouro, bairro, cidade, uf };
        this.endereco.completar({ ...achado, ...(outraPorta && { numero: null }) });
        this.endereco.cidadeAchada = cidade;
        this.endereco.novoBairro.set(false);
        this.endereco.mostrarCampos.set(true);
        this.endereco.mostrarCep.set(true);
      },
    );
    // The postal service knows the street, and the map only where it is.
    await this.localizar();
  }

  /** Looks for the typed address on the map, and fills what is still empty. */
  async porTexto(): Promise<void> {
    const { logradouro, bairro } = this.endereco.ler();
    if (!this.usaMapa() || !logradouro || !bairro) return;
    await this.localizar();
    const { cidade, uf } = this.endereco.ler();
    if (!cidade) this.endereco.pedir('cidade');
    if (!uf) this.endereco.pedir('uf');
  }

  /** The address of a point on the map, which the person confirms when saving. */
  async porPosicao({ lat, lng }: Posicao): Promise<void> {
    // It holds, whether the map can name it or not.
    this.endereco.localizarEm({ latitude: lat, longitude: lng });
    await this.buscar(
      async () => {
        const { results = [] } = await this.localizacaoService.buscarEnderecoPorLatLong(lat, lng);
        // The first result is often a mere code for the point.
        const lugar = results[1] ?? results[0];
        return lugar && this.localizacaoService.preencherEnderecoPorPlace(lugar);
      },
      (achado) => {
        if (!achado) return;
        // The map names the nearest door that it knows.
        this.trocar(achado, !achado.numero || this.endereco.form.controls.numero.dirty);
        this.endereco.auto.set(true);
      },
    );
  }

  /** Finds out where the address in the fields lies. False when the map does not know it. */
  async localizar(): Promise<boolean> {
    const procurado = this.endereco.ler();
    // Where the street was typed over, its postal code is looked for, too.
    const conhecido = this.endereco.cepDeOutraRua ? { ...procurado, cep: null } : procurado;
    try {
      const achado = await this.procurar(conhecido);
      // Whoever goes on typing gets an answer of his own.
      if (achado?.latitude && mesmoEndereco(this.endereco.ler(), procurado)) this.completar(conhecido, achado);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
    return this.endereco.localizacaoVale;
  }

  /** Waits for an address that is being looked up. False when it has changed what the person was about to save. */
  async terminar(): Promise<boolean> {
    const antes = this.endereco.ler();
    await this.emAndamento;
    return mesmoEndereco(antes, this.endereco.ler());
  }

  private completar(procurado: Endereco, { numero, ...achado }: Partial<Endereco>): void {
    const { latitude, longitude } = achado;
    const vazios = Object.entries(achado).filter(([membro]) => !procurado[membro as keyof Endereco]);
    this.endereco.completar({ ...Object.fromEntries(vazios), latitude, longitude });
  }

  private async procurar(procurado: Endereco): Promise<Partial<Endereco> | undefined> {
    const achado = await this.localizacaoService.atualizarLatLongPorEndereco({
      ...procurado,
      latitude: null,
      longitude: null,
    });
    if (achado) return achado;
    // It looked as if it were in another city. People write theirs in many ways.
    const { results = [] } = (await this.localizacaoService.buscarLatLongPorEndereco(procurado)) ?? {};
    const naCidade = results
      .map(enderecoDoLugar)
      .find(({ cidade }) => nomeDeLugar(cidade) === nomeDeLugar(procurado.cidade));
    return naCidade && { latitude: naCidade.latitude, longitude: naCidade.longitude };
  }

  /** Shows the address of a place. On the same street, what the person knows of the door stays. */
  private trocar(achado: Endereco, mesmaPorta: boolean): void {
    const { logradouro, cidade, numero, complemento, referencia } = this.endereco.ler();
    const digitado = this.endereco.form.controls.numero.dirty;
    const mesmaRua = Boolean(logradouro) && logradouro === achado.logradouro && cidade === achado.cidade;
    // The map knows "1045B" as 1045.
    const fica = mesmaRua && (mesmaPorta || numero?.match(/\d+/)?.[0] === achado.numero);
    this.endereco.trocar({ ...achado, ...(fica && { numero, complemento, referencia }) });
    this.endereco.cidadeAchada = achado.cidade;
    if (fica && digitado) this.endereco.form.controls.numero.markAsDirty();
    this.endereco.mostrarCampos.set(true);
  }

  private buscar<T>(perguntar: () => Promise<T>, usar: (resposta: T) => void): Promise<void> {
    const vez = ++this.ultima;
    return (this.emAndamento = (async () => {
      try {
        const resposta = await perguntar();
        if (vez === this.ultima) usar(resposta);
      } catch (erro) {
        this.errorHandlerService.registrarErro(erro);
      }
    })());
  }
}
