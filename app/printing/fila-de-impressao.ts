import { Injectable } from '@angular/core';
import { doc, runTransaction, setDoc, where, type DocumentReference } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import { ateConseguir } from '../core/data/insistir';
import { Nuvem } from '../core/data/nuvem';
import { sessionId } from '../core/device/session-id';
import { MsgService } from '../core/messages/msg.service';
import { relatar } from '../core/reporting/crash-reporters';
import {
  esperaPeloPrograma,
  estaFuncionando,
  StatusImpressao,
  type Impressao,
  type Impressora,
  type NovaImpressao,
} from './impressao';

/** Where the desktop print program listens, on the computer on which it runs. */
const PROGRAMA = 'http://127.0.0.1:3444';

const AVISOS: Record<string, string> = {
  [StatusImpressao.criada]: 'Preparando para imprimir.',
  [StatusImpressao.enviada]: 'Enviado para impressora.',
  [StatusImpressao.impressa]: 'Imprimiu com sucesso.',
  [StatusImpressao.falhou]: 'Falha na impressão.',
};
const ENTRE_AVISOS_MS = 5000;

/** A ticket that this run of the app has asked for. */
export interface Ticket {
  nova: NovaImpressao;
  status: string;
  /** Whether it is on paper; undefined as long as nobody knows. */
  saiu?: boolean;
  /** The same, for whoever waits for it. */
  fim: Promise<boolean>;
}

interface TicketAberto extends Ticket {
  terminar: (saiu: boolean) => void;
}

/** The tickets on their way to the desktop print program (`impressoes`), which tells in each how far it has got. */
@Injectable({ providedIn: 'root' })
export class FilaDeImpressao {
  /** How long a ticket may take before its printer is doubted, and the program that has not taken it is restarted. */
  readonly prazos = { duvidar: 35_000, reiniciar: 5000 };

  private readonly impressoes = colecaoDe<Impressao>(this.localService, 'impressoes');
  private readonly impressoras = colecaoDe<Impressora>(this.localService, 'impressoras');
  /** What was said just now. */
  private readonly ditos = new Set<string>();

  constructor(
    private readonly localService: LocalService,
    private readonly nuvem: Nuvem,
    private readonly msgService: MsgService,
  ) {}

  /** Writes a ticket and follows it to its end. Whoever needs to know how it ended waits for `fim`. */
  imprimir(nova: NovaImpressao): Ticket {
    const impressao: Impressao = {
      ...nova,
      id: this.impressoes.novoId(),
      status: StatusImpressao.criada,
      uid: this.nuvem.auth.currentUser?.uid ?? null,
      sessao: sessionId,
    };
    const ticket = this.novoTicket(nova, impressao.status);
    setDoc(this.documento(impressao.id), impressao).then(
      () => {
        this.acompanhar(impressao.id, ticket);
        this.vigiar(impressao.id).catch(relatar);
      },
      (erro) => {
        relatar(erro);
        this.avisar(StatusImpressao.falhou);
        ticket.terminar(false);
      },
    );
    return ticket;
  }

  /**
   * What an earlier run of the app has asked for of an order that is printed anew on these printers. What the program has
   * not taken yet is taken back, and would come out twice. What it has taken comes out once it can, and is answered.
   */
  async retomarEsquecidas(pedido: string, impressoras: string[]): Promise<Ticket[]> {
    const doPedido = await this.impressoes.listarUmaVez(where('pedido', '==', pedido));
    const esquecidas = doPedido.filter(
      ({ sessao, impressora }) => sessao !== sessionId && impressoras.includes(impressora),
    );
    const paradas = esquecidas.filter(({ status }) => esperaPeloPrograma(status));
    await Promise.all(paradas.map(({ id }) => this.impressoes.excluir(id)));
    // Somebody may have asked for the whole order besides.
    const tomadas = esquecidas.filter((impressao) => !paradas.includes(impressao) && !impressao.completo);
    return tomadas.map(({ id, status, uid, sessao, ...nova }) => {
      const ticket = this.novoTicket(nova, status);
      this.acompanhar(id, ticket);
      return ticket;
    });
  }

  /** A ticket that gets on does so within seconds. What the program has taken stays its own, however long it needs. */
  async vigiar(id: string): Promise<void> {
    const ler = () => ateConseguir(() => this.impressoes.buscarPorIdUmaVez(id));
    await pausa(this.prazos.duvidar);
    const demorada = await ler();
    if (!demorada) return;
    await ateConseguir(() => this.duvidarDaImpressora(demorada.impressora));
    await pausa(this.prazos.reiniciar);
    const parada = await ler();
    if (!parada || !esperaPeloPrograma(parada.status) || (await this.reiniciarPrograma())) return;
    await ateConseguir(() => this.desistir(this.documento(id)));
  }

  /** Asks the print program to start again. Only the computer on which it runs reaches it. */
  async reiniciarPrograma(): Promise<boolean> {
    try {
      const token = await this.nuvem.auth.currentUser!.getIdToken();
      const resposta = await fetch(`${PROGRAMA}/restart`, { method: 'POST', headers: { Authorization: token } });
      const corpo = await resposta.text();
      if (corpo) JSON.parse(corpo);
      return resposta.ok;
    } catch (erro) {
      console.error(erro);
      return false;
    }
  }

  private novoTicket(nova: NovaImpressao, status: string): TicketAberto {
    let terminar!: (saiu: boolean) => void;
    const fim = new Promise<boolean>((resolve) => (terminar = resolve));
    const ticket: TicketAberto = { nova, status, fim, terminar };
    void fim.then((saiu) => (ticket.saiu = saiu));
    return ticket;
  }

  /** Tells how the ticket is getting on, and clears it away at its end. */
  private acompanhar(id: string, ticket: TicketAberto): void {
    const inscricao = this.impressoes.buscarPorId(id).subscribe({
      next: (impressao) => {
        ticket.status = impressao?.status ?? '';
        this.avisar(ticket.status);
        const saiu = ticket.status === StatusImpressao.impressa;
        if (impressao && !saiu && ticket.status !== StatusImpressao.falhou) return;
        if (impressao) this.impressoes.excluir(id).catch(relatar);
        ticket.terminar(saiu);
        inscricao.unsubscribe();
      },
      error: (erro) => {
        relatar(erro);
        ticket.terminar(false);
      },
    });
  }

  private documento(id: string): DocumentReference {
    return doc(this.localService.colecao('impressoes'), id);
  }

  /** The program may have come back in this moment, and then the ticket is its own. */
  private async desistir(documento: DocumentReference): Promise<void> {
    await runTransaction(documento.firestore, async (transacao) => {
      const impressao = (await transacao.get(documento)).data() as Impressao | undefined;
      if (impressao && esperaPeloPrograma(impressao.status)) {
        transacao.update(documento, { status: StatusImpressao.falhou });
      }
    });
  }

  private async duvidarDaImpressora(id: string): Promise<void> {
    const impressora = await this.impressoras.buscarPorIdUmaVez(id);
    if (impressora && estaFuncionando(impressora))
      await this.impressoras.atualizar({ id, status: 'verifique o executável' });
  }

  /** Several tickets at once are spoken of once. */
  private avisar(status: string): void {
    const aviso = AVISOS[status];
    if (!aviso || this.ditos.has(status)) return;
    this.ditos.add(status);
    setTimeout(() => this.ditos.delete(status), ENTRE_AVISOS_MS);
    if (status === StatusImpressao.falhou) this.msgService.exibirToast(aviso);
    else this.msgService.exibirAndamento(aviso);
  }
}

function pausa(ms: number): Promise<void> {
  return new Promise((seguir) => setTimeout(seguir, ms));
}
