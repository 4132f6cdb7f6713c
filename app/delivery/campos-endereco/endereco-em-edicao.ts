import { computed, Injectable, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { novoEndereco, type Endereco } from '../../core/business-document/endereco';
import { CEP } from '../../core/forms/padroes';
import { valoresDe } from '../../core/forms/valores-do-form';
import { mesmoEndereco } from '../mesmo-endereco';

export interface PosicaoDoEndereco {
  latitude: number;
  longitude: number;
}

/** The address on the screen: what is in its fields, and where it lies. */
@Injectable()
export class EnderecoEmEdicao {
  readonly form = new FormGroup({
    cep: texto(Validators.pattern(CEP)),
    logradouro: texto(Validators.required),
    numero: texto(Validators.required),
    complemento: texto(),
    bairro: texto(Validators.required),
    cidade: texto(),
    uf: texto(),
    referencia: texto(),
    padrao: new FormControl(true, { nonNullable: true }),
  });
  readonly valores = valoresDe(this.form);

  /** Missing until the address was found on the map. */
  readonly posicao = signal<PosicaoDoEndereco | undefined>(undefined);
  /** It comes from a point on the map, so the person has to confirm it. */
  readonly auto = signal(false);
  /** The customer typed a neighbourhood that the fee table does not have. */
  readonly novoBairro = signal(false);

  /** The fields after the address. */
  readonly mostrarCampos = signal(false);
  readonly mostrarCep = signal(false);
  readonly pedeCidade = signal(false);
  readonly pedeUf = signal(false);
  readonly temCep = computed(() => CEP.test(this.valores().cep ?? ''));

  /** The city in which a search has found the street. */
  cidadeAchada?: string | null;

  /** The address as it was when it was last found on the map. */
  private localizado?: Endereco;

  /** Puts another address on the screen. What it does not have becomes empty; the choice of the default stays. */
  trocar(endereco: Partial<Endereco>): void {
    const { padrao, latitude, longitude, distancia, ...campos } = { ...novoEndereco(), ...endereco };
    // Places sometimes know only the beginning of a postal code. The person then types it.
    const cepParcial = Boolean(campos.cep && !CEP.test(campos.cep));
    const cep = cepParcial ? null : comHifen(campos.cep);
    this.form.reset({ ...campos, cep, padrao: padrao ?? this.form.controls.padrao.value });
    this.mostrarCep.set(cepParcial);
    this.localizarEm(latitude && longitude ? { latitude, longitude } : undefined);
    this.novoBairro.set(false);
    this.auto.set(false);
  }

  /** The city, if more than the neighbourhood speaks for it: it was typed in, or found with the street. */
  get cidadeCerta(): string | null {
    const { dirty, value } = this.form.controls.cidade;
    return dirty || value === this.cidadeAchada ? value : null;
  }

  /** Fills members of the same address. What the person has typed and is not named stays. */
  completar(achados: Partial<Endereco>): void {
    const { latitude, longitude, cep, ...campos } = achados;
    this.form.patchValue({ ...campos, ...(cep && { cep: comHifen(cep) }) } as object);
    if (latitude && longitude) this.localizarEm({ latitude, longitude });
  }

  esvaziar(): void {
    this.trocar(novoEndereco());
  }

  /** Shows the field of the city or the state, which is hidden as long as it is known without asking. */
  pedir(campo: 'cidade' | 'uf'): void {
    this.form.controls[campo].addValidators(Validators.required);
    this.form.controls[campo].updateValueAndValidity();
    (campo === 'cidade' ? this.pedeCidade : this.pedeUf).set(true);
  }

  /** Takes note of where the address, as it is now, lies. */
  localizarEm(posicao: PosicaoDoEndereco | undefined): void {
    this.posicao.set(posicao);
    this.localizado = this.ler();
  }

  /** Whether the position is still that of the address in the fields. */
  get localizacaoVale(): boolean {
    return Boolean(this.posicao()) && mesmoEndereco(this.ler(), this.localizado);
  }

  /** The street was typed over, and the postal code is still that of the one before. */
  get cepDeOutraRua(): boolean {
    const { cep, logradouro } = this.ler();
    const antes = this.localizado;
    return Boolean(cep && antes?.logradouro) && antes?.cep === cep && antes?.logradouro !== logradouro;
  }

  ler(): Endereco {
    const { cep, padrao, ...campos } = this.form.getRawValue();
    const vazios = Object.fromEntries(Object.entries(campos).map(([nome, valor]) => [nome, valor?.trim() || null]));
    return {
      ...novoEndereco(),
      ...vazios,
      cep: CEP.test(cep ?? '') ? cep!.replace('-', '') : null,
      padrao,
      distancia: null,
      ...this.posicao(),
    };
  }
}

function texto(...regras: (typeof Validators)['required'][]) {
  return new FormControl<string | null>(null, regras);
}

function comHifen(cep: string | null | undefined): string | null {
  return cep?.replace(/^(\d{5})(\d{3})$/, '$1-$2') ?? null;
}
