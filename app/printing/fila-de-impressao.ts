import { Injectable } from '@angular/core';
import { deleteDoc, doc, runTransaction, setDoc, where, type DocumentReference } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { colecaoDe } from '../core/data/colecao';
import { ateConseguir } from '../core/data/insistir';
import { Nuvem } from '../core/data/nuvem';
import { sessionId } from '../core/device/session-id';
import { MsgService } from '../core/messages/msg.service';
import { relatar } from '../core/reporting/crash-reporters';
import { estaFuncionando, StatusImpressao, type Impressao, type Impressora, type NovaImpressao } from './impressao';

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

/** The tickets on their way to the desktop print program (`impressoes`), which tells in each how far it has got. */
@Injectable({ providedIn: 'root' })
export class FilaDeImpressao {
  /** How long a ticket may take before its printer is doubted, the program is restarted, and the ticket is given up. */
  readonly prazos = { duvidar: 35_000, reiniciar: 5000, desistir: 15_000 };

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
    const documento = doc(this.localService.colecao('impressoes'), impressao.id);
    let terminar!: (saiu: boolean) => void;
    const fim = new Promise<boolean>((resolve) => (terminar = resolve));
    const ticket: Ticket = { nova, status: impressao.status, fim };
    void fim.then((saiu) => (ticket.saiu = saiu));
    setDoc(documento, impressao).then(
      () => {
        this.acompanhar(documento, ticket, terminar);
        this.vigiar(documento, ticket).catch(relatar);
      },
      (erro) => {
        relatar(erro);
        this.avisar(StatusImpressao.falhou);
        terminar(false);
      },
    );
    return ticket;
  }

  /**
   * Takes back what an earlier run of the app has left for a program that was off. The order is printed anew on these
   * printers, and would come out twice.
   */
  async retirarEsquecidas(pedido: string, impressoras: string[]): Promise<void> {
    const doPedido = await this.impressoes.listarUmaVez(where('pedido', '==', pedido));
    const esquecidas = doPedido.filter(
      ({ status, sessao, impressora }) =>
        esperaPeloPrograma(status) && sessao !== sessionId && impressoras.includes(impressora),
    );
    await Promise.all(esquecidas.map(({ id }) => this.impressoes.excluir(id)));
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

  /** Tells how the ticket is getting on, and clears it away at its end. */
  private acompanhar(documento: DocumentReference, ticket: Ticket, terminar: (saiu: boolean) => void): void {
    const inscricao = documentoAoVivo<Impressao>(documento).subscribe({
      next: (impressao) => {
        ticket.status = impressao?.status ?? '';
        this.avisar(ticket.status);
        const saiu = ticket.status === StatusImpressao.impressa;
        if (impressao && !saiu && ticket.status !== StatusImpressao.falhou) return;
        if (impressao) deleteDoc(documento).catch(relatar);
        terminar(saiu);
        inscricao.unsubscribe();
      },
      error: (erro) => {
        relatar(erro);
        terminar(false);
      },
    });
  }

  /** A ticket that gets on does so within seconds. */
  private async vigiar(documento: DocumentReference, ticket: Ticket): Promise<void> {
    await pausa(this.prazos.duvidar);
    if (ticket.saiu !== undefined) return;
    await ateConseguir(() => this.duvidarDaImpressora(ticket.nova.impressora));
    await pausa(this.prazos.reiniciar);
    if (ticket.saiu !== undefined) return;
    if (esperaPeloPrograma(ticket.status)) {
      if (await this.reiniciarPrograma()) return;
      await ateConseguir(() => this.desistir(documento));
    }
    await pausa(this.prazos.desistir);
    if (ticket.saiu === undefined) await deleteDoc(documento);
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

function esperaPeloPrograma(status: string): boolean {
  return status === StatusImpressao.criada || status === StatusImpressao.espera;
}

function pausa(ms: number): Promise<void> {
  return new Promise((seguir) => setTimeout(seguir, ms));
}
