import { Injectable } from '@angular/core';
import { where } from 'firebase/firestore';
import { BehaviorSubject, combineLatest, map, type Observable, type Subscription } from 'rxjs';
import type { Local } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import { insistir } from '../core/data/insistir';
import type { Adquirente, TipoAdquirente } from './adquirente';

/** The business's acquirers, and which of them takes each kind of payment made in the app; null where there is none. */
@Injectable({ providedIn: 'root' })
export class AdquirenteService {
  private readonly colecao = colecaoDe<Adquirente>(this.localService, 'adquirentes');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly remover = ({ id }: Pick<Adquirente, 'id'>) => this.colecao.excluir(id);

  /** Whether the acquirer does not know the credentials, which the back end has asked by the time they are stored. */
  readonly foiRecusada = async (id: string) => Boolean((await this.colecao.buscarPorIdUmaVez(id))?.recusada);

  /** Every acquirer of the business; undefined until they have been read. */
  adquirentes?: Adquirente[];

  readonly adquirentes$ = new BehaviorSubject<Adquirente[]>([]);
  readonly adquirenteCredito$ = new BehaviorSubject<Adquirente | null>(null);
  readonly adquirenteDebito$ = new BehaviorSubject<Adquirente | null>(null);
  readonly adquirenteAlelo$ = new BehaviorSubject<Adquirente | null>(null);
  readonly adquirentePix$ = new BehaviorSubject<Adquirente | null>(null);

  private seguindo?: Subscription;

  constructor(private readonly localService: LocalService) {
    this.carregar();
  }

  get adquirenteCredito(): Adquirente | null {
    return this.adquirenteCredito$.value;
  }

  get adquirenteDebito(): Adquirente | null {
    return this.adquirenteDebito$.value;
  }

  get adquirenteAlelo(): Adquirente | null {
    return this.adquirenteAlelo$.value;
  }

  get adquirentePix(): Adquirente | null {
    return this.adquirentePix$.value;
  }

  /** Follows the business and its acquirers from now on. */
  carregar(): void {
    this.seguindo?.unsubscribe();
    this.seguindo = combineLatest([this.localService.local$, this.listar()])
      .pipe(insistir())
      .subscribe(([local, adquirentes]) => this.preparar(local, adquirentes));
  }

  preparar(local: Local | null | undefined, adquirentes: Adquirente[]): void {
    const ativo = (tipo: TipoAdquirente) => {
      const id = local?.adquirentesAtivas?.[tipo];
      // Nothing can be paid through one that does not know the business.
      return (id && adquirentes.find((adquirente) => adquirente.id === id && !adquirente.recusada)) || null;
    };
    this.adquirentes = adquirentes;
    this.adquirentes$.next(adquirentes);
    this.adquirenteCredito$.next(ativo('credito'));
    this.adquirenteDebito$.next(ativo('debito'));
    this.adquirenteAlelo$.next(ativo('alelo'));
    this.adquirentePix$.next(ativo('pix'));
  }

  async listarUmaVez(): Promise<Adquirente[]> {
    return (await this.colecao.listarUmaVez()).map(semSegredo);
  }

  listar(): Observable<Adquirente[]> {
    return this.colecao.listar().pipe(map((lista) => lista.map(semSegredo)));
  }

  listarParaCredito = () => this.listarPara('credito');
  listarParaDebito = () => this.listarPara('debito');
  listarParaAlelo = () => this.listarPara('alelo');
  listarParaPix = () => this.listarPara('pix');

  private listarPara(tipo: TipoAdquirente): Observable<Adquirente[]> {
    const serve = where(`tiposDePagamento.${tipo}`, '==', true);
    return this.colecao.listar(serve).pipe(map((lista) => lista.map(semSegredo)));
  }
}

/** Nothing in the app needs the private credential, so it is not kept, wherever it comes from. */
function semSegredo({ clientSecret, ...adquirente }: Adquirente): Adquirente {
  return adquirente;
}
