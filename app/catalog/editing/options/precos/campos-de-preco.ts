/*
 * Builds the form for the prices of an option item, for delivery and at the table. Four of its
 * fields decide what the promotion fields must satisfy, so a change in one of them runs the same
 * check again, which also runs once at the start.
 */
import { FormControl, FormGroup, Validators, type AbstractControl, type ValidatorFn } from '@angular/forms';
import { centavos } from '../../../../core/dinheiro';
import { criarChave, exigir } from '../../../../core/forms/chave';
import { depoisDeHoje } from '../../fim-da-promocao';
import type { PrecosDigitados } from './precos-digitados';

export type CamposDePreco = ReturnType<typeof criarCamposDePreco>;

/** The fields of `<precos-do-item>`. Those of a promotion count only while it is on. */
export function criarCamposDePreco(precos: PrecosDigitados, ...regrasDoPreco: ValidatorFn[]) {
  const preco = new FormControl(precos.preco, regrasDoPreco);
  const precoConsumo = new FormControl(precos.precoConsumo);
  const campos = new FormGroup({
    preco,
    promocaoDelivery: criarChave(precos.promocaoDelivery),
    precoPromocaoDelivery: new FormControl(precos.precoPromocaoDelivery, [Validators.required, menorQue(preco)]),
    dataTerminoPromocaoDelivery: new FormControl(precos.dataTerminoPromocaoDelivery, depoisDeHoje),
    precoConsumo,
    promocaoConsumo: criarChave(precos.promocaoConsumo),
    precoPromocaoConsumo: new FormControl(precos.precoPromocaoConsumo, [Validators.required, menorQue(precoConsumo)]),
    dataTerminoPromocaoConsumo: new FormControl(precos.dataTerminoPromocaoConsumo, depoisDeHoje),
  });
  const { promocaoDelivery, precoPromocaoDelivery, promocaoConsumo, precoPromocaoConsumo } = campos.controls;
  const { dataTerminoPromocaoDelivery, dataTerminoPromocaoConsumo } = campos.controls;
  const conferir = () => {
    exigir(promocaoDelivery.value, [precoPromocaoDelivery, dataTerminoPromocaoDelivery]);
    // At the table a promotion also needs a regular price: with the switch on and `precoConsumo`
    // empty, its fields are not demanded. `precosParaDocumento` ends the promotion under the same
    // condition.
    exigir(promocaoConsumo.value && Boolean(precoConsumo.value), [precoPromocaoConsumo, dataTerminoPromocaoConsumo]);
    // Angular does not rerun a validator because another control changed, and `menorQue` reads
    // another one. Without this, lowering the regular price from 9,00 to 6,00 would leave a
    // promotion at 7,00 valid.
    for (const campo of [precoPromocaoDelivery, precoPromocaoConsumo]) campo.updateValueAndValidity();
  };
  for (const campo of [preco, precoConsumo, promocaoDelivery, promocaoConsumo] as AbstractControl[])
    campo.valueChanges.subscribe(conferir);
  conferir();
  return campos;
}

/**
 * An equal price is refused too: 9,00 against 9,00 gives `maior`, 8,99 passes. An empty value
 * passes here and is left to `Validators.required`.
 */
function menorQue(preco: FormControl<string | null>): ValidatorFn {
  return ({ value }: AbstractControl<string | null>) =>
    value && centavos(value) >= centavos(preco.value) ? { maior: true } : null;
}
