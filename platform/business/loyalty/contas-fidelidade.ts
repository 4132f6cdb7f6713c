import { lerFidelidade, type Fidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import type { ContaCompleta } from '../../../app/loyalty/conta';
import { foraDoPrograma } from '../../../app/loyalty/pontos';
import type { ClienteGuardado } from '../customers/cliente-do-pedido';
import type { Documents } from '../frame/documents';

/** The customers' loyalty accounts, as the back end's own code sees them. */
export class ContasFidelidade {
  constructor(private readonly documents: Documents) {}

  /** The programme of the business, whether it runs or not. */
  programa(local: string): Fidelidade | undefined {
    const { fidelidade } = this.documents.get<Local>(`locais/${local}`) ?? {};
    return fidelidade ? lerFidelidade(fidelidade) : undefined;
  }

  /** The one that runs, where the customer can earn and spend anything by it. */
  programaDe(local: string, usuario: ClienteGuardado | undefined): Fidelidade | undefined {
    const programa = this.programa(local);
    return usuario && programa?.on && !foraDoPrograma(programa, usuario) ? programa : undefined;
  }

  gravar(local: string, { chave }: ClienteGuardado, conta: Partial<ContaCompleta>): void {
    this.documents.update(`locais/${local}/usuarios/${chave}`, { ...conta });
  }
}
