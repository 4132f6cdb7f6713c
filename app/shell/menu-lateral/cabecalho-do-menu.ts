/*
 * Shows the top of the side menu: greeting, first name, rating and the buttons this person may
 * use. What is shown is computed from the signals of `SituacaoService`, so it follows a change of
 * user or business without further calls. A tap that replaces the screen goes through `saida`; the
 * ratings open as a modal and only need the menu closed.
 */
import { Component, computed, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { personOutline, printOutline, settingsOutline, star } from 'ionicons/icons';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { TipoUsuario } from '../../accounts/usuario';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { Logo } from '../../core/look/logo';
import { MenuService } from '../../core/screens/menu.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { notaMedia } from '../../history/nota-media';
import type { NomeTela } from '../../telas';
import { saudacao } from '../saudacao';
import { SaidaPeloMenu } from './saida-pelo-menu';
import { SituacaoService } from './situacao.service';

addIcons({ personOutline, printOutline, settingsOutline, star });

/**
 * `visivel` is settled when the list is built. `senha` names what the administrator's password is
 * asked for; without it the page opens directly.
 */
interface Botao {
  nome: string;
  icone: string;
  tela: NomeTela;
  visivel: boolean;
  senha?: AcaoSenhaAdm;
}

/** The business, the person, and what is that person's own. */
@Component({
  selector: 'cabecalho-do-menu',
  imports: [IonIcon, Logo],
  templateUrl: './cabecalho-do-menu.html',
  styleUrl: './cabecalho-do-menu.scss',
})
export class CabecalhoDoMenu {
  private readonly menu = inject(MenuService);
  private readonly saida = inject(SaidaPeloMenu);
  private readonly navegacao = inject(NavegacaoService);
  private readonly senhaAdmService = inject(SenhaAdmService);

  protected readonly situacao = inject(SituacaoService);
  /**
   * Worked out once, when the component is created, so it does not change with the hour while the
   * menu lives.
   */
  protected readonly saudacao = saudacao(new Date());
  /**
   * Trimmed before splitting, since " Ana Maria" would otherwise give an empty first part instead
   * of "Ana".
   */
  protected readonly primeiroNome = computed(() => this.situacao.usuario()?.nome?.trim().split(' ')[0]);
  protected readonly nota = computed(() => {
    // The default makes a business without an average count as 0, and 0 shows no rating, even
    // where ratings are switched on.
    const { config, mediaAvaliacoes = 0 } = this.situacao.local() ?? {};
    return config?.exibeAvaliacoesClientes && mediaAvaliacoes > 0 ? notaMedia(mediaAvaliacoes) : undefined;
  });

  /**
   * A customer gets the account button alone, staff get the printers as well, and only management
   * among the staff gets the settings.
   */
  protected readonly botoes = computed(() => {
    const { tipo } = this.situacao.usuario() ?? {};
    const equipe = this.situacao.equipe();
    const botoes: Botao[] = [
      {
        nome: 'Minha conta',
        icone: 'person-outline',
        tela: 'DetailUsuarioPage',
        visivel: equipe || tipo === 'Cliente',
      },
      { nome: 'Impressoras', icone: 'print-outline', tela: 'ImpressaoPage', visivel: equipe },
      {
        nome: 'Configurações',
        icone: 'settings-outline',
        tela: 'EscolhaConfiguracaoPage',
        visivel: equipe && tipo === TipoUsuario.gerencia,
        senha: AcaoSenhaAdm.configuracao,
      },
    ];
    return botoes.filter(({ visivel }) => visivel);
  });

  protected async abrir({ tela, senha }: Botao): Promise<void> {
    const abrir = () => this.navegacao.trocar(tela);
    // The password comes after the question of leaving, so a person who stays on the open screen
    // is not asked for it.
    await this.saida.ir(() => (senha ? this.senhaAdmService.comSenhaAdm(senha, abrir) : abrir()));
  }

  protected async abrirHomeLogo(): Promise<void> {
    // Staff are not taken to the customers' home page; for them the logo just closes the menu.
    if (this.situacao.equipe()) this.menu.fechar();
    else await this.saida.ir(() => this.navegacao.definirRaiz('HomePage'));
  }

  protected abrirAvaliacoes(): void {
    this.menu.fechar();
    void this.navegacao.abrirModal('ExibeAvaliacoesPage');
  }
}
