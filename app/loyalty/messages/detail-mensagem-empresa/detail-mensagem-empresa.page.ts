/*
 * Loads the message whose `id` it is given and works out who is reading it. `lida` follows the
 * `id`, giving up an earlier lookup when it changes, and keeps "still loading" apart from "not
 * found" by wrapping the answer. The page stores nothing itself; the switch for receiving messages
 * is left to the `RecebeMensagens` component.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, switchMap } from 'rxjs';
import { AuthService } from '../../../accounts/auth.service';
import { RecebeMensagens } from '../../../accounts/recebe-mensagens';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Logo } from '../../../core/look/logo';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { dataHora } from '../../../core/time/data-hora';
import { MensagemEmpresaService } from '../mensagem-empresa.service';
import { tipoDeEnvio } from '../quando-enviar';

/** One message: what a customer sees who has opened its notice. The staff also reads how it is sent. */
@Component({
  selector: 'page-detail-mensagem-empresa',
  imports: [CabecalhoTela, IonContent, Logo, RecebeMensagens],
  templateUrl: './detail-mensagem-empresa.page.html',
  styleUrl: './detail-mensagem-empresa.page.scss',
})
export class DetailMensagemEmpresaPage {
  readonly id = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly mensagemEmpresaService = inject(MensagemEmpresaService);

  /** It may have been deleted since its notice was sent. */
  protected readonly lida = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.mensagemEmpresaService.buscarPorId(id)),
      map((mensagem) => ({ mensagem })),
      avisarFalha(),
    ),
  );
  /**
   * Follows `lida`, so the kind of sending changes together with the message shown.
   */
  protected readonly tipo = computed(() => tipoDeEnvio(this.lida()?.mensagem?.quandoEnviar));
  protected readonly logo = toSignal(inject(LocalService).local$.pipe(map((local) => local?.imagem)));
  private readonly usuario = toSignal(this.authService.usuario$);
  /**
   * `usuario()` stands first on purpose: it ties the result to the user signal, whatever
   * `isEquipe()` itself reads.
   */
  protected readonly isEquipe = computed(() => Boolean(this.usuario()) && this.authService.isEquipe());
  /**
   * A plain yes or no, and false until a user has arrived.
   */
  protected readonly cliente = computed(() => Boolean(this.usuario()) && this.authService.isCliente());

  /**
   * The imported function has to be a member for the template to call it.
   */
  protected readonly dataHora = dataHora;
}
