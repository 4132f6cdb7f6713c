import type { Chat, MensagemChat } from './chat';

/** The conversation that a message belongs to. */
export type Destino = Pick<Chat, 'id' | 'clienteId'>;

interface Envio {
  destino: Destino;
  mensagem: MensagemChat;
}

/** The messages of one person that have not arrived yet. This device keeps them, also when the app is closed. */
export class MensagensACaminho {
  private readonly chave: string;

  constructor(localId: string, uid: string | null | undefined) {
    this.chave = `mensagens ${localId} ${uid}`;
  }

  listar(): Envio[] {
    return JSON.parse(localStorage.getItem(this.chave) ?? '[]') as Envio[];
  }

  guardar(envio: Envio): void {
    this.gravar([...this.listar(), envio]);
  }

  tirar({ id }: MensagemChat): void {
    this.gravar(this.listar().filter(({ mensagem }) => mensagem.id !== id));
  }

  private gravar(envios: Envio[]): void {
    if (envios.length) localStorage.setItem(this.chave, JSON.stringify(envios));
    else localStorage.removeItem(this.chave);
  }
}
