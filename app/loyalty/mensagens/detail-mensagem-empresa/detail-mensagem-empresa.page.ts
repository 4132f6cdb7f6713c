/*
 * Loads one message by its `id` and lets a customer choose whether to receive such messages. A new
 * `id` drops the lookup of the previous one, and `lida` wraps the answer so that loading, which is
 * undefined, differs from a message that was not found. The signals for staff and customer come
 * from the signed-in user. The switch goes through `definirRecebimento`, which writes to the
 * user's record and not to the message.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { map, switchMap } from 'rxjs';
import { AuthService } from '../../../accounts/auth.service';
import { UsuarioService } from '../../../accounts/usuario.service';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Logo } from '../../../core/look/logo';
import { AcaoService } from '../../../core/messages/acao.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { dataHora } from '../../../core/time/data-hora';
import { MensagemEmpresaService } from '../mensagem-empresa.service';
import { tipoDeEnvio } from '../quando-enviar';

/** One message: what a customer sees who has opened its notice. The staff also reads how it is sent. */
@Component({
  selector: 'page-detail-mensagem-empresa',
  imports: [CabecalhoTela, IonContent, IonToggle, Logo],
  templateUrl: './detail-mensagem-empresa.page.html',
  styleUrl: './detail-mensagem-empresa.page.scss',
})
export class DetailMensagemEmpresaPage {
  readonly id = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly usuarioService = inject(UsuarioService);
  private readonly acaoService = inject(AcaoService);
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
   * Both while loading and when the message is gone, `tipoDeEnvio` gets undefined.
   */
  protected readonly tipo = computed(() => tipoDeEnvio(this.lida()?.mensagem?.quandoEnviar));
  protected readonly logo = toSignal(inject(LocalService).local$.pipe(map((local) => local?.imagem)));
  private readonly usuario = toSignal(this.authService.usuario$);
  /**
   * The signal is read first, so this is worked out again when the user changes, and it stays
   * false while nobody is known.
   */
  protected readonly isEquipe = computed(() => Boolean(this.usuario()) && this.authService.isEquipe());
  protected readonly cliente = computed(() => (this.authService.isCliente() ? this.usuario() : undefined));

  /**
   * Held as a field because a template reaches only the members of its class.
   */
  protected readonly dataHora = dataHora;

  protected async definirRecebimento(evento: ToggleCustomEvent): Promise<void> {
    // Taken before the change starts, so the write goes to the account that was signed in when the
    // switch moved. A signed-in user is a precondition here, as the `!` does no check at run time.
    const uid = this.authService.uid!;
    await this.acaoService.alternar(evento, (recebe) => this.usuarioService.atualizarRecebeMensagens(uid, recebe));
  }
}
