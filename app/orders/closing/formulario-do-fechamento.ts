import { computed, effect, untracked, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { distinctUntilChanged } from 'rxjs';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { dinheiroDigitado, numero } from '../../core/dinheiro';
import { atualizarNaoEditados } from '../../core/forms/edicao';
import { pagoOnline } from '../record/pago-online';
import type { FormaPagamentoPedido, Pedido } from '../record/pedido';
import { comFechamento, type Fechamento } from './conta-fechada';

/** A tap on "Finalizar" also leaves the field in which somebody was typing. */
const MESMO_TOQUE_MS = 700;

/** What the staff fills in to close an order. Fields that nobody has touched show what the order holds. */
export class FormularioDoFechamento {
  readonly campos = new FormGroup({
    fp: new FormControl<FormaPagamentoTipo | null>(null),
    tipoCartao: new FormControl<string | null>(null),
    chavePix: new FormControl<string | null>(null),
    troco: new FormControl<string | null>(null),
    formasPagamento: new FormControl<FormaPagamentoPedido[] | null>(null),
    /** On, something is added to the bill; off, taken off it. */
    addAcrescimo: new FormControl(false, { nonNullable: true }),
    acrescimo: new FormControl<string | null>(null),
    descontoEquipe: new FormControl<string | null>(null),
  });
  readonly acrescenta = toSignal(this.campos.controls.addAcrescimo.valueChanges, { initialValue: false });
  /** Said again after every change. */
  private readonly valores = toSignal(this.campos.valueChanges);
  /** The order as it will be closed. */
  readonly pedido = computed(() => {
    this.valores();
    const guardado = this.guardado();
    return guardado && comFechamento(guardado, this.fechamento);
  });
  private recusouEm = 0;

  constructor(private readonly guardado: Signal<Pedido | undefined>) {
    effect(() => {
      const pedido = guardado();
      if (pedido) untracked(() => this.receber(pedido));
    });
    effect(() => {
      const pedido = this.pedido();
      if (pedido) untracked(() => this.travar(pedido));
    });
    const { fp, tipoCartao, chavePix, troco } = this.campos.controls;
    fp.valueChanges.pipe(distinctUntilChanged()).subscribe(() => {
      // Details of another way to pay say nothing about this one.
      if (fp.dirty) for (const detalhe of [tipoCartao, chavePix, troco]) decidir(detalhe, null);
    });
  }

  /** What has been decided here. */
  private get fechamento(): Fechamento {
    const { fp, addAcrescimo, acrescimo, descontoEquipe, ...pagamento } = this.campos.controls;
    const editados = Object.entries(pagamento).filter(([, { dirty }]) => dirty);
    return {
      ...Object.fromEntries(editados.map(([nome, { value }]) => [nome, value])),
      ...(fp.dirty && { forma_pagamento: fp.value }),
      ...(acrescimo.dirty && { acrescimo: acrescimo.value ? numero(acrescimo.value) : null }),
      ...(descontoEquipe.dirty && { descontoEquipe: descontoEquipe.value ? numero(descontoEquipe.value) : null }),
    };
  }

  dividir(partes: FormaPagamentoPedido[]): void {
    const { formasPagamento, fp } = this.campos.controls;
    decidir(formasPagamento, partes);
    decidir(fp, null);
  }

  /** In one way after all: the one that the order holds, until somebody chooses another. */
  juntar(): void {
    const { formasPagamento, fp, tipoCartao, chavePix, troco } = this.campos.controls;
    decidir(formasPagamento, null);
    for (const campo of [fp, tipoCartao, chavePix, troco]) campo.markAsPristine();
    this.receber(this.guardado()!);
  }

  /** Changes to adding something, or to taking something off: what was given the other way is taken back. */
  trocarAjuste(paraAcrescimo: boolean): void {
    const { acrescimo, descontoEquipe } = this.campos.controls;
    decidir(paraAcrescimo ? descontoEquipe : acrescimo, null);
  }

  /** The discount was too large. */
  semDesconto(): void {
    decidir(this.campos.controls.descontoEquipe, null);
    this.recusouEm = Date.now();
  }

  /** Whoever is just being told that the bill is another one has not agreed to it yet. */
  get acabouDeMudar(): boolean {
    return Date.now() - this.recusouEm < MESMO_TOQUE_MS;
  }

  /** Says what must be filled in, and whether it is. */
  conferir({ forma, cartao }: { forma: boolean; cartao: boolean }): boolean {
    const { fp, tipoCartao } = this.campos.controls;
    exigir(fp, forma);
    exigir(tipoCartao, cartao);
    return !fp.invalid && !tipoCartao.invalid;
  }

  private receber(pedido: Pedido): void {
    const { tipoCartao, chavePix, troco, formasPagamento, acrescimo, descontoEquipe } = pedido;
    atualizarNaoEditados(this.campos, {
      fp: this.pedido()!.forma_pagamento,
      tipoCartao,
      chavePix: chavePix ?? null,
      troco: numero(troco) ? dinheiroDigitado(troco) : null,
      formasPagamento: formasPagamento ?? null,
      addAcrescimo: Boolean(acrescimo) || (!descontoEquipe && this.campos.controls.addAcrescimo.value),
      acrescimo: acrescimo ? dinheiroDigitado(acrescimo) : null,
      descontoEquipe: descontoEquipe ? dinheiroDigitado(descontoEquipe) : null,
    });
  }

  /** While only the customer can pay, nobody here chooses how. */
  private travar(pedido: Pedido): void {
    const { fp } = this.campos.controls;
    if (soNoApp(pedido) !== fp.disabled) fp.reset({ value: pedido.forma_pagamento, disabled: !fp.disabled });
  }
}

/** The customer has paid in the app, or has chosen to do so by card, and only he can. */
export function soNoApp(pedido: Pedido): boolean {
  return pagoOnline(pedido) || pedido.forma_pagamento === FormaPagamentoTipo.online;
}

function decidir<T>(campo: FormControl<T | null>, valor: T | null): void {
  campo.markAsDirty();
  campo.setValue(valor);
}

function exigir(campo: FormControl, exigido: boolean): void {
  campo.setValidators(exigido ? Validators.required : null);
  campo.updateValueAndValidity();
  if (campo.invalid) {
    campo.markAsDirty();
    campo.markAsTouched();
  }
}
