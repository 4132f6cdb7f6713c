import { Injectable } from '@angular/core';
import { BehaviorSubject, combineLatest, type Observable, type Subscription } from 'rxjs';
import type { Local } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import type { Adquirente, TipoAdquirente } from './adquirente';

/** Knows which acquirer takes each kind of payment made in the app; null where there is none. */
@Injectable({ providedIn: 'root' })
export class AdquirenteService {
  readonly adquirenteCredito$ = new BehaviorSubject<Adquirente | null>(null);
  readonly adquirenteDebito$ = new BehaviorSubject<Adquirente | null>(null);
  readonly adquirenteAlelo$ = new BehaviorSubject<Adquirente | null>(null);
  readonly adquirentePix$ = new BehaviorSubject<Adquirente | null>(null);

  private seguindo?: Subscription;

  constructor(private readonly localService: LocalService) {}

  /** Follows the business and its acquirers from now on. */
  carregar(): void {
    this.seguindo?.unsubscribe();
    this.seguindo = combineLatest([this.localService.local$, this.listar()]).subscribe(([local, adquirentes]) =>
      this.preparar(local, adquirentes),
    );
  }

  listar(): Observable<Adquirente[]> {
    return this.localService.consultar('adquirentes');
  }

  preparar(local: Local | null, adquirentes: Adquirente[]): void {
    const ativo = (tipo: TipoAdquirente) => {
      const id = local?.adquirentesAtivas?.[tipo];
      return (id && adquirentes.find((adquirente) => adquirente.id === id)) || null;
    };
    this.adquirenteCredito$.next(ativo('credito'));
    this.adquirenteDebito$.next(ativo('debito'));
    this.adquirenteAlelo$.next(ativo('alelo'));
    this.adquirentePix$.next(ativo('pix'));
  }
}
