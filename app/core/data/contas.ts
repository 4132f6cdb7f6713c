import type { FirebaseApp } from 'firebase/app';
import type { Auth, Unsubscribe, User } from 'firebase/auth';

type Sdk = typeof import('./sdk-de-contas');

let sdk: Sdk | undefined;

export async function carregarContas(): Promise<Sdk> {
  return (sdk ??= await import('./sdk-de-contas'));
}

/** Whether somebody is signed in on this device. The SDK keeps it where it can be seen without the SDK. */
export function alguemConectado(): boolean {
  return Object.keys(localStorage).some(guardaConta);
}

function guardaConta(chave: string | null): boolean {
  return Boolean(chave?.startsWith('firebase:authUser:'));
}

/**
 * Who is signed in. Most visitors are nobody: for them the SDK, a tenth of what the first screen waits for, comes only
 * when they want to sign in. On a device with somebody signed in it has to be loaded before, so that the database knows
 * from the first question on who is asking.
 */
export class Contas {
  private cliente?: Auth;
  private aoAbrir: ((auth: Auth) => void)[] = [];

  constructor(readonly app: FirebaseApp) {
    this.cliente = sdk?.abrirAuth(app);
    // Somebody signs in in another tab.
    globalThis.addEventListener?.('storage', ({ key }) => guardaConta(key) && void this.abrir());
  }

  get currentUser(): User | null {
    return this.cliente?.currentUser ?? null;
  }

  /** Tells who is signed in, and then everybody who signs in or out. */
  onAuthStateChanged(ouvir: (conta: User | null) => void): Unsubscribe {
    if (this.cliente) return this.cliente.onAuthStateChanged(ouvir);
    let parar: Unsubscribe | undefined;
    let parou = false;
    queueMicrotask(() => !parou && !parar && ouvir(null));
    this.aoAbrir.push((auth) => {
      if (!parou) parar = auth.onAuthStateChanged(ouvir);
    });
    return () => {
      parou = true;
      parar?.();
    };
  }

  /** The client itself, with the functions that use it. */
  async abrir(): Promise<Sdk & { auth: Auth }> {
    const carregado = await carregarContas();
    if (!this.cliente) {
      this.cliente = carregado.abrirAuth(this.app);
      for (const ligar of this.aoAbrir.splice(0)) ligar(this.cliente);
    }
    return { ...carregado, auth: this.cliente };
  }
}
