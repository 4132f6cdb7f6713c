/*
 * Works out from the acquirers active at the moment which kinds of card can be offered, which
 * logos go with a kind and whether a brand is taken. The acquirer streams feed two tables keyed by
 * kind, one with the acquirers themselves and one with the brand names fetched for them.
 * Everything public reads those signals, so a change of acquirer reaches the screen without
 * another call.
 */
import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { defer, map, of, switchMap, type Observable } from 'rxjs';
import { insistir } from '../../core/data/insistir';
import type { Adquirente } from '../adquirente';
import { AdquirenteService } from '../adquirente.service';
import type { TipoCartao } from '../cartao';
import { PagamentoOnlineService } from '../pagamento-online.service';

export interface TipoOferecido {
  value: TipoCartao;
  name: string;
  /** Stands above the fields when there is no other type. */
  titulo: string;
}

/** The kinds of card that the business takes now, and the brands of each. */
@Injectable()
export class CartoesAceitos {
  private readonly adquirenteService = inject(AdquirenteService);
  private readonly pagamentoOnlineService = inject(PagamentoOnlineService);

  /**
   * With `requireSync` each stream must emit as soon as it is subscribed to, or `toSignal` throws.
   * In return these signals hold an acquirer or null, not undefined.
   */
  private readonly adquirentes = {
    CREDITO: toSignal(this.adquirenteService.adquirenteCredito$, { requireSync: true }),
    DEBITO: toSignal(this.adquirenteService.adquirenteDebito$, { requireSync: true }),
    VOUCHER: toSignal(this.adquirenteService.adquirenteAlelo$, { requireSync: true }),
  };
  /** Undefined while the list could not be read. */
  private readonly bandeiras = {
    CREDITO: toSignal(this.seguirBandeiras('credito', this.adquirenteService.adquirenteCredito$)),
    DEBITO: toSignal(this.seguirBandeiras('debito', this.adquirenteService.adquirenteDebito$)),
    // Vouchers have no list to fetch. The stub keeps the lookup by kind uniform, and `aceita`
    // therefore takes any brand for them.
    VOUCHER: () => undefined,
  };

  readonly tipos = computed(() => {
    const todos: TipoOferecido[] = [
      { value: 'CREDITO', name: 'Cartão de crédito', titulo: 'Cartão de Crédito' },
      { value: 'DEBITO', name: 'Cartão de débito', titulo: 'Cartão de Débito' },
      { value: 'VOUCHER', name: 'Cartão Alelo', titulo: 'Voucher' },
    ];
    return todos.filter(({ value }) => this.adquirentes[value]());
  });

  adquirente(tipo: TipoCartao | undefined): Adquirente | null {
    return tipo ? this.adquirentes[tipo]() : null;
  }

  logos(tipo: TipoCartao): string[] {
    return this.pagamentoOnlineService.bandeiras(this.bandeiras[tipo]() ?? []);
  }

  /**
   * Where the list could not be read, the acquirer decides. For credit, some lists call the same brand "master" and others
   * "mastercard".
   */
  aceita(tipo: TipoCartao, bandeira: string): boolean {
    const aceitas = this.bandeiras[tipo]();
    if (!aceitas) return true;
    // For credit, "Mastercard" and "master" both become "master" and match; for debit, names are
    // compared in lower case only.
    const igualar = (nome: string) => {
      const simples = nome.toLowerCase();
      return tipo === 'CREDITO' && simples === 'mastercard' ? 'master' : simples;
    };
    return aceitas.some((nome) => igualar(nome) === igualar(bandeira));
  }

  private seguirBandeiras(
    tipo: 'credito' | 'debito',
    adquirente$: Observable<Adquirente | null>,
  ): Observable<string[] | undefined> {
    // `switchMap` drops the request of an earlier acquirer when another one arrives. `defer`
    // starts a new request on each subscription instead of reusing one promise.
    return adquirente$.pipe(
      switchMap((adquirente) =>
        adquirente ? defer(() => this.pagamentoOnlineService.buscarBandeiras(tipo)).pipe(insistir()) : of(undefined),
      ),
      map((resposta) => resposta?.bandeiras),
    );
  }
}
