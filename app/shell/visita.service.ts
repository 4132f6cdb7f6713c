/*
 * Follows who is signed in and at which business, and prepares the app for each such visit.
 * `iniciar` subscribes once to the user stream and turns each emission into a text key; a changed
 * key makes `receber` run, which reports the visit, stores the device and loads stock settings for
 * staff or the last order for customers. The results end up in signals, so readers need not wait
 * for any call. The key also marks which visit an answer about the stock belongs to.
 */
import { computed, Injectable, Injector, signal } from '@angular/core';
import { distinctUntilChanged, map } from 'rxjs';
import { ehEquipe } from '../accounts/acesso';
import { AuthService } from '../accounts/auth.service';
import { lerDispositivo } from '../accounts/dispositivo';
import { TipoUsuario, type Usuario } from '../accounts/usuario';
import { UsuarioService } from '../accounts/usuario.service';
import { LocalService } from '../core/business-document/local.service';
import { Aparelho } from '../core/device/aparelho';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import type { PedidoService } from '../orders/pedido.service';
import { EstoqueService } from '../stock/estoque.service';
import { AnalyticsService } from '../analytics/analytics.service';
import { EventoAnalytics } from '../analytics/eventos-analytics';

/** What the frame finds out about whoever uses the app, each time that person or the business changes. */
@Injectable({ providedIn: 'root' })
export class VisitaService {
  /** The customer's last order, when it can be repeated. */
  readonly ultimoPedido = computed(() => this.pedidoService()?.ultimoPedido());
  /** The business keeps a stock. */
  readonly estoqueAtivo = signal(false);

  /** Loaded for customers only. */
  private readonly pedidoService = signal<PedidoService | undefined>(undefined);
  private iniciou = false;
  /** Answers that come late belong to a visit that is over. */
  private visita?: string;

  constructor(
    private readonly injector: Injector,
    private readonly aparelho: Aparelho,
    private readonly authService: AuthService,
    private readonly usuarioService: UsuarioService,
    private readonly localService: LocalService,
    private readonly estoqueService: EstoqueService,
    private readonly analyticsService: AnalyticsService,
    private readonly errorHandlerService: ErrorHandlerService,
  ) {}

  iniciar(): void {
    // A second call would subscribe again, and every visit would be counted and stored twice.
    if (this.iniciou) return;
    this.iniciou = true;
    const { authService, localService } = this;
    // This hears every emission that has a user, also those that the key below filters out, so
    // `logado` can be sent more than once for the same person.
    authService.usuario$.subscribe((usuario) => usuario && anunciar(usuario));
    // For business `L1` with nobody signed in and a null uid the key is `L1 null undefined`;
    // signing in changes it. A new name or phone number leaves it the same, so `receber` does not
    // run again for that.
    authService.usuario$
      .pipe(
        map((usuario) => `${localService.local?.id} ${authService.uid} ${usuario?.tipo}`),
        distinctUntilChanged(),
      )
      .subscribe((visita) => void this.receber(visita).catch(relatarAoBugsnag));
    this.estoqueService.configurado.subscribe(({ ativado }) => this.estoqueAtivo.set(ativado));
  }

  private async receber(visita: string): Promise<void> {
    // Has to come before anything is awaited: from here on an answer that is still under way for
    // the earlier key no longer matches.
    this.visita = visita;
    // Until the new answer is there, the setting of the business before must not show.
    this.estoqueAtivo.set(false);
    const { usuario, uid } = this.authService;
    if (!ehEquipe(usuario)) {
      // The opening is counted for everyone outside the staff, also without an account; only the
      // identification needs a uid.
      if (uid) this.analyticsService.setUser(uid);
      this.analyticsService.enviarEvento(EventoAnalytics.abriuApp);
    }
    if (!usuario) return;
    // The three run side by side. Where a condition fails, `&&` leaves a plain `false`, which
    // `Promise.all` accepts as already done. The first rejection goes to the `catch` in `iniciar`,
    // while the others still run on.
    await Promise.all([
      this.salvarDadosApp(usuario),
      ehEquipe(usuario) && this.lerEstoque(visita),
      usuario.tipo === TipoUsuario.cliente && this.lerUltimoPedido(uid),
    ]);
  }

  private async salvarDadosApp({ uid, nome, celular, tipo }: Usuario): Promise<void> {
    const device = await lerDispositivo(this.aparelho.instalado);
    const usuario = { uid, nome, celular, tipo, device };
    this.errorHandlerService.informarDadosExtra({ usuario });
    this.errorHandlerService.adicionarEvento({
      tipo: 'user',
      mensagem: 'Usuário foi definido/atualizado',
      data: { usuario },
    });
    // Caught here, so that a device that could not be stored is reported without making the whole
    // visit fail.
    await this.usuarioService.atualizarDevice(uid!, device).catch(relatarAoBugsnag);
  }

  private async lerEstoque(visita: string): Promise<void> {
    const configuracao = await this.estoqueService.buscarConfiguracao();
    // If the person goes from business A to B while A is still being asked, `this.visita` already
    // holds B's key and A's answer is dropped. No configuration counts as no stock.
    if (visita === this.visita) this.estoqueAtivo.set(Boolean(configuracao?.ativado));
  }

  private async lerUltimoPedido(uid: string | null): Promise<void> {
    // Imported only now, so that the order code is not loaded for staff or for someone without an
    // account. The import at the top is of the type alone, which is why the constructor cannot ask
    // for this service.
    const { PedidoService } = await import('../orders/pedido.service');
    const pedidoService = this.injector.get(PedidoService);
    this.pedidoService.set(pedidoService);
    await pedidoService.carregarUltimoPedido(uid);
  }
}

/** Scripts of the page that the app is embedded in may want to know. */
function anunciar({ uid }: Usuario): void {
  document.dispatchEvent(new CustomEvent('logado', { detail: { uid } }));
}
