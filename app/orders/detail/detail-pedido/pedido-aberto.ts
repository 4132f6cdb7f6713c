import { computed, ElementRef, inject, Injectable, signal, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, filter, map, of, switchMap, type Observable } from 'rxjs';
import { ehEquipe, operaCaixa } from '../../../accounts/acesso';
import { AuthService } from '../../../accounts/auth.service';
import { TipoUsuario } from '../../../accounts/usuario';
import { LocalService } from '../../../core/business-document/local.service';
import { insistir } from '../../../core/data/insistir';
import { AvaliacaoService } from '../../../history/avaliacao.service';
import type { Pessoa } from '../../movimentos';
import { StatusPedido, type Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';

/** The order that the screen shows, live, and who is looking at it. Every section of the screen reads it here. */
@Injectable()
export class PedidoAberto {
  private readonly pedidoService = inject(PedidoService);
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly avaliacaoService = inject(AvaliacaoService);
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly id = signal<string | undefined>(undefined);
  private readonly inicial = signal<Pedido | undefined>(undefined);
  /** Null once the order is gone. */
  private readonly guardado: Signal<Pedido | null | undefined>;

  readonly pedido = computed(() => this.guardado() ?? this.inicial());
  readonly sumiu = computed(() => this.guardado() === null);

  readonly local = toSignal(this.localService.local$);
  readonly usuario = toSignal(this.authService.usuario$);
  readonly pessoa = computed((): Pessoa => ({ usuario: this.usuario(), anonimo: this.authService.isAnonimo() }));
  readonly equipe = computed(() => ehEquipe(this.usuario()));
  /** A customer with an account. */
  readonly cliente = computed(() => this.usuario()?.tipo === TipoUsuario.cliente);
  /** Whoever takes orders out himself. */
  readonly entrega = computed(() => this.usuario()?.tipo === TipoUsuario.entregador);
  /** Whoever sends the deliverers out. */
  readonly atende = computed(() => operaCaixa(this.usuario()));

  /** Whether the customer has rated the order; undefined for others, and while it is not known. */
  readonly avaliado: Signal<boolean | undefined>;

  constructor() {
    const id$ = toObservable(this.id).pipe(filter((id) => id !== undefined));
    this.guardado = toSignal(id$.pipe(switchMap((id) => this.seguir(id))));
    const avaliar$ = toObservable(
      computed(() => (this.cliente() && this.pedido()?.status === StatusPedido.finalizado ? this.id() : undefined)),
    );
    this.avaliado = toSignal(
      avaliar$.pipe(
        switchMap((id) => (id ? this.avaliacaoService.buscarPorIdDoPedido(id) : of(undefined))),
        map((avaliacoes) => avaliacoes && avaliacoes.length > 0),
        insistir<boolean | undefined>(),
      ),
    );
  }

  abrir(id: string, inicial?: Pedido): void {
    this.inicial.set(inicial);
    this.id.set(id);
  }

  /** Closes the screen, also while another one covers it. */
  async fechar(): Promise<void> {
    await this.elemento.closest('ion-modal')?.dismiss();
  }

  private readonly insistir = insistir<Pedido | null>();

  private seguir(id: string): Observable<Pedido | null> {
    return this.pedidoService.buscarPorId(id).pipe(
      map((pedido) => pedido ?? null),
      // Only its owner may read an order, and one that is gone has no owner.
      catchError((erro: { code?: string }) => {
        if (erro.code === 'permission-denied') return of(null);
        throw erro;
      }),
      this.insistir,
    );
  }
}
