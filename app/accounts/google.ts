import {
  browserPopupRedirectResolver,
  getRedirectResult,
  GoogleAuthProvider,
  signInWithRedirect,
  type Auth,
  type UserCredential,
} from 'firebase/auth';
import { ambiente } from '../core/ambiente';

/** Leaves the app for Google's sign-in page. */
export async function irAoGoogle(auth: Auth): Promise<void> {
  await prepararScript();
  await signInWithRedirect(auth, new GoogleAuthProvider(), browserPopupRedirectResolver);
}

/** Signs in whoever has just come back from there; null when nobody has. */
export async function voltarDoGoogle(auth: Auth): Promise<UserCredential | null> {
  await prepararScript();
  return getRedirectResult(auth, browserPopupRedirectResolver);
}

/** The SDK takes Google's script from the internet, unless the page has it already: away from the cloud, its stand-in. */
async function prepararScript(): Promise<void> {
  if (ambiente.production || 'gapi' in window) return;
  const script = document.createElement('script');
  script.src = `${location.origin}/google.js`;
  document.head.append(script);
  await new Promise((pronto, falhou) => {
    script.onload = pronto;
    script.onerror = falhou;
  });
}
