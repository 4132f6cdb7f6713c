import { Injectable } from '@angular/core';
import { limit, orderBy } from 'firebase/firestore';
import { distinctUntilChanged, filter, firstValueFrom, map, of, switchMap, type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Novo } from '../core/data/colecao';
import { comPrazo } from '../core/data/prazo';
import { emTransacao } from '../core/data/transacao';
import { relatorioEmHtml } from '../core/export/relatorio-em-html';
import { Recusa } from '../core/recusa';
import { StatusCaixa, type CaixaFinanceiro } from './caixa-financeiro';
import type { Lancamento } from './lancamento';
import type { MovimentacaoCaixa } from './movimentacoes';
import { relatorioDeMovimentacoes } from './relatorio-de-movimentacoes';

const ULTIMO = [orderBy('dataHora', 'desc'), limit(1)];
const ESPERA_PELA_HORA_MS = 30_000;

/** What the person decides who opens the drawer. */
export type Abertura = Required<Pick<CaixaFinanceiro, 'usuario' | 'saldoInicial' | 'observacao'>>;

/** The cash drawer of a business that keeps one. The last one opened counts. */
@Injectable({ providedIn: 'root' })
export class CaixaFinanceiroService {
  private readonly colecao = colecaoDe<CaixaFinanceiro>(this.localService, 'caixas_financeiro');

  /** Live, as a list of at most one. */
  readonly buscarUltimo = () => this.colecao.listar(...ULTIMO);
  readonly buscarUltimoUmaVez = async () => (await this.colecao.listarUmaVez(...ULTIMO)).at(0);
  readonly buscarPorId = this.colecao.buscarPorId;
  /** The newest first. */
  readonly listar = () => this.colecao.listar(orderBy('dataHora', 'desc'));
  readonly listarLancamentos = (caixaId: string) => this.lancamentos(caixaId).listar(orderBy('dataHora'));

  constructor(private readonly localService: LocalService) {}

  /** The drawer that takes money now, live; undefined while none does. */
  buscarAberto(): Observable<CaixaFinanceiro | undefined> {
    return this.localService.local$.pipe(
      map(() => this.localService.isUsarCaixaFinanceiro),
      distinctUntilChanged(),
      switchMap((usa) => (usa ? this.buscarUltimo() : of([]))),
      map((ultimo) => ultimo.find(({ status }) => status === StatusCaixa.aberto)),
    );
  }

  /** Ends when the back end has stamped the opening, from which on the drawer takes money. */
  async abrir(abertura: Abertura): Promise<void> {
    const novo = { ...abertura, status: StatusCaixa.aberto } as Novo<CaixaFinanceiro>;
    const { id } = await this.colecao.cadastrar(novo);
    const carimbado = this.buscarPorId(id).pipe(filter((caixa) => Boolean(caixa?.dataHora)));
    await comPrazo(firstValueFrom(carimbado), ESPERA_PELA_HORA_MS);
  }

  /** Two people may want to close it at once: the second one is told. */
  async fechar({ id }: Pick<CaixaFinanceiro, 'id'>): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      const caixa = await transacao.ler<CaixaFinanceiro>('caixas_financeiro', id);
      if (caixa?.status !== StatusCaixa.aberto) throw new Recusa('O caixa já foi fechado.');
      transacao.atualizar<CaixaFinanceiro>('caixas_financeiro', { id, status: StatusCaixa.fechado });
    });
  }

  async salvarLancamento(caixa: CaixaFinanceiro, lancamento: Novo<Lancamento>): Promise<Lancamento> {
    if (caixa.status !== StatusCaixa.aberto)
      throw new Recusa('Este caixa já foi fechado e não recebe mais lançamentos.');
    return this.lancamentos(caixa.id).cadastrar(lancamento);
  }

  /** Everything that the register took in and gave out, as a page. */
  gerarTemplatePDFLancamentos(caixa: CaixaFinanceiro, linhas: MovimentacaoCaixa[]): string {
    return relatorioEmHtml(relatorioDeMovimentacoes(caixa, linhas));
  }

  private lancamentos(caixaId: string) {
    return colecaoDe<Lancamento>(this.localService, `caixas_financeiro/${caixaId}/lancamentos`);
  }
}
