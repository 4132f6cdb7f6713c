import { Injectable } from '@angular/core';
import { deleteDoc, doc, limit, orderBy, query, setDoc, updateDoc, where } from 'firebase/firestore';
import { BehaviorSubject, defer, map, type Observable } from 'rxjs';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { lerDocumentoUmaVez, lerUmaVez } from '../core/data/uma-vez';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { StatusCategoria, type Categoria, type MotivoDesativado, type ReferenciaCategoria } from './categoria';
import { ImagensDoCatalogo } from './imagens-do-catalogo';
import { ordenar } from './ordenar';

/** The sections of the menu. The back end carries their changes into the products. */
@Injectable({ providedIn: 'root' })
export class CategoriaService {
  /** Whether the menu has promotions to show; the home tells, the side menu follows. */
  readonly exibePromocoes = new BehaviorSubject(false);

  constructor(
    private readonly localService: LocalService,
    private readonly nuvem: Nuvem,
    private readonly http: Http,
    private readonly imagens: ImagensDoCatalogo,
  ) {}

  /** Stores a new category, which gets its `id` here, at the end of the menu. */
  async cadastrar(categoria: Categoria): Promise<void> {
    categoria.id = doc(this.colecao).id;
    const [ultima] = await this.buscarUltimaPorOrdem();
    if (ultima) categoria.ordem = (ultima.ordem ?? 0) + 1;
    this.identificarSubcategorias(categoria);
    await setDoc(this.documento(categoria.id), paraDocumento(categoria));
  }

  /** Replaces the whole category, and has its products follow unless they are not concerned. */
  async atualizar(categoria: Categoria, desativado?: MotivoDesativado | null, semCascata = false): Promise<void> {
    this.identificarSubcategorias(categoria);
    await setDoc(this.documento(categoria.id!), paraDocumento(categoria));
    if (!semCascata) void this.atualizarProdutos(categoria.id!, desativado);
  }

  /** Switches the category on or off, and its products with it. */
  async atualizarStatus(
    { id }: Pick<Categoria, 'id'>,
    status: StatusCategoria,
    desativado?: MotivoDesativado | null,
  ): Promise<void> {
    await this.gravar(id!, { status });
    void this.atualizarProdutos(id!, desativado);
  }

  /** Writes the category with the fiscal codes for its products. */
  async atualizarComNf(categoria: Categoria | undefined): Promise<void> {
    if (categoria?.notaFiscal) await this.gravar(categoria.id!, categoria);
  }

  atualizarOrdem(id: string, ordem: number): Promise<void> {
    return this.gravar(id, { ordem });
  }

  async excluir(id: string): Promise<void> {
    await deleteDoc(this.documento(id));
  }

  async salvarImagem(categoria: Categoria, dataUrl: string): Promise<void> {
    const arquivo = await this.imagens.salvar('categorias', categoria.id!, dataUrl);
    categoria.nomeImg = arquivo.nomeImg;
    await this.gravar(categoria.id!, arquivo);
  }

  async excluirImagem(categoria: Categoria): Promise<void> {
    if (!categoria.nomeImg) return;
    await this.imagens.excluir('categorias', categoria.id!, categoria.nomeImg);
    Object.assign(categoria, { imagem: null, nomeImg: null });
    await this.atualizar(categoria, null, true);
  }

  /** Live; undefined while there is no such category. */
  buscarPorId(id: string): Observable<Categoria | undefined> {
    return documentoAoVivo(this.documento(id));
  }

  buscarPorIdUmaVez(id: string): Observable<Categoria | undefined> {
    return defer(() => lerDocumentoUmaVez<Categoria>(this.documento(id)));
  }

  buscarTodos(): Observable<Categoria[]> {
    return this.localService.consultar('categorias');
  }

  buscarAtivos(): Observable<Categoria[]> {
    return this.localService.consultar('categorias', where('status', '==', StatusCategoria.ativado));
  }

  /** At most one category: the last of the menu. */
  buscarUltimaPorOrdem(): Promise<Categoria[]> {
    return lerUmaVez(query(this.colecao, orderBy('ordem', 'desc'), limit(1)));
  }

  /** At most one category: tells whether there is any. */
  buscarAlgumaUmaVez(): Promise<Categoria[]> {
    return lerUmaVez(query(this.colecao, limit(1)));
  }

  /** The categories whose products are made of ingredients, in the form in which ingredients name them. */
  listarParaIngredientes(): Observable<ReferenciaCategoria[]> {
    return this.localService
      .consultar<Categoria>('categorias', where('aceitaIngredientes', '==', true))
      .pipe(map((categorias) => categorias.map(({ id, descricao }) => ({ id: id!, descricao }))));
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

  private identificarSubcategorias(categoria: Categoria): void {
    for (const subcategoria of categoria.subcategorias ?? []) subcategoria.id ??= doc(this.colecao).id;
  }

  private async gravar(id: string, campos: object): Promise<void> {
    await updateDoc(this.documento(id), paraDocumento(campos));
  }

  private documento(id: string) {
    return doc(this.colecao, id);
  }

  private get colecao() {
    return this.localService.colecao('categorias');
  }
}
