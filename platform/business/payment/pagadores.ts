import type { Local } from '../../../app/core/business-document/local';
import { NomeAdquirente } from '../../../app/orders/record/pedido';
import type { Adquirente, TipoAdquirente } from '../../../app/payment/adquirente';
import type { Business } from '../business';
import { Refusal, type ApiContext } from '../frame/api';

const CAMPO: Partial<Record<NomeAdquirente, string>> = {
  [NomeAdquirente.mercadoPago]: 'idMercadoPago',
  [NomeAdquirente.pagarMe]: 'idPagarMe',
};

/** Who pays, and the names by which the acquirers know him. */
export class Pagadores {
  constructor(private readonly business: Pick<Business, 'documents' | 'memory'>) {}

  /** The signed-in person, who need not have an account of his own. */
  exigirPessoa(c: ApiContext): string {
    const uid = c.get('uid');
    if (!uid) throw new Refusal(401, 'Entre na sua conta e tente novamente.');
    return uid;
  }

  /** The acquirer that takes that kind of payment for the business. */
  adquirente(local: string, tipo: string): Adquirente | undefined {
    const { documents } = this.business;
    const id = documents.get<Local>(`locais/${local}`)?.adquirentesAtivas?.[tipo as TipoAdquirente];
    const adquirente = id ? documents.get<Adquirente>(`locais/${local}/adquirentes/${id}`) : undefined;
    return adquirente?.recusada ? undefined : adquirente;
  }

  /** Makes the person known to an acquirer. He keeps his name there for good. */
  registrar(local: string, uid: string, adquirente: NomeAdquirente): string {
    const { documents, memory } = this.business;
    const chave = `pagador/${local}/${uid}/${adquirente}`;
    const id = memory.get<string>(chave) ?? documents.newId();
    memory.set(chave, id);
    const usuario = `locais/${local}/usuarios/${uid}`;
    const campo = CAMPO[adquirente];
    if (campo && documents.get(usuario)) documents.update(usuario, { [campo]: id });
    return id;
  }
}
