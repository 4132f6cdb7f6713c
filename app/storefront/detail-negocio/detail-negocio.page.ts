/*
 * Gathers what the page of a business shows from several live sources: the business itself, its
 * reviews, its opening hours and the user who is looking. Each source becomes a signal, and the
 * computed values join them, so the page fills up as answers arrive, in whatever order. The
 * methods only lead elsewhere: to another screen, a modal or an external link.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  callOutline,
  createOutline,
  locationOutline,
  logoFacebook,
  logoInstagram,
  logoWhatsapp,
  star,
  timeOutline,
} from 'ionicons/icons';
import { scan } from 'rxjs';
import { ehEquipe } from '../../accounts/acesso';
import { AuthService } from '../../accounts/auth.service';
import { TipoUsuario } from '../../accounts/usuario';
import { LocalService } from '../../core/business-document/local.service';
import { enderecoDoFacebook, enderecoDoInstagram, enderecoDoWhatsApp } from '../../core/contatos';
import { avisarFalha } from '../../core/data/avisar-falha';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { Logo } from '../../core/look/logo';
import { TextoFormatado } from '../../core/look/texto-formatado';
import { quantos } from '../../core/quantos';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AvaliacaoService } from '../../history/avaliacao.service';
import { FuncionamentoService } from '../../hours/funcionamento.service';
import { enderecoDivulgado } from '../../core/business-document/endereco-divulgado';
import { notaMedia } from '../../history/nota-media';
import { PagamentosAceitos } from './pagamentos-aceitos/pagamentos-aceitos';

// Ionicons finds an icon by its name only after it has been registered, so an icon that the
// template names must be added here as well.
addIcons({
  callOutline,
  createOutline,
  locationOutline,
  logoFacebook,
  logoInstagram,
  logoWhatsapp,
  star,
  timeOutline,
});

/** What the business tells about itself. The staff sees the same, and managers the way to change it. */
@Component({
  selector: 'page-detail-negocio',
  imports: [
    CabecalhoTela,
    IonContent,
    IonFab,
    IonFabButton,
    IonIcon,
    Logo,
    NgTemplateOutlet,
    PagamentosAceitos,
    TextoFormatado,
  ],
  templateUrl: './detail-negocio.page.html',
  styleUrl: './detail-negocio.page.scss',
})
export class DetailNegocioPage {
  private readonly navegacao = inject(NavegacaoService);
  private readonly usuario = toSignal(inject(AuthService).usuario$);
  protected readonly equipe = computed(() => ehEquipe(this.usuario()));
  /**
   * False until the user is known, so what is meant for managers does not flash up for others.
   */
  protected readonly gerencia = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);

  protected readonly local = toSignal(inject(LocalService).local$);
  private readonly avaliacoes = toSignal(inject(AvaliacaoService).buscarTodas().pipe(avisarFalha()));
  /**
   * Kept as an observable because two signals read it: `dias` takes the latest week, and
   * `exibeFuncionamento` remembers whether a week so far had an open day or any hours.
   */
  private readonly semana$ = inject(FuncionamentoService).buscarTodos().pipe(avisarFalha());
  protected readonly dias = toSignal(this.semana$, { initialValue: [] });
  /** Once there was something to tell, the card stays. */
  protected readonly exibeFuncionamento = toSignal(
    this.semana$.pipe(
      scan((exibe, dias) => exibe || dias.some((dia) => dia.aberto || dia.horariosDia?.length > 0), false),
    ),
  );

  /**
   * The average comes ready from the business, while the number is counted here from the reviews
   * that are not hidden: of three with one hidden, it tells two. Without the setting, an average
   * above zero or a visible review there is no rating at all.
   */
  protected readonly nota = computed(() => {
    const { config, mediaAvaliacoes = 0 } = this.local() ?? {};
    // Reviews that have not arrived yet count as zero, so the rating waits for them instead of
    // showing an average without a number.
    const visiveis = this.avaliacoes()?.filter(({ ocultar }) => !ocultar).length ?? 0;
    if (!config?.exibeAvaliacoesClientes || mediaAvaliacoes <= 0 || !visiveis) return undefined;
    return { media: notaMedia(mediaAvaliacoes), quantas: quantos(visiveis, 'avaliação', 'avaliações') };
  });
  /**
   * The empty object stands in until the business has loaded, since `local` is undefined at first.
   */
  protected readonly endereco = computed(() => enderecoDivulgado(this.local() ?? {}));

  protected abrirAvaliacoes(): void {
    void this.navegacao.abrirModal('ExibeAvaliacoesPage');
  }

  /**
   * Call this only once the business is there and has a number: the `!` merely quiets the
   * compiler, and without a business the line throws. The same holds for the two methods below
   * with their own fields.
   */
  protected abrirWhatsApp(): void {
    abrirLinkExterno(enderecoDoWhatsApp(this.local()!.whatsapp!));
  }

  protected abrirInstagram(): void {
    abrirLinkExterno(enderecoDoInstagram(this.local()!.instagram!));
  }

  protected abrirFacebook(): void {
    abrirLinkExterno(enderecoDoFacebook(this.local()!.facebook!));
  }

  protected editar(): void {
    void this.navegacao.abrir('EditNegocioPage');
  }
}
