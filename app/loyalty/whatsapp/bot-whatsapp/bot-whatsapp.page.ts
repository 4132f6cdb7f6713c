/*
 * Edits the answers of one subject and its idle time. What is stored arrives as signals, and two
 * effects carry it into the form without touching what the person has changed. Saving sends the
 * new and changed answers together with the idle time. The form array and the signal for the
 * template hold the same controls, and both are filled in one place, abrir, so that they cannot
 * drift apart.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { switchMap } from 'rxjs';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { editar } from '../../../core/forms/edicao';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { Salvamento } from '../../../core/forms/salvamento';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import type { RespostaBot } from '../assunto-bot';
import { BotWhatsappService } from '../bot-whatsapp.service';
import { curtoDemais, porExtenso } from './tempo-ocioso';

addIcons({ trashOutline });

/** An answer on the screen. A new one has no place yet. */
class RespostaAberta extends FormGroup<{ mensagem: FormControl<string> }> {
  /**
   * Even a new answer has its id from the start. A missing ordem is what marks it as not stored
   * yet, and removing, saving and showing all go by that.
   */
  constructor(
    readonly id: string,
    public ordem?: number,
    mensagem = '',
  ) {
    super({ mensagem: new FormControl(mensagem, { nonNullable: true, validators: Validators.required }) });
  }
}

/** What the bot answers on one subject. */
@Component({
  selector: 'page-bot-whatsapp',
  imports: [IonButton, IonIcon, IonTextarea, PARTES_DO_EDITOR],
  templateUrl: './bot-whatsapp.page.html',
  styleUrl: './bot-whatsapp.page.scss',
})
export class BotWhatsappPage {
  /** Of the subject. */
  readonly id = input.required<string>();

  private readonly botWhatsappService = inject(BotWhatsappService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);

  private readonly respostas = new FormArray<RespostaAberta>([]);
  /** The same, for the template. */
  protected readonly abertas = signal<RespostaAberta[]>([]);
  /**
   * The pattern lets an empty field pass. A malformed time is reported by the pattern alone, as
   * curtoDemais finds nothing in it to refuse; "00:09" has the right form but fails the minimum.
   */
  protected readonly form = new FormGroup({
    tempoOcioso: new FormControl<string | null>(null, [
      Validators.pattern(/^\d{2}:\d{2}$/),
      ({ value }) => (curtoDemais(value as string | null) ? { minimo: true } : null),
    ]),
    respostas: this.respostas,
  });
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique os campos e tente novamente!',
    feito: 'Salvo com sucesso!',
    tituloDaFalha: 'Falha',
    falha: 'Ocorreu um erro inesperado ao salvar. Tente novamente ou solicite suporte!',
  });

  /**
   * A required input cannot be read yet while the fields are initialised; toObservable reads it
   * later, and switchMap drops the former subject when the id changes.
   */
  private readonly id$ = toObservable(this.id);
  protected readonly assunto = toSignal(
    this.id$.pipe(
      switchMap((id) => this.botWhatsappService.getAssuntoBot(id)),
      avisarFalha(),
    ),
  );
  private readonly guardadas = toSignal(
    this.id$.pipe(
      switchMap((id) => this.botWhatsappService.getRespostas(id)),
      avisarFalha(),
    ),
  );
  protected readonly temTempoOcioso = computed(() => this.assunto()?.tipo === 'Atendimento');
  /**
   * Has no value until the control first changes, which porExtenso reads out as an empty text.
   */
  private readonly tempo = toSignal(this.form.controls.tempoOcioso.valueChanges);
  protected readonly tempoOciosoResultado = computed(() => porExtenso(this.tempo()));

  protected readonly tags = [
    { nome: 'Nome', tag: '{{nome}}' },
    { nome: 'Cardápio', tag: '{{linkCardapio}}' },
    { nome: 'Saudação', tag: '{{saudacao}}' },
    { nome: 'Número do pedido', tag: '{{numeroPedido}}' },
    { nome: 'Resumo do pedido', tag: '{{resumoPedido}}' },
  ];

  constructor() {
    effect(() => {
      const { tempoOcioso } = this.form.controls;
      const assunto = this.assunto();
      // The reset leaves the control pristine, so later changes from the store still come in until
      // the person types.
      if (assunto && tempoOcioso.pristine) tempoOcioso.reset(assunto.tempoOcioso ?? null);
    });
    effect(() => {
      const guardadas = this.guardadas();
      // Showing them reads and sets abertas; if that were tracked, the effect would set itself off
      // again.
      if (guardadas) untracked(() => this.exibir(guardadas));
    });
  }

  protected add(): void {
    this.form.markAllAsTouched();
    if (this.form.invalid) this.msgService.exibirToast('Digite uma mensagem antes de adicionar outra!');
    else this.abrir([...this.abertas(), this.nova()]);
  }

  protected async remover(resposta: RespostaAberta): Promise<void> {
    if (!(await this.msgService.perguntar('Aviso', 'Deseja realmente excluir?'))) return;
    // Was never stored, so taking it off the screen is enough.
    if (resposta.ordem === undefined) {
      this.abrir(this.abertas().filter((outra) => outra !== resposta));
    } else {
      // The screen is not changed here: the answer goes when the stored list comes in without it.
      const excluir = () => this.botWhatsappService.excluirResposta(this.id(), resposta.id);
      await this.acaoService.executar(excluir, 'Falha ao excluir');
    }
  }

  /** Puts it where the cursor was left, or at the end of a text that nobody has touched yet. */
  protected async inserirTag({ controls }: RespostaAberta, tag: string, campo: IonTextarea): Promise<void> {
    const { mensagem } = controls;
    const texto = await campo.getInputElement();
    const lugar = mensagem.touched ? texto.selectionStart : mensagem.value.length;
    // With "Olá !" and the cursor at 4, the tag {{nome}} gives "Olá {{nome}}!" and the cursor
    // moves to 12, right behind the tag.
    editar(mensagem, mensagem.value.slice(0, lugar) + tag + mensagem.value.slice(lugar));
    // The native field needs the longer text at once, or the selection below would be cut off at
    // the end of the old one.
    texto.value = mensagem.value;
    texto.setSelectionRange(lugar + tag.length, lugar + tag.length);
  }

  protected async salvar(): Promise<void> {
    await this.salvamento.salvar(async () => {
      const abertas = this.abertas();
      // New answers are numbered on from the highest place in use: with 1 and 3 stored, two new
      // ones get 4 and 5. The 0 makes the first answer of all start at 1.
      const ultima = Math.max(0, ...abertas.map(({ ordem }) => ordem ?? 0));
      const novas = abertas.filter(({ ordem }) => ordem === undefined);
      // Untouched answers are left out, so saving does not write an old text over what somebody
      // else has changed.
      const respostas = abertas
        .filter((resposta) => resposta.dirty || novas.includes(resposta))
        .map((resposta) => ({
          id: resposta.id,
          mensagem: resposta.getRawValue().mensagem,
          ordem: resposta.ordem ?? ultima + 1 + novas.indexOf(resposta),
        }));
      // A subject of another kind is saved without an idle time, whatever the control holds.
      const tempoOcioso = (this.temTempoOcioso() && this.form.value.tempoOcioso) || null;
      await this.botWhatsappService.salvarRespostas(this.id(), respostas, tempoOcioso);
    });
  }

  /** What the person is writing stays, whatever others change meanwhile. */
  private exibir(guardadas: RespostaBot[]): void {
    const abertas = this.abertas();
    // Matching by id keeps the control that is being written in. A new answer that has been saved
    // comes back under its own id and receives its ordem here.
    const exibidas = guardadas.map(({ id, ordem, mensagem }) => {
      const aberta = abertas.find((resposta) => resposta.id === id) ?? new RespostaAberta(id, ordem, mensagem);
      aberta.ordem = ordem;
      if (aberta.pristine) aberta.reset({ mensagem });
      return aberta;
    });
    // Has to come after the places are set above, or an answer just saved would be listed twice.
    const novas = abertas.filter((resposta) => resposta.ordem === undefined);
    this.abrir([...exibidas, ...novas]);
  }

  /** There is always one to write into. */
  private abrir(respostas: RespostaAberta[]): void {
    this.respostas.clear();
    // The one put in here is empty and its text is required, so the form is invalid until
    // something is written.
    const abertas = respostas.length ? respostas : [this.nova()];
    for (const resposta of abertas) this.respostas.push(resposta);
    this.abertas.set(abertas);
  }

  private nova(): RespostaAberta {
    return new RespostaAberta(this.botWhatsappService.novoIdDeResposta(this.id()));
  }
}
