/** The SDK's part for accounts, as far as the app uses it. Loaded through `Contas`. */
import type { FirebaseApp } from 'firebase/app';
import { browserLocalPersistence, connectAuthEmulator, initializeAuth, type Auth } from 'firebase/auth';
import { ambiente } from '../ambiente';

export {
  createUserWithEmailAndPassword,
  deleteUser,
  EmailAuthProvider,
  fetchSignInMethodsForEmail,
  reauthenticateWithCredential,
  sendPasswordResetEmail,
  signInAnonymously,
  signInWithEmailAndPassword,
  signOut,
  updateEmail,
  updatePassword,
} from 'firebase/auth';

export function abrirAuth(app: FirebaseApp): Auth {
  // `getAuth` would bring the pop-ups of other sign-in providers with it, from outside, at every start.
  const auth = initializeAuth(app, { persistence: browserLocalPersistence });
  if (!ambiente.production) connectAuthEmulator(auth, location.origin, { disableWarnings: true });
  return auth;
}
