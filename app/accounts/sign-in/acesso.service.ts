import { Injectable } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { AcaoService } from '../../core/messages/acao.service';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AnalyticsService } from '../../analytics/analytics.service';
import { FacebookService } from '../../analytics/facebook.service';
import type { NomeTela } from '../../telas';
import { ehEquipe } from '../acesso';
import { AuthService } from '../auth.service';
import { primeiraPaginaDaEquipe } from '../primeira-pagina';
import type { TagCadastro } from '../usuario';

interface Caminho {
  /** The person is on the way to placing an order. */
  fecharPedido?: boolean;
  /** Begin with a new account instead of a sign-in. */
  criarConta?: boolean;
  /** What the person wanted to see, for which he needs the account. */
  depois?: () => Promise<void>;
}

/** The order that the cart is about to close, handed on to the checkout. */
export interface PedidoEmAndamento {
  id?: string;
  isEdicao?: boolean;
}

/** These screens make way for the one that follows the sign-in. */
const TELAS_DE_ACESSO: NomeTela[] = ['CelularPage', 'EmailPage', 'CadastroPage'];

const BOAS_VINDAS = 'Obrigado por cadastrar. Aproveite nossas vantagens e faça seus pedidos no aplicativo!';

/** The ways through sign-in and sign-up: which screen a business begins with, and which one comes after it. */
@Injectable({ providedIn: 'root' })
export class AcessoService {
  private depois?: () => Promise<void>;

  constructor(
    private readonly authService: AuthService,
    private readonly localService: LocalService,
    private readonly navegacao: NavegacaoService,
    private readonly loadingService: LoadingService,
    private readonly msgService: MsgService,
    private readonly acaoService: AcaoService,
    private readonly errorHandlerService: ErrorHandlerService,
    private readonly analyticsService: AnalyticsService,
    private readonly facebookService: FacebookService,
  ) {}

  /** Opens the sign-in that the business offers. One without customer accounts lets the person go on without one. */
  async abrirAcesso({ fecharPedido, criarConta, depois }: Caminho = {}): Promise<void> {
    this.depois = depois;
    const exibirEmail = this.localService.isLoginEmail();
    if (this.localService.isLoginCelular() || this.localService.isLoginWhatsApp()) {
      await this.navegacao.abrir('CelularPage', { exibirEmail, fecharPedido, criarConta });
    } else if (exibirEmail) {
      await this.navegacao.abrir('EmailPage', { fecharPedido, criarConta });
    } else {
      await this.continuarSemConta(fecharPedido);
    }
  }

  /**
   * Goes where the person who has just signed in was going: to the checkout or the menu, as staff to the orders, and
   * without a complete document to the sign-up form.
   */
  async seguirDepoisDoAcesso(fecharPedido = false, tag?: TagCadastro): Promise<void> {
    const usuario = await this.authService.usuarioPronto();
    if (ehEquipe(usuario)) {
      this.authService.salvarAcessoEmpresa();
      await this.navegacao.definirRaiz(primeiraPaginaDaEquipe(usuario));
    } else if (usuario?.tipo && usuario.nome && (tag === 'email' ? usuario.email : usuario.celular)) {
      await this.irParaPedidoOuCardapio(fecharPedido);
    } else {
      await this.navegacao.abrir('CadastroPage', { fecharPedido, tag });
      await this.tirarAcesso();
      if (tag === 'celular') this.msgService.exibirToast('Para criar a conta, informe os dados pessoais.');
    }
  }

  /** Greets a new customer, whose document has just been written, and lets him go on. */
  async darBoasVindas(fecharPedido = false): Promise<void> {
    const usuario = await firstValueFrom(this.authService.usuario$.pipe(filter(Boolean)));
    await this.irParaPedidoOuCardapio(fecharPedido);
    if (fecharPedido) this.msgService.exibirToast('Cadastro realizado com sucesso!');
    else this.msgService.exibirAlert('Bem-vindo(a)', BOAS_VINDAS);
    this.analyticsService.enviarCadastro(usuario);
    this.facebookService.eventoCadastro();
  }

  /** To the checkout, in place of the sign-in screens, or to the menu. */
  async irParaPedidoOuCardapio(fecharPedido = false, pedido: PedidoEmAndamento = {}): Promise<void> {
    if (fecharPedido) {
      await this.navegacao.abrir('PedidoClientePage', pedido);
      await this.tirarAcesso();
    } else {
      await this.navegacao.definirRaiz('HomePage');
      await this.depois?.();
    }
    this.depois = undefined;
  }

  /**
   * Goes on without an account, if the business allows it; false when the person has to stay. `trocar` also leaves an
   * account that is of no use here.
   */
  async continuarSemConta(fecharPedido = false, trocar = false): Promise<boolean> {
    return this.entrarSemConta(
      () => this.authService.loginAnonimo(trocar),
      () => this.irParaPedidoOuCardapio(fecharPedido),
      'Não foi possível continuar sem uma conta, tente novamente!',
    );
  }

  /**
   * Leaves the account and lets the person order with another one, or without any where the business offers none.
   * False when that failed.
   */
  async trocarConta(pedido: PedidoEmAndamento): Promise<boolean> {
    await this.authService.sair();
    if (this.localService.possuiCadastroCliente) {
      await this.abrirAcesso({ fecharPedido: true, criarConta: true });
      return true;
    }
    return this.entrarSemConta(
      () => this.authService.loginAnonimo(true),
      () => this.irParaPedidoOuCardapio(true, pedido),
      'Não foi possível continuar. Tente novamente ou entre em contato conosco!',
    );
  }

  /** Somebody who stands at the sign-in has got in without it. His order goes on in the cart. */
  async deixarAcesso(fecharPedido = false): Promise<void> {
    if (fecharPedido) await this.navegacao.abrir('CarrinhoPage');
    for (const tela of TELAS_DE_ACESSO) await this.navegacao.tirar(tela);
    this.msgService.exibirToast('Você já entrou na sua conta.');
  }

  private async tirarAcesso(): Promise<void> {
    for (const tela of TELAS_DE_ACESSO) await this.navegacao.remover(tela);
  }

  private async entrarSemConta(
    entrar: () => ReturnType<AuthService['loginAnonimo']>,
    seguir: () => Promise<void>,
    recusa: string,
  ): Promise<boolean> {
    try {
      // A first try may have got that far, and no further.
      const anonimo = this.authService.isAnonimo() || (await this.loadingService.durante(entrar))?.user;
      if (anonimo) {
        await seguir();
        return true;
      }
      this.msgService.exibirAlert('Erro', recusa);
      // The business offers no way in at all, and nobody there sees it.
      this.errorHandlerService.adicionarEvento({
        mensagem: 'Resultado login anônimo',
        tipo: 'debug',
        data: { anonimo },
      });
      this.errorHandlerService.registrarErro(new Error('O login anônimo não trouxe nenhum usuário.'));
    } catch (erro) {
      this.acaoService.contarFalha(erro, 'Erro ao cadastrar', 'Tente novamente ou entre em contato conosco!');
    }
    return false;
  }
}
