import { signInWithCustomToken, type Auth } from 'firebase/auth';
import { doc, getDoc } from 'firebase/firestore';
import { urlApi } from '../core/ambiente';
import type { LocalService } from '../core/business-document/local.service';
import { chaveUnica } from '../core/chave-unica';
import type { Http } from '../core/data/http';
import { marcarPrazoExcedido } from './link-do-whatsapp';

/** What the back end knows of a link that it sent (`tokens_whatsapp`). */
export interface TokenWhatsApp {
  /** Phone number of the customer, digits only, without the country code. */
  wpp?: string;
  nome?: string | null;
  /** The account that the link opens. */
  uid?: string | null;
  /** The account was made for the link. */
  gerouCadastro?: boolean;
}

export async function lerToken(localService: LocalService, token: string): Promise<TokenWhatsApp | undefined> {
  return (await getDoc(doc(localService.colecao('tokens_whatsapp'), token))).data();
}

/** Signs in to the link's account, if the back end still allows it. */
export async function entrarPeloLink(auth: Auth, http: Http, localService: LocalService, token: string): Promise<void> {
  const link = await lerToken(localService, token);
  if (!link?.uid || !link.gerouCadastro) return;
  const resposta = await http.post<{ token?: string; prazoExcedido?: boolean }>(
    `${urlApi}/login-automatico/confirmar`,
    {
      uid: link.uid,
      tokenWhatsAppId: token,
      localId: localService.local?.id,
      fingerprint: esteNavegador(),
    },
  );
  if (!resposta.token) return;
  await signInWithCustomToken(auth, resposta.token);
  if (resposta.prazoExcedido) marcarPrazoExcedido();
}

/** Told apart from all others, also on a phone of the same model: a link that is passed on signs nobody else in. */
function esteNavegador(): string {
  const id = localStorage.getItem('navegador') ?? chaveUnica();
  localStorage.setItem('navegador', id);
  return id;
}
