import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { combineLatest, filter, map, type Observable } from 'rxjs';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { exigir } from '../../../core/forms/chave';
import { editar } from '../../../core/forms/edicao';
import { valoresDe } from '../../../core/forms/valores-do-form';
import { unirListas } from '../../../core/lists/unir-listas';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { CategoriaService } from '../../categoria.service';
import { novaNotaFiscalProduto } from '../../nota-fiscal-produto';
import type { HorarioProduto, Produto } from '../../produto';
import { ProdutoService } from '../../produto.service';
import { criarFormularioDoProduto, type FormularioDoProduto } from './formulario-do-produto';
import { emCampos } from './produto-em-edicao';

/** The product on the screen, and what its fields depend on. The parts of the editor share it. */
@Injectable()
export class EdicaoDoProduto {
  private readonly produtoService = inject(ProdutoService);
  private readonly localService = inject(LocalService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  readonly form = criarFormularioDoProduto();
  readonly valores = valoresDe(this.form);

  /** The product as it is stored; undefined for a new one. */
  readonly guardado = signal<Produto | undefined>(undefined);
  /** What the editor began with. */
  readonly inicial = signal<Partial<Produto>>({});
  /** The fields hold the product. */
  readonly aberto = signal(false);
  /** What is being stored shows up before the server has taken it, and is taken back if it fails. */
  salvando = false;

  /** The code that the product got here by itself. */
  private codigoDado?: string;

  private readonly local = toSignal(this.localService.local$.pipe(filter(Boolean), avisarFalha()));
  readonly config = computed(() => this.local()?.config);

  /** By name; those that are off as well. */
  readonly categorias = toSignal(
    inject(CategoriaService)
      .buscarTodos()
      .pipe(
        map((categorias) => categorias.toSorted((a, b) => a.descricao.localeCompare(b.descricao, 'pt-BR'))),
        avisarFalha(),
      ),
  );
  readonly categoria = computed(() => this.categorias()?.find(({ id }) => id === this.valores().categoria));

  readonly emiteNf = computed(() => Boolean(this.local()?.defNotaFiscal?.emiteNf));
  /** The codes of the category hold for the product, unless it has its own. */
  readonly categoriaConfigurouNf = computed(
    () => this.emiteNf() && !this.guardado()?.notaFiscal && Boolean(this.categoria()?.notaFiscal),
  );
  readonly temCodigosProprios = computed(
    () => this.emiteNf() && (!this.categoriaConfigurouNf() || this.valores().sobrescreverNfCategoria),
  );

  constructor() {
    effect(() => {
      if (this.aberto()) void this.definirCodigoDoProduto();
    });
    effect(() => exigir(this.temCodigosProprios(), [this.form.controls.notaFiscal]));
    // The category may be gone.
    effect(() => {
      if (this.categorias() && this.valores().categoria && !this.categoria()) this.form.controls.categoria.reset();
    });
  }

  /** Whether the person has changed something. */
  mudou(): boolean {
    return Object.values(this.form.controls).some(
      (campo) => campo.dirty && !(campo === this.form.controls.codigoInterno && campo.value === this.codigoDado),
    );
  }

  /** The stored product, live. What the person has edited stays, and the rest follows. */
  seguir(id: string): Observable<FormularioDoProduto['value'] | undefined> {
    return combineLatest([
      this.produtoService.buscarGuardado(id),
      this.produtoService.buscarHorariosDoProduto(id),
    ]).pipe(
      filter(() => !this.salvando),
      map(([produto, horarios]) => produto && this.receber(produto, horarios)),
    );
  }

  /** Begins with a product that is not stored yet. */
  comecar(produto: Partial<Produto>, horarios: HorarioProduto[] = []): void {
    this.inicial.set(produto);
    this.form.reset(this.exibir(produto, horarios));
    this.aberto.set(true);
  }

  /** Begins with a copy of a stored product, in all but its code. */
  async copiar({ id, ...produto }: Produto): Promise<void> {
    // Why the other one is off says nothing about this one.
    this.comecar({ ...produto, on: true, codigoInterno: null }, await this.produtoService.buscarHorariosDoProduto(id));
    void this.copiarImagem();
  }

  /** Whoever overrides the codes of the category begins with them. */
  alterarNfCategoria(): void {
    const { notaFiscal, sobrescreverNfCategoria } = this.form.controls;
    if (!sobrescreverNfCategoria.value) return;
    notaFiscal.reset({ ...this.categoria()?.notaFiscal });
    notaFiscal.markAsDirty();
  }

  /** A product without codes of its own follows those of its new category. */
  captarConfigNfCategoria(): void {
    if (!this.guardado()) editar(this.form.controls.sobrescreverNfCategoria, false);
  }

  /** The copy gets a file of its own, since the picture may be deleted with the other product. */
  private async copiarImagem(): Promise<void> {
    const { imagem } = this.form.controls;
    const endereco = imagem.value;
    if (!endereco) return;
    try {
      const { base64 } = await this.produtoService.baixarImagem(endereco);
      if (base64 && imagem.value === endereco) editar(imagem, `data:image/jpeg;base64,${base64}`);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  /** Every product gets a code that no other has. Without an answer the staff types one, or none. */
  private async definirCodigoDoProduto(): Promise<void> {
    const { codigoInterno } = this.form.controls;
    const falta = () => !codigoInterno.value?.trim();
    if (!falta()) return;
    try {
      const { codigo } = await this.produtoService.definirCodigoDoProduto();
      if (!codigo || !falta()) return;
      editar(codigoInterno, codigo);
      this.codigoDado = codigo;
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  private receber(produto: Produto, horarios: HorarioProduto[]): FormularioDoProduto['value'] {
    const { opcoes, ingredientes } = this.form.controls;
    if (!this.aberto()) this.inicial.set(produto);
    const lido = this.guardado() ?? produto;
    seguirLista(opcoes, lido.opcoes, produto.opcoes, ({ id }) => id);
    seguirLista(ingredientes, lido.ingredientes, produto.ingredientes, ({ ingrediente }) => ingrediente.id);
    this.guardado.set(produto);
    this.aberto.set(true);
    return this.exibir(produto, horarios);
  }

  private exibir(produto: Partial<Produto>, horarios: HorarioProduto[]): FormularioDoProduto['value'] {
    const notaFiscal = produto.notaFiscal ?? novaNotaFiscalProduto(this.localService.getAliquotaFiscal());
    return { ...emCampos(produto), horarios, notaFiscal };
  }
}

/** The entries of an edited list that the person left alone follow the stored ones. */
function seguirLista<T>(
  editada: FormControl<T[]>,
  lida: T[] | undefined,
  guardada: T[] | undefined,
  id: (item: T) => string,
): void {
  if (editada.dirty) editada.setValue(unirListas(lida ?? [], editada.value, guardada ?? [], id));
}
