import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { callOutline, informationCircleOutline, logoFacebook, logoInstagram, logoWhatsapp } from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import type { Local } from '../../core/business-document/local';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { enderecoDoFacebook, enderecoDoInstagram, enderecoDoTelefone, enderecoDoWhatsApp } from '../contatos';

addIcons({ callOutline, informationCircleOutline, logoFacebook, logoInstagram, logoWhatsapp });

interface Contato {
  nome: string;
  icone: string;
  endereco: string;
  /** Asked before somebody leaves the app. */
  titulo?: string;
}

/** The ways to reach the business, and everything else there is to know about it. */
@Component({
  selector: 'contatos-da-capa',
  imports: [IonIcon],
  template: `
    @for (contato of contatos(); track contato.nome) {
      <button type="button" [attr.aria-label]="contato.nome" (click)="abrir(contato)">
        <ion-icon aria-hidden="true" [name]="contato.icone" />
      </button>
    }
    <button type="button" class="info" aria-label="Informações" (click)="abreInfo()">
      <ion-icon aria-hidden="true" name="information-circle-outline" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
    }
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: 50%;
      font-size: 1.375rem;
      color: inherit;
      background: color-mix(in srgb, var(--custom-primary-surface) 82%, var(--custom-primary-contrast));
    }
    .info {
      margin-inline-start: auto;
    }
  `,
})
export class ContatosDaCapa {
  readonly local = input.required<Local>();

  private readonly authService = inject(AuthService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly contatos = computed((): Contato[] => {
    const { nome, telefone1, whatsapp, instagram, facebook } = this.local();
    return [
      telefone1 && { nome: 'Telefone', icone: 'call-outline', endereco: enderecoDoTelefone(telefone1) },
      whatsapp && {
        nome: 'WhatsApp',
        icone: 'logo-whatsapp',
        endereco: enderecoDoWhatsApp(whatsapp),
        titulo: `WhatsApp ${nome}`,
      },
      instagram && {
        nome: 'Instagram',
        icone: 'logo-instagram',
        endereco: enderecoDoInstagram(instagram),
        titulo: `Instagram @${instagram}`,
      },
      facebook && {
        nome: 'Facebook',
        icone: 'logo-facebook',
        endereco: enderecoDoFacebook(facebook),
        titulo: 'Facebook',
      },
    ].filter((contato) => Boolean(contato)) as Contato[];
  });

  protected async abrir({ nome, endereco, titulo }: Contato): Promise<void> {
    const pergunta = `Deseja ser redirecionado para o nosso ${nome}?`;
    if (!titulo || (await this.msgService.perguntar(titulo, pergunta))) abrirLinkExterno(endereco);
  }

  protected abreInfo(): void {
    if (this.authService.isGerencia()) void this.navegacao.abrir('DetailNegocioPage');
    else void this.navegacao.abrirModal('DetailNegocioPage');
  }
}
