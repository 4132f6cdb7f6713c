import { TipoUsuario } from '../../../app/accounts/usuario';
import { quantos } from '../../../app/core/quantos';
import type { Business } from '../business';
import { Refusal } from '../frame/api';

/** Of one member, within a quarter of an hour. */
const TENTATIVAS = 5;
/** More than he was right. Whoever has tried more often is guessing, and has all the time in the world. */
const ERRADAS_DEMAIS = 20;
/** Of all together: whoever may hire people has as many helpers as he likes. */
const ERRADAS_DE_TODOS = 100;

/** How much more often each member was wrong about the password with this hash than right. */
interface Erradas {
  hash: string | undefined;
  vezes: Record<string, number>;
}

/** Lets nobody find out the administrator password of a business by trying. */
export class Palpites {
  constructor(private readonly business: Pick<Business, 'attempts' | 'equipe' | 'memory'>) {}

  /** Counts a try as wrong before it is known whether it is right. Refuses one too many. */
  contar(local: string, uid: string, hash: string | undefined): void {
    const espera = Math.ceil(this.business.attempts.count(tentativa(local, uid)) / 60_000);
    if (espera) throw new Refusal(429, `Muitas tentativas. Tente novamente em ${quantos(espera, 'minuto')}.`);
    // The management has nobody to ask for a new one.
    if (this.business.equipe.membro(local, uid)?.tipo === TipoUsuario.gerencia) return;
    const vezes = this.erradas(local, hash);
    const minhas = vezes[uid] ?? 0;
    const deTodos = Object.values(vezes).reduce((soma, outras) => soma + outras, 0);
    if (minhas >= ERRADAS_DEMAIS || deTodos >= ERRADAS_DE_TODOS) {
      throw new Refusal(429, 'Muitas senhas erradas. Peça à gerência uma nova senha master.');
    }
    this.anotar(local, uid, hash, minhas + 1);
  }

  /**
   * The try just counted was right, and makes good for one that was mistyped. Not for all: on a waiter's phone it is the
   * manager who types it, and he would guess on after each visit.
   */
  perdoar(local: string, uid: string, hash: string | undefined): void {
    this.business.attempts.forgive(tentativa(local, uid));
    this.anotar(local, uid, hash, Math.max((this.erradas(local, hash)[uid] ?? 0) - 2, 0));
  }

  /** Those about an older password count no more. */
  private erradas(local: string, hash: string | undefined): Erradas['vezes'] {
    const guardadas = this.business.memory.get<Erradas>(chave(local));
    return guardadas && guardadas.hash === hash ? guardadas.vezes : {};
  }

  private anotar(local: string, uid: string, hash: string | undefined, vezes: number): void {
    const todas = { ...this.erradas(local, hash), [uid]: vezes };
    this.business.memory.set(chave(local), { hash, vezes: todas } satisfies Erradas);
  }
}

function tentativa(local: string, uid: string): Record<string, number> {
  return { [`senha-adm ${local} ${uid}`]: TENTATIVAS };
}

function chave(local: string): string {
  return `senhas-adm-erradas/${local}`;
}
