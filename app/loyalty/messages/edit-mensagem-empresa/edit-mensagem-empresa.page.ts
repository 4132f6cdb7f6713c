/*
 * Edits a message to the customers and stores it, either as a change to a stored one or as a new
 * one. `ngOnInit` fills the form from the inputs and then links its controls: the chosen occasion
 * decides whether a date may be set and which ready text is used. `envio` sums up the form for the
 * button and the success text. `confirmarEnvio` checks, asks and then saves through `gravar`,
 * which updates when the message has an `id` and creates otherwise. Deleting a stored banner
 * doesn't wait for that save.
 */
import { Component, computed, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Timestamp } from 'firebase/firestore';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { FotosService } from '../../../core/device/fotos/fotos.service';
import { criarChave, exigir, exigirEnquanto } from '../../../core/forms/chave';
import { EscolhaFoto } from '../../../core/forms/escolha-foto';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { Salvamento } from '../../../core/forms/salvamento';
import { valoresDe } from '../../../core/forms/valores-do-form';
import { MsgService } from '../../../core/messages/msg.service';
import { somarMeses } from '../../../core/time/calendario';
import { diaEm, momentoDe } from '../../../core/time/fuso';
import type { MensagemEmpresa } from '../mensagem-empresa';
import { MensagemEmpresaService } from '../mensagem-empresa.service';
import { mensagemPronta } from '../mensagem-pronta';
import { escolhas, podeAgendar, quandoEnviar, tipoDeEnvio, type EscolhaDeEnvio } from '../quando-enviar';
import { textoDoBotao, textoDoSucesso, type Envio } from './textos-do-envio';

const obrigatorio = { nonNullable: true, validators: Validators.required } as const;

/** Writes a message to the customers and hands it over to be sent. */
@Component({
  selector: 'page-edit-mensagem-empresa',
  imports: [BotaoSalvar, EscolhaFoto, IonSelect, IonSelectOption, IonTextarea, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './edit-mensagem-empresa.page.html',
  styles: `
    /* A phone needs the room for the title. */
    @media (max-width: 30em) {
      cabecalho-tela ion-icon {
        display: none;
      }
    }
  `,
})
export class EditMensagemEmpresaPage implements OnInit {
  /** The message to change; without an `id` it is sent once more, as a new one. */
  readonly mensagem = input<Omit<MensagemEmpresa, 'id'> & { id?: string }>();
  /** Tells of a product that is now on promotion. */
  readonly notificacaoPromocao = input(false);
  readonly nomeProdutoPromocao = input<string>();
  readonly imagemProdutoPromocao = input<string | null>();

  private readonly mensagemEmpresaService = inject(MensagemEmpresaService);
  private readonly fotosService = inject(FotosService);
  private readonly msgService = inject(MsgService);

  /** Chosen beforehand: after a failure the same message is stored again, and nobody gets it twice. */
  private readonly novoId = this.mensagemEmpresaService.novoId();
  /**
   * Taken once, when the page is created, so the limits stay the same while the form is open.
   */
  protected readonly hoje = diaEm(new Date());
  protected readonly dataMaxima = somarMeses(this.hoje, 24);

  /** The message as it is stored, while it has a banner. */
  private readonly comBanner = linkedSignal(() => {
    // Derived from the input, yet writable: `excluirImg` empties it after a deletion, and another
    // message fills it again. A message without an `id` has no banner here, so removing its
    // picture touches nothing stored.
    const mensagem = this.mensagem();
    return mensagem?.id && mensagem.imagem ? (mensagem as MensagemEmpresa) : undefined;
  });

  protected readonly form = new FormGroup({
    escolha: new FormControl<EscolhaDeEnvio>('umaVez', { nonNullable: true }),
    agendar: criarChave(),
    mensagemPronta: criarChave(),
    data: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, ({ value }) => this.foraDoPrazo(value as string)],
    }),
    hora: new FormControl('', obrigatorio),
    titulo: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.maxLength(60)],
    }),
    conteudo: new FormControl('', obrigatorio),
    imagem: new FormControl<string | null>(null),
  });
  private readonly salvamento = new Salvamento(this.form, {
    feito: '',
    tituloDaFalha: { aviso: 'Ocorreu um erro. Por favor, tente novamente.' },
  });

  protected readonly local = toSignal(inject(LocalService).local$.pipe(avisarFalha()));
  private readonly valores = valoresDe(this.form);
  /**
   * The button and the success text both read this object, so they describe the same choice. A
   * message sent once more has no `id` and counts as new, not as edited.
   */
  protected readonly envio = computed((): Envio => {
    const { escolha, agendar } = this.valores();
    return { escolha, agendar, promocao: this.notificacaoPromocao(), editando: Boolean(this.mensagem()?.id) };
  });
  protected readonly textoBtn = computed(() => textoDoBotao(this.envio()));
  protected readonly exibeAgendar = computed(() => podeAgendar(this.envio().escolha));

  /** The business has at most one message for each occasion that comes again. */
  private readonly jaExistentes = toSignal(
    this.mensagemEmpresaService.buscarPorQuandoEnviar('aoAbrirCaixa', 'pedidoEmCadastro', 'niver').pipe(avisarFalha()),
  );
  protected readonly opcoes = computed(() => {
    // A stored message keeps the full list, or its own occasion would be missing from it. For a
    // new one, an existing `niver` message takes `niver` out. Until the existing messages have
    // loaded, nothing is left out.
    const ocupadas = this.mensagem()?.id ? [] : this.jaExistentes()?.map((m) => tipoDeEnvio(m.quandoEnviar)?.escolha);
    return Object.entries(escolhas)
      .map(([valor, texto]) => ({ valor, texto }))
      .filter(({ valor }) => !ocupadas?.some((ocupada) => ocupada === valor));
  });

  /**
   * The inputs have their values only from here on, not yet in the constructor.
   */
  ngOnInit(): void {
    const { agendar, data, hora } = this.form.controls;
    exigir(false, [data, hora]);
    exigirEnquanto(agendar, data, hora);
    // Comes before the subscriptions, so that filling in stored values isn't taken for a choice by
    // the person.
    this.preencher();
    this.form.controls.escolha.valueChanges.subscribe((escolha) => {
      // `gravar` adds a date whenever `agendar` is on, without looking at the occasion. Left on,
      // it would give a birthday message a sending date.
      if (!podeAgendar(escolha)) agendar.setValue(false);
      this.preencherFormularioAutomaticamente();
    });
    // Switching it off leaves the texts as they stand.
    this.form.controls.mensagemPronta.valueChanges.subscribe(() => this.preencherFormularioAutomaticamente());
    // Has to follow the subscription above, which is what fills in the promotion's texts.
    if (this.notificacaoPromocao()) this.form.controls.mensagemPronta.setValue(true);
  }

  protected async confirmarEnvio(): Promise<void> {
    if (!this.salvamento.conferir()) return;
    const oQue = this.mensagem()?.id ? 'salvar as alterações' : 'salvar';
    if (!(await this.msgService.perguntar('Confirmação', `Deseja ${oQue} e confirmar o envio da mensagem?`))) return;
    // Worked out before saving, so it describes what the person has just confirmed.
    const texto = textoDoSucesso(this.envio());
    if (await this.salvamento.salvar(() => this.gravar())) this.msgService.exibirAlert('Sucesso!', texto);
  }

  /** A new banner gives way to the stored one, which goes at once. */
  protected readonly excluirImg = async (): Promise<void> => {
    const { imagem } = this.form.controls;
    const guardada = this.comBanner();
    // With A stored and B newly picked, the first call puts A back and only the next one deletes
    // A. Where nothing is stored, the picture is simply cleared.
    if (!guardada || imagem.value !== guardada.imagem) return imagem.setValue(guardada?.imagem ?? null);
    if (!(await this.fotosService.excluir(() => this.mensagemEmpresaService.excluirImagem(guardada)))) return;
    // Without this, removing a picture chosen later would bring back the deleted banner.
    this.comBanner.set(undefined);
    imagem.setValue(null);
  };

  private preencher(): void {
    const mensagem = this.mensagem();
    const { escolha, agendar, imagem } = this.form.controls;
    if (!mensagem) return imagem.setValue(this.imagemProdutoPromocao() || null);
    const tipo = tipoDeEnvio(mensagem.quandoEnviar);
    const { titulo, conteudo } = mensagem;
    this.form.patchValue({ titulo, conteudo, escolha: tipo?.escolha, imagem: mensagem.imagem || null });
    agendar.setValue(tipo?.grupo === 'agendadas');
    // The occasion of a stored message is fixed, and `gravar` leaves it out of the update
    // accordingly.
    if (mensagem.id) escolha.disable();
  }

  /** While the switch is on, the texts are those of the chosen occasion. */
  private preencherFormularioAutomaticamente(): void {
    const { escolha, mensagemPronta: pronta } = this.form.controls;
    if (!pronta.value) return;
    const textos = mensagemPronta(escolha.value, this.notificacaoPromocao() ? this.nomeProdutoPromocao() : undefined);
    // Not every choice need have a ready text. Setting the switch to false calls this method once
    // more, which then ends at the check above.
    if (!textos) return pronta.setValue(false);
    // Replaces whatever was typed in the fields that the ready text covers.
    this.form.patchValue(textos);
  }

  private async gravar(): Promise<void> {
    const guardada = this.mensagem();
    // `value` would leave out disabled controls, such as `escolha` for a stored message.
    const { escolha, agendar, data, hora, titulo, conteudo, imagem } = this.form.getRawValue();
    // A newly picked picture is a data URL. Anything else gives a falsy value, which adds no key
    // when spread, so an update mentions the banner only when it is new.
    const nova = imagem?.startsWith('data:') && { imagem };
    if (guardada?.id) {
      return this.mensagemEmpresaService.atualizar({ id: guardada.id, titulo, conteudo, ...nova });
    }
    // `novoId` stays the same for the life of the page, so a second attempt reuses it. `dataEnvio`
    // exists only on a scheduled message.
    await this.mensagemEmpresaService.cadastrar({
      id: this.novoId,
      titulo,
      conteudo,
      quandoEnviar: quandoEnviar(escolha, agendar),
      imagem,
      nomeImg: (imagem && guardada?.nomeImg) || '',
      enviou: false,
      ...(agendar && { dataEnvio: Timestamp.fromDate(momentoDe(data, hora)) }),
    });
  }

  private foraDoPrazo(dia: string): { prazo: true } | null {
    // Both limits are allowed days. They are compared as text, which needs days written year first
    // and with leading zeros. An empty day passes, as `Validators.required` deals with it.
    return dia && (dia < this.hoje || dia > this.dataMaxima) ? { prazo: true } : null;
  }
}
