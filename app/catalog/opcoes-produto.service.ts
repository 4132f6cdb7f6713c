import { Injectable } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Mudanca, type Novo } from '../core/data/colecao';
import { dinheiro } from '../core/dinheiro';
import { procurarPor } from '../core/lists/procurar-por';
import { ordenar, ordenarItens } from './ordenar';
import { precoDosSabores, regraDosSabores, type RegraDosSabores } from './preco-dos-sabores';
import { precoMinimo } from './preco-minimo';
import type { ItemOpcao, OpcaoProduto, Produto } from './produto';

const porNome = procurarPor<OpcaoProduto>(({ nome, itens }) => [nome, ...(itens ?? []).map((item) => item.nome)]);

const REGRAS: Record<RegraDosSabores, string> = {
  somar: 'pela soma dos sabores',
  maisCaro: 'pelo sabor mais caro',
  fracionar: 'conforme divisão proporcional dos sabores',
};

/** The templates of option groups, and what options do to a price. Products carry copies, which stay untouched here. */
@Injectable({ providedIn: 'root' })
export class OpcoesProdutoService {
  private readonly colecao = colecaoDe<OpcaoProduto>(this.localService, 'opcoes_produto');

  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = this.colecao.buscarPorIdUmaVez;
  readonly buscarTodos = () => this.colecao.listar();
  readonly buscarTodosUmaVez = () => this.colecao.listarUmaVez();

  constructor(private readonly localService: LocalService) {}

  /** Stores a new group, which is on offer; answers it with its `id`, and its items with theirs. */
  cadastrar(grupo: Novo<OpcaoProduto>): Promise<OpcaoProduto> {
    return this.colecao.cadastrar({ ...grupo, ...this.comIds(grupo), on: true });
  }

  /** Writes the given members and leaves the others as stored. Fails when the group is gone. */
  atualizar(grupo: Mudanca<OpcaoProduto>): Promise<void> {
    return this.colecao.atualizar({ ...grupo, ...this.comIds(grupo) });
  }

  atualizarItens(id: string, itens: ItemOpcao[]): Promise<void> {
    return this.colecao.atualizar({ id, itens });
  }

  atualizarStatus(id: string, on: boolean): Promise<void> {
    return this.colecao.atualizar({ id, on });
  }

  /** In the order that the staff chose, or by name. */
  ordenar<T extends Pick<OpcaoProduto, 'nome' | 'ordem'>>(grupos: T[]): T[] {
    return ordenar(grupos, ({ nome }) => nome);
  }

  ordenarItens<T extends Pick<ItemOpcao, 'nome' | 'ordem'>>(itens: T[]): T[] {
    return ordenarItens(itens);
  }

  /** The groups with that name, or with such an item. */
  pesquisarOpcoesProduto(texto: string, grupos: OpcaoProduto[]): OpcaoProduto[] {
    return porNome(grupos, texto);
  }

  /** The least that a product can cost, for lists: "R$ 30,00" or "A partir de R$ 37,00". */
  getPrecoMinimo(produto: Parameters<typeof precoMinimo>[0] | null | undefined): string {
    return produto ? precoMinimo(produto) : dinheiro(0);
  }

  /** What the chosen flavours add to the price of one unit. */
  calcularSabor(produto: Pick<Produto, 'somarPrecoSabores'>, sabores: Parameters<typeof precoDosSabores>[0]): number {
    return precoDosSabores(sabores, regraDosSabores(produto, this.localService.config));
  }

  /** Follows the words "O valor é definido". Without a product, the rule of the business. */
  getMsgSabor(produto: Pick<Produto, 'somarPrecoSabores'> = {}): string {
    return REGRAS[regraDosSabores(produto, this.localService.config)];
  }

  /** The items, if there are any to write, each with an id. */
  private comIds({ itens }: Partial<OpcaoProduto>): Pick<OpcaoProduto, 'itens'> | undefined {
    return itens && { itens: itens.map((item) => ({ ...item, id: item.id || this.colecao.novoId() })) };
  }
}
