/*
 * Holds the prices by distance as a typed form, from stored values to edited ones and back. Stored
 * prices enter through preencher, which may run again whenever they change, and leave through ler.
 * What keeps an edit from being overwritten is the dirty mark, so methods that change the bands in
 * code set it themselves. The switch calculoPorFaixaKm drives the rest: its changes decide whether
 * bands exist and whether cobrarAcimaDe can be edited.
 */
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import type { FaixaKm, TaxaPorKm } from '../../../core/business-document/taxa-por-km';
import { numero } from '../../../core/dinheiro';
import { atualizarNaoEditados } from '../../../core/forms/edicao';
import { ordenarFaixas } from './faixas';

type Controles = ReturnType<typeof criarControles>;
type Texto = string | number | null;
export type FormFaixa = ReturnType<typeof criarFaixa>;

/**
 * Validators.min accepts an empty field, so required has to stand beside it.
 */
const naoNegativo = [Validators.required, Validators.min(0)];

/** The prices by distance while they are being edited. */
export class FormTaxaPorKm extends FormGroup<Controles> {
  constructor() {
    super(criarControles());
    this.controls.calculoPorFaixaKm.valueChanges.subscribe((comFaixas) => this.alternarFaixas(comFaixas));
  }

  get faixas(): FormArray<FormFaixa> {
    return this.controls.faixas;
  }

  /** Follows the stored prices; what the person has edited stays. */
  preencher(taxaPorKm: TaxaPorKm | undefined, gratisParaTodos: boolean): void {
    const { valorPorKm, cobrarAcimaDe, distanciaMax, isArredondar, configRota, calculoPorFaixaKm } = taxaPorKm ?? {};
    const faixas = taxaPorKm?.faixas ?? [];
    // Untouched bands are dropped and built anew below. If the bands or their switch were edited,
    // the rows stay.
    if (this.faixas.pristine && this.controls.calculoPorFaixaKm.pristine) this.faixas.clear();
    atualizarNaoEditados<Controles>(this, {
      valorPorKm: valorPorKm ?? '',
      cobrarAcimaDe: cobrarAcimaDe ?? 0,
      distanciaMax: distanciaMax ?? 0,
      isArredondar: isArredondar ?? true,
      configRota: configRota ?? null,
      calculoPorFaixaKm: calculoPorFaixaKm ?? false,
    });
    // Comes after the switch has been updated, because turning it off empties the bands. The
    // length check keeps edited rows from being joined by the stored ones.
    if (calculoPorFaixaKm && !this.faixas.length) faixas.forEach((faixa) => this.faixas.push(criarFaixa(faixa)));
    if (!gratisParaTodos) return;
    // While delivery is free these fields are hidden, and may not keep the form from being saved.
    const { valorPorKm: valor, cobrarAcimaDe: desde } = this.controls;
    if (vazio(valor.value)) valor.setValue(valorPorKm || '0,00');
    if (vazio(desde.value)) desde.setValue(cobrarAcimaDe ?? 0);
  }

  adicionarFaixa(): void {
    this.faixas.push(criarFaixa({ inicio: null, termino: null, valor: null }));
    // Pushing a control does not mark the array as dirty; without this the next preencher would
    // throw the new row away.
    this.faixas.markAsDirty();
  }

  /** Without bands there is no table. */
  removerFaixa(i: number): void {
    this.faixas.removeAt(i);
    this.faixas.markAsDirty();
    if (this.faixas.length) return;
    // The mark keeps the stored prices from turning the switch on again. Setting it to false then
    // also frees cobrarAcimaDe through alternarFaixas.
    this.controls.calculoPorFaixaKm.markAsDirty();
    this.controls.calculoPorFaixaKm.setValue(false);
  }

  ler(isTaxaPorKm: boolean): TaxaPorKm {
    // The raw value is needed because value leaves out disabled controls, and cobrarAcimaDe is
    // disabled while bands are in use.
    const { cobrarAcimaDe, distanciaMax, faixas, ...outros } = this.getRawValue();
    return {
      ...outros,
      isTaxaPorKm,
      cobrarAcimaDe: outros.calculoPorFaixaKm ? 0 : numero(cobrarAcimaDe),
      distanciaMax: numero(distanciaMax),
      faixas: ordenarFaixas(faixas),
    };
  }

  /**
   * A disabled control does not count for validity, so cobrarAcimaDe cannot block saving while
   * bands apply. Turning the bands off discards their rows.
   */
  private alternarFaixas(comFaixas: boolean): void {
    const { cobrarAcimaDe } = this.controls;
    if (comFaixas) {
      cobrarAcimaDe.disable();
      return;
    }
    cobrarAcimaDe.enable();
    this.faixas.clear();
  }
}

function criarControles() {
  return {
    valorPorKm: new FormControl<Texto>('', Validators.required),
    cobrarAcimaDe: new FormControl<Texto>(0, naoNegativo),
    distanciaMax: new FormControl<Texto>(0, [Validators.required, Validators.min(1)]),
    isArredondar: new FormControl(true, { nonNullable: true }),
    configRota: new FormControl<TaxaPorKm['configRota']>(null),
    calculoPorFaixaKm: new FormControl(false, { nonNullable: true }),
    faixas: new FormArray<FormFaixa>([]),
  };
}

function criarFaixa({ inicio, termino, valor }: FaixaKm) {
  return new FormGroup({
    inicio: new FormControl<Texto>(inicio, naoNegativo),
    termino: new FormControl<Texto>(termino, naoNegativo),
    valor: new FormControl<Texto>(valor, Validators.required),
  });
}

/**
 * The number 0 is a value, not an empty field.
 */
function vazio(valor: Texto): boolean {
  return valor === null || valor === '';
}
