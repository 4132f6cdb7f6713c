import { Injectable } from '@angular/core';
import { limit, orderBy, where } from 'firebase/firestore';
import { BehaviorSubject, defer, map, type Observable } from 'rxjs';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Mudanca, type Novo } from '../core/data/colecao';
import { Http } from '../core/data/http';
import { Imagens } from '../core/data/imagens';
import { Nuvem } from '../core/data/nuvem';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { StatusCategoria, type Categoria, type MotivoDesativado, type ReferenciaCategoria } from './categoria';
import { ordenar } from './ordenar';

/** The sections of the menu. The back end carries their changes into the products. */
@Injectable({ providedIn: 'root' })
export class CategoriaService {
  /** Whether the menu has promotions to show; the home tells, the side menu follows. */
  readonly exibePromocoes = new BehaviorSubject(false);

  private readonly colecao = colecaoDe<Categoria>(this.localService, 'categorias');

  readonly novoId = this.colecao.novoId;
  readonly excluir = this.colecao.excluir;
  /** Stores the order in which the categories are given. */
  readonly guardarOrdem = this.colecao.ordenar;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly buscarPorIdUmaVez = (id: string) => defer(() => this.colecao.buscarPorIdUmaVez(id));
  readonly buscarTodos = () => this.colecao.listar();
  readonly buscarAtivos = () => this.colecao.listar(where('status', '==', StatusCategoria.ativado));
  /** At most one category: the last of the menu. */
  readonly buscarUltimaPorOrdem = () => this.colecao.listarUmaVez(orderBy('ordem', 'desc'), limit(1));
  /** At most one category: tells whether there is any. */
  readonly buscarAlgumaUmaVez = () => this.colecao.listarUmaVez(limit(1));

  constructor(
    private readonly localService: LocalService,
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly imagens: Imagens,
  ) {}

  /** Stores a new category at the end of the menu; answers it with its `id`. With one given, it can be done again. */
  async cadastrar(nova: Novo<Categoria> & { id?: string }): Promise<Categoria> {
    const [ultima] = await this.buscarUltimaPorOrdem();
    const ordem = ultima ? (ultima.ordem ?? 0) + 1 : nova.ordem;
    const categoria = { ...nova, id: nova.id ?? this.novoId(), ordem, ...this.comIds(nova) };
    await this.colecao.salvarTodos([categoria]);
    return categoria;
  }

  /**
   * Writes the given members and leaves the others as stored. The products follow. Fails when the category is
   * gone.
   */
  async atualizar(categoria: Mudanca<Categoria>, desativado?: MotivoDesativado | null): Promise<void> {
    // The reason goes with the status: it would be lost with a second request.
    await this.colecao.atualizar({ ...categoria, ...this.comIds(categoria), ...(desativado && { desativado }) });
    void this.atualizarProdutos(categoria.id, desativado);
  }

  /** Switches the category on or off, and its products with it. */
  atualizarStatus(
    { id }: Pick<Categoria, 'id'>,
    status: StatusCategoria,
    desativado?: MotivoDesativado | null,
  ): Promise<void> {
    return this.atualizar({ id, status }, desativado);
  }

  atualizarOrdem(id: string, ordem: number): Promise<void> {
    return this.colecao.atualizar({ id, ordem });
  }

  /** Writes the fiscal codes for the products of the category. */
  async atualizarComNf(categoria: Pick<Categoria, 'id' | 'notaFiscal'> | undefined): Promise<void> {
    if (!categoria?.notaFiscal) return;
    await this.colecao.atualizar({ id: categoria.id, notaFiscal: categoria.notaFiscal });
  }

  /** Stores the file of a picture; answers what the category has to know of it. */
  salvarImagem(id: string, dataUrl: string): Promise<Required<Pick<Categoria, 'imagem' | 'nomeImg'>>> {
    return this.imagens.salvar('categorias', id, dataUrl);
  }

  /** Deletes the file of a picture that the category no longer shows. */
  async excluirImagem({ id, nomeImg }: Pick<Categoria, 'id' | 'nomeImg'>): Promise<void> {
    if (nomeImg) await this.imagens.excluir('categorias', id, nomeImg);
  }

  /** The categories whose products are made of ingredients, in the form in which ingredients name them. */
  listarParaIngredientes(): Observable<ReferenciaCategoria[]> {
    return this.colecao
      .listar(where('aceitaIngredientes', '==', true))
      .pipe(map((categorias) => categorias.map(({ id, descricao }) => ({ id, descricao }))));
  }

  /** In the order that the staff chose, or by name. The first category of a business has no place and stays first. */
  ordenarCategorias(categorias: Categoria[]): Categoria[] {
    return ordenar(categorias, ({ descricao }) => descricao, 0);
  }

  /** Nobody waits for the products: the category itself is saved by now. */
  private async atualizarProdutos(id: string, desativado: MotivoDesativado | null = null): Promise<void> {
    const corpo = { local: this.localService.local?.id, desativado };
    try {
      await this.http.post(`${urlApi}/categorias/atualizar-produtos/${id}`, corpo, await this.nuvem.identidade());
    } catch (erro) {
      relatarAoBugsnag(erro);
    }
  }

  /** The subcategories, if there are any to write, each with an id. */
  private comIds({ subcategorias }: Partial<Categoria>): Pick<Categoria, 'subcategorias'> | undefined {
    return (
      subcategorias && { subcategorias: subcategorias.map((sub) => ({ ...sub, id: sub.id ?? this.colecao.novoId() })) }
    );
  }
}
