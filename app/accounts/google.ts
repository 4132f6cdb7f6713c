import {
  browserPopupRedirectResolver,
  getRedirectResult,
  GoogleAuthProvider,
  signInWithRedirect,
  type Auth,
  type UserCredential,
} from 'firebase/auth';

/** Leaves the app for Google's sign-in page. */
export function irAoGoogle(auth: Auth): Promise<never> {
  return signInWithRedirect(auth, new GoogleAuthProvider(), browserPopupRedirectResolver);
}

/** Signs in whoever has just come back from there; null when nobody has. */
export function voltarDoGoogle(auth: Auth): Promise<UserCredential | null> {
  return getRedirectResult(auth, browserPopupRedirectResolver);
}
