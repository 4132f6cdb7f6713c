import { Injectable } from '@angular/core';
import { LocalService } from '../../core/business-document/local.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AcessoService } from './acesso.service';
import { AuthService } from '../auth.service';
import { celularDaConta } from '../celular-da-conta';
import { CadastroService } from './cadastro.service';

/** What the person was doing when he left for Google's page. */
const CAMINHO = 'googleSignInParams';

interface Caminho {
  fecharPedido?: boolean;
  wppCelular?: string | null;
}

/** Finishes the sign-in of somebody who comes back from Google's page, and lets him go on. */
@Injectable({ providedIn: 'root' })
export class VoltaDoGoogleService {
  constructor(
    private readonly authService: AuthService,
    private readonly acessoService: AcessoService,
    private readonly cadastroService: CadastroService,
    private readonly localService: LocalService,
    private readonly navegacao: NavegacaoService,
  ) {}

  /** Whether the page was loaded on the way back. */
  get pendente(): boolean {
    const caminho = localStorage.getItem(CAMINHO);
    return Boolean(caminho) && caminho !== 'undefined';
  }

  /** Called once the menu is open; the next screen opens above it. */
  async concluir(): Promise<void> {
    if (!this.pendente) return;
    const { fecharPedido, wppCelular } = lerCaminho();
    const resultado = await this.authService.obterResultadoRedirecionamento();
    if (!resultado?.user) return;
    if (await this.authService.usuarioPronto()) {
      await this.acessoService.seguirDepoisDoAcesso(fecharPedido, 'google');
    } else if (!(await this.cadastrar(wppCelular))) {
      await this.navegacao.abrir('CadastroPage', { fecharPedido, tag: 'google' });
    } else {
      await this.acessoService.darBoasVindas(fecharPedido);
    }
  }

  /** A Google account often tells all that the business wants to know; false when the customer has to be asked. */
  private async cadastrar(wppCelular?: string | null): Promise<boolean> {
    const { venderParaMaior, cpfObrigatorio, exibeCpfCadastro } = this.localService.config ?? {};
    const { nome, email, phone } = this.authService;
    const celular = celularDaConta(phone) || (inteiro(wppCelular) ? wppCelular : null);
    if (venderParaMaior || (cpfObrigatorio && exibeCpfCadastro) || !nome || !email || !celular) return false;
    await this.cadastroService.salvar({ nome, email, celular }, 'google');
    return true;
  }
}

/** The person may have left for Google while he was typing it. */
function inteiro(celular: string | null | undefined): boolean {
  return (celular ?? '').replace(/\D/g, '').length >= 10;
}

/** Read once: a reload must not sign anybody up again. */
function lerCaminho(): Caminho {
  const texto = localStorage.getItem(CAMINHO);
  localStorage.removeItem(CAMINHO);
  try {
    return (JSON.parse(texto ?? '{}') as Caminho | null) ?? {};
  } catch {
    return {};
  }
}
