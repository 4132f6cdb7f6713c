import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Novo } from '../core/data/colecao';
import { Imagens } from '../core/data/imagens';
import type { ItemOpcao } from './produto';

/** Choices that the staff uses again in several option groups. */
@Injectable({ providedIn: 'root' })
export class ItemOpcaoService {
  private readonly colecao = colecaoDe<ItemOpcao>(this.localService, 'itens_opcao');

  readonly novoId = this.colecao.novoId;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarTodos = () => this.colecao.listar();
  readonly buscarTodosUmaVez = () => this.colecao.listarUmaVez();
  /** Every item by name, live. */
  readonly listar = () => this.colecao.listar(orderBy('nome'));

  constructor(
    private readonly localService: LocalService,
    private readonly imagens: Imagens,
  ) {}

  /** Stores a new item, which is on offer. With an `id` given, it can be done again. */
  async cadastrar(novo: Novo<ItemOpcao> & { id?: string }): Promise<ItemOpcao> {
    const item = { ...novo, id: novo.id ?? this.novoId(), on: true };
    await this.colecao.salvarTodos([item]);
    return item;
  }

  atualizarStatus(id: string, on: boolean): Promise<void> {
    return this.atualizar({ id, on });
  }

  /** Stores a new picture; answers the item with its address. */
  async salvarImagem<T extends Pick<ItemOpcao, 'id'>>(item: T, dataUrl: string): Promise<T & { imagem: string }> {
    const { imagem } = await this.imagens.salvar('itens_opcao', item.id, dataUrl);
    await this.atualizar({ id: item.id, imagem });
    return { ...item, imagem };
  }
}
