import type { Usuario } from '../../../app/accounts/usuario';
import { lerFidelidade, type Fidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import type { ContaCompleta } from '../../../app/loyalty/conta';
import { foraDoPrograma } from '../../../app/loyalty/pontos';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import type { ClientePedido } from '../../../app/orders/record/pedido';
import type { Documents } from '../frame/documents';
import type { Stored } from '../frame/plain-values';

/** A customer with the key of his document, which he cannot change. */
export type ContaDoCliente = Stored<Usuario> & { chave: string };

/** The customers' loyalty accounts, as the back end's own code sees them. */
export class ContasFidelidade {
  constructor(private readonly documents: Documents) {}

  /** The programme of the business, whether it runs or not. */
  programa(local: string): Fidelidade | undefined {
    const { fidelidade } = this.documents.get<Local>(`locais/${local}`) ?? {};
    return fidelidade ? lerFidelidade(fidelidade) : undefined;
  }

  /** That of whoever was signed in when he ordered; one whom the staff has entered goes by his `id`. */
  ler(local: string, cliente: ClientePedido | null | undefined): ContaDoCliente | undefined {
    const chave = chaveDoCliente(cliente);
    const usuario = chave ? this.documents.get<Usuario>(`locais/${local}/usuarios/${chave}`) : undefined;
    return usuario && { ...usuario, chave: chave! };
  }

  /** Whether the customer can earn and spend anything. */
  participa(local: string, usuario: ContaDoCliente | undefined): usuario is ContaDoCliente {
    const programa = this.programa(local);
    return Boolean(usuario && programa?.on && !foraDoPrograma(programa, usuario));
  }

  gravar(local: string, { chave }: ContaDoCliente, conta: Partial<ContaCompleta>): void {
    this.documents.update(`locais/${local}/usuarios/${chave}`, { ...conta });
  }
}
