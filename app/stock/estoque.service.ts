import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { urlApiPlataforma } from '../core/ambiente';
import { chaveUnica } from '../core/chave-unica';
import { ouSemResposta } from '../core/data/http';
import { comoDataUrl } from '../core/device/como-data-url';
import { Recusa } from '../core/recusa';
import type { ConfiguracaoEstoque } from './configuracao-estoque';
import { EstoqueDaVenda, type Filtros } from './estoque-da-venda';
import type { FichaTecnica } from './ficha-tecnica';
import type { CategoriaInsumo, DadosDoInsumo, Insumo, NovoInsumo, UnidadeMedida } from './insumo';
import type { AlteracaoEmLote, HistoricoInsumo, NovaMovimentacao } from './movimentacao';
import type { CompraDeInsumo } from './nota-de-compra';
import type { Curva, RelatorioCmv, RelatorioCurvaAbc, RelatorioGiroEstoque } from './relatorios-do-estoque';
import type {
  InsumoFichaTecnica,
  InsumoItem,
  InsumoProduto,
  VinculoItem,
  VinculoLido,
  VinculoProduto,
} from './vinculo';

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

/** The way to the stock: what every app asks of it, and what the staff does with it. */
@Injectable({ providedIn: 'root' })
export class EstoqueService extends EstoqueDaVenda {
  /** The settings as this device has just stored them. */
  readonly configurado = new Subject<ConfiguracaoEstoque>();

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
  cadastrarInsumo(novo: NovoInsumo & { data: string | null } & Partial<CompraDeInsumo>, chave = ''): Promise<unknown> {
    return this.enviar('post', 'insumos', novo, chave);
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
    return this.enviar('post', 'insumo-produtos', novo, chave);
  }

  /** The same of an option item. */
  cadastrarItemComoInsumo(
    novo: NovoInsumo & { item: { id: string }; quantidadeConsumo: number },
    chave: string,
  ): Promise<unknown> {
    return this.enviar('post', 'insumo-itens', novo, chave);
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
    return this.enviar('post', 'historico-insumos', movimentacao, chave);
  }

  /** All of them or none. What an invoice has brought counts once by itself, and needs no key. */
  registrarEmLote(alteracao: AlteracaoEmLote, chave = ''): Promise<unknown> {
    return this.enviar('post', 'historico-insumos/lote', alteracao, chave);
  }

  /** The places of those items of an invoice that are in the stock already. */
  buscarItensDaNota(chave: string): Promise<number[]> {
    // A stock of another kind remembers no invoices.
    return ouSemResposta(this.daEquipe<number[]>(`notas-de-compra/${chave}`), async () => []);
  }

  /** Keeps a picture, PDF or XML of an invoice; answers its address. */
  async fazerUploadNotaFiscal(arquivo: File): Promise<string> {
    // Many devices do not know what kind of file an XML is.
    const tipo = arquivo.name.toLowerCase().endsWith('.xml') ? XML : TIPOS_DE_NOTA[arquivo.type];
    if (!tipo) throw new Recusa('Escolha uma foto, um PDF ou um XML.');
    const caminho = `locais/${this.negocio.localId}/estoque/notas-fiscais/${tipo.pasta}/${chaveUnica()}.${tipo.extensao}`;
    return this.nuvem.arquivos.salvar(caminho, await comoDataUrl(arquivo));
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

  private async daEquipe<T>(caminho: string, filtros: Filtros = {}): Promise<T> {
    const Authorization = await this.nuvem.identidade();
    return this.http.get(this.endereco(caminho, filtros), { ...this.chave, Authorization });
  }

  /** What is sent again under the same `envio` counts once. It is no header, since a server elsewhere may not take that. */
  private async enviar<T>(metodo: 'post' | 'put', caminho: string, corpo: object, envio?: string): Promise<T> {
    const token = await this.nuvem.identidade();
    const url = `${urlApiPlataforma}/${caminho}`;
    return this.http[metodo](url, { ...corpo, ...this.negocio, envio: envio || undefined }, token, this.chave);
  }

  private async excluir(caminho: string): Promise<unknown> {
    return this.http.delete(this.endereco(caminho, {}), await this.nuvem.identidade(), this.chave);
  }
}

/** Their quantities change with every sale, which is nobody's edit. */
function semInsumos(lidos: VinculoLido[]): object[] {
  return lidos.map((vinculo) => ({ ...vinculo, insumo: undefined }));
}
