import { celularDoWhatsApp } from '../../../../app/accounts/contato-whatsapp';
import {
  novaWhatsAppConfig,
  type ConfigLocal,
  type WhatsAppConfig,
} from '../../../../app/core/business-document/config-local';
import type { Local } from '../../../../app/core/business-document/local';
import type { AssuntoBot, RespostaBot } from '../../../../app/loyalty/whatsapp/assunto-bot';
import { assuntosPadrao } from '../../../../app/loyalty/whatsapp/assuntos-padrao';
import type { Pedido } from '../../../../app/orders/record/pedido';
import type { Business } from '../../business';
import { Appointments } from '../../frame/appointments';
import type { Stored } from '../../frame/plain-values';
import type { Contato } from './contato';
import { preencher } from './preencher';
import { emVezDoInicial } from './texto-inicial';
import { valoresPara } from './valores';

const HORA_MS = 3600 * 1000;
/** After so long a customer who writes begins a new conversation. */
const CONVERSA_MS = 12 * HORA_MS;
/** A customer who was sent the menu has so long to order. */
const PARA_PEDIR_MS = 2 * HORA_MS;

const LINK = '{{linkCardapio}}';
const DICA = 'O link não abre? Salve o nosso número nos seus contatos e toque nele novamente.';

/** What was said to a customer. */
interface Conversa {
  /** When the last message went either way. */
  ultima: number;
  /** How often he was sent the menu. */
  cardapios: number;
  /** When each subject was last answered. */
  respondidos: Record<string, number>;
  /** The order that he may call off by a "sim". */
  cancelar?: string;
}

/** Says to customers what the business has written for each subject, or what it began with. */
export class Fala {
  /** Who was sent the menu, and is reminded of it. */
  readonly lembretes: Appointments<Contato>;

  constructor(private readonly business: Business) {
    this.lembretes = new Appointments(business, 'cliente-a-recuperar/');
  }

  /** What was said so far; nothing of a conversation that has ended. */
  conversa(contato: Contato): Conversa | undefined {
    const guardada = this.business.memory.get<Conversa>(chaveDe(contato));
    return guardada && this.agora - guardada.ultima < CONVERSA_MS ? guardada : undefined;
  }

  /** An open question ends with whatever is said next. */
  anotar(contato: Contato, mudanca: Partial<Conversa> = {}): void {
    const { memory } = this.business;
    const anterior = memory.get<Conversa>(chaveDe(contato));
    const cardapios = this.conversa(contato)?.cardapios ?? 0;
    const respondidos = anterior?.respondidos ?? {};
    memory.set(chaveDe(contato), { respondidos, cardapios, ...mudanca, ultima: this.agora });
  }

  /**
   * Sends the answers of a subject, unless it is switched off or was answered too short a time ago. What a customer has
   * `perguntado` brings him the menu only so often; a notice or reminder always goes out.
   */
  dizer(contato: Contato, referenciaId: string, pedido?: Stored<Pedido>, perguntado = false): void {
    const { assunto, respostas } = this.buscar(contato.local, referenciaId);
    const respondido = this.business.memory.get<Conversa>(chaveDe(contato))?.respondidos[referenciaId] ?? 0;
    if (!assunto.ativado || this.agora - respondido < emMs(assunto.tempoOcioso)) return;
    const escolhidas = assunto.aleatorio ? [respostas[Math.floor(Math.random() * respostas.length)]] : respostas;
    for (const resposta of escolhidas) if (resposta) this.enviar(contato, resposta, pedido, perguntado);
    const respondidos = this.business.memory.get<Conversa>(chaveDe(contato))?.respondidos;
    this.anotar(contato, { respondidos: { ...respondidos, [referenciaId]: this.agora } });
  }

  private enviar(contato: Contato, mensagem: string, pedido: Stored<Pedido> | undefined, perguntado: boolean): void {
    const temLink = perguntado && mensagem.includes(LINK);
    const cardapios = this.conversa(contato)?.cardapios ?? 0;
    const { limiteEnvioCardapio, enviarDicaLink } = this.config(contato.local);
    if (temLink && cardapios >= limiteEnvioCardapio) return;
    this.escrever(contato, preencher(mensagem, valoresPara(this.business, mensagem, contato, pedido)));
    if (!temLink) return;
    this.anotar(contato, { cardapios: cardapios + 1 });
    if (cardapios) return;
    if (enviarDicaLink) this.escrever(contato, DICA);
    this.lembretes.make(new Date(this.agora + PARA_PEDIR_MS), `${contato.local}/${contato.wpp}`, contato);
  }

  private escrever({ wpp }: Contato, text: string): void {
    this.business.outbox.send({ kind: 'WhatsApp', to: celularDoWhatsApp(wpp), text });
  }

  private config(local: string): WhatsAppConfig {
    const { config } = this.business.documents.get<{ config?: ConfigLocal }>(`locais/${local}`) ?? {};
    const { whatsAppConfig: guardada } = config ?? {};
    // Older apps store a limit that was never set as null.
    const limiteEnvioCardapio = guardada?.limiteEnvioCardapio ?? novaWhatsAppConfig().limiteEnvioCardapio;
    return { ...guardada, limiteEnvioCardapio };
  }

  private buscar(local: string, referenciaId: string) {
    const { documents } = this.business;
    const { respostas: iniciais, ...inicial } = assuntosPadrao.find((um) => um.referenciaId === referenciaId)!;
    const colecao = `locais/${local}/bot_whatsapp`;
    const [guardado] = documents.find<AssuntoBot>(colecao, { where: { referenciaId }, limit: 1 });
    const respostas = guardado
      ? documents
          .find<RespostaBot>(`${colecao}/${guardado.id}/respostas`, { orderBy: 'ordem' })
          .map(({ mensagem }) => mensagem)
      : iniciais;
    const outra = respostas[0] === iniciais[0] && emVezDoInicial(referenciaId, documents.get<Local>(`locais/${local}`));
    return { assunto: guardado ?? inicial, respostas: outra ? [outra, ...respostas.slice(1)] : respostas };
  }

  private get agora(): number {
    return this.business.clock.now().getTime();
  }
}

function chaveDe({ local, wpp }: Contato): string {
  return `conversa-no-whatsapp/${local}/${wpp}`;
}

/** "02:30" */
function emMs(tempo: string | null | undefined): number {
  const [horas, minutos] = (tempo ?? '00:00').split(':').map(Number);
  return (horas + minutos / 60) * HORA_MS;
}
