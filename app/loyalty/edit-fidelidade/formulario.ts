/*
 * Builds the form for the programme and translates between its fields and the stored shape.
 * `emCampos` fills the form, `criarFormulario` keeps its rules in step with the chosen type, and
 * `paraPrograma` takes the raw values back. Two switches, `expirar` and `personalizarTextos`,
 * exist only in the form: they are derived when it is filled and left out when it is stored.
 */
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { novaFidelidade, type Fidelidade } from '../../core/business-document/fidelidade';
import { criarChave, exigir } from '../../core/forms/chave';
import { palavras } from '../palavras';

/**
 * Both types follow from the function, so a control added there shows up here and in
 * `paraPrograma`.
 */
export type Formulario = ReturnType<typeof criarFormulario>;
export type Valores = ReturnType<Formulario['getRawValue']>;

/** The loyalty programme as it is edited. Fields of the other type keep their values, and none of their rules holds. */
export function criarFormulario() {
  // Created ahead of the group because the rule of `limDes` reads it. With a minimum of 10, a
  // limit of 9 fails and 10 passes; an empty field counts as 0.
  const minPto = criarNumero(Validators.min(1));
  const form = new FormGroup({
    on: criarChave(),
    tipo: new FormControl<NonNullable<Fidelidade['tipo']>>('cashback', { nonNullable: true }),
    onCupom: criarChave(),
    aceitaPromocao: criarChave(),
    aceitaTaxaEntrega: criarChave(),
    desativarCnpj: criarChave(),
    valPto: criarTexto(),
    descPt: criarTexto(),
    minPto,
    limDes: criarNumero(({ value }) => ((value ?? 0) < (minPto.value ?? 0) ? { min: true } : null)),
    valMin: criarTexto(),
    qntProdutos: criarNumero(Validators.min(1), Validators.max(50)),
    qntProdutosParaGanhar: criarNumero(Validators.min(1), Validators.max(10)),
    expirar: criarChave(),
    tipoExpiracao: new FormControl<NonNullable<Fidelidade['tipoExpiracao']>>('gradualmente', { nonNullable: true }),
    qntDiasExpirar: new FormControl<number | null>(null),
    personalizarTextos: criarChave(),
    textoAcumularSingular: criarTexto(),
    textoAcumularPlural: criarTexto(),
    textoGanharSingular: criarTexto(),
    textoGanharPlural: criarTexto(),
  });
  const { tipo, personalizarTextos, valPto, descPt, limDes, qntProdutos, qntProdutosParaGanhar } = form.controls;
  const { textoAcumularSingular, textoAcumularPlural, textoGanharSingular, textoGanharPlural } = form.controls;
  // Reads the controls and not `form.value`, because a control announces its change before the
  // group has taken it over. `valMin` is in none of the lists, so it stays required for both
  // types.
  const definirValidators = () => {
    const porProdutos = tipo.value === 'produto';
    exigir(!porProdutos, [valPto, descPt, minPto, limDes]);
    exigir(porProdutos, [qntProdutos, qntProdutosParaGanhar]);
    const palavrasProprias = [textoAcumularSingular, textoAcumularPlural, textoGanharSingular, textoGanharPlural];
    exigir(porProdutos && personalizarTextos.value, palavrasProprias);
  };
  // `valueChanges` does not report the initial value, so the rules are set once by hand.
  definirValidators();
  tipo.valueChanges.subscribe(definirValidators);
  personalizarTextos.valueChanges.subscribe(definirValidators);
  // Angular does not recheck a field when another one changes. Without this, a limit of 20 would
  // still pass after the minimum had been raised from 10 to 30.
  minPto.valueChanges.subscribe(() => limDes.updateValueAndValidity());
  return form;
}

/** What the form shows of the stored programme. */
export function emCampos(fidelidade: Fidelidade | null | undefined): Formulario['value'] {
  // A business without a stored programme starts from the values of a new one.
  const programa = fidelidade ?? novaFidelidade();
  // Keys without a control do no harm, as a form group ignores them on reset. `expirar` comes from
  // the number of days: 30 switches it on, 0 or null leaves it off.
  return {
    ...programa,
    tipo: programa.tipo ?? 'cashback',
    valPto: texto(programa.valPto),
    descPt: texto(programa.descPt),
    minPto: Number(programa.minPto ?? 0),
    limDes: Number(programa.limDes ?? 0),
    valMin: texto(programa.valMin),
    expirar: Boolean(programa.qntDiasExpirar),
    tipoExpiracao: programa.tipoExpiracao ?? 'gradualmente',
    personalizarTextos: palavras(programa).temTextos,
  };
}

/** The programme as it is stored. */
export function paraPrograma({ expirar, personalizarTextos, ...valores }: Valores): Fidelidade {
  // Empty amounts become 0. The days are kept only while `expirar` is on, so 30 days with the
  // switch off are stored as null.
  return {
    ...valores,
    qntProdutos: valores.qntProdutos ?? 0,
    qntProdutosParaGanhar: valores.qntProdutosParaGanhar ?? 0,
    qntDiasExpirar: expirar ? valores.qntDiasExpirar : null,
  };
}

function criarTexto() {
  return new FormControl<string | null>(null, Validators.required);
}

/**
 * `Validators.min` and `Validators.max` let an empty field pass, so `required` has to stand beside
 * them.
 */
function criarNumero(...regras: ValidatorFn[]) {
  return new FormControl<number | null>(null, [Validators.required, ...regras]);
}

/**
 * Null stays null, so `required` still sees an empty field; a stored 0 becomes the text "0" and
 * counts as filled in.
 */
function texto(valor: string | number | null | undefined): string | null {
  return valor === undefined || valor === null ? null : String(valor);
}
