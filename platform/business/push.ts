import { TipoUsuario, type Usuario } from '../../app/accounts/usuario';
import type { Outbox } from '../outside/outbox';
import type { Documents } from './frame/documents';
import type { Sweeps } from './frame/sweeps';

/** What a push says, and what the app needs to open the right screen when it is tapped. */
export interface Aviso {
  title: string;
  body: string;
  /** A notice of a chat message has none: its `chatId` is enough. */
  tipo?: 'avaliacao' | 'pedido' | 'cupom' | 'emCadastro' | 'msgEmpresa';
  pedido_id?: string;
  avaliacaoId?: string;
  msgEmpresaId?: string;
  chatId?: string;
  cupomId?: string;
  /** Address of a picture that is shown with the text. */
  imagem?: string;
}

interface Oferta extends Aviso {
  /** Only for those who have never ordered. */
  soNovos?: boolean;
}

/** Notices to the phones and browsers of a business's people. Called from a duty, they stand or fall with the commit. */
export class Push {
  private readonly enviarAosCadastrados: (local: string, oferta: Oferta) => void;
  private readonly enviarAosSemCadastro: (local: string, oferta: Oferta) => void;

  constructor(
    private readonly documents: Documents,
    private readonly outbox: Outbox,
    sweeps: Sweeps,
  ) {
    this.enviarAosCadastrados = sweeps.define<Pick<Usuario, 'recebeMensagens' | 'qntPedidos'>, Oferta>({
      name: 'push-aos-cadastrados',
      collection: 'usuarios',
      where: () => ({ tipo: TipoUsuario.cliente }),
      perform: ({ id, recebeMensagens, qntPedidos }, local, { soNovos, ...aviso }) => {
        if (recebeMensagens !== false && !(soNovos && qntPedidos)) this.enviar(local, id, aviso);
      },
    });
    this.enviarAosSemCadastro = sweeps.define<{ nuncaPediu?: boolean }, Oferta>({
      name: 'push-aos-sem-cadastro',
      collection: 'tokens',
      where: () => ({ semCadastro: true }),
      perform: ({ id, nuncaPediu }, local, { soNovos, ...aviso }) => {
        if (soNovos && nuncaPediu === false) return;
        const usuario = documents.get<Usuario>(`locais/${local}/usuarios/${id}`);
        if (usuario?.tipo !== TipoUsuario.cliente) this.enviar(local, id, aviso);
      },
    });
  }

  /**
   * Whether the person uses the app, and need not be told another way. Browsers are registered in the cloud alone; here
   * it is enough to have been signed in on one.
   */
  alcanca(local: string, uid: string): boolean {
    if (this.documents.get(`locais/${local}/tokens/${uid}`)) return true;
    return !!this.documents.get<Usuario>(`locais/${local}/usuarios/${uid}`)?.device;
  }

  /** To one person. */
  enviar(local: string, uid: string, aviso: Aviso): void {
    const nome = this.documents.get<{ nome?: string }>(`locais/${local}/usuarios/${uid}`)?.nome;
    this.entregar(local, nome || 'Cliente sem cadastro', aviso);
  }

  enviarAEquipe(local: string, aviso: Aviso): void {
    const equipe = this.documents.find(`locais/${local}/usuarios`, { where: { empresa: true } });
    for (const { id } of equipe) this.enviar(local, id, aviso);
  }

  /** An offer, to every customer who wants to hear of them, and to the devices on which nobody has an account. */
  enviarAosClientes(local: string, oferta: Oferta): void {
    this.enviarAosCadastrados(local, oferta);
    this.enviarAosSemCadastro(local, oferta);
  }

  /** No push leaves a machine without a network, so the notice ends where it can be read. */
  private entregar(localId: string, to: string, { title, body, ...dados }: Aviso): void {
    this.outbox.send({ kind: 'Push', to, text: `${title}: ${body}`, data: { localId, ...dados } });
  }
}
