import type { Usuario } from '../../../app/accounts/usuario';
import type { Fidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import type { ContaCompleta } from '../../../app/loyalty/conta';
import { foraDoPrograma } from '../../../app/loyalty/pontos';
import type { ClientePedido } from '../../../app/orders/pedido';
import type { Documents } from '../frame/documents';
import type { Stored } from '../frame/plain-values';

/** The customers' loyalty accounts, as the back end's own code sees them. */
export class ContasFidelidade {
  constructor(private readonly documents: Documents) {}

  /** The programme of the business, whether it runs or not. */
  programa(local: string): Fidelidade | undefined {
    return this.documents.get<Local>(`locais/${local}`)?.fidelidade ?? undefined;
  }

  ler(local: string, cliente: ClientePedido | null | undefined): Stored<Usuario> | undefined {
    const chave = cliente?.id || cliente?.uid;
    return chave ? this.documents.get<Usuario>(`locais/${local}/usuarios/${chave}`) : undefined;
  }

  /** Whether the customer can earn and spend anything. */
  participa(local: string, usuario: Stored<Usuario> | undefined): usuario is Stored<Usuario> {
    const programa = this.programa(local);
    return Boolean(usuario && programa?.on && !foraDoPrograma(programa, usuario));
  }

  gravar(local: string, { id, uid }: Usuario, conta: Partial<ContaCompleta>): void {
    this.documents.update(`locais/${local}/usuarios/${id || uid}`, { ...conta });
  }
}
