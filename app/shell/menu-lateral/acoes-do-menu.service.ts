/*
 * Carries out what a person picks in the side menu. `executar` turns the action named by an entry
 * into a function that navigates, opens a dialog or calls an account service; the customer's
 * footer calls some of the public methods directly. Going to the menu of dishes or to another unit
 * passes through `saida`, so the open screen is asked first whether it may be left. No state is
 * kept here: person, business and store are read from the injected services at the moment of the
 * tap.
 */
import { Injectable } from '@angular/core';
import { AcessoService } from '../../accounts/sign-in/acesso.service';
import { AuthService } from '../../accounts/auth.service';
import { ambiente } from '../../core/ambiente';
import { LocalService } from '../../core/business-document/local.service';
import { enderecoDoWhatsApp } from '../../core/contatos';
import { Aparelho } from '../../core/device/aparelho';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { MenuService } from '../../core/screens/menu.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { InicioService } from '../inicio.service';
import type { Acao, Entrada } from '../menu-do-cliente';
import { VisitaService } from '../visita.service';
import { SaidaPeloMenu } from './saida-pelo-menu';
import { SituacaoService } from './situacao.service';

/** What the fixed entries of the side menu do. */
@Injectable({ providedIn: 'root' })
export class AcoesDoMenu {
  constructor(
    private readonly menu: MenuService,
    private readonly navegacao: NavegacaoService,
    private readonly saida: SaidaPeloMenu,
    private readonly situacao: SituacaoService,
    private readonly inicioService: InicioService,
    private readonly visitaService: VisitaService,
    private readonly acessoService: AcessoService,
    private readonly authService: AuthService,
    private readonly localService: LocalService,
    private readonly acaoService: AcaoService,
    private readonly msgService: MsgService,
    private readonly aparelho: Aparelho,
  ) {}

  async executar({ acao, tela }: Entrada): Promise<void> {
    // The store link opens outside the app, so the menu stays as it is; every other action closes
    // it before anything else happens.
    if (acao !== 'loja') this.menu.fechar();
    // Typed as a `Record` over `Acao`, so a new action without a function here does not compile.
    // The table is built on each call because its functions use `tela`, and only the chosen one
    // runs.
    const acoes: Record<Acao, () => unknown> = {
      // An entry without `tela` does nothing: `&&` gives undefined and the await below ends at
      // once.
      abrir: () => tela && this.navegacao.abrir(tela),
      cardapio: () => this.saida.ir(() => this.navegacao.definirRaiz('HomePage')),
      // Without a last order `clone` is undefined and the page is opened all the same.
      repetir: () => this.navegacao.abrir('PedidoClientePage', { clone: this.visitaService.ultimoPedido()?.id }),
      mensagem: () => this.abrirEnviarMensagem(),
      informacoes: () => this.navegacao.abrirModal('DetailNegocioPage'),
      unidade: () => this.saida.ir(() => this.inicioService.alterarUnidade()),
      loja: () => this.abrirLoja(),
      avaliar: () => this.abrirAvaliarAplicativo(),
      entrar: () => this.abrirAcesso(),
      criarConta: () => this.abrirAcesso({ criarConta: true }),
      trocarUsuario: () => this.navegacao.abrirModal('LoginEmpresaPage'),
      sair: () => this.sair(),
    };
    // The functions return plain values or promises, and await takes both. A rejection goes on to
    // the caller of `executar`.
    await acoes[acao]();
  }

  abrirLoja(): void {
    const loja = this.situacao.loja();
    if (loja) abrirLinkExterno(loja.link);
  }

  async redirecionarWhatsApp(): Promise<void> {
    // With no business loaded, the empty object keeps the destructuring from throwing, and both
    // values are undefined.
    const { nome, whatsapp } = this.localService.local ?? {};
    const pergunta = 'Deseja ser redirecionado para o nosso WhatsApp?';
    if (await this.msgService.perguntar('WhatsApp', pergunta, { subtitulo: nome })) {
      // The `!` checks nothing at run time. The customer's footer offers its button only while the
      // business has a `whatsapp`, and another caller must see to the same.
      abrirLinkExterno(enderecoDoWhatsApp(whatsapp!));
    }
  }

  async abrirPrivacidade(): Promise<void> {
    // The footer calls this without `executar`, so the menu has to be closed here.
    this.menu.fechar();
    const title = 'Política de Privacidade';
    await this.navegacao.abrir('ExibeIframePage', { url: ambiente.politicaDePrivacidade, title });
  }

  /** To the customer's own chat, for which he needs an account. */
  async abrirEnviarMensagem(): Promise<void> {
    const { uid } = this.authService;
    if (uid) return this.navegacao.abrir('ChatPage', { uid });
    const aviso = 'Para enviar mensagens é necessário fazer login ou criar uma conta. Fazer isso agora?';
    if (!(await this.msgService.perguntar('Entre ou crie uma conta', aviso))) return;
    // Hands over this same method as `depois`. When it is called, `uid` is read anew, and whoever
    // has one by then lands in the chat without a second tap.
    await this.abrirAcesso({ depois: () => this.abrirEnviarMensagem() });
  }

  private async abrirAcesso(caminho?: Parameters<AcessoService['abrirAcesso']>[0]): Promise<void> {
    await this.navegacao.emLugarDaAberta(() => this.acessoService.abrirAcesso(caminho));
  }

  private async abrirAvaliarAplicativo(): Promise<void> {
    const gosta = await this.msgService.decidir('Avaliação', 'Você está gostando de usar o aplicativo?', [
      { texto: 'Não', valor: false },
      { texto: 'Sim', valor: true },
    ]);
    // The answer has three values. True opens the store and ends at the next line, undefined (no
    // choice made) ends there too, and only false goes on to the suggestion, provided a form is
    // configured.
    if (gosta) this.abrirLoja();
    if (gosta !== false || !ambiente.formularioDeSugestoes) return;
    if (!(await this.msgService.perguntar('Avaliação', 'Gostaria de nos enviar uma sugestão de melhoria?'))) return;
    // The name is the end of the address, so it must be encoded: "Bar & Cia" becomes
    // "Bar%20%26%20Cia", and its "&" cannot begin another parameter. A missing name adds nothing.
    const url = ambiente.formularioDeSugestoes + encodeURIComponent(this.localService.local?.nome ?? '');
    await this.navegacao.abrir('ExibeIframePage', { url, title: 'Avaliar Aplicativo' });
  }

  private async sair(): Promise<void> {
    const aviso = 'Ao confirmar, vai ser necessário fazer login novamente';
    if (!(await this.msgService.perguntar('Sair da sua conta?', aviso))) return;
    // Also without a connection: whoever takes the device next may have switched it off.
    try {
      // Must finish first: the root screen is chosen from what `authService` says after signing
      // out. If it rejects, the person stays on the same screen and is told of the failure.
      await this.authService.sair();
      // The menu asks for its prices as it opens.
      this.authService.modoDelivery();
      await this.navegacao.definirRaiz(this.authService.isAcessoEmpresa() ? 'LoginEmpresaPage' : 'HomePage');
      // Sent only where the app is not installed, and only once the new root screen is in place.
      if (!this.aparelho.instalado) document.dispatchEvent(new Event('deslogado'));
    } catch (erro) {
      this.acaoService.contarFalha(erro, 'Falha ao sair');
    }
  }
}
