import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { ambiente, urlApiPlataforma } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { comoDataUrl } from '../core/device/como-data-url';
import { Recusa } from '../core/recusa';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { SEM_VENDA, StatusPedido, type Pedido } from '../orders/record/pedido';
import type { FichaTecnica } from './ficha-tecnica';
import type { CategoriaInsumo, DadosDoInsumo, Insumo, NovoInsumo, UnidadeMedida } from './insumo';
import type {
  InsumoFichaTecnica,
  InsumoItem,
  InsumoProduto,
  VinculoItem,
  VinculoLido,
  VinculoProduto,
} from './vinculo';
import type { AlteracaoEmLote, HistoricoInsumo, NovaMovimentacao } from './movimentacao';
import type { ItensDaNota } from './nota-de-compra';
import type { Curva, RelatorioCmv, RelatorioCurvaAbc, RelatorioGiroEstoque } from './relatorios-do-estoque';
import {
  lerLimites,
  limitaVendas,
  semLimites,
  type LimitesDeEstoque,
  type QuantidadeDisponivel,
} from './limites-de-estoque';

/** How the business keeps its stock. */
export interface ConfiguracaoEstoque {
  ativado: boolean;
  /** What has run out goes off the menu by itself. */
  desativarProdutos?: boolean;
  desativarItens?: boolean;
  /** More may be sold than there is, or than can be made of what there is. */
  permitirVendaAcimaQuantidadeEstoque: boolean;
  permitirVendaAcimaQuantidadeFabricacao: boolean;
  /** More may be taken out than there is. */
  aceitarEstoqueNegativo?: boolean;
  /** The staff's list of products shows how many can be made. */
  exibirQuantidadeFabricacao?: boolean;
}

/** Empty texts ask for nothing. Both ends of the time count, "2024-03-10T18:30". */
export type FiltrosDoHistorico = Partial<
  Record<
    'insumoId' | 'categoriaId' | 'nomeInsumo' | 'operacao' | 'tipo' | 'motivoCorrecao' | 'dataInicial' | 'dataFinal',
    string
  >
>;

/** By the names that the stock has for it. */
export interface OrdemDoHistorico {
  campo: 'ordernarData' | 'ordernarQuantidade' | 'ordernarPrecoCusto';
  ordem: 'asc' | 'desc';
}

const FOTOS = 'fotos';
const XML = { pasta: 'xmls', extensao: 'xml' };
const TIPOS_DE_NOTA: Partial<Record<string, { pasta: string; extensao: string }>> = {
  'image/jpeg': { pasta: FOTOS, extensao: 'jpg' },
  'image/png': { pasta: FOTOS, extensao: 'png' },
  'image/gif': { pasta: FOTOS, extensao: 'gif' },
  'application/pdf': { pasta: 'documentos', extensao: 'pdf' },
  'application/xml': XML,
  'text/xml': XML,
};

type Filtros = Record<string, string | undefined>;

const SEM_CONSUMO = [...SEM_VENDA, StatusPedido.emCadastro];

/** The way to the stock, which has an API of its own. */
@Injectable({ providedIn: 'root' })
export class EstoqueService {
  /** The settings as this device has just stored them. */
  readonly configurado = new Subject<ConfiguracaoEstoque>();

  constructor(
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly localService: LocalService,
    private readonly errorHandlerService: ErrorHandlerService,
  ) {}

  /** Undefined while the business keeps none. */
  async buscarConfiguracao(): Promise<ConfiguracaoEstoque | undefined> {
    if (!this.localService.local?.id) return undefined;
    const consulta = new URLSearchParams(this.negocio);
    const url = `${urlApiPlataforma}/configuracao-estoque?${consulta}`;
    return (await this.http.get<ConfiguracaoEstoque | ''>(url, this.chave)) || undefined;
  }

  async salvarConfiguracao(configuracao: ConfiguracaoEstoque): Promise<void> {
    await this.enviar('post', 'configuracao-estoque', configuracao);
    this.configurado.next(configuracao);
  }

  buscarCategoriasInsumo(): Promise<CategoriaInsumo[]> {
    return this.daEquipe('categorias-insumo');
  }

  /** A new one, or another name for the one with that `id`. */
  salvarCategoriaInsumo(categoria: { id?: string; nome: string }): Promise<unknown> {
    return this.enviar('post', 'categorias-insumo', categoria);
  }

  excluirCategoriaInsumo(id: string): Promise<unknown> {
    return this.excluir(`categorias-insumo/${id}`);
  }

  /** Undefined for one that was deleted. */
  async buscarInsumo(id: string): Promise<Insumo | undefined> {
    return (await this.daEquipe<Insumo | ''>(`insumos/${id}`)) || undefined;
  }

  buscarInsumos(): Promise<Insumo[]> {
    return this.daEquipe('insumos');
  }

  /**
   * `data` is when the quantity was counted or bought, by the clock of the business. Sent again under the same key,
   * because no answer came, it is there once, here and in the next two. What an invoice has brought needs no key.
   */
  cadastrarInsumo(novo: NovoInsumo & { data: string | null; notaFiscal?: ItensDaNota }, chave = ''): Promise<unknown> {
    return this.enviar('post', 'insumos', novo, { 'Idempotency-Key': chave });
  }

  atualizarInsumo({ id, ...dados }: DadosDoInsumo & { id: string }): Promise<unknown> {
    return this.enviar('put', `insumos/${id}`, dados);
  }

  excluirInsumo(id: string): Promise<unknown> {
    return this.excluir(`insumos/${id}`);
  }

  /** A product that is bought and sold as it is. `quantidadeConsumo` says how much of the stock item one of it is. */
  cadastrarInsumoProduto(
    novo: NovoInsumo & { produto: { id: string; unidadeMedida: UnidadeMedida }; quantidadeConsumo: number },
    chave: string,
  ): Promise<unknown> {
    return this.enviar('post', 'insumo-produtos', novo, { 'Idempotency-Key': chave });
  }

  /** The same of an option item. */
  cadastrarItemComoInsumo(
    novo: NovoInsumo & { item: { id: string }; quantidadeConsumo: number },
    chave: string,
  ): Promise<unknown> {
    return this.enviar('post', 'insumo-itens', novo, { 'Idempotency-Key': chave });
  }

  /**
   * Everything that the stock item is or goes into; what is missing here is so no longer. Refused when somebody else has
   * changed what the person began with, `lidos`. So are the sheets below.
   */
  salvarVinculoInsumo(
    insumoId: string,
    nome: string,
    unidadeMedida: UnidadeMedida,
    produtos: VinculoProduto[],
    itens: VinculoItem[],
    lidos: VinculoLido[],
  ): Promise<unknown> {
    const vinculos = { nome, unidadeMedida, produtos, itens, lidos: semInsumos(lidos) };
    return this.enviar('post', `insumos/vincular-insumo/${insumoId}`, vinculos);
  }

  /** Everything that the product is made of. */
  salvarFichaTecnicaProduto(
    produtoId: string,
    nome: string,
    codigo: string | undefined,
    unidadeMedida: UnidadeMedida,
    insumos: InsumoFichaTecnica[],
    lidos: VinculoLido[],
  ): Promise<unknown> {
    const ficha = { nome, codigo, unidadeMedida, insumos, lidos: semInsumos(lidos) };
    return this.enviar('post', `produtos/salvar-ficha-tecnica/${produtoId}`, ficha);
  }

  salvarFichaTecnicaItem(
    itemId: string,
    nome: string,
    insumos: InsumoFichaTecnica[],
    lidos: VinculoLido[],
  ): Promise<unknown> {
    const ficha = { nome, insumos, lidos: semInsumos(lidos) };
    return this.enviar('post', `itens-opcao/salvar-ficha-tecnica/${itemId}`, ficha);
  }

  /** A page of what came into the stock and left it, the newest first unless `ordem` says otherwise. */
  buscarHistoricoInsumos(
    pagina: number,
    filtros: FiltrosDoHistorico,
    ordem?: OrdemDoHistorico,
    porPagina?: number,
  ): Promise<HistoricoInsumo[]> {
    const paginas = { pagina: String(pagina), porPagina: porPagina?.toString() };
    return this.daEquipe('historico-insumos', { ...paginas, ...filtros, ...(ordem && { [ordem.campo]: ordem.ordem }) });
  }

  /** Sent again under the same key, because no answer came, it counts once. */
  registrarMovimentacao(movimentacao: NovaMovimentacao, chave: string): Promise<unknown> {
    return this.enviar('post', 'historico-insumos', movimentacao, { 'Idempotency-Key': chave });
  }

  /** All of them or none. What an invoice has brought counts once by itself, and needs no key. */
  registrarEmLote(alteracao: AlteracaoEmLote, chave = ''): Promise<unknown> {
    return this.enviar('post', 'historico-insumos/lote', alteracao, { 'Idempotency-Key': chave });
  }

  /** The places of those items of an invoice that are in the stock already. */
  buscarItensDaNota(chave: string): Promise<number[]> {
    return this.daEquipe(`notas-de-compra/${chave}`);
  }

  /** Keeps a picture, PDF or XML of an invoice; answers its address. */
  async fazerUploadNotaFiscal(arquivo: File): Promise<string> {
    // Many devices do not know what kind of file an XML is.
    const tipo = arquivo.name.toLowerCase().endsWith('.xml') ? XML : TIPOS_DE_NOTA[arquivo.type];
    if (!tipo) throw new Recusa('Escolha uma foto, um PDF ou um XML.');
    const caminho = `locais/${this.negocio.localId}/estoque/notas-fiscais/${tipo.pasta}/${crypto.randomUUID()}.${tipo.extensao}`;
    return this.nuvem.arquivos.salvar(caminho, await comoDataUrl(arquivo));
  }

  /**
   * What can still be sold of a product, of some, or of all that have a stock. For a stored order, `pedidoId`, that
   * includes what it has taken itself.
   */
  async buscarQuantidadeDisponivelProdutos(
    produtoId?: string,
    produtosId: string[] = [],
    pedidoId?: string,
  ): Promise<QuantidadeDisponivel[]> {
    return this.buscarQuantidades('produtos', { produtoId, produtosId: emTexto(produtosId), pedidoId });
  }

  async buscarQuantidadeDisponivelItens(
    itemId?: string,
    itensId: string[] = [],
    pedidoId?: string,
  ): Promise<QuantidadeDisponivel[]> {
    return this.buscarQuantidades('itens-opcao', { itemId, itensId: emTexto(itensId), pedidoId });
  }

  /**
   * How much may be sold of these products and option items, where the business limits that; for a stored order,
   * `pedidoId`, with what it has taken itself. Never fails: what the stock does not answer has no limit.
   */
  async buscarLimites(produtosId: string[], itensId: string[], pedidoId?: string): Promise<LimitesDeEstoque> {
    const configuracao = await this.ouNada(this.buscarConfiguracao());
    if (!limitaVendas(configuracao)) return semLimites;
    const [produtos, itens] = await Promise.all([
      produtosId.length ? this.ouNada(this.buscarQuantidadeDisponivelProdutos(undefined, produtosId, pedidoId)) : [],
      itensId.length ? this.ouNada(this.buscarQuantidadeDisponivelItens(undefined, itensId, pedidoId)) : [],
    ]);
    return { produtos: lerLimites(configuracao, produtos), itens: lerLimites(configuracao, itens) };
  }

  /** The stock items of a product, or the products of a stock item. */
  buscarInsumoProdutos(produtoId?: string, insumoId?: string): Promise<InsumoProduto[]> {
    return this.daEquipe('insumo-produtos', { produtoId, insumoId });
  }

  /** What a product is made of, and what that costs. */
  buscarFichaTecnicaProduto(produtoId: string): Promise<FichaTecnica> {
    return this.daEquipe(`produtos/ficha-tecnica/${produtoId}`);
  }

  /** The same of an option item. */
  buscarInsumoItens(itemId?: string, insumoId?: string): Promise<InsumoItem[]> {
    return this.daEquipe('insumo-itens', { itemId, insumoId });
  }

  buscarFichaTecnicaItem(itemId: string): Promise<FichaTecnica> {
    return this.daEquipe(`itens-opcao/ficha-tecnica/${itemId}`);
  }

  /** Both moments belong to the period, here and in the reports below. */
  relatorioGiroEstoque(dataInicial: Date, dataFinal: Date): Promise<RelatorioGiroEstoque[]> {
    return this.enviar('post', 'relatorios/giro-estoque', { dataInicial, dataFinal });
  }

  relatorioCurvaABC(curva: Curva, dataInicial: Date, dataFinal: Date): Promise<RelatorioCurvaAbc> {
    return this.enviar('post', 'relatorios/curva-abc', { curva, dataInicial, dataFinal });
  }

  relatorioCMV(dataInicial: Date, dataFinal: Date): Promise<RelatorioCmv> {
    return this.enviar('post', 'relatorios/cmv', { dataInicial, dataFinal });
  }

  /** Tells the stock that an order was saved; it reads for itself what that takes. Never fails. */
  async salvarPedido({ id, status, produtos }: Pedido): Promise<unknown> {
    if (!produtos?.length || !status || SEM_CONSUMO.includes(status)) return null;
    try {
      if (!(await this.buscarConfiguracao())?.ativado) return null;
      const token = await this.nuvem.auth.currentUser?.getIdToken();
      return await this.http.post(`${urlApiPlataforma}/pedidos`, { ...this.negocio, pedidoId: id }, token, this.chave);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
      return null;
    }
  }

  /** For screens that can do without the stock. */
  ouNada<T>(resposta: Promise<T>): Promise<T | undefined> {
    return resposta.catch((erro: unknown) => {
      this.errorHandlerService.registrarErro(erro);
      return undefined;
    });
  }

  private async buscarQuantidades(de: 'produtos' | 'itens-opcao', filtros: Filtros): Promise<QuantidadeDisponivel[]> {
    if (!this.localService.local?.id) return [];
    const url = this.endereco(`${de}/quantidade-disponivel`, filtros);
    return (await this.http.get<QuantidadeDisponivel[] | ''>(url, this.chave)) || [];
  }

  private async daEquipe<T>(caminho: string, filtros: Filtros = {}): Promise<T> {
    const Authorization = await this.nuvem.identidade();
    return this.http.get(this.endereco(caminho, filtros), { ...this.chave, Authorization });
  }

  private async enviar<T>(metodo: 'post' | 'put', caminho: string, corpo: object, cabecalhos = {}): Promise<T> {
    const token = await this.nuvem.identidade();
    const url = `${urlApiPlataforma}/${caminho}`;
    return this.http[metodo](url, { ...corpo, ...this.negocio }, token, { ...this.chave, ...cabecalhos });
  }

  private async excluir(caminho: string): Promise<unknown> {
    return this.http.delete(this.endereco(caminho, {}), await this.nuvem.identidade(), this.chave);
  }

  private endereco(caminho: string, filtros: Filtros): string {
    const informados = Object.entries(filtros).filter((filtro): filtro is [string, string] => Boolean(filtro[1]));
    const consulta = new URLSearchParams([...Object.entries(this.negocio), ...informados]);
    return `${urlApiPlataforma}/${caminho}?${consulta}`;
  }

  private get negocio() {
    return { projectId: ambiente.firebase.projectId, localId: this.localService.local!.id! };
  }

  private get chave() {
    return { ServerApiKey: ambiente.varuApiKey };
  }
}

/** Their quantities change with every sale, which is nobody's edit. */
function semInsumos(lidos: VinculoLido[]): object[] {
  return lidos.map((vinculo) => ({ ...vinculo, insumo: undefined }));
}

function emTexto(ids: string[]): string | undefined {
  return ids.length ? JSON.stringify([...new Set(ids)]) : undefined;
}
