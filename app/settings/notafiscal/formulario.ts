/*
 * Builds the form for issuing receipts and translates between its controls and the stored
 * settings. On the way in, emCampos folds the two stored switches into the one list of tipos; on
 * the way out, lerMudanca unfolds it and adds the fields that were edited. Some fields are
 * required only after tipos or isProducao has been edited, so whoever loads stored settings must
 * leave those two pristine. A change to either one rechecks the fields that depend on it.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { novaDefNotaFiscal, type DefNotaFiscal } from '../../core/business-document/def-nota-fiscal';
import type { Endereco } from '../../core/business-document/endereco';
import { decimal } from '../../core/dinheiro';
import { criarChave } from '../../core/forms/chave';
import { editados } from '../../core/forms/edicao';
import { exigidoSe } from '../../core/forms/exigido-se';

export type TipoDeNota = 'NF-e' | 'NFC-e';
/**
 * Derived from the factory, so a control added there is known to emCampos and lerMudanca without a
 * second declaration.
 */
export type FormularioDasNotas = ReturnType<typeof criarFormulario>;

/** How a business issues its receipts. What belongs to a choice is asked for once that choice has been made here. */
export function criarFormulario() {
  // These two are made ahead of the group because the rules of other fields read them.
  const isProducao = criarChave();
  const tipos = new FormControl<TipoDeNota[]>([], { nonNullable: true });
  // Each call makes a control of its own with the same rule. Once isProducao is edited to true,
  // the production pair is required and the test pair is not; while it is pristine, neither is.
  const daProducao = () => criarTexto(() => isProducao.dirty && isProducao.value);
  const dosTestes = () => criarTexto(() => isProducao.dirty && !isProducao.value);
  // Being chosen is not enough: a shop stored with NF-e but without tax codes can still change its
  // other fields until somebody touches tipos.
  const daNfe = () => tipos.dirty && tipos.value.includes('NF-e');
  // Validators.max lets null pass, so an empty rate fails only when NF-e asks for it. A rate of
  // 100 is accepted, 100.5 is not.
  const criarAliquota = () => new FormControl<number | null>(null, [exigidoSe(daNfe), Validators.max(100)]);

  const form = new FormGroup({
    emiteNf: criarChave(),
    plano: new FormControl<DefNotaFiscal['plano']>('padrao', { nonNullable: true }),
    isProducao,
    emiteNFCeSemCliente: criarChave(),
    tipos,
    emiteAuto: new FormControl<DefNotaFiscal['emiteAuto'] | null>(null, Validators.required),
    regimeTributario: new FormControl<DefNotaFiscal['regimeTributario'] | null>(null, Validators.required),
    codigoCofins: criarTexto(daNfe),
    aliquotaCofins: criarAliquota(),
    codigoPis: criarTexto(daNfe),
    aliquotaPis: criarAliquota(),
    enviarEmailDestinatario: criarChave(),
    imagem: criarChave(),
    cnpjNota: criarTexto(),
    inscricaoEstadual: criarTexto(),
    razaoSocial: criarTexto(),
    nomeFantasia: criarTexto(),
    telefone: criarTexto(() => false),
    email: criarTexto(() => false),
    endereco: new FormControl<Endereco | null>(null),
    cscTeste: dosTestes(),
    idTokenNfceTeste: dosTestes(),
    cscProducao: daProducao(),
    idTokenNfceProducao: daProducao(),
    tokenHomologacao: criarTexto(() => false),
    tokenProducao: criarTexto(() => false),
  });
  const { codigoCofins, aliquotaCofins, codigoPis, aliquotaPis } = form.controls;
  const { cscTeste, idTokenNfceTeste, cscProducao, idTokenNfceProducao } = form.controls;
  // Angular reruns the validators of a control when its own value changes, not when another
  // control's does. Without these two links the dependent fields would keep an outdated verdict.
  conferirCom(tipos, codigoCofins, aliquotaCofins, codigoPis, aliquotaPis);
  conferirCom(isProducao, cscTeste, idTokenNfceTeste, cscProducao, idTokenNfceProducao);
  return form;
}

/** What the fields show of the stored settings, or of those that a business begins with. */
export function emCampos(guardada: DefNotaFiscal | null | undefined): FormularioDasNotas['value'] {
  const { nfeHabilitada, nfceHabilitada, plano, ...def } = guardada ?? novaDefNotaFiscal();
  const tipos: TipoDeNota[] = nfeHabilitada ? ['NF-e'] : [];
  // NFC-e also stands in when neither switch is on, so the list is never empty: false and false
  // give ['NFC-e'], true for both gives both kinds.
  if (nfceHabilitada || !nfeHabilitada) tipos.push('NFC-e');
  return { ...def, plano: plano || undefined, tipos };
}

/** What is to be stored: the edited fields, and whatever a business without settings begins with. */
export function lerMudanca(
  form: FormularioDasNotas,
  guardada: DefNotaFiscal | null | undefined,
): Partial<DefNotaFiscal> {
  const { tipos, plano, aliquotaCofins, aliquotaPis } = form.getRawValue();
  // The settings have no field called tipos; it is dropped here and written as two switches below.
  const { tipos: _, ...alterados } = editados(form);
  const nfeHabilitada = tipos.includes('NF-e');
  // Later entries win, so edits replace the starting settings. plano and the two switches go along
  // with every save, edited or not. The rates come last to replace what was typed with the
  // converted number; without NF-e the spread of false adds nothing.
  return {
    ...(!guardada && novaDefNotaFiscal()),
    ...alterados,
    plano,
    nfceHabilitada: tipos.includes('NFC-e'),
    nfeHabilitada,
    ...(nfeHabilitada && { aliquotaCofins: decimal(aliquotaCofins), aliquotaPis: decimal(aliquotaPis) }),
  };
}

/**
 * Required unless told otherwise: a call without an argument always asks for a value, while
 * telefone passes () => false and may stay empty.
 */
function criarTexto(exigido = () => true) {
  return new FormControl<string | null>(null, exigidoSe(exigido));
}

function conferirCom(escolha: FormControl, ...campos: FormControl[]): void {
  escolha.valueChanges.subscribe(() => campos.forEach((campo) => campo.updateValueAndValidity()));
}
