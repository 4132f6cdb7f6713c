/*
 * Turns every twelfth finished order of a customer with a uid into a stored review, taking
 * opinions from a fixed list until none is left. Each order served is handed to ouvir, which
 * writes the review under the order's id and then adds the staff's answer where the opinion has
 * one. The counter and the remaining opinions live in the instance, so one instance has to serve
 * the whole run.
 */
import { StatusPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../../business/business';
import { identificar } from '../pessoas';
import type { Atendido } from './atendimento';

const UM_EM = 12;

/** What customers say of their orders, the earliest first. */
const OPINIOES: { estrelas: number; comentario: string | null; resposta?: string }[] = [
  { estrelas: 5, comentario: 'Massa fininha, do jeito que eu gosto.', resposta: 'Obrigada pelo carinho!' },
  { estrelas: 4, comentario: 'Muito bom, mas demorou um pouco.', resposta: 'Obrigada! Na sexta a casa estava cheia.' },
  { estrelas: 5, comentario: null },
  { estrelas: 2, comentario: 'A bebida veio quente.', resposta: 'Desculpe! A próxima é por nossa conta.' },
  { estrelas: 5, comentario: 'Entrega rápida e tudo quentinho.' },
  { estrelas: 4, comentario: null },
  { estrelas: 5, comentario: 'O melhor calzone do bairro!', resposta: 'Que alegria ler isso. Até a próxima!' },
  { estrelas: 3, comentario: 'Bom, só faltou guardanapo.', resposta: 'Anotado, não vai faltar mais.' },
  { estrelas: 5, comentario: 'Meus filhos adoraram.', resposta: 'Um beijo para eles!' },
  { estrelas: 5, comentario: 'Sempre peço e nunca me decepciona.' },
];

/** Lets some customers rate what they have had, as long as somebody has something to say. */
export class Avaliacoes {
  /**
   * A copy, because shift() takes opinions out and the constant has to stay whole for the next
   * instance.
   */
  private readonly opinioes = [...OPINIOES];
  private entregues = 0;

  constructor(
    private readonly business: Business,
    private readonly local: string,
  ) {}

  ouvir({ id, pedido: { cliente, status } }: Atendido): void {
    // The count rises only once the first two checks have passed, so other orders use up no turn.
    // The 11th leaves a remainder of 11 and returns; the 12th leaves 0 and goes on.
    if (!cliente?.uid || status !== StatusPedido.finalizado || ++this.entregues % UM_EM) return;
    const opiniao = this.opinioes.shift();
    if (!opiniao) return;
    const { clock, documents } = this.business;
    const { resposta, ...avaliacao } = opiniao;
    const caminho = `locais/${this.local}/avaliacoes/${id}`;
    const usuario = { uid: cliente.uid, nome: cliente.nome };
    documents.set(caminho, { ...avaliacao, id, idDoPedido: id, usuario });
    if (!resposta) return;
    const { uid: uidEquipe, nome: nomeUsuario } = identificar(this.business, 'Ana Ribeiro');
    const daEquipe = { uidEquipe, nomeUsuario, descricao: resposta, dataResposta: clock.now() };
    documents.update(caminho, { resposta: daEquipe });
  }
}
