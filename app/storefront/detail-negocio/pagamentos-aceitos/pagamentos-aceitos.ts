/*
 * Collects the means of payment of a business for display. What it takes on the spot comes from
 * the `local` input; what it takes online comes from the acquirers, one stream each for credit,
 * debit and Pix. The constructor sets off their loading, and the signals in `online` pick up
 * whatever the streams bring.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cardOutline, cashOutline, phonePortraitOutline } from 'ionicons/icons';
import { catchError, EMPTY, filter, from, map, of, switchMap, type Observable } from 'rxjs';
import { chavesPix } from '../../../payment/formas-de-pagamento';
import { FormaPagamentoTipo, type Local } from '../../../core/business-document/local';
import type { Adquirente } from '../../../payment/adquirente';
import { AdquirenteService } from '../../../payment/adquirente.service';
import { PagamentoOnlineService } from '../../../payment/pagamento-online.service';
import { bandeiraDaMaquininha } from '../bandeira-da-maquininha';

addIcons({ cardOutline, cashOutline, phonePortraitOutline });

/** The ways to pay that the business accepts, in its order, with the brands of cards. */
@Component({
  selector: 'pagamentos-aceitos',
  imports: [IonIcon],
  templateUrl: './pagamentos-aceitos.html',
  styleUrl: './pagamentos-aceitos.scss',
})
export class PagamentosAceitos {
  readonly local = input.required<Local>();

  private readonly pagamentoOnlineService = inject(PagamentoOnlineService);
  private readonly adquirenteService = inject(AdquirenteService);

  protected readonly formas = FormaPagamentoTipo;
  protected readonly chavesPix = computed(() => chavesPix(this.local()).join(', '));
  /**
   * A brand may be recorded as plain text or as an object with a name. Both end up as the file
   * name of a picture, and a card type without brands gets an empty list.
   */
  protected readonly cartoes = computed(() =>
    (this.local().tipoCartoes ?? []).map(({ tipo, bandeiras }) => ({
      tipo,
      bandeiras: (bandeiras ?? []).map((bandeira: string | { nome: string }) =>
        bandeiraDaMaquininha(typeof bandeira === 'string' ? bandeira : bandeira.nome),
      ),
    })),
  );

  /**
   * These initialisers use the two services, so the services must be declared above them. For Pix
   * the value is the path of its picture, and null, when there is no acquirer, takes it away.
   */
  protected readonly online = {
    credito: toSignal(this.bandeirasOnline('credito', this.adquirenteService.adquirenteCredito$), { initialValue: [] }),
    debito: toSignal(this.bandeirasOnline('debito', this.adquirenteService.adquirenteDebito$), { initialValue: [] }),
    pix: toSignal(
      this.adquirenteService.adquirentePix$.pipe(
        filter((adquirente) => !adquirente || adquirente.tiposDePagamento.pix),
        map((adquirente) => adquirente && 'assets/imgs/pix.png'),
      ),
    ),
  };
  /**
   * The lists begin empty and Pix undefined, so this is false until the first source has something
   * to show.
   */
  protected readonly temOnline = computed(
    () => this.online.credito().length > 0 || this.online.debito().length > 0 || Boolean(this.online.pix()),
  );

  constructor() {
    // Field initialisers run before this, so the signals have already subscribed when loading
    // begins.
    this.adquirenteService.carregar();
  }

  /** A list that cannot be read stays as it was. */
  private bandeirasOnline(tipo: 'credito' | 'debito', adquirente$: Observable<Adquirente | null>) {
    // When the acquirer changes, `switchMap` drops a request still under way, so a late answer
    // cannot overwrite the newer one. Errors are caught inside it, because outside a single
    // failure would end the stream for later acquirers too.
    return adquirente$.pipe(
      switchMap((adquirente) => {
        // Without an acquirer the list is emptied, unlike after a failure, which emits nothing.
        if (!adquirente) return of([]);
        return from(this.pagamentoOnlineService.buscarBandeiras(tipo)).pipe(
          map(({ bandeiras }) => this.pagamentoOnlineService.bandeiras(bandeiras)),
          catchError(() => EMPTY),
        );
      }),
    );
  }
}
