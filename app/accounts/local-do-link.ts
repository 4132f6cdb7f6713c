import { doc, getDoc } from 'firebase/firestore';
import type { Local } from '../core/business-document/local';
import type { LocalService } from '../core/business-document/local.service';
import { comPrazo } from '../core/data/prazo';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';

/** The business that has sent a customer this link by WhatsApp; undefined when none has, or nobody answers. */
export async function localDoLink(
  localService: LocalService,
  locais: Local[],
  token: string,
): Promise<Local | undefined> {
  if (token.includes('/')) return undefined;
  const ler = ({ id }: Local) => getDoc(doc(localService.docPorId(id!), 'tokens_whatsapp', token));
  try {
    const links = await comPrazo(Promise.all(locais.map(ler)));
    return locais[links.findIndex((link) => link.exists())];
  } catch (erro) {
    relatarAoBugsnag(erro);
    return undefined;
  }
}
