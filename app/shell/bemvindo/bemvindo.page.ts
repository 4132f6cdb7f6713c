/*
 * Shows a visitor the name, cover, description and contacts of a business, with ways on to the
 * menu or back to the choice of units. What it shows derives from the signal local, which follows
 * the current business and stands on a head unit while there is none. The page loads no data
 * itself: it reads LocalService and leaves through NavegacaoService or the localAlterado event.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Title } from '@angular/platform-browser';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowBackOutline, callOutline, logoFacebook, logoInstagram, logoWhatsapp } from 'ionicons/icons';
import { map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { enderecoDoFacebook, enderecoDoInstagram, enderecoDoTelefone, enderecoDoWhatsApp } from '../../core/contatos';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { Logo } from '../../core/look/logo';
import { TextoRico } from '../../core/look/texto-rico';
import { NavegacaoService } from '../../core/screens/navegacao.service';

addIcons({ arrowBackOutline, callOutline, logoFacebook, logoInstagram, logoWhatsapp });

/** Shorter descriptions say less than the text that stands in for them. */
const DESCRICAO_MINIMA = 10;

/** Where a new visitor of the web app meets the business and its store app. */
@Component({
  selector: 'page-bemvindo',
  imports: [IonButton, IonContent, IonIcon, Logo, TextoRico],
  templateUrl: './bemvindo.page.html',
  styleUrl: './bemvindo.page.scss',
})
export class BemvindoPage {
  private readonly localService = inject(LocalService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly tituloDaPagina = inject(Title);

  /**
   * With no business chosen, the last one marked matriz stands in; with none marked, the value
   * stays undefined and the fields below must cope. The list is read only when local$ emits, so a
   * later change of the list alone does not update this.
   */
  protected readonly local = toSignal(
    this.localService.local$.pipe(map((local) => local ?? this.localService.locais.findLast(({ matriz }) => matriz))),
  );
  protected readonly variasUnidades = toSignal(this.localService.locais$.pipe(map(({ length }) => length > 1)));
  /**
   * An empty name also falls back to the browser title, which ?? would let through.
   */
  protected readonly nomeApp = computed(() => this.local()?.nomeApp || this.tituloDaPagina.getTitle());
  protected readonly descricao = computed(() => {
    const { descricao } = this.local() ?? {};
    // The limit itself is too short: 10 characters give undefined, 11 are shown.
    return descricao && descricao.length > DESCRICAO_MINIMA ? descricao : undefined;
  });
  protected readonly capa = computed(() => {
    const local = this.local();
    return local?.config?.imagemCapa || this.localService.imagemCapa(local);
  });
  protected readonly contatos = computed(() => {
    const { telefone1, whatsapp, instagram, facebook } = this.local() ?? {};
    // A missing or empty contact leaves its address falsy, so the filter drops the entry and the
    // order of the rest stays.
    return [
      { nome: 'Telefone', icone: 'call-outline', endereco: telefone1 && enderecoDoTelefone(telefone1) },
      { nome: 'WhatsApp', icone: 'logo-whatsapp', endereco: whatsapp && enderecoDoWhatsApp(whatsapp) },
      { nome: 'Instagram', icone: 'logo-instagram', endereco: instagram && enderecoDoInstagram(instagram) },
      { nome: 'Facebook', icone: 'logo-facebook', endereco: facebook && enderecoDoFacebook(facebook) },
    ].filter(({ endereco }) => endereco);
  });

  protected readonly abrirLink = abrirLinkExterno;

  /** Back to the choice between the units. */
  protected fechar(): void {
    // The storage goes first: true on localAlterado makes InicioService choose again at once, and
    // that choice reads localSalvo.
    this.localService.alterarStorage();
    this.localService.localAlterado.next(true);
  }

  protected async abrirCardapio(): Promise<void> {
    await this.navegacao.definirRaiz('HomePage');
  }
}
