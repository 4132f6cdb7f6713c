import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonMenu } from '@ionic/angular/ion-menu';
import { addIcons } from 'ionicons';
import {
  cardOutline,
  chevronDownOutline,
  chevronForwardOutline,
  logOutOutline,
  restaurantOutline,
} from 'ionicons/icons';
import { ehEquipe } from '../../accounts/acesso';
import { AuthService } from '../../accounts/auth.service';
import { TipoUsuario } from '../../accounts/usuario';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { MsgService } from '../../core/messages/msg.service';
import { agrupar, paginasDaEquipe } from '../menu-da-equipe';
import { MenuService } from '../menu.service';
import { NavegacaoService } from '../navegacao.service';
import { telas, type NomeTela } from '../telas';

addIcons({ cardOutline, chevronDownOutline, chevronForwardOutline, logOutOutline, restaurantOutline });

/** The side menu: what each kind of person may open. */
@Component({
  selector: 'menu-lateral',
  imports: [IonContent, IonIcon, IonItem, IonLabel, IonList, IonMenu],
  templateUrl: './menu-lateral.html',
  styleUrl: './menu-lateral.scss',
})
export class MenuLateral {
  private readonly authService = inject(AuthService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly gaveta = viewChild.required(IonMenu);

  protected readonly menu = inject(MenuService);
  protected readonly local = toSignal(inject(LocalService).local$);
  protected readonly usuario = toSignal(this.authService.usuario$);
  protected readonly equipe = computed(() => ehEquipe(this.usuario()));
  protected readonly temCartoes = computed(
    () => this.usuario()?.tipo === TipoUsuario.cliente && this.local()?.fps?.includes(FormaPagamentoTipo.online),
  );
  protected readonly primeiroNome = computed(() => this.usuario()?.nome?.trim().split(' ')[0]);
  protected readonly grupos = computed(() =>
    agrupar(paginasDaEquipe(this.usuario(), this.local(), false).filter(({ tela }) => tela in telas)),
  );
  protected readonly secaoAberta = signal<string | undefined>(undefined);

  constructor() {
    effect(() => void (this.menu.aberto() ? this.gaveta().open() : this.gaveta().close()));
  }

  protected async abrir(tela: string): Promise<void> {
    this.menu.fechar();
    await this.navegacao.trocar(tela as NomeTela);
  }

  protected async abrirCardapio(): Promise<void> {
    this.menu.fechar();
    await this.navegacao.definirRaiz('HomePage');
  }

  protected alternar(secao: string): void {
    this.secaoAberta.update((aberta) => (aberta === secao ? undefined : secao));
  }

  protected async sair(): Promise<void> {
    this.menu.fechar();
    const aviso = 'Ao confirmar, vai ser necessário fazer login novamente';
    if (!(await this.msgService.perguntar('Sair da sua conta?', aviso))) return;
    await this.authService.sair();
    await this.navegacao.definirRaiz(this.authService.isAcessoEmpresa() ? 'LoginEmpresaPage' : 'HomePage');
  }
}
