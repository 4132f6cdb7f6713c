/*
 * Runs the chat screen: it holds the draft, offers ready texts and photos, and opens orders, while
 * `Conversa` finds the conversation, merges its lines and sends. The inputs are handed on as
 * signals, and the title, the phone number and the scrolling follow from what `Conversa` reports.
 * Effects turn a customer away when the business takes no messages, and look up the number for the
 * staff. The Ionic hooks tell `Conversa` whether the screen is in front, on which marking as read
 * depends.
 */
import { afterRenderEffect, Component, computed, effect, inject, input, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { callOutline, checkmarkDone, flashOutline, imageOutline, send, timeOutline } from 'ionicons/icons';
import { LocalService } from '../../core/business-document/local.service';
import { enderecoDoTelefone } from '../../core/contatos';
import { FotosService } from '../../core/device/fotos/fotos.service';
import { FotoAmpliavel } from '../../core/look/foto-ampliavel';
import { TextoFormatado } from '../../core/look/texto-formatado';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../core/reporting/crash-reporters';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { ClienteService } from '../../customers/cliente.service';
import type { Pedido } from '../../orders/record/pedido';
import { sistemaDoAparelho } from '../../core/device/sistema-do-aparelho';
import type { MensagemChat } from '../chat';
import { ehFotoDoChat } from '../foto-do-chat';
import { MeusPedidos } from '../meus-pedidos';
import { AutosizeDirective } from './autosize.directive';
import { comMarcacao } from './com-marcacao';
import { Conversa, FALHA_AO_ENVIAR } from './conversa';

// An icon used by name shows only if it is registered here.
addIcons({ callOutline, checkmarkDone, flashOutline, imageOutline, send, timeOutline });

/**
 * Each text is both the label in the choice and the message sent.
 */
const MENSAGENS_PRONTAS = [
  'Olá, tudo bem?',
  'Está com algum problema?',
  'Pedido a caminho!',
  'Vamos atrasar uns minutos.',
  'O seu pedido teve alteração de valor!',
  'Produto em falta. Pode ser outro?',
];

/** A customer talks with the business, or a member of the staff with a customer. */
@Component({
  selector: 'page-chat',
  imports: [AutosizeDirective, CabecalhoTela, FotoAmpliavel, IonButton, IonContent, IonIcon, TextoFormatado],
  templateUrl: './chat.page.html',
  styleUrl: './chat.page.scss',
})
export class ChatPage {
  /** For the staff: the conversation, or else the customer whose conversation it is. */
  readonly chat = input<string>();
  /**
   * Goes before the customer of the order. Ignored for a customer, whose own uid counts.
   */
  readonly uid = input<string | null>();
  /** The order that the next messages are about. */
  readonly pedidoAVincular = input<Pedido>();

  private readonly localService = inject(LocalService);
  private readonly clienteService = inject(ClienteService);
  private readonly fotosService = inject(FotosService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly meusPedidos = inject(MeusPedidos);
  private readonly sair = this.navegacao.saidaDaTela();
  private readonly rolagem = viewChild.required(IonContent);

  /**
   * Gets the signals, not their values: inputs are not set yet while fields are initialised. It
   * has to be created here, since it calls `inject` and `effect`, which need an injection context.
   * The fields below read it, so it stays above them.
   */
  protected readonly conversa = new Conversa({ chat: this.chat, uid: this.uid, pedido: this.pedidoAVincular });
  /**
   * A plain value: the role is read once, when `Conversa` is created.
   */
  protected readonly equipe = this.conversa.equipe;
  protected readonly texto = signal('');
  /**
   * The same test as in `enviar`, so blanks alone count as nothing.
   */
  protected readonly vazio = computed(() => !this.texto().trim());
  /** On a phone, that key begins a new line. */
  protected readonly enviaPelaTecla = !sistemaDoAparelho(navigator.userAgent, navigator.maxTouchPoints);
  protected readonly celular = signal<string | null | undefined>(undefined);

  /**
   * May be undefined until the business has loaded, hence the guards where it is read.
   */
  private readonly local = toSignal(this.localService.local$);
  /**
   * The staff sees the customer's name, from the order first, then from the conversation. Without
   * one, and for customers, it is the business: "Chat - Cantina" for a business named Cantina.
   */
  protected readonly titulo = computed(() => {
    const cliente = this.equipe && (this.pedidoAVincular()?.cliente?.nome || this.conversa.chat()?.nomeCliente);
    return cliente || `Chat - ${this.local()?.nome ?? ''}`;
  });
  protected readonly atendente = computed(() => !this.equipe && this.conversa.chat()?.nomeAtendente);
  /**
   * Reduced to the id, so that a live change elsewhere in the conversation does not read the phone
   * number again.
   */
  private readonly cliente = computed(() => (this.equipe ? this.conversa.chat()?.clienteId : undefined));
  /**
   * Changes only when another line comes last. A message marked as read, or an own one that
   * arrives under the id it was sent with, does not scroll the screen.
   */
  private readonly ultima = computed(() => this.conversa.linhas()?.at(-1)?.mensagem.id);

  constructor() {
    // Effects run after their creation, so `recusa` is assigned by the time the callback uses it.
    const recusa = effect(() => {
      const local = this.local();
      // Waits for the business and spares the staff. A missing `config` or flag counts as a
      // refusal.
      if (!local || this.equipe || local.config?.aceitaMsgChat) return;
      // It closes once, whatever else changes in the business meanwhile.
      recusa.destroy();
      this.recusarMensagens();
    });
    effect(() => {
      const cliente = this.cliente();
      if (cliente) void this.lerCelular(cliente);
    });
    // Runs after rendering, when the new line already has its height; before, the scroll would
    // stop short of it. The 0 leaves out the animation.
    afterRenderEffect(() => {
      if (this.ultima()) void this.rolagem().scrollToBottom(0);
    });
  }

  ionViewWillEnter(): void {
    this.conversa.naFrente.set(true);
  }

  /**
   * Ionic keeps a covered page alive, so without this its new messages would be marked as read
   * unseen.
   */
  ionViewWillLeave(): void {
    this.conversa.naFrente.set(false);
  }

  protected async enviar(texto = this.texto()): Promise<void> {
    if (!texto.trim()) return;
    // Emptied before the wait, so that what is typed meanwhile is kept. If "Oi" fails while "Tudo
    // bem?" is being typed, the field then holds both, "Oi" on the first line.
    this.texto.set('');
    try {
      await this.conversa.enviar(texto);
    } catch (erro) {
      // Nothing that somebody has typed may get lost.
      this.texto.update((seguinte) => [texto, seguinte].filter(Boolean).join('\n'));
      this.acaoService.contarFalha(erro, { aviso: FALHA_AO_ENVIAR });
    }
  }

  protected enviarPelaTecla(tecla: Event): void {
    if (!this.enviaPelaTecla || (tecla as KeyboardEvent).shiftKey) return;
    // Otherwise the key would also put a line break into the field.
    tecla.preventDefault();
    void this.enviar();
  }

  protected async escolherPronta(): Promise<void> {
    const prontas = MENSAGENS_PRONTAS.map((texto) => ({ texto, valor: texto }));
    // Closing the choice gives an empty text, which `enviar` drops.
    await this.enviar((await this.msgService.escolher('Escolha uma mensagem', prontas)) ?? '');
  }

  protected async escolherFoto(): Promise<void> {
    const imagem = await this.fotosService.escolher('Enviar imagem no Chat');
    if (!imagem) return;
    const resposta = await this.navegacao.abrirModal<'ImagemChatPage', { enviar: true }>('ImagemChatPage', { imagem });
    if (resposta?.enviar) {
      // A failure to store the picture is told here; one of the message about it is handled within
      // `enviarImagem`, which does not wait for it.
      await this.acaoService.executar(() => this.conversa.enviarImagem(imagem), { aviso: FALHA_AO_ENVIAR });
    }
  }

  /**
   * The `img` flag alone is not enough: the content must also pass `ehFotoDoChat` for this
   * business. Otherwise there is no photo to show.
   */
  protected foto({ img, conteudo }: MensagemChat): string | undefined {
    return img && ehFotoDoChat(conteudo, this.localService.id) ? conteudo : undefined;
  }

  protected readonly comMarcacao = comMarcacao;
  protected readonly ligar = enderecoDoTelefone;

  /**
   * True only for a customer and the very order he came from, while it is still being put
   * together.
   */
  protected continua(pedidoId: string): boolean {
    const pedido = this.pedidoAVincular();
    return !this.equipe && pedido?.id === pedidoId && pedido.status === 'Em cadastro';
  }

  protected async abrirPedido(id: string): Promise<void> {
    // The screen of that order lies below this one.
    if (id === this.pedidoAVincular()?.id) await this.sair();
    else if (this.equipe) await this.navegacao.abrirModal('DetailPedidoPage', { id });
    else await this.meusPedidos.abrir(id);
  }

  private async lerCelular(cliente: string): Promise<void> {
    // Without the number there is only no way to call.
    const usuario = await this.clienteService.buscar(cliente).catch(relatarAoBugsnag);
    // Set even when no number was found, so that the one of a previous customer does not stay.
    this.celular.set(usuario?.celular);
  }

  private recusarMensagens(): void {
    void this.sair();
    this.msgService.exibirAlert('Desculpe', 'No momento não estamos recebendo mensagens. Tente novamente depois.');
  }
}
