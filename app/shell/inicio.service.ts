import { ApplicationRef, Injectable, Injector } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { podeDarBoasVindas, primeiraPagina, vemDeUmaMesa } from '../accounts/primeira-pagina';
import { ambiente } from '../core/ambiente';
import { escolherLocal } from '../core/business-document/escolher-local';
import type { Local } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { Aparelho } from '../core/device/aparelho';
import { abrirLinkExterno } from '../core/device/link-externo';
import { NetworkService } from '../core/device/network.service';
import { ColorService } from '../core/look/color.service';
import { aplicarTema } from '../core/look/tema';
import { depoisDaPrimeiraTela } from '../core/reporting/depois-da-primeira-tela';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { MenuService } from '../core/screens/menu.service';
import { NavegacaoService } from '../core/screens/navegacao.service';
import { carregarTela } from '../telas';
import { BotaoVoltarService } from './botao-voltar.service';
import { pedeLoginDaEmpresa, semPedidoDeLogin } from './pede-login-da-empresa';
import { SemConexao } from './sem-conexao';

/** The products of the menu come first; what only surrounds them loads after this, unless somebody asks for it. */
const FOLGA_DO_CARDAPIO_MS = 800;

/** Starts the app: finds out which business it serves, and where the person begins. */
@Injectable({ providedIn: 'root' })
export class InicioService {
  /** Only the last choice of a business counts. */
  private escolha = 0;

  constructor(
    private readonly injector: Injector,
    private readonly aplicacao: ApplicationRef,
    private readonly aparelho: Aparelho,
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    private readonly colorService: ColorService,
    private readonly errorHandlerService: ErrorHandlerService,
    private readonly navegacao: NavegacaoService,
    private readonly menu: MenuService,
    private readonly botaoVoltar: BotaoVoltarService,
    // Tells the user by itself when the phone loses its connection.
    readonly rede: NetworkService,
  ) {}

  iniciar(): void {
    const { projectId } = ambiente.firebase;
    this.errorHandlerService.informarDadosExtra({ projectId });
    this.errorHandlerService.adicionarEvento({ tipo: 'debug', mensagem: 'MyApp iniciou', data: { projectId } });
    // For scripts of the page that the app is embedded in.
    Object.assign(window, { abrirLinkExterno });
    this.navegacao.conhecer(carregarTela);
    aplicarTema(this.colorService);
    this.botaoVoltar.ligar();
    this.aplicacao.bootstrap(SemConexao, document.body.appendChild(document.createElement('sem-conexao')));
    if (vemDeUmaMesa(location)) void this.authService.modoConsumo();
    // In an open app, such a link changes only the address.
    addEventListener('hashchange', () => pedeLoginDaEmpresa(location) && location.reload());
    this.localService.localAlterado.subscribe((alterado) => alterado && void this.definirLocal(false));
    void this.definirLocal();
    if (this.authService.isAcessoEmpresa()) void this.adiantarPainel();
    void this.iniciarSegundoPlano();
  }

  /** A device of the staff begins with the dashboard, which is large. */
  private async adiantarPainel(): Promise<void> {
    try {
      const pedidos = import('../orders/dashboard/pedidos/adiantar-painel');
      const [{ adiantarPainel }] = await Promise.all([pedidos, this.navegacao.classeDe('PedidosPage')]);
      adiantarPainel(this.injector);
    } catch {
      // Without a connection nothing comes; whoever opens the dashboard is told so.
    }
  }

  /** Chooses the business again: the visitor does, where there are several. */
  async alterarUnidade(): Promise<void> {
    this.localService.alterarStorage();
    await this.definirLocal(false);
  }

  /** Waits for the first business, for example while a new shop is being set up. */
  async definirLocal(peloEndereco = true): Promise<void> {
    const escolha = ++this.escolha;
    const locais = await firstValueFrom(this.localService.locais$.pipe(filter(({ length }) => length > 0)));
    const caminho = peloEndereco ? location.pathname : '';
    const local =
      (await this.localDoLink(locais, caminho)) ?? escolherLocal(locais, caminho, this.localService.localSalvo);
    if (local) this.localService.definirLocal(local.id!);
    else await this.navegacao.abrirModal('EscolherLocalPage', {}, { obrigatorio: true, classe: 'tela-cheia' });
    if (!peloEndereco) this.esquecerEndereco();
    if (escolha === this.escolha) await this.carregarLocal();
  }

  /** A link that was sent to a customer names no business. It leads to the one that has sent it. */
  private async localDoLink(locais: Local[], caminho: string): Promise<Local | undefined> {
    const token = caminho.slice(1);
    if (!token || locais.length < 2 || escolherLocal(locais, caminho, null)) return undefined;
    return (await import('../accounts/local-do-link')).localDoLink(this.localService, locais, token);
  }

  /** After a reload the address would bring back the business that it leads to, in the place of the chosen one. */
  private esquecerEndereco(): void {
    const { pathname, search } = location;
    if (pathname !== '/') this.botaoVoltar.trocarEndereco(`/${search}`);
  }

  /** Opens the first page of the current business, and starts all that depends on it. */
  async carregarLocal(): Promise<void> {
    const local = await firstValueFrom(this.localService.local$.pipe(filter(Boolean)));
    const visita = this.entrarPeloLink();
    if (this.vaiAoCardapio(local)) await this.navegacao.definirRaiz('HomePage');
    this.colorService.event();
    if (local.config?.facebookConfig?.pixel) void this.iniciarPixel();
    this.anunciar(local.id!);
    if (!this.vaiAoCardapio(local)) await visita;
    await this.abrirPrimeiraPagina(local);
    // On a wide window it stands beside the screens.
    const folga = matchMedia('(min-width: 992px)').matches ? 0 : FOLGA_DO_CARDAPIO_MS;
    setTimeout(() => this.menu.carregado.set(true), folga);
  }

  /** Most customers can be told from the staff, and see their menu, before their document has arrived. */
  private vaiAoCardapio(local: Local): boolean {
    const { instalado } = this.aparelho;
    const daEquipe = this.authService.isAcessoEmpresa() || pedeLoginDaEmpresa(location);
    const chegada = { instalado, local, voltaDoGoogle: voltaDoGoogle(), mesa: vemDeUmaMesa(location) };
    return !daEquipe && !podeDarBoasVindas(chegada);
  }

  private async abrirPrimeiraPagina(local: Local): Promise<void> {
    const { authService } = this;
    const usuario = await authService.usuarioPronto();
    const pagina = primeiraPagina({
      usuario,
      anonimo: authService.isAnonimo(),
      pedeLogin: pedeLoginDaEmpresa(location),
      aparelhoDaEquipe: authService.isAcessoEmpresa(),
      instalado: this.aparelho.instalado,
      local,
      voltaDoGoogle: voltaDoGoogle(),
      mesa: vemDeUmaMesa(location),
    });
    if (pagina === 'PedidosPage' || pagina === 'LoginEmpresaPage') authService.salvarAcessoEmpresa();
    // The device remembers it from now on, until somebody goes to the menu from there.
    if (pedeLoginDaEmpresa(location)) this.botaoVoltar.trocarEndereco(semPedidoDeLogin(location));
    if (pagina !== 'HomePage' || !this.vaiAoCardapio(local)) await this.navegacao.definirRaiz(pagina);
    if (pagina === 'HomePage' && voltaDoGoogle()) await this.voltarDoGoogle();
  }

  /** An address that names no business may be a link that was sent to a customer. Ends once that has signed him in. */
  private async entrarPeloLink(): Promise<void> {
    const { locais } = this.localService;
    const { pathname } = location;
    if (pathname === '/' || (locais.length > 1 && escolherLocal(locais, pathname, null))) return;
    const { VisitaPeloLinkService } = await import('../accounts/visita-pelo-link.service');
    await this.injector.get(VisitaPeloLinkService).iniciar();
  }

  private async voltarDoGoogle(): Promise<void> {
    const { VoltaDoGoogleService } = await import('../accounts/sign-in/volta-do-google.service');
    await this.injector.get(VoltaDoGoogleService).concluir();
  }

  private async iniciarSegundoPlano(): Promise<void> {
    await depoisDaPrimeiraTela();
    const { SegundoPlanoService } = await import('./segundo-plano.service');
    this.injector.get(SegundoPlanoService).iniciar();
  }

  /** Few businesses have one. */
  private async iniciarPixel(): Promise<void> {
    await this.authService.usuarioPronto();
    const { FacebookService } = await import('../analytics/facebook.service');
    await this.injector.get(FacebookService).init();
  }

  private anunciar(localId: string): void {
    this.localService.recuperarImpressoras(localId);
    this.localService.recuperarImpressorasPedidos(localId);
    this.localService.recuperarImpressorasNotasFiscais(localId);
    if (!this.aparelho.instalado) {
      document.dispatchEvent(new CustomEvent('localSelecionado', { detail: { localId } }));
    }
    this.errorHandlerService.informarDadosExtra({ localId });
    this.errorHandlerService.adicionarEvento({ tipo: 'info', mensagem: 'Local foi carregado', data: { localId } });
  }
}

/** Somebody went to Google to sign in, and is expected back. */
function voltaDoGoogle(): boolean {
  return localStorage.getItem('googleSignInParams') !== null;
}
