/*
 * Collects stars and a comment for an order and saves them, or fills the same fields from a stored
 * rating. `idDoPedido` leads to the order; `avaliacaoId`, where given, leads to the rating, whose
 * values flow through `guardada` into the fields, the answer and the title. Saving goes through
 * `AvaliacaoService.cadastrar`, and the page is left only when that has succeeded.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { filter, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AvaliacaoService } from '../avaliacao.service';
import { CincoEstrelas } from '../estrelas';
import { PedidoAvaliado } from '../pedido-avaliado';
import { pedidoDaAvaliacao } from '../pedido-da-avaliacao';

/** The customer rates an order, or reads what he has said about it and what the business has answered. */
@Component({
  selector: 'page-avaliacao',
  imports: [CabecalhoTela, CincoEstrelas, FormsModule, IonButton, IonContent, IonTextarea, PedidoAvaliado],
  templateUrl: './avaliacao.page.html',
  styleUrl: './avaliacao.page.scss',
})
export class AvaliacaoPage {
  readonly idDoPedido = input.required<string>();
  /** A rating that exists. */
  readonly avaliacaoId = input<string>();
  readonly isVisualizar = input(false);

  private readonly authService = inject(AuthService);
  private readonly avaliacaoService = inject(AvaliacaoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * Gets the signal itself and not its value: a required input cannot be read yet while the fields
   * are being set up.
   */
  protected readonly pedido = pedidoDaAvaliacao(this.idDoPedido);
  private readonly guardada = toSignal(
    toObservable(this.avaliacaoId).pipe(
      filter(Boolean),
      switchMap((id) => this.avaliacaoService.buscarPorId(id)),
      // The staff may delete it meanwhile. What was read stays.
      filter(Boolean),
      avisarFalha(),
    ),
  );
  /**
   * The customer can change it, but whenever `guardada` brings another rating, that one replaces
   * what was entered. 0 means that no star is chosen yet.
   */
  protected readonly estrelas = linkedSignal(() => this.guardada()?.estrelas ?? 0);
  protected readonly comentario = linkedSignal(() => this.guardada()?.comentario ?? '');
  protected readonly resposta = computed(() => this.guardada()?.resposta?.descricao);
  /**
   * An answer is enough to make this true, even if the caller did not ask for viewing only.
   */
  protected readonly visualiza = computed(() => this.isVisualizar() || Boolean(this.resposta()));
  protected readonly clicouNoSalvar = signal(false);
  protected readonly titulo = computed(() => {
    // Comes first, so an answered rating that was opened for viewing is still called 'Sua
    // avaliação'.
    if (this.isVisualizar()) return 'Sua avaliação';
    return this.resposta() ? 'Avaliação respondida' : 'Avalie o seu pedido';
  });

  protected async salvarAvaliacao(): Promise<void> {
    // Set before the check, so an attempt without stars is recorded too, although it ends at the
    // next line.
    this.clicouNoSalvar.set(true);
    if (!this.estrelas()) return;
    const { uid, usuario } = this.authService;
    const avaliacao = {
      idDoPedido: this.idDoPedido(),
      estrelas: this.estrelas(),
      comentario: this.comentario().trim() || null,
      usuario: { uid: uid!, nome: usuario?.nome },
    };
    const falha = { aviso: 'Ocorreu um erro inesperado. Tente novamente.' };
    // After a failure the customer stays here with his entries, and can try again.
    if (!(await this.acaoService.executar(() => this.avaliacaoService.cadastrar(avaliacao), falha))) return;
    this.msgService.exibirAlert('Sucesso', 'Sua avaliação foi enviada.\nAgradecemos a sua opinião!');
    await this.sair();
  }
}
