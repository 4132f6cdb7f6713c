import { FirebaseError } from 'firebase/app';
import { senhaOuContaErrada } from '../../senha-ou-conta-errada';

interface Aviso {
  /** Without a title it is a short notice. */
  titulo?: string;
  texto: string;
  /** Nobody expected it, so it is reported. */
  inesperada?: boolean;
}

const OUTRO_EMAIL = 'Para continuar, informe outro e-mail.';

/** What to tell a customer whose sign-in or sign-up failed. */
export function avisoDaFalha(erro: unknown): Aviso {
  if (senhaOuContaErrada(erro)) return { texto: 'Dados incorretos.' };
  const codigo = erro instanceof FirebaseError ? erro.code : undefined;
  if (codigo === 'auth/email-already-in-use') return { titulo: 'E-mail já está cadastrado', texto: OUTRO_EMAIL };
  if (codigo === 'auth/invalid-email') return { titulo: 'E-mail inválido', texto: OUTRO_EMAIL };
  return {
    titulo: 'Erro ao cadastrar',
    texto: 'Tente novamente ou entre em contato conosco!',
    inesperada: codigo !== 'auth/too-many-requests',
  };
}
