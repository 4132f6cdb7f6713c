import { doc, onSnapshot, runTransaction, type CollectionReference, type DocumentReference } from 'firebase/firestore';
import { BehaviorSubject } from 'rxjs';
import { paraDocumento } from '../core/data/documento';
import { lerDocumentoUmaVez } from '../core/data/uma-vez';
import { textoDaRecusa } from '../core/messages/texto-da-recusa';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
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
  /** Changes that the server has refused for want of room. They stay on this device, so that people can still order. */
  private semLugar: Mudanca[] = [];
  /** Of the business that the cart belongs to. */
  private lugar?: string;
  private ultima: Promise<unknown> = Promise.resolve();
  private pararDeSeguir?: () => void;

  /**
   * `memoria` keeps the id of the cart, null while it is not stored. `completar` adds to the lines what else belongs
   * into the document.
   */
  constructor(
    private readonly colecao: () => CollectionReference,
    private readonly memoria: { id: string | null },
    private readonly completar: (carrinho: Carrinho) => Carrinho,
  ) {}

  get atual(): Carrinho | undefined {
    return this.atual$.value;
  }

  /** Reads the stored cart. Where there is none any more, a new one begins. */
  async abrir(): Promise<Carrinho> {
    return this.naVez(async () => {
      // While it is followed, the database client answers with what it has heard so far, which may lack a change.
      this.esquecer();
      const lugar = this.colecao().path;
      if (lugar !== this.lugar) this.semLugar = [];
      this.lugar = lugar;
      try {
        const guardado = this.memoria.id ? await lerDocumentoUmaVez<Carrinho>(this.documento()) : undefined;
        if (!guardado) this.memoria.id = null;
        const carrinho = mudar(guardado ?? novoCarrinho(), this.semLugar);
        this.receber(carrinho);
        return carrinho;
      } finally {
        if (this.memoria.id) this.seguir();
      }
    });
  }

  /** Ends when the change is stored. */
  async mudar(mudanca: Mudanca): Promise<void> {
    await this.aplicar(mudanca, async () => {
      // What was heard before the change may still arrive after it.
      this.esquecer();
      const mudancas = [...this.semLugar, mudanca];
      try {
        const guardado = await this.guardar(mudancas);
        this.semLugar = [];
        return guardado;
      } catch (erro) {
        if (!textoDaRecusa(erro)) throw erro;
        this.semLugar = mudancas;
        return this.completar({ ...mudar(this.guardado ?? novoCarrinho(), [mudanca]), id: this.documento().id });
      } finally {
        if (!this.semLugar.length) this.seguir();
      }
    });
  }

  /** Ends when the stored cart is gone. A new one begins. */
  async excluir(): Promise<void> {
    await this.aplicar(
      () => [],
      async () => {
        if (this.memoria.id) {
          const documento = this.documento();
          await runTransaction(documento.firestore, async (transacao) => void transacao.delete(documento));
        }
        this.esquecer();
        this.memoria.id = null;
        this.semLugar = [];
        return novoCarrinho();
      },
    );
  }

  /** One change is stored after the other, so that none undoes the one before. */
  private async aplicar(mudanca: Mudanca, gravar: () => Promise<Carrinho>): Promise<void> {
    this.aCaminho.push(mudanca);
    this.mostrar();
    try {
      this.guardado = await this.naVez(gravar);
    } finally {
      this.aCaminho = this.aCaminho.filter((outra) => outra !== mudanca);
      this.mostrar();
    }
  }

  private guardar(mudancas: Mudanca[]): Promise<Carrinho> {
    const documento = this.documento();
    return runTransaction(documento.firestore, async (transacao) => {
      const guardado = (await transacao.get(documento)).data() as Carrinho | undefined;
      const mudado = this.completar({ ...mudar(guardado ?? novoCarrinho(), mudancas), id: documento.id });
      transacao.set(documento, paraDocumento(mudado));
      return mudado;
    });
  }

  /** Shows what other tabs change in the cart. */
  private seguir(): void {
    this.pararDeSeguir ??= onSnapshot(
      this.documento(),
      { includeMetadataChanges: true },
      // Until the database has spoken again, its client may know the cart only as it was before the last change.
      (documento) => {
        if (documento.exists() && !documento.metadata.fromCache) this.receber(documento.data() as Carrinho);
      },
      // The next change meets the same fault, and tells it.
      () => (this.pararDeSeguir = undefined),
    );
  }

  private esquecer(): void {
    this.pararDeSeguir?.();
    this.pararDeSeguir = undefined;
  }

  private naVez<T>(fazer: () => Promise<T>): Promise<T> {
    const vez = this.ultima.then(fazer);
    this.ultima = vez.catch(() => undefined);
    return vez;
  }

  private documento(): DocumentReference {
    const colecao = this.colecao();
    // Remembered before the cart is stored, so that another tab finds the same one.
    this.memoria.id ??= doc(colecao).id;
    return doc(colecao, this.memoria.id);
  }

  private receber(guardado: Carrinho): void {
    this.guardado = guardado;
    this.mostrar();
  }

  private mostrar(): void {
    this.atual$.next(mudar(this.guardado ?? novoCarrinho(), this.aCaminho));
  }
}

function mudar(carrinho: Carrinho, mudancas: Mudanca[]): Carrinho {
  return mudancas.reduce((atual, mudanca) => comLinhas(atual, mudanca(atual.produtos)), carrinho);
}
