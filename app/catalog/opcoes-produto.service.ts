import { Injectable } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import { procurarPor } from '../core/lists/procurar-por';
import { ordenar } from './ordenar';
import { regraDosSabores } from './preco-dos-sabores';
import type { ItemOpcao, OpcaoProduto } from './produto';

const porNome = procurarPor<OpcaoProduto>(({ nome, itens }) => [nome, ...(itens ?? []).map((item) => item.nome)]);

/** The templates of option groups, and what options do to a price. Products carry copies, which stay untouched here. */
@Injectable({ providedIn: 'root' })
export class OpcoesProdutoService {
  private readonly colecao = colecaoDe<OpcaoProduto>(this.localService, 'opcoes_produto');

  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarTodos = () => this.colecao.listar();
  readonly buscarTodosUmaVez = () => this.colecao.listarUmaVez();

  constructor(private readonly localService: LocalService) {}

  atualizarStatus(id: string, on: boolean): Promise<void> {
    return this.colecao.atualizar({ id, on });
  }

  ordenarItens<T extends Pick<ItemOpcao, 'nome' | 'ordem'>>(itens: T[]): T[] {
    return ordenar(itens, ({ nome }) => nome);
  }

  /** The groups with that name, or with such an item. */
  pesquisarOpcoesProduto(texto: string, grupos: OpcaoProduto[]): OpcaoProduto[] {
    return porNome(grupos, texto);
  }

  /** Follows the words "O valor é definido". */
  getMsgSabor(): string {
    const maisCaro = regraDosSabores({}, this.localService.config) === 'maisCaro';
    return maisCaro ? 'pelo sabor mais caro' : 'conforme divisão proporcional dos sabores';
  }
}
