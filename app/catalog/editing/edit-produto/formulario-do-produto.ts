/*
 * Builds the form behind the product editor, with its rules and the links between its fields. The
 * types are derived from the function, so a control added here also appears in the values that are
 * checked and stored. Fields begin empty or with a default, and some rules depend on another
 * field: the weight limits on the measure, the flavour amounts and promotion fields on their
 * switches.
 */
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { criarChave, exigir, exigirEnquanto } from '../../../core/forms/chave';
import { hojeOuDepois } from '../fim-da-promocao';
import { criarFormularioFiscal } from '../../../fiscal/codigos-fiscais/formulario-fiscal';
import type { ItemIngrediente } from '../../ingrediente';
import { MAIS_SABORES, Medida, type HorarioProduto, type OpcaoProduto } from '../../produto';

export type FormularioDoProduto = ReturnType<typeof criarFormularioDoProduto>;

/** A product as the staff sees it. See `emCampos` for how that differs from what is stored. */
export type ValoresDoProduto = ReturnType<FormularioDoProduto['getRawValue']>;

/** Amounts are typed as text; some old ones are stored as a number. */
type Valor = string | number | null;

/**
 * Each call gives a separate form with its own subscriptions. They hang on the form's own controls
 * and go with them, so nobody has to unsubscribe.
 */
export function criarFormularioDoProduto() {
  const form = new FormGroup({
    /** The stored address, or the data URL of a new photo. */
    imagem: campo<string>(),
    nome: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(3), Validators.maxLength(70)],
    }),
    /** Their ids. */
    categoria: campo<string>(Validators.required),
    subcategoria: campo<string>(),
    codigoInterno: campo<string>(),
    detalhes: campo<string>(),

    /** Until somebody decides, the product is sold everywhere. */
    vendaDelivery: criarChave(true),
    vendaConsumo: criarChave(true),
    vendaInterna: criarChave(),

    preco: campo<Valor>(Validators.required),
    precoDiferenteConsumo: criarChave(),
    precoConsumo: campo<string>(),
    precoCusto: campo<number>(),
    isPromocao: criarChave(),
    precoPromocional: campo<Valor>(Validators.required),
    dataTerminoPromocao: campo<string>(hojeOuDepois),
    isPromocaoConsumo: criarChave(),
    precoPromocionalConsumo: campo<string>(Validators.required),
    dataTerminoPromocaoConsumo: campo<string>(hojeOuDepois),

    medida: campo<Medida>(Validators.required),
    minPeso: campo<number>(Validators.required, Validators.min(0.01), Validators.max(100)),
    maxPeso: campo<number>(Validators.required, Validators.min(0.05), Validators.max(10_000)),

    possuiSabores: criarChave(),
    somarPrecoSabores: criarChave(),
    qntMinSabores: campo<number>(Validators.required, Validators.min(1), Validators.max(MAIS_SABORES)),
    qntSabores: campo<number>(Validators.required, Validators.min(1), Validators.max(MAIS_SABORES)),
    aceitaOpcoes: criarChave(),
    opcoes: lista<OpcaoProduto>(),

    aceitaIngredientes: criarChave(),
    aceitaAdicionais: criarChave(),
    ingredientes: lista<ItemIngrediente>(),

    destaque: criarChave(),
    podeRepetirDestaque: criarChave(),
    qntPessoas: criarChave(),
    ocultaObs: criarChave(),
    combo: criarChave(),
    horarios: lista<HorarioProduto>(),

    sobrescreverNfCategoria: criarChave(),
    notaFiscal: criarFormularioFiscal(),
  });
  const { medida, minPeso, maxPeso, possuiSabores, qntMinSabores, qntSabores } = form.controls;
  // valueChanges says nothing about the value at the start, but form.reset() with a stored product
  // emits too, so the weight limits are also set when a product is opened.
  medida.valueChanges.subscribe((escolhida) => exigir(escolhida === Medida.kilograma, [minPeso, maxPeso]));
  exigirEnquanto(possuiSabores, qntMinSabores, qntSabores);
  // The end date goes with the price, so one switch governs both. The promotion for consumption
  // has its own switch and its own pair.
  exigirEnquanto(form.controls.isPromocao, form.controls.precoPromocional, form.controls.dataTerminoPromocao);
  exigirEnquanto(
    form.controls.isPromocaoConsumo,
    form.controls.precoPromocionalConsumo,
    form.controls.dataTerminoPromocaoConsumo,
  );
  return form;
}

/**
 * An empty field is null, also after a reset that leaves its key out. T cannot be inferred from
 * the rules, so callers name it.
 */
function campo<T>(...regras: ValidatorFn[]) {
  return new FormControl<T | null>(null, regras);
}

/**
 * A reset without a value gives the empty list and not null, so readers can use `length` at once.
 * That default is one and the same array: an entry pushed into it would still be there after the
 * next reset, so lists are replaced and not changed in place.
 */
function lista<T>() {
  return new FormControl<T[]>([], { nonNullable: true });
}
