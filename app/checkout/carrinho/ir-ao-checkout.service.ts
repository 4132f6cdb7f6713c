import { Injectable } from '@angular/core';
import { AcessoService, type PedidoEmAndamento } from '../../accounts/sign-in/acesso.service';
import { AuthService } from '../../accounts/auth.service';
import { nomeCompleto } from '../../accounts/nome-completo';
import { LocalService } from '../../core/business-document/local.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';

/** Leads from the cart to the checkout: at once, or by a sign-in or what is missing of the person's account. */
@Injectable({ providedIn: 'root' })
export class IrAoCheckoutService {
  constructor(
    private readonly acessoService: AcessoService,
    private readonly authService: AuthService,
    private readonly localService: LocalService,
    private readonly navegacao: NavegacaoService,
  ) {}

  /** False when the customer has to stay in the cart. */
  async seguir(pedido: PedidoEmAndamento): Promise<boolean> {
    const { uid, usuario } = this.authService;
    if (!uid) {
      await this.acessoService.abrirAcesso({ fecharPedido: true, criarConta: true });
      return this.authService.uid !== null || this.localService.possuiCadastroCliente;
    }
    if (!this.authService.isCliente() && !this.authService.isAnonimo()) return this.completarCadastro();
    const janela = this.authService.isCliente() && (await this.janelaAntes(usuario?.nome));
    if (janela) await this.navegacao.abrirModal(janela, pedido, { classe: CLASSES[janela] });
    else await this.acessoService.irParaPedidoOuCardapio(true, pedido);
    return true;
  }

  /** The account is not a customer's yet. */
  private async completarCadastro(): Promise<boolean> {
    if (!this.localService.possuiCadastroCliente) return this.acessoService.continuarSemConta(true, true);
    await this.navegacao.abrir('CadastroPage', { fecharPedido: true });
    return true;
  }

  /** Customers who came by a WhatsApp link say who they are first. */
  private async janelaAntes(nome: string | null | undefined): Promise<keyof typeof CLASSES | undefined> {
    if (!nomeCompleto(nome) && (await this.authService.isExisteTokenWpp())) return 'CompletarCadastroAutoPage';
    return this.authService.isExpirouLoginAuto() ? 'ConfirmarUsuarioPage' : undefined;
  }
}

const CLASSES = {
  CompletarCadastroAutoPage: 'floating-completar-cadastro',
  ConfirmarUsuarioPage: 'floating-confirmar-usuario',
} as const;
