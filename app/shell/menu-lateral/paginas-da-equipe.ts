/*
 * Lists the pages a member of staff may open, grouped in sections, and marks the one on screen.
 * The list follows the user, the business and whether stock is active. The open section lives in
 * `SituacaoService`, where the staff footer reads it too; the marked page lives here and follows
 * the title of the open screen. Opening a page passes through the question of leaving, then a
 * password if the page has one, and only then changes section, mark and screen.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import {
  bicycleOutline,
  chatbubblesOutline,
  chevronDownOutline,
  chevronForwardOutline,
  cubeOutline,
  documentTextOutline,
  peopleOutline,
  receiptOutline,
  restaurantOutline,
  statsChartOutline,
  timeOutline,
  walletOutline,
} from 'ionicons/icons';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { ChatService } from '../../history/chat.service';
import { emSecoes, paginasDaEquipe, type PaginaMenu, type Secao } from '../menu-da-equipe';
import { paginaDoTitulo } from '../pagina-do-titulo';
import { VisitaService } from '../visita.service';
import { SaidaPeloMenu } from './saida-pelo-menu';
import { SituacaoService } from './situacao.service';

addIcons({
  bicycleOutline,
  chatbubblesOutline,
  chevronDownOutline,
  chevronForwardOutline,
  cubeOutline,
  documentTextOutline,
  peopleOutline,
  receiptOutline,
  restaurantOutline,
  statsChartOutline,
  timeOutline,
  walletOutline,
});

/** The staff's pages in the side menu. Pages of a section show while it is open, one section at a time. */
@Component({
  selector: 'paginas-da-equipe',
  imports: [IonBadge, IonIcon, IonItem, IonLabel],
  templateUrl: './paginas-da-equipe.html',
  styleUrl: './paginas-da-equipe.scss',
})
export class PaginasDaEquipe {
  private readonly saida = inject(SaidaPeloMenu);
  private readonly navegacao = inject(NavegacaoService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly situacao = inject(SituacaoService);
  private readonly visitaService = inject(VisitaService);

  protected readonly naoLida = toSignal(inject(ChatService).exibeNaoLido, { initialValue: false });
  /**
   * Typed over `Secao`, so a new section without an icon does not compile. The names must match
   * those registered above.
   */
  protected readonly icones: Record<Secao, string> = {
    Cardápio: 'restaurant-outline',
    Gestão: 'stats-chart-outline',
    Financeiro: 'wallet-outline',
    Estoque: 'cube-outline',
  };
  protected readonly grupos = computed(() => {
    const paginas = paginasDaEquipe(this.situacao.usuario(), this.situacao.local(), this.visitaService.estoqueAtivo());
    return emSecoes(paginas);
  });
  /**
   * The shared signal itself, not a copy: changing it here also decides whether the footer has
   * room for the cash drawer.
   */
  protected readonly secaoAberta = this.situacao.secaoAberta;
  /**
   * Follows the open title but can be set by hand as well; a value set in `abrir` holds until the
   * title changes.
   */
  protected readonly paginaAtual = linkedSignal<string | undefined, string | undefined>({
    source: this.navegacao.tituloAberto,
    // Gets the page marked so far, undefined on the first run, next to the new title, so the
    // result can depend on both.
    computation: (titulo, anterior) => paginaDoTitulo(titulo, anterior?.value),
  });

  protected temAtual(paginas: PaginaMenu[]): boolean {
    // Tells whether the marked page is among these, whether or not their section is open.
    return paginas.some(({ titulo }) => titulo === this.paginaAtual());
  }

  protected alternar(secao: Secao): void {
    // Tapping the open section closes it; tapping another replaces it, so two are never open
    // together. With "Gestão" open, "Estoque" gives "Estoque", and a second tap gives undefined.
    this.secaoAberta.update((aberta) => (aberta === secao ? undefined : secao));
  }

  protected async abrir({ titulo, tela, senha, secao }: PaginaMenu): Promise<void> {
    // Kept as a function so that nothing changes early: if the person stays on the screen, the
    // section and the mark are left as they were.
    const abrir = async () => {
      // A page outside the open section, or one without a section, closes it. A page within it
      // leaves it open.
      if (secao !== this.secaoAberta()) this.secaoAberta.set(undefined);
      // Not every screen is called like its entry.
      this.paginaAtual.set(titulo);
      // The orders page becomes the root of the navigation; the other pages go through `trocar`.
      if (tela === 'PedidosPage') await this.navegacao.definirRaiz(tela);
      else await this.navegacao.trocar(tela);
    };
    await this.saida.ir(() => (senha ? this.senhaAdmService.comSenhaAdm(senha, abrir) : abrir()));
  }
}
