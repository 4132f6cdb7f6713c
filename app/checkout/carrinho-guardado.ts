import { deleteDoc, onSnapshot, runTransaction, type DocumentReference } from 'firebase/firestore';
import { BehaviorSubject } from 'rxjs';
import { paraDocumento } from '../core/data/documento';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import type { ProdutoPedido } from '../core/produto-pedido';
import { comLinhas, novoCarrinho, type Carrinho } from './carrinho';

/** A change of the lines. It may meet lines that have it already, and must then change nothing more. */
export type Mudanca = (linhas: ProdutoPedido[]) => ProdutoPedido[];

/**
 * A cart as this device shows it: what is stored, and on top of it the changes still on their way there. A change shows
 * at once, and disappears again if it cannot be stored. Two tabs may change the same cart.
 */
export class CarrinhoGuardado {
  /** Undefined until it was opened. */
  readonly atual$ = new BehaviorSubject<Carrinho | undefined>(undefined);

  private guardado?: Carrinho;
  private aCaminho: Mudanca[] = [];
  private ultima: Promise<unknown> = Promise.resolve();
  private pararDeSeguir?: () => void;

  /**
   * `documento` is where the cart is stored, also before the first time. `completar` adds to the lines what else
   * belongs into it.
   */
  constructor(
    private readonly documento: () => DocumentReference,
    private readonly completar: (carrinho: Carrinho) => Carrinho,
  ) {}

  get atual(): Carrinho | undefined {
    return this.atual$.value;
  }

  /** Reads the stored cart; false when there is none any more. */
  async ler(): Promise<boolean> {
    const guardado = await lerDocumentoUmaVez<Carrinho>(this.documento());
    if (!guardado) return false;
    this.recomecar();
    this.receber(guardado);
    this.seguir();
    return true;
  }

  /** An empty cart that is not stored yet. */
  recomecar(): void {
    this.pararDeSeguir?.();
    this.pararDeSeguir = undefined;
    this.aCaminho = [];
    this.receber(novoCarrinho());
  }

  /** Ends when the change is stored. One is stored after the other, so that none undoes the one before. */
  async mudar(mudanca: Mudanca): Promise<void> {
    this.aCaminho.push(mudanca);
    this.mostrar();
    try {
      this.guardado = await this.naVez(() => this.guardar(mudanca));
      this.seguir();
    } finally {
      this.aCaminho = this.aCaminho.filter((outra) => outra !== mudanca);
      this.mostrar();
    }
  }

  async excluir(): Promise<void> {
    const documento = this.documento();
    this.recomecar();
    await this.naVez(() => deleteDoc(documento));
  }

  /** Shows what other tabs change in the cart. */
  private seguir(): void {
    this.pararDeSeguir ??= onSnapshot(
      this.documento(),
      (documento) => documento.exists() && this.receber(documento.data() as Carrinho),
      // The next change meets the same fault, and tells it.
      () => (this.pararDeSeguir = undefined),
    );
  }

  private guardar(mudanca: Mudanca): Promise<Carrinho> {
    const documento = this.documento();
    return runTransaction(documento.firestore, async (transacao) => {
      const guardado = (await transacao.get(documento)).data() as Carrinho | undefined;
      const atual = guardado ?? novoCarrinho();
      const mudado = this.completar({ ...comLinhas(atual, mudanca(atual.produtos)), id: documento.id });
      transacao.set(documento, paraDocumento(mudado));
      return mudado;
    });
  }

  private naVez<T>(gravar: () => Promise<T>): Promise<T> {
    const gravacao = this.ultima.then(gravar);
    this.ultima = gravacao.catch(() => undefined);
    return gravacao;
  }

  private receber(guardado: Carrinho): void {
    this.guardado = guardado;
    this.mostrar();
  }

  private mostrar(): void {
    const guardado = this.guardado ?? novoCarrinho();
    this.atual$.next(this.aCaminho.reduce((atual, mudanca) => comLinhas(atual, mudanca(atual.produtos)), guardado));
  }
}
