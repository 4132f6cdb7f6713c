import { Injectable } from '@angular/core';
import { limit, orderBy, where } from 'firebase/firestore';
import { map, type Observable } from 'rxjs';
import { urlApi } from '../core/ambiente';
import type { DefNotaFiscal } from '../core/business-document/def-nota-fiscal';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { salvarArquivo } from '../core/export/arquivo';
import { relatorioEmHtml } from '../core/export/relatorio-em-html';
import { Recusa } from '../core/recusa';
import type { Pedido } from '../orders/record/pedido';
import { relatorioDasNotas } from './exportar-notas';
import { podeReenviar, type NotaFiscal, type RespostaNotaFiscal } from './nota-fiscal';
import { comValoresDeclarados, dividirDesconto } from './valores-da-nota';

type NotaGuardada = NotaFiscal & { id: string };

/** Fiscal receipts. The back end issues and cancels them; the app writes drafts and follows what becomes of them. */
@Injectable({ providedIn: 'root' })
export class NotaFiscalService {
  private readonly colecao = colecaoDe<NotaGuardada>(this.localService, 'notas_fiscais');

  readonly novoId = this.colecao.novoId;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarUmaVezPorId = this.colecao.buscarPorIdUmaVez;
  readonly divideDesconto = dividirDesconto;

  constructor(
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly localService: LocalService,
  ) {}

  /** A business that has not chosen what it issues issues receipts of consumer sales. */
  get nfceHabilitada(): boolean {
    const def = this.localService.local?.defNotaFiscal;
    return Boolean(def && (def.nfceHabilitada || !def.nfeHabilitada));
  }

  get nfeHabilitada(): boolean {
    return Boolean(this.localService.local?.defNotaFiscal?.nfeHabilitada);
  }

  /** The receipts of a period, the newest first, live. The authorized ones have the amounts that were declared. */
  listar(inicio: Date, termino: Date): Observable<NotaGuardada[]> {
    const noPeriodo = [where('dataEmissao', '>=', inicio), where('dataEmissao', '<=', termino)];
    return this.colecao
      .listar(...noPeriodo, orderBy('dataEmissao', 'desc'))
      .pipe(map((notas) => this.carregarValores(notas)));
  }

  /** The authorized ones with the amounts that were declared. */
  carregarValores<T extends NotaFiscal>(notas: T[]): T[] {
    return notas.map(comValoresDeclarados);
  }

  /** The month's report for the accountant, as a page. */
  gerarTemplatePDF(notas: NotaFiscal[], nomeMes: string, ano: number): string {
    const def = this.localService.local?.defNotaFiscal;
    if (!def) throw new Recusa('A nota fiscal ainda não foi configurada.');
    return relatorioEmHtml(relatorioDasNotas(notas, def, nomeMes, ano));
  }

  /** Whether the tax authority has still to hear of a receipt, of whatever month; live. */
  existeAlgumaContingencia(): Observable<boolean> {
    const pendentes = [where('contingencia', '==', true), where('contingenciaEfetiva', '==', false)];
    return this.colecao.listar(...pendentes, limit(1)).pipe(map((notas) => notas.length > 0));
  }

  /** Stores a draft. It and its lines get an `id` here, unless they have one. */
  async salvar(nota: NotaFiscal): Promise<void> {
    nota.id ||= this.novoId();
    for (const linha of nota.produtos) linha.id ||= this.novoId();
    await this.colecao.salvarTodos([nota as NotaGuardada]);
  }

  /** The list may have shown it as it was before. */
  async excluir(id: string): Promise<void> {
    const nota = await this.buscarUmaVezPorId(id);
    if (nota && !podeReenviar(nota)) throw new Recusa('A nota fiscal já foi enviada.');
    await this.colecao.excluir(id);
  }

  /** The back end issues the receipt and tells the order about it. */
  emitir(pedidoId: string): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/emitir', { pedidoId });
  }

  emitirSemPedido(notaId: string): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/emitir-sem-pedido', { notaId });
  }

  cancelar({ id }: Pick<NotaFiscal, 'id'>): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/cancelar', { nfId: id });
  }

  cancelarPorPedido({ notaFiscal }: Pedido): Promise<RespostaNotaFiscal> {
    return this.cancelar({ id: notaFiscal?.id });
  }

  /** Asks the provider what has become of a receipt. */
  async consultar({ id }: Pick<NotaFiscal, 'id'>): Promise<RespostaNotaFiscal> {
    const busca = `nfId=${id}&localId=${this.localService.local?.id}`;
    return this.http.get(`${urlApi}/nfce/consultar?${busca}`, { Authorization: await this.nuvem.identidade() });
  }

  /** Tells the tax authority of a receipt that was issued while it could not be reached. */
  sincronizarNf({ id }: Pick<NotaFiscal, 'id'>): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/sincronizar-nf', { nfId: id });
  }

  sincronizarContingencia(): Promise<RespostaNotaFiscal> {
    return this.pedir('/nfce/sincronizar', {});
  }

  /** Saves the files of a month, counted from 0, that the tax office may ask for. */
  async downloadXML(mes: number, ano: number): Promise<void> {
    const busca = new URLSearchParams({ mes: String(mes), ano: String(ano), localId: this.localService.local!.id! });
    const zip = await this.http.arquivo(`${urlApi}/nfce/baixar-xmls?${busca}`, await this.nuvem.identidade());
    await salvarArquivo(zip, `nfce-${String(mes + 1).padStart(2, '0')}-${ano}.zip`);
  }

  /** Registers the business at the fiscal provider. Nobody keeps the certificate (as Base64) and its password. */
  async configurarEmpresa(
    def: Partial<DefNotaFiscal>,
    certificado: string | undefined,
    senha: string | undefined,
    plano: string | undefined,
  ): Promise<void> {
    await this.pedir('/nfce/empresa', { def, certificado, senha, plano: plano || null });
  }

  /** Has the provider tell the back end what becomes of each NF-e. */
  async criarHookNFe(localId: string): Promise<void> {
    await this.http.post(`${urlApi}/nfce/webhook/nfe/criar/${localId}`, {}, await this.nuvem.identidade());
  }

  async listarHooks(localId: string): Promise<unknown> {
    const cabecalhos = { Authorization: await this.nuvem.identidade() };
    return this.http.get(`${urlApi}/nfce/webhook/listar/${localId}`, cabecalhos);
  }

  async removerHookNFe(localId: string): Promise<unknown> {
    return this.http.delete(`${urlApi}/nfce/webhook/nfe/remover/${localId}`, await this.nuvem.identidade());
  }

  private async pedir(caminho: string, corpo: object): Promise<RespostaNotaFiscal> {
    const localId = this.localService.local?.id;
    return this.http.post(urlApi + caminho, { ...corpo, localId }, await this.nuvem.identidade());
  }
}
