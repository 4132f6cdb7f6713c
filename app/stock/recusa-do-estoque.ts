import { mensagemDaRecusa } from '../core/data/http';
import { Recusa } from '../core/recusa';

/** What the stock refuses is told under a title of its own, any other failure under that of the screen. */
export async function intitularRecusa(titulo: string, gravacao: Promise<unknown>): Promise<void> {
  try {
    await gravacao;
  } catch (erro) {
    const recusa = mensagemDaRecusa(erro);
    throw recusa ? new Recusa(recusa, titulo) : erro;
  }
}
