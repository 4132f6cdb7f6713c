import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { Destino } from '../../telas';
import type { SecaoConfiguracao } from '../configuracoes/secoes';

interface Assunto {
  titulo: string;
  descricao: string;
  /** Where its settings are: a section of the form, or a screen of their own. */
  secao?: SecaoConfiguracao;
  tela?: Destino;
}

const ASSUNTOS: Assunto[] = [
  {
    titulo: 'Avaliações',
    descricao: 'Permitir cliente avaliar o aplicativo e os pedidos. Divulgue para seus clientes!',
    secao: 'avaliacoes',
  },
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

  protected readonly assuntos = ASSUNTOS.filter(({ tela }) => !tela || this.navegacao.existe(tela));

  protected async abrir({ secao, tela }: Assunto): Promise<void> {
    if (secao) await this.navegacao.abrir('ConfiguracoesPage', { opcao: secao });
    else await this.navegacao.abrirSeExiste(tela!);
  }
}
