import { computed, effect, inject, linkedSignal, signal, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import {
  distinctUntilChanged,
  firstValueFrom,
  fromEvent,
  map,
  of,
  shareReplay,
  switchMap,
  takeWhile,
  type Observable,
} from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { Recusa } from '../../core/recusa';
import { relatar } from '../../core/reporting/crash-reporters';
import type { Pedido } from '../../orders/record/pedido';
import { FacebookService } from '../../analytics/facebook.service';
import { assuntoDoPedido, idComMensagens, type Chat, type MensagemChat } from '../chat';
import { ChatService } from '../chat.service';
import { MensagemChatService } from '../mensagem-chat.service';
import type { Destino } from '../mensagens-a-caminho';
import { linhasDoChat, naoLidas, ultimoAssunto } from './linhas-do-chat';

/** What the screen was opened for. */
interface Procurada {
  /** Only the staff chooses a conversation. */
  chat: Signal<string | undefined>;
  uid: Signal<string | null | undefined>;
  pedido: Signal<Pedido | undefined>;
}

/** One conversation while its screen is open: a customer's own, or the one that the staff has chosen. */
export class Conversa {
  private readonly authService = inject(AuthService);
  private readonly chatService = inject(ChatService);
  private readonly mensagemChatService = inject(MensagemChatService);
  private readonly facebookService = inject(FacebookService);
  private readonly acaoService = inject(AcaoService);

  readonly equipe = this.authService.isEquipe();
  /** Whoever signs in later on this device must not go on here. */
  private readonly pessoa = this.authService.uid;

  /** Null while there is none yet. */
  private readonly chat$ = toObservable(computed(() => (this.equipe && this.procurada.chat()) || undefined)).pipe(
    switchMap((id) => {
      const cliente = this.cliente();
      if (id) return this.chatService.buscarPorId(id);
      return cliente ? this.conversaDe(cliente) : of(undefined);
    }),
    map((chat) => chat ?? null),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  readonly chat = toSignal(this.chat$.pipe(avisarFalha()));
  private readonly chegaram = toSignal(
    this.chat$.pipe(
      map(idComMensagens),
      distinctUntilChanged(),
      switchMap((id) => (id ? this.chatService.buscarMensagens(id) : of([]))),
      avisarFalha(),
    ),
  );
  /** Begins with what was written before the screen was last closed and is still on its way. */
  private readonly enviadas = linkedSignal(() => {
    const cliente = this.cliente();
    return cliente ? this.mensagemChatService.aCaminho(cliente) : [];
  });
  /** Undefined while loading. */
  readonly linhas = computed(() => {
    const [chegaram, enviadas] = [this.chegaram(), this.enviadas()];
    return chegaram || enviadas.length ? linhasDoChat(chegaram ?? [], enviadas, this.equipe) : undefined;
  });

  /** False while another screen covers this one. */
  readonly naFrente = signal(true);
  /** Nobody reads in a window that is out of sight. */
  private readonly aVista = toSignal(fromEvent(document, 'visibilitychange').pipe(map(() => !document.hidden)), {
    initialValue: !document.hidden,
  });
  private apresentou = false;

  constructor(private readonly procurada: Procurada) {
    effect(() => {
      const chat = this.chat();
      if (chat) this.apresentar(chat);
      else if (chat === null && !this.equipe && this.pessoa) this.iniciar();
    });
    effect(() => {
      const chat = this.chat();
      if (chat && this.naFrente() && this.aVista())
        this.marcarLidas(chat, naoLidas(this.chegaram() ?? [], this.equipe));
    });
  }

  /** A text. Without a connection it waits for one; when it cannot be sent, this fails. */
  async enviar(conteudo: string, img = false): Promise<void> {
    const mensagem = { id: this.mensagemChatService.novoId(), conteudo, isCliente: !this.equipe, leu: false, img };
    const assunto = this.assunto();
    const novas = [...(assunto ? [assunto] : []), mensagem];
    this.enviadas.update((enviadas) => [...enviadas, ...novas]);
    try {
      const destino = await this.encontrar();
      // Nothing is waited for in between, so that what is written next comes next.
      if (assunto) {
        this.mensagemChatService
          .cadastrar(assunto, destino)
          .catch((erro) =>
            this.acaoService.contarFalha(erro, { aviso: 'Ocorreu um erro inesperado. Tente novamente.' }),
          );
      }
      await this.mensagemChatService.cadastrar(mensagem, destino);
      this.facebookService.eventoAbriuChat();
    } catch (erro) {
      this.enviadas.update((enviadas) => enviadas.filter((enviada) => !novas.includes(enviada)));
      throw erro;
    }
  }

  async enviarImagem(dataUrl: string): Promise<void> {
    const { id } = await this.encontrar();
    const endereco = await this.chatService.salvarImagem(id, dataUrl);
    // It is there already and can be shown; the line about it may wait for the connection.
    void this.enviar(endereco, true).catch((erro) => this.acaoService.contarFalha(erro, { aviso: FALHA_AO_ENVIAR }));
  }

  /** The one that is found stays, also when something is said in another one from earlier days. */
  private conversaDe(cliente: string): Observable<Chat | undefined> {
    return this.chatService.buscarPorUsuario(cliente).pipe(
      takeWhile((chat) => !chat, true),
      switchMap((chat) => (chat ? this.chatService.buscarPorId(chat.id) : of(undefined))),
    );
  }

  private cliente(): string | null | undefined {
    return this.equipe ? (this.procurada.uid() ?? this.procurada.pedido()?.cliente?.uid) : this.pessoa;
  }

  /** Begins the conversation if there is none. */
  private async encontrar(): Promise<Destino> {
    const chat = await firstValueFrom(this.chat$);
    return chat ? { id: chat.id, clienteId: chat.clienteId } : this.iniciar();
  }

  private iniciar(): Destino {
    const cliente = this.cliente();
    if (!cliente) throw new Recusa(FALHA_AO_ENVIAR);
    const nome = this.equipe ? this.procurada.pedido()?.cliente?.nome : this.nomeDoCliente();
    this.chatService.cadastrarNovoChat(nome, cliente).catch(relatar);
    return { id: cliente, clienteId: cliente };
  }

  /** Says who is there, once for each opening of the screen. */
  private apresentar({ id, ...chat }: Chat): void {
    if (this.apresentou) return;
    this.apresentou = true;
    const { uid: idEmpresa, nome: nomeAtendente } = this.authService.usuario ?? {};
    const quem: Partial<Chat> = this.equipe ? { idEmpresa, nomeAtendente } : { nomeCliente: this.nomeDoCliente() };
    const mudou = Object.entries(quem).some(([campo, valor]) => valor && chat[campo as keyof typeof chat] !== valor);
    if (mudou) this.chatService.atualizar({ id, ...quem }).catch(relatar);
  }

  private marcarLidas({ id, lidoEmpresa }: Chat, mensagens: MensagemChat[]): void {
    if (mensagens.length) this.mensagemChatService.marcarLidas(id, mensagens).catch(relatar);
    if (this.equipe && lidoEmpresa === false) {
      this.chatService.atualizarParaLido(id, true).catch(relatar);
    }
  }

  /** The line that names the order, unless it was the last one spoken of. */
  private assunto(): MensagemChat | undefined {
    const { id: pedidoId, numero } = this.procurada.pedido() ?? {};
    if (!pedidoId || ultimoAssunto(this.linhas() ?? []) === pedidoId) return undefined;
    const conteudo = assuntoDoPedido(numero);
    return { id: this.mensagemChatService.novoId(), conteudo, pedidoId, numPedido: numero ?? null };
  }

  /** Whoever has no account has said his name with his order. */
  private nomeDoCliente(): string | null | undefined {
    const { usuario, phone, email } = this.authService;
    return usuario?.nome || phone || email || this.procurada.pedido()?.cliente?.nome;
  }
}

export const FALHA_AO_ENVIAR = 'Erro ao enviar mensagem. Tente novamente!';
