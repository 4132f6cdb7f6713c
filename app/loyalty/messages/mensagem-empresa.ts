import type { Timestamp } from 'firebase/firestore';
import type { QuandoEnviar } from './quando-enviar';

/** A notice that the business writes for its customers (`mensagens_empresa`). The back end sends it. */
export interface MensagemEmpresa {
  id: string;
  titulo: string;
  conteudo: string;
  quandoEnviar: QuandoEnviar;
  /** The last time that it was saved. */
  dataCadastro?: Timestamp;
  /** The moment for which it is scheduled. */
  dataEnvio?: Timestamp | null;
  /** The banner. It may be the picture of a product, or lie with the message that this one repeats. */
  imagem?: string | null;
  nomeImg?: string | null;

  /** Kept by the back end: whether it has gone out, and how many customers it reached by push and by e-mail. */
  enviou?: boolean;
  qntEnvio?: number;
  qntEnvioEmail?: number;
}
