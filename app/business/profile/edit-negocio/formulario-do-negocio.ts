/*
 * Defines the form of the business and translates between it and the stored document. emCampos
 * turns a document into field values and paraLocal turns edited values back into a change, so a
 * field that is stored in another shape has to be handled in both. unirOEditado compares two
 * documents in the form's shape and carries the difference into the lists being edited. What is
 * required depends on other choices, and subscriptions made when the form is built keep that up to
 * date.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { startWith } from 'rxjs';
import type { ConfigLocal } from '../../../core/business-document/config-local';
import {
  FormaPagamentoTipo,
  TipoCartao,
  type BandeiraCartao,
  type ChavePix,
  type Local,
  type MudancaDoLocal,
  type TipoCartaoAceito,
} from '../../../core/business-document/local';
import { numero } from '../../../core/dinheiro';
import { criarChave, exigir } from '../../../core/forms/chave';
import { unirEditada } from '../../../core/forms/edicao';
import { descricaoLimpa } from './descricao-limpa';
import { formasQuePodeAceitar } from './formas-que-pode-aceitar';

/**
 * Both types follow from the function that builds the form, so a new control shows up in them by
 * itself.
 */
export type FormularioDoNegocio = ReturnType<typeof criarFormularioDoNegocio>;
/**
 * The raw value includes disabled controls, which form.value leaves out.
 */
export type CamposDoNegocio = ReturnType<FormularioDoNegocio['getRawValue']>;

/** What the business says about itself, and how it can be paid. */
export function criarFormularioDoNegocio() {
  // The slug may stay empty, since the pattern check passes an empty value: 'cantina1' fits,
  // 'Cantina 1' does not.
  const form = new FormGroup({
    nome: criarObrigatorio(),
    nomeApp: criarObrigatorio(),
    slug: new FormControl<string | null>(null, Validators.pattern(/^[a-z0-9]+$/)),
    cnpj: criarTexto(),
    descricao: criarTexto(),
    telefone1: new FormControl<string | null>(null, Validators.required),
    telefone2: criarTexto(),
    whatsapp: criarTexto(),
    instagram: criarTexto(),
    facebook: criarTexto(),
    divulgarEndereco: criarChave(true),
    fps: new FormControl<FormaPagamentoTipo[]>([], { nonNullable: true, validators: Validators.required }),
    trocoMaximo: new FormControl<string | number | null>(null),
    chavesPix: criarBandeiras(),
    cartoes: new FormControl<TipoCartao[]>([], { nonNullable: true, validators: Validators.required }),
    bandeiras: new FormGroup({
      [TipoCartao.Credito]: criarBandeiras(),
      [TipoCartao.Debito]: criarBandeiras(),
      [TipoCartao.Alimentacao]: criarBandeiras(),
      [TipoCartao.Refeicao]: criarBandeiras(),
    }),
    config: new FormGroup({
      vendaPrazo: criarChave(),
      configPrazo: new FormControl<ConfigLocal['configPrazo']>(null, Validators.required),
      qntDiasCobrarPedido: criarDias(100),
      diaFaturamentoPrazo: criarDias(31),
      diaFechamento: criarDias(31),
    }),
  });
  // The validators above ask for cards and credit terms in every case; this call lifts them where
  // the choices do not need them.
  exigirOEscolhido(form.controls);
  return form;
}

/** The business as its form shows it. */
export function emCampos(local: Local): FormularioDoNegocio['value'] {
  // The fields named here are stored differently from how they are shown. The others go over under
  // their own names.
  const { nome, nomeApp, descricao, chavesPix, tipoCartoes, divulgarEndereco, config, ...outros } = local;
  const { qntDiasCobrarPedido, diaFaturamentoPrazo, diaFechamento } = config ?? {};
  // A day of 0 or a missing one becomes null, so its field is empty instead of showing a 0 that
  // fails the minimum. PIX keys take the shape of card brands, with the key as nome, because the
  // same list component edits both: { chave: '41999990000', taxa: 1.5 } becomes nome
  // '41999990000', 0 days, taxa 1.5.
  return {
    ...outros,
    config: {
      ...config,
      qntDiasCobrarPedido: numero(qntDiasCobrarPedido) || null,
      diaFaturamentoPrazo: numero(diaFaturamentoPrazo) || null,
      diaFechamento: numero(diaFechamento) || null,
    },
    nome,
    nomeApp: nomeApp || nome,
    descricao: descricaoLimpa(descricao),
    divulgarEndereco: divulgarEndereco ?? true,
    chavesPix: chavesPix?.map((chave) =>
      completar(typeof chave === 'string' ? chave : { ...chave, nome: chave.chave }),
    ),
    bandeiras: Object.fromEntries((tipoCartoes ?? []).map(({ tipo, bandeiras }) => [tipo, bandeiras?.map(completar)])),
  };
}

/** Brings what others have added to the lists, or taken out of them, into those that are being edited. */
export function unirOEditado({ controls }: FormularioDoNegocio, lido: Local | undefined, guardado: Local): void {
  // With the first document there is nothing to compare, and nothing edited that it could
  // overwrite.
  if (!lido) return;
  const nome = (entrada: BandeiraCartao) => entrada.nome;
  // Both sides are compared in the form's shape, so a PIX key stored once as a bare string and
  // once as an object is still the same entry.
  const [antes, agora] = [emCampos(lido), emCampos(guardado)];
  unirEditada(controls.fps, antes.fps, agora.fps, (forma) => forma);
  unirEditada(controls.cartoes, antes.cartoes, agora.cartoes, (tipo) => tipo);
  // Entries with terms are matched by nome, so a key with a new taxa is the same key and not a
  // second one.
  unirEditada(controls.chavesPix, antes.chavesPix, agora.chavesPix, nome);
  // Each kind of card has a control of its own and is merged apart from the others; a kind that is
  // not stored gives undefined.
  for (const tipo of Object.values(TipoCartao)) {
    unirEditada(controls.bandeiras.controls[tipo], antes.bandeiras?.[tipo], agora.bandeiras?.[tipo], nome);
  }
}

/** What was edited, as the business document has it. */
export function paraLocal(
  { descricao, fps, chavesPix, bandeiras, ...outros }: Partial<FormularioDoNegocio['value']>,
  local: Local,
): MudancaDoLocal {
  const podeAceitar = formasQuePodeAceitar(local);
  // What cannot be chosen here was not taken away here, either.
  const outrasFormas = (local.fps ?? []).filter((forma) => !podeAceitar.includes(forma));
  // A field that was not passed in is left out of the change. A descricao of null is a real edit
  // and is written, and so is '<br>', which becomes null. The ways to pay are filtered before the
  // stored others are added, or 'A prazo', which the form holds too, would be listed twice.
  return {
    ...outros,
    ...(descricao !== undefined && { descricao: descricaoLimpa(descricao) }),
    ...(fps && { fps: [...fps.filter((forma) => podeAceitar.includes(forma)), ...outrasFormas] }),
    ...(chavesPix && { chavesPix: chavesPix.map(({ nome, taxa }): ChavePix => ({ chave: nome, taxa })) }),
    ...(bandeiras && { tipoCartoes: comTipo(bandeiras) }),
  };
}

/** Only what the choices call for is asked. The rest stays as it is stored. */
function exigirOEscolhido({ fps, cartoes, config }: FormularioDoNegocio['controls']): void {
  // startWith applies the rule to the initial value as well; without it nothing would happen until
  // the first change.
  fps.valueChanges
    .pipe(startWith(fps.value))
    .subscribe((formas) => exigir(formas.includes(FormaPagamentoTipo.maquininha), [cartoes]));
  const { vendaPrazo, configPrazo, qntDiasCobrarPedido, diaFaturamentoPrazo, diaFechamento } = config.controls;
  // The emitted value is not used, only the moment; the rules read the controls themselves. The
  // null triggers the first run.
  config.valueChanges.pipe(startWith(null)).subscribe(() => {
    // Anything but 'cobrarPorPedido' counts as billing by day, even null. Right after vendaPrazo
    // is switched on, configPrazo and both days are therefore asked for. With vendaPrazo off, none
    // of the four fields is.
    const porPedido = configPrazo.value === 'cobrarPorPedido';
    exigir(vendaPrazo.value, [configPrazo]);
    exigir(vendaPrazo.value && porPedido, [qntDiasCobrarPedido]);
    exigir(vendaPrazo.value && !porPedido, [diaFaturamentoPrazo, diaFechamento]);
  });
}

function criarTexto() {
  return new FormControl<string | null>(null);
}

function criarObrigatorio() {
  return new FormControl('', { nonNullable: true, validators: Validators.required });
}

/** Nothing while there never was an entry. */
function criarBandeiras() {
  // Null and an empty list mean different things: cartoesSemBandeira reports a kind of card whose
  // list is empty and passes over one that is null.
  return new FormControl<BandeiraCartao[] | null>(null);
}

function criarDias(maximo: number) {
  // With a maximum of 31, the values 1 to 31 pass; 0, 32 and an empty field do not.
  return new FormControl<number | null>(null, [Validators.required, Validators.min(1), Validators.max(maximo)]);
}

/** Older entries are the bare name. */
function completar(entrada: string | (Partial<BandeiraCartao> & { nome: string })): BandeiraCartao {
  // A bare 'Visa' becomes nome 'Visa' with 0 days and taxa 0. The result is a new object each
  // time, so entries from two calls can be matched by nome but not by identity.
  const { nome, diasReceber, taxa } = typeof entrada === 'string' ? { nome: entrada } : entrada;
  return { nome, diasReceber: numero(diasReceber), taxa: numero(taxa) };
}

function comTipo(bandeiras: Partial<CamposDoNegocio['bandeiras']>): TipoCartaoAceito[] {
  // The kinds come out in the order of TipoCartao. One with null is skipped, while one with an
  // empty list is kept, so taking away the last brand is stored too.
  return Object.values(TipoCartao).flatMap((tipo) => {
    const doTipo = bandeiras[tipo];
    return doTipo ? { tipo, bandeiras: doTipo } : [];
  });
}
