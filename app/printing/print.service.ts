import { Injectable } from '@angular/core';
import {
  deleteDoc,
  doc,
  getDoc,
  getDocs,
  limit,
  query,
  setDoc,
  where,
  type DocumentReference,
} from 'firebase/firestore';
import { filter, firstValueFrom, map, race, timer, type Observable } from 'rxjs';
import type { ImpressoraConfig } from '../core/business-document/impressora-config';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { Nuvem } from '../core/data/nuvem';
import { sessionId } from '../core/device/session-id';
import { MsgService } from '../core/messages/msg.service';
import type { Pedido } from '../orders/pedido';
import { StatusImpressao, type Impressao, type Impressora } from './impressao';
import { guardarImpressoras, impressorasDoAparelho } from './impressoras-do-aparelho';

/** Longer than the print program may take for a ticket. */
const ESPERA_PELO_TICKET_MS = 60_000;

/**
 * Printing on paper: a ticket is a document that the desktop print program finds, lays out and prints, telling in it
 * how far it has got.
 */
@Injectable({ providedIn: 'root' })
export class PrintService {
  constructor(
    private readonly localService: LocalService,
    private readonly nuvem: Nuvem,
    private readonly msgService: MsgService,
  ) {}

  get impressoraConfig(): ImpressoraConfig | null {
    return this.localService.local?.impressora ?? null;
  }

  isAtivo(): boolean {
    return Boolean(this.impressoraConfig?.on);
  }

  /** Every printer of the business, live. */
  listarImpressoras(): Observable<Impressora[]> {
    return this.localService.consultar('impressoras');
  }

  /** The printers that this device prints on. */
  salvarImpressorasEscolhidas(impressoras: Impressora[]): void {
    guardarImpressoras(impressoras.map(({ id }) => id));
    const local = this.localService.local?.id;
    if (local) this.localService.salvarImpressoras(local);
  }

  /** One ticket on each printer. `configurar` opens the printing settings, in case there is no printer. */
  async imprimir(pedidoId: string, configurar?: () => void, completo = true): Promise<void> {
    if (this.isAtivo()) await this.prepararImpressao(pedidoId, 1, configurar, completo);
    else this.msgService.exibirToast('Serviço de impressão desativado.');
  }

  /** The tickets of an order that was just confirmed, if the business wants them by themselves. */
  async imprimirAutomatico({ id }: Pedido, configurar?: () => void, completo = false): Promise<void> {
    if (!this.impressoraConfig?.imprimeAuto) return;
    if (!this.isAtivo()) {
      this.msgService.exibirToast('Serviço de impressão desativado.');
      return;
    }
    const copias = Math.max(Number(this.impressoraConfig.qntImpressoes) || 1, 1);
    await this.prepararImpressao(id!, copias, configurar, completo);
  }

  /** Waits for the order's ticket: true once it is on paper, false when it failed or nothing came of it. */
  async verificarPedidoImpresso(pedidoId: string): Promise<boolean> {
    if (!this.isAtivo()) return false;
    const { impressa, falhou } = StatusImpressao;
    const resultado$ = this.localService
      .consultar<Impressao>('impressoes', where('pedido', '==', pedidoId), limit(1))
      .pipe(
        map(([impressao]) => impressao?.status),
        filter((status) => status === impressa || status === falhou),
        map((status) => status === impressa),
      );
    return firstValueFrom(race(resultado$, timer(ESPERA_PELO_TICKET_MS).pipe(map(() => false))));
  }

  private async prepararImpressao(
    pedidoId: string,
    copias: number,
    configurar: (() => void) | undefined,
    completo: boolean,
  ): Promise<void> {
    const { docs } = await getDocs(query(this.localService.colecao('impressoras'), limit(1)));
    const escolhidas = impressorasDoAparelho();
    if (!docs.length) {
      const texto = 'Para imprimir os pedidos, é necessário configurar a impressora. Deseja configurar agora?';
      await this.oferecerConfiguracao('Impressora inexistente', texto, 'Sim, configurar agora', configurar);
      return;
    }
    if (!escolhidas.length) {
      const texto = 'Configure a impressora no seu Computador ou Notebook.';
      await this.oferecerConfiguracao('Impressora indisponível', texto, 'Configurar agora', configurar);
      return;
    }
    await Promise.all(
      escolhidas.map(async (id) => {
        const impressora = await getDoc(doc(this.localService.colecao('impressoras'), id));
        if (!impressora.exists()) return;
        for (let copia = 0; copia < copias; copia++) void this.criarTicket(id, pedidoId, completo);
      }),
    );
  }

  private async oferecerConfiguracao(
    titulo: string,
    texto: string,
    sim: string,
    configurar?: () => void,
  ): Promise<void> {
    if (await this.msgService.perguntar(titulo, texto, { nao: 'Voltar', sim })) configurar?.();
  }

  private async criarTicket(impressora: string, pedido: string, completo: boolean): Promise<void> {
    const documento = doc(this.localService.colecao('impressoes'));
    const impressao: Impressao = {
      id: documento.id,
      status: StatusImpressao.criada,
      impressora,
      fonte: (this.impressoraConfig?.tamanhoFonte || 1) / 10,
      uid: this.nuvem.auth.currentUser?.uid ?? null,
      sessao: sessionId,
      pedido,
      notaFiscal: null,
      completo,
    };
    await setDoc(documento, impressao);
    this.acompanhar(documento);
  }

  /** Tells how the ticket is getting on, and clears it away at its end. */
  private acompanhar(documento: DocumentReference): void {
    const inscricao = documentoAoVivo<Impressao>(documento).subscribe((impressao) => {
      const aviso = AVISOS[impressao?.status ?? ''];
      if (aviso) this.msgService.exibirToast(aviso, 1000);
      const terminou = impressao?.status === StatusImpressao.impressa || impressao?.status === StatusImpressao.falhou;
      if (terminou) void deleteDoc(documento);
      if (terminou || !impressao) inscricao.unsubscribe();
    });
  }
}

const AVISOS: Record<string, string> = {
  [StatusImpressao.criada]: 'Preparando para imprimir.',
  [StatusImpressao.enviada]: 'Enviado para impressora.',
  [StatusImpressao.impressa]: 'Imprimiu com sucesso.',
  [StatusImpressao.falhou]: 'Falha na impressão.',
};
