/*
 * Lets the staff write or replace the answer to one rating, with the rated order shown beside it.
 * Both ids come in as inputs and feed live queries, so the page follows changes made elsewhere and
 * closes once the rating is gone. The stored answer flows from `avaliacao` through `respondida`
 * into the form and also decides the title. Sending runs in a fixed order: check the text, store
 * it, notify the customer, leave, then confirm.
 */
import { Component, computed, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { map, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { AcaoService } from '../../core/messages/acao.service';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../core/messages/msg.service';
import { TimeService } from '../../core/time/time.service';
import { NotificacaoService } from '../../orders/notificacao.service';
import type { RespostaDaEquipe } from '../avaliacao';
import { AvaliacaoService } from '../avaliacao.service';
import { CincoEstrelas } from '../estrelas';
import { PedidoAvaliado } from '../pedido-avaliado';
import { pedidoDaAvaliacao } from '../pedido-da-avaliacao';

/** The staff answers a rating, or puts another answer in place of the earlier one. */
@Component({
  selector: 'page-edit-avaliacao',
  imports: [CincoEstrelas, IonButton, IonTextarea, PARTES_DO_EDITOR, PedidoAvaliado],
  templateUrl: './edit-avaliacao.page.html',
  styleUrl: './edit-avaliacao.page.scss',
})
export class EditAvaliacaoPage {
  readonly idDaAvaliacao = input.required<string>();
  readonly idDoPedido = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly timeService = inject(TimeService);
  private readonly avaliacaoService = inject(AvaliacaoService);
  private readonly notificacaoService = inject(NotificacaoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  /**
   * The form is a field further down, so it is read inside a function that runs later and not
   * while the fields are being set up.
   */
  private readonly sair = perguntarAoSair(() => this.form.dirty);

  /**
   * Passes the signal itself and not its value, because a required input cannot be read before
   * Angular has set it, which happens after construction.
   */
  protected readonly pedido = pedidoDaAvaliacao(this.idDoPedido);
  /**
   * Undefined while the first result is pending and null when the rating does not exist. The
   * closing effect depends on keeping these two apart.
   */
  protected readonly avaliacao = toSignal(
    toObservable(this.idDaAvaliacao).pipe(
      switchMap((id) => this.avaliacaoService.buscarPorId(id)),
      map((avaliacao) => avaliacao ?? null),
      avisarFalha(),
    ),
  );
  /**
   * A computed string notifies its readers when the text differs. A new version of the rating with
   * the same answer therefore does not run the form effect again and wipe what is being typed.
   */
  private readonly respondida = computed(() => this.avaliacao()?.resposta?.descricao ?? '');
  protected readonly form = new FormGroup({
    descricao: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly titulo = computed(() => (this.respondida() ? 'Editar Resposta' : 'Responder Avaliação'));

  constructor() {
    // What is typed stays until somebody else stores another answer.
    effect(() => this.form.setValue({ descricao: this.respondida() }));
    effect(() => {
      // Undefined means still loading and must pass here, otherwise the page would close as soon
      // as it opens.
      if (this.avaliacao() !== null) return;
      this.msgService.exibirToast('Este cadastro foi excluído.');
      void this.sair();
    });
  }

  protected async responder(): Promise<void> {
    this.form.markAllAsTouched();
    // `Validators.required` accepts a text made of spaces. Trimming first turns "   " into an
    // empty text, which the next check refuses.
    const descricao = this.form.getRawValue().descricao.trim();
    if (!descricao) {
      this.msgService.exibirToast('Informe a resposta.');
      return;
    }
    // Taken before the awaits, so the stored answer and the notification refer to the same rating.
    const id = this.idDaAvaliacao();
    const respondeu = await this.acaoService.executar(async () => {
      await this.avaliacaoService.atualizar({ id, resposta: await this.definirResposta(descricao) });
    }, 'Falha ao salvar');
    // After a failed save the page stays open with the text still in the form, and no notification
    // goes out.
    if (!respondeu) return;
    // Not awaited, so leaving the page does not wait for the notification.
    void this.notificacaoService.enviarResposta(this.pedido()!, id, descricao);
    await this.sair();
    this.msgService.exibirAlert('Sucesso!', 'Sua resposta foi salva e o cliente receberá uma notificação!');
  }

  private async definirResposta(descricao: string): Promise<RespostaDaEquipe> {
    const { uid, usuario } = this.authService;
    // Fetched for each save, so an edited answer carries the time of the edit and the name of
    // whoever edited it, not those of the first answer.
    const dataResposta = await this.timeService.getTimestamp(this.localService.local?.timezone);
    return { uidEquipe: uid!, nomeUsuario: usuario?.nome, descricao, dataResposta };
  }
}
