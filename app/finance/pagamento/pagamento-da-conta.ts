/*
 * Holds the form and the saving shared by the screens that settle an expense or a revenue. The id
 * leads to the stored account, which fills the form, and salvar hands the typed amount and date to
 * the service's pagar.
 */
import type { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Timestamp } from 'firebase/firestore';
import { filter, switchMap, tap, type Observable } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { atualizarNaoEditados } from '../../core/forms/edicao';
import { Salvamento } from '../../core/forms/salvamento';
import { inicioDoDia } from '../../core/time/data-hora';
import { diaEm } from '../../core/time/fuso';
import { AO_SALVAR } from '../ao-salvar';
import { criarValor } from '../campos-da-conta/campos-da-conta';
import type { Conta, Pagamento } from '../conta';

/**
 * The little that is needed of a service, so expenses and revenues both fit.
 */
interface ServicoDePagamento {
  buscarPorId(id: string): Observable<Conta | undefined>;
  pagar(pagamento: Pagamento): Promise<void>;
}

/** Notes that an expense was paid, or a revenue received. Made together with the screen. */
export class PagamentoDaConta {
  readonly form = new FormGroup({
    valor: criarValor(),
    dataPagamento: new FormControl<Timestamp | null>(null, Validators.required),
  });
  readonly conta: Signal<Conta | undefined>;

  private readonly salvamento = new Salvamento(this.form, { ...AO_SALVAR, feito: 'Pago com sucesso!' });

  constructor(
    private readonly id: Signal<string>,
    private readonly servico: ServicoDePagamento,
  ) {
    // A new id drops the previous subscription. An account that isn't found is filtered out, so it
    // neither touches the form nor replaces the last one. The date offered is the start of today,
    // not the account's own.
    this.conta = toSignal(
      toObservable(id).pipe(
        switchMap((atual) => servico.buscarPorId(atual)),
        filter((conta) => conta !== undefined),
        tap(({ valor }) => atualizarNaoEditados(this.form, { valor, dataPagamento: inicioDoDia(diaEm(new Date())) })),
        avisarFalha(),
      ),
    );
  }

  async salvar(): Promise<void> {
    const { valor, dataPagamento } = this.form.getRawValue();
    // The amount is asserted, so salvamento must not run this for an incomplete form.
    await this.salvamento.salvar(() => this.servico.pagar({ id: this.id(), valor: valor!, dataPagamento }));
  }
}
