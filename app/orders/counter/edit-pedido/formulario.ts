/*
 * Builds the editor's empty form and translates a stored order into values for it. The types are
 * derived from the form itself, so a control added in criarFormulario is known to them at once.
 * emCampos covers the whole order and takes its address part from camposDoEndereco, which also
 * works for an address alone. Amounts of money become text on the way, as their fields hold what
 * is typed.
 */
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { temEndereco } from '../../../core/business-document/endereco';
import type { Endereco } from '../../../core/business-document/endereco';
import type { FormaPagamentoTipo } from '../../../core/business-document/local';
import { dinheiroDigitado } from '../../../core/dinheiro';
import type { EnderecoRetirar } from '../../../delivery/endereco-retirar';
import type { HorarioAgendamento } from '../../../hours/horario-agendamento';
import type { Entregador } from '../../deliverers/entregador';
import type { Pedido, TipoPedido } from '../../record/pedido';

export type FormularioDoPedido = ReturnType<typeof criarFormulario>;
export type NomeDoCampo = keyof FormularioDoPedido['controls'];
export type ValoresDoFormulario = FormularioDoPedido['value'];

/** One form for the whole editor; its sections show the fields. */
export function criarFormulario() {
  const texto = (...regras: ValidatorFn[]) => new FormControl<string | null>(null, regras);
  // Being non-nullable, a switch goes back to false on a reset, where the other controls go back
  // to null.
  const chave = () => new FormControl(false, { nonNullable: true });
  // The validators let an empty field pass: celular needs its 14 characters only once something is
  // typed, and mesa refuses only numbers below zero.
  return new FormGroup({
    fp: new FormControl<FormaPagamentoTipo | null>(null),
    tipoCartao: texto(),
    chavePix: texto(),
    pago: chave(),
    troco: texto(),
    addAcrescimo: chave(),
    descontoEquipe: texto(),
    acrescimo: texto(),
    acrescimoPorcent: chave(),
    valorAcrescimo: new FormControl<number | string | null>(null),
    observacoes: texto(),

    tipo: new FormControl<TipoPedido | null>(null),
    agendado: chave(),
    horario: new FormControl<HorarioAgendamento | null>(null),
    enderecoRetirar: new FormControl<EnderecoRetirar | null>(null),
    mesa: new FormControl<number | string | null>(null, Validators.min(0)),

    valorEntrega: texto(),
    entregador: new FormControl<Entregador | null>(null),

    nome: texto(),
    celular: texto(Validators.minLength(14)),
    endereco: new FormControl<Endereco | null>(null),
    logradouro: texto(),
    numero: texto(),
    complemento: texto(),
    bairro: texto(),
    referencia: texto(),
  });
}

/** The order in the fields. */
export function emCampos(pedido: Pedido): ValoresDoFormulario {
  const { cliente, endereco_entrega: endereco, acrescimo, descontoEquipe, troco } = pedido;
  // Zero becomes an empty field here, as a missing amount does. The delivery fee and a numeric
  // troco do not go through this helper, so a zero there is still written as an amount.
  const digitado = (valor: number | null | undefined) => (valor ? dinheiroDigitado(valor) : null);
  // The result is partial: addAcrescimo, agendado and horario are left out, so it suits
  // patchValue, which keeps their values, while setValue would throw. Discount and surcharge
  // exclude each other, and the surcharge wins: with an acrescimo of 5 and a descontoEquipe of 3,
  // the discount field stays empty.
  return {
    fp: pedido.forma_pagamento,
    tipoCartao: pedido.tipoCartao,
    chavePix: pedido.chavePix ?? null,
    pago: pedido.pago,
    troco: typeof troco === 'number' ? dinheiroDigitado(troco) : troco,
    descontoEquipe: acrescimo ? null : digitado(descontoEquipe),
    acrescimo: digitado(acrescimo),
    acrescimoPorcent: pedido.acrescimoReais,
    valorAcrescimo: pedido.valorAcrescimo || null,
    observacoes: pedido.observacoes ?? null,
    tipo: pedido.tipo ?? null,
    enderecoRetirar: pedido.enderecoRetirar ?? null,
    mesa: pedido.numero_mesa,
    valorEntrega: dinheiroDigitado(pedido.valor_entrega),
    entregador: pedido.entregador ?? null,
    nome: cliente?.nome ?? null,
    celular: cliente?.celular ?? null,
    ...camposDoEndereco(endereco),
  };
}

/**
 * Without an address all six values are null rather than absent, so patching them in clears what
 * an earlier address left behind. The text fields are filled even when temEndereco rejects the
 * address as a whole and endereco becomes null.
 */
export function camposDoEndereco(endereco: Endereco | null | undefined): ValoresDoFormulario {
  return {
    endereco: temEndereco(endereco) ? endereco : null,
    logradouro: endereco?.logradouro ?? null,
    numero: endereco?.numero ?? null,
    complemento: endereco?.complemento ?? null,
    bairro: endereco?.bairro ?? null,
    referencia: endereco?.referencia ?? null,
  };
}
