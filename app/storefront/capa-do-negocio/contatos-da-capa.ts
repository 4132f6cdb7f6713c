/*
 * Draws a round button for each contact the business has filled in, and a last one for its
 * information page. The list is derived from `local`; a tap on a contact leads to its link, after
 * a question if the contact has a title. The information page opens differently for management and
 * for others.
 */
import { Component, computed, inject, input } from '@angular/core';
import { call, informationCircle, logoFacebook, logoInstagram, logoWhatsapp } from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import type { Local } from '../../core/business-document/local';
import { enderecoDoFacebook, enderecoDoInstagram, enderecoDoTelefone, enderecoDoWhatsApp } from '../../core/contatos';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';

interface Contato {
  /**
   * Also the track key of the list, the label for screen readers and a word in the question, so it
   * must be unique.
   */
  nome: string;
  /**
   * The icon itself as imported from Ionicons, not its name; it ends up inside a CSS `url()`.
   */
  icone: string;
  endereco: string;
  /** Asked before somebody leaves the app. */
  titulo?: string;
}

/** The ways to reach the business, and everything else there is to know about it. */
@Component({
  selector: 'contatos-da-capa',
  template: `
    @for (contato of contatos(); track contato.nome) {
      <button type="button" [attr.aria-label]="contato.nome" (click)="abrir(contato)">
        <i [style.--icone]="mascara(contato.icone)"></i>
      </button>
    }
    <button type="button" class="info" aria-label="Informações" (click)="abreInfo()">
      <i [style.--icone]="mascara(informacoes)"></i>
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
      color: inherit;
      background: color-mix(in srgb, var(--custom-primary-surface) 82%, var(--custom-primary-contrast));
    }
    i {
      width: 1.375rem;
      height: 1.375rem;
      background: currentcolor;
      mask: var(--icone) center / contain;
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

  /**
   * An empty field leaves a falsy entry, which the filter drops; the cast tells the type checker
   * so. The order is fixed: with only `instagram` and `telefone1` filled in, the result is
   * Telefone, then Instagram. The telephone has no title and therefore opens without a question.
   */
  protected readonly contatos = computed((): Contato[] => {
    const { nome, telefone1, whatsapp, instagram, facebook } = this.local();
    return [
      telefone1 && { nome: 'Telefone', icone: call, endereco: enderecoDoTelefone(telefone1) },
      whatsapp && {
        nome: 'WhatsApp',
        icone: logoWhatsapp,
        endereco: enderecoDoWhatsApp(whatsapp),
        titulo: `WhatsApp ${nome}`,
      },
      instagram && {
        nome: 'Instagram',
        icone: logoInstagram,
        endereco: enderecoDoInstagram(instagram),
        titulo: `Instagram @${instagram}`,
      },
      facebook && {
        nome: 'Facebook',
        icone: logoFacebook,
        endereco: enderecoDoFacebook(facebook),
        titulo: 'Facebook',
      },
    ].filter((contato) => Boolean(contato)) as Contato[];
  });

  /**
   * A field because the template can reach only members of the component, not imports.
   */
  protected readonly informacoes = informationCircle;
  /** The picture alone: the element of the other icons would come with the first screen. */
  protected readonly mascara = (icone: string) => `url("${icone}")`;

  protected async abrir({ nome, endereco, titulo }: Contato): Promise<void> {
    const pergunta = `Deseja ser redirecionado para o nosso ${nome}?`;
    // Without a title the question is skipped entirely; with one, the link opens only after a yes.
    if (!titulo || (await this.msgService.perguntar(titulo, pergunta))) abrirLinkExterno(endereco);
  }

  protected abreInfo(): void {
    // Management goes to the page as a screen of its own, everyone else sees it as a modal over
    // the menu.
    if (this.authService.isGerencia()) void this.navegacao.abrir('DetailNegocioPage');
    else void this.navegacao.abrirModal('DetailNegocioPage');
  }
}
