import { Injectable } from '@angular/core';
import { deleteDoc, doc, setDoc, updateDoc } from 'firebase/firestore';
import { type Observable } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { lerDocumentoUmaVez, lerUmaVez } from '../core/data/uma-vez';
import { dinheiro } from '../core/dinheiro';
import { procurarPor } from '../core/lists/procurar-por';
import { ordenar } from './ordenar';
import { precoDosSabores, regraDosSabores } from './preco-dos-sabores';
import { precoMinimo } from './preco-minimo';
import type { ItemOpcao, OpcaoProduto, Produto } from './produto';

const porNome = procurarPor<OpcaoProduto>(({ nome, itens }) => [nome, ...(itens ?? []).map((item) => item.nome)]);

/** The templates of option groups, and what options do to a price. Products carry copies, which stay untouched here. */
@Injectable({ providedIn: 'root' })
export class OpcoesProdutoService {
  constructor(private readonly localService: LocalService) {}

  /** Stores a new group, which gets its `id` here, as do its items. */
  async cadastrar(grupo: Omit<OpcaoProduto, 'id'> & { id?: string }): Promise<void> {
    grupo.id = doc(this.colecao).id;
    grupo.on = true;
    await setDoc(doc(this.colecao, grupo.id), this.preparar(grupo));
  }

  /** Writes every given member. Fails when the group is gone. */
  async atualizar(grupo: OpcaoProduto): Promise<void> {
    grupo.on ??= true;
    await updateDoc(doc(this.colecao, grupo.id), this.preparar(grupo));
  }

  async atualizarItens(id: string, itens: ItemOpcao[]): Promise<void> {
    await updateDoc(doc(this.colecao, id), paraDocumento({ itens }));
  }

  async atualizarStatus(id: string, on: boolean): Promise<void> {
    await updateDoc(doc(this.colecao, id), { on });
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(doc(this.colecao, id));
  }

  /** Live; undefined while there is no such group. */
  buscarPorId(id: string): Observable<OpcaoProduto | undefined> {
    return documentoAoVivo(doc(this.colecao, id));
  }

  buscarPorIdUmaVez(id: string): Promise<OpcaoProduto | undefined> {
    return lerDocumentoUmaVez(doc(this.colecao, id));
  }

  buscarTodos(): Observable<OpcaoProduto[]> {
    return this.localService.consultar('opcoes_produto');
  }

  buscarTodosUmaVez(): Promise<OpcaoProduto[]> {
    return lerUmaVez(this.colecao);
  }

  /** In the order that the staff chose, or by name. */
  ordenar<T extends Pick<OpcaoProduto, 'nome' | 'ordem'>>(grupos: T[]): T[] {
    return ordenar(grupos, ({ nome }) => nome);
  }

  ordenarItens<T extends Pick<ItemOpcao, 'nome' | 'ordem'>>(itens: T[]): T[] {
    return ordenar(itens, ({ nome }) => nome);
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

  /** Follows the words "O valor é definido". */
  getMsgSabor(): string {
    const maisCaro = regraDosSabores({}, this.localService.config) === 'maisCaro';
    return maisCaro ? 'pelo sabor mais caro' : 'conforme divisão proporcional dos sabores';
  }

  private preparar(grupo: Omit<OpcaoProduto, 'id'>) {
    for (const item of grupo.itens ?? []) item.id ??= doc(this.colecao).id;
    return paraDocumento(grupo);
  }

  private get colecao() {
    return this.localService.colecao('opcoes_produto');
  }
}
