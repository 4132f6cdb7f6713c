import { ApplicationRef, Injectable, Injector } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { ehEquipe } from '../accounts/acesso';
import { AuthService } from '../accounts/auth.service';
import { escolherLocal } from '../core/business-document/escolher-local';
import { LocalService } from '../core/business-document/local.service';
import { ColorService } from '../core/color.service';
import { NetworkService } from '../core/network.service';
import { AnalyticsService } from '../core/reporting/analytics.service';
import { depoisDaPrimeiraTela } from '../core/reporting/depois-da-primeira-tela';
import { FacebookService } from '../core/reporting/facebook.service';
import { BotaoVoltarService } from './botao-voltar.service';
import { MenuService } from './menu.service';
import { NavegacaoService } from './navegacao.service';
import { pedeLoginDaEmpresa, primeiraPaginaDaEquipe, vemDeUmaMesa } from './primeira-pagina';
import { SemConexao } from './sem-conexao';
import { telas } from './telas';
import { aplicarTema } from './tema';

/** The products of the menu come first; the side menu loads after them, unless somebody asks for it. */
const FOLGA_DO_CARDAPIO_MS = 800;

/** Starts the app: finds out which business it serves, and where the visitor begins. */
@Injectable({ providedIn: 'root' })
export class InicioService {
  constructor(
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    private readonly colorService: ColorService,
    private readonly analyticsService: AnalyticsService,
    private readonly facebookService: FacebookService,
    private readonly navegacao: NavegacaoService,
    private readonly menu: MenuService,
    private readonly botaoVoltar: BotaoVoltarService,
    private readonly injector: Injector,
    private readonly aplicacao: ApplicationRef,
    // Tells the user by itself when the phone loses its connection.
    readonly rede: NetworkService,
  ) {}

  iniciar(): void {
    this.navegacao.conhecer(telas);
    aplicarTema(this.colorService);
    this.botaoVoltar.ligar();
    this.aplicacao.bootstrap(SemConexao, document.body.appendChild(document.createElement('sem-conexao')));
    this.analyticsService.init();
    if (vemDeUmaMesa(location)) void this.authService.modoConsumo();
    void this.abrirPrimeiraPagina();
  }

  private async abrirPrimeiraPagina(): Promise<void> {
    const paraEquipe = this.authService.isAcessoEmpresa() || pedeLoginDaEmpresa(location);
    await this.definirLocal();
    if (!paraEquipe) this.navegacao.iniciado.set(true);
    this.colorService.event();
    this.facebookService.init();
    const usuario = await firstValueFrom(this.authService.usuario$);
    if (paraEquipe || ehEquipe(usuario)) await this.navegacao.definirRaiz(primeiraPaginaDaEquipe(usuario));
    else if (localStorage.getItem('googleSignInParams')) void this.voltarDoGoogle();
    setTimeout(() => this.menu.carregado.set(true), FOLGA_DO_CARDAPIO_MS);
    await depoisDaPrimeiraTela();
    const { SegundoPlanoService } = await import('./segundo-plano.service');
    this.injector.get(SegundoPlanoService).iniciar();
  }

  private async voltarDoGoogle(): Promise<void> {
    const { VoltaDoGoogleService } = await import('../accounts/volta-do-google.service');
    await this.injector.get(VoltaDoGoogleService).concluir();
  }

  /** Waits for the first business, for example while a new shop is being set up. */
  private async definirLocal(): Promise<void> {
    await firstValueFrom(this.localService.locais$.pipe(filter(({ length }) => length > 0)));
    const { locais, localSalvo } = this.localService;
    this.localService.definirLocal(escolherLocal(locais, location.pathname, localSalvo)!.id!);
    await firstValueFrom(this.localService.local$.pipe(filter(Boolean)));
  }
}
