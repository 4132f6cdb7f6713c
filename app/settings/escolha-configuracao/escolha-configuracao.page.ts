/*
 * Offers the subjects of the settings as cards, marks those that still lack something and opens
 * the one that is chosen. A subject leads either to a section of the shared settings page or to a
 * screen of its own, and `abrir` tells the two apart. The marks follow the live business document,
 * so they change when the settings do.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { NomeTela } from '../../telas';
import type { SecaoConfiguracao } from '../configuracoes/secoes';
import { faltaPreencher } from './falta-preencher';

/**
 * Each entry of ASSUNTOS sets either `secao` or `tela`. The type does not enforce this, but
 * `abrir` relies on it.
 */
interface Assunto {
  titulo: string;
  descricao: string;
  /** Where its settings are: a section of the form, or a screen of their own. */
  secao?: SecaoConfiguracao;
  tela?: NomeTela;
}

/**
 * The texts are for display; `secao` and `tela` decide where a card leads. A `secao` has to be a
 * key of `secoes`, which the compiler checks.
 */
const ASSUNTOS: Assunto[] = [
  { titulo: 'Produtos', descricao: 'Ingredientes, opções e observações.', secao: 'produtos' },
  {
    titulo: 'Pedidos',
    descricao:
      'Ativar para consumo, retirar no local, n. da mesa, quantidade de pessoas no pedido, valor mínimo, tempo de entrega e impressão.',
    secao: 'pedidos',
  },
  {
    titulo: 'Avaliações',
    descricao: 'Permitir cliente avaliar o aplicativo e os pedidos. Divulgue para seus clientes!',
    secao: 'avaliacoes',
  },
  {
    titulo: 'Cadastros',
    descricao:
      'Permite o cliente informar data de nascimento, ativar venda para maiores de idade, e como o cliente cadastra.',
    secao: 'cadastros',
  },
  { titulo: 'Nota Fiscal', descricao: 'Configure os parâmetros para emissão de NFC-e.', secao: 'notafiscal' },
  {
    titulo: 'Financeiro',
    descricao: 'Gestão completa do financeiro do seu negócio.',
    tela: 'FinanceiroConfigPage',
  },
  {
    titulo: 'Controle de Estoque',
    descricao: 'Gestão completa do controle de estoque do seu negócio.',
    tela: 'EstoqueConfigPage',
  },
  {
    titulo: 'WhatsApp',
    descricao: 'Módulo do WhatsApp para enviar notificações, campanha de marketing e chatbot.',
    tela: 'WhatsappConfigPage',
  },
  {
    titulo: 'Pixel do Facebook',
    descricao: 'Configure o Pixel no App para rastrear a atividade dos seus clientes por anúncios do Facebook.',
    secao: 'facebook',
  },
  {
    titulo: 'Segurança do app',
    descricao:
      'Defina uma senha administrador para usar em exclusão de pedido, exclusão de produtos e acesso de relatórios.',
    secao: 'seguranca',
  },
  {
    titulo: 'Outros',
    descricao: 'Defina o segmento da empresa, layout do aplicativo e dos produtos.',
    secao: 'outros',
  },
];

/** Leads to the settings of the business, one card for each subject. */
@Component({
  selector: 'page-escolha-configuracao',
  imports: [CabecalhoTela, IonContent],
  templateUrl: './escolha-configuracao.page.html',
  styleUrl: './escolha-configuracao.page.scss',
})
export class EscolhaConfiguracaoPage {
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Undefined until the first value arrives. `inject` and `toSignal` both need the injection
   * context that a field initialiser has, and `toSignal` ends the subscription when the screen is
   * destroyed.
   */
  private readonly local = toSignal(inject(LocalService).local$.pipe(avisarFalha()));
  protected readonly assuntos = ASSUNTOS;

  /**
   * Says no while the business is still loading, so no mark flashes up too early. Subjects with a
   * screen of their own have no `secao` and are not marked either.
   */
  protected temCamposPreencher({ secao }: Assunto): boolean {
    return faltaPreencher(secao, this.local()?.config);
  }

  /**
   * A section goes to the shared page with its key as the parameter: "Cadastros" opens
   * ConfiguracoesPage with `opcao` set to 'cadastros'. "Financeiro" has no section and opens
   * FinanceiroConfigPage directly. If both were set, the section would win.
   */
  protected async abrir({ secao, tela }: Assunto): Promise<void> {
    if (secao) await this.navegacao.abrir('ConfiguracoesPage', { opcao: secao });
    else await this.navegacao.abrir(tela!);
  }
}
