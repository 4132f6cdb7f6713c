import type { Local } from '../../../app/core/business-document/local';
import { Recusa } from '../../../app/core/recusa';
import { emAndamento, StatusNotaFiscal, type NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import { nomesDosAtendentes, type Pedido } from '../../../app/orders/record/pedido';
import type { NotaNoProvedor } from '../../outside/fiscal/provedor';
import type { Business } from '../business';
import { Refusal } from '../frame/api';
import { storedTime, type Data } from '../frame/plain-values';
import { ConteudoDaNota, type Nota } from './conteudo-da-nota';
import { declaracaoDe } from './declaracao';

const { autorizado, cancelado, emitindo, erro, pendente, processando } = StatusNotaFiscal;

/** Issues receipts, and keeps in their documents what the fiscal provider says of them. */
export class Emissao {
  private readonly conteudo: ConteudoDaNota;

  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents' | 'memory' | 'outbox' | 'provedorFiscal'>,
  ) {
    this.conteudo = new ConteudoDaNota(business.documents);
  }

  buscar(local: string, id: string): Nota {
    const nota = this.business.documents.get<NotaFiscal>(caminhoDa(local, id));
    if (!nota) throw new Refusal(404, 'Nota fiscal não encontrada.');
    return { ...nota, id };
  }

  /**
   * The one receipt of an order, which waits to be issued when there was none. After a cancelled one comes another. It says
   * that somebody has paid, so whoever asks for it stands in the order.
   */
  doPedido(local: string, pedidoId: string, quem?: string): string {
    const { clock, documents } = this.business;
    const caminho = `locais/${local}/pedidos/${pedidoId}`;
    const pedido = documents.get<Pedido>(caminho);
    if (!pedido) throw new Refusal(404, 'Pedido não encontrado.');
    const atual = pedido.notaFiscal?.id;
    const nota = atual && documents.get<NotaFiscal>(caminhoDa(local, atual));
    if (nota && nota.status !== cancelado) return atual;
    const id = documents.newId();
    documents.together(() => {
      const nova = {
        id,
        pedidoId,
        numeroPedido: pedido.numero ?? null,
        status: pendente,
        dataEmissao: clock.now(),
        total: pedido.valor_total,
        produtos: [],
      };
      documents.set(caminhoDa(local, id), nova);
      const atendentes = quem && [...new Set([...nomesDosAtendentes(pedido), quem])];
      documents.update(caminho, {
        notaFiscal: { id, emitida: false, cancelada: false },
        ...(atendentes && { atendentes }),
      });
    });
    return id;
  }

  /** Sends a receipt. One that is issued, or on its way, stays as it is: nobody gets a second one. */
  emitir(local: string, id: string): Nota {
    const nota = this.buscar(local, id);
    if (emAndamento(nota.status)) return this.atualizar(local, id);
    if (nota.status === autorizado || nota.status === cancelado) return nota;
    const pronta = this.business.documents.together(() => this.preparar(local, nota));
    return pronta.status === emitindo ? this.enviar(local, pronta) : pronta;
  }

  /** Asks the provider what has become of a receipt. One that has never reached it is sent again. */
  atualizar(local: string, id: string): Nota {
    const nota = this.buscar(local, id);
    const resposta = nota.referencia && this.business.provedorFiscal.consultar(local, nota.referencia);
    if (resposta) return this.anotar(local, id, resposta);
    return nota.referencia && emAndamento(nota.status) ? this.enviar(local, nota) : nota;
  }

  /** Whoever has it cancelled stands in the list of receipts: the sale has none any more. */
  cancelar(local: string, id: string, quem: string): Nota {
    const { status, referencia } = this.buscar(local, id);
    if (status === cancelado) return this.buscar(local, id);
    const resposta = referencia && this.business.provedorFiscal.cancelar(local, referencia, `Cancelada por ${quem}`);
    if (!resposta || resposta.situacao !== 'cancelada')
      throw new Refusal(409, 'A nota fiscal ainda não foi autorizada.');
    return this.anotar(local, id, resposta);
  }

  /** Reports a receipt that was issued while the tax authority could not be reached. */
  sincronizar(local: string, id: string): Nota {
    const { referencia } = this.buscar(local, id);
    const resposta = referencia && this.business.provedorFiscal.efetivar(local, referencia);
    return resposta ? this.anotar(local, id, resposta) : this.buscar(local, id);
  }

  /** Stored with its reference before the provider hears of it: under one reference it issues one receipt. */
  private preparar(local: string, nota: Nota): Nota {
    const { clock, documents } = this.business;
    const negocio = documents.get<Local>(`locais/${local}`)!;
    const tentativa = {
      dataEmissao: storedTime(clock.now()),
      teste: !negocio.defNotaFiscal?.isProducao,
      msgSefaz: null,
    };
    try {
      const completa = this.conteudo.completar(local, nota, negocio);
      const referencia = nota.referencia ?? this.proximaReferencia(local);
      return this.mudar(local, nota.id, { ...completa, ...tentativa, referencia, status: emitindo });
    } catch (recusa) {
      if (!(recusa instanceof Recusa)) throw recusa;
      // It stands in the list, where somebody sees what to do about it.
      return this.mudar(local, nota.id, { ...tentativa, status: erro, msgSefaz: recusa.message });
    }
  }

  private enviar(local: string, nota: Nota): Nota {
    const { documents, provedorFiscal } = this.business;
    const declaracao = declaracaoDe(nota, documents.get<Local>(`locais/${local}`)!);
    const resposta = provedorFiscal.emitir(local, nota.referencia!, declaracao);
    return resposta ? this.anotar(local, nota.id, resposta) : nota;
  }

  private anotar(local: string, id: string, resposta: NotaNoProvedor): Nota {
    const { situacao, motivo, hora, cancelamento, serie, numero, chave, danfe, contingencia, efetiva } = resposta;
    const valeu = situacao === 'autorizada' || situacao === 'cancelada';
    const antes = this.buscar(local, id).status;
    const nota = this.mudar(local, id, {
      status: { autorizada: autorizado, cancelada: cancelado, processando, recusada: erro }[situacao],
      statusSefaz: valeu ? situacao : null,
      msgSefaz: motivo || null,
      dataEmissao: new Date(hora),
      dataCancelamento: cancelamento ? new Date(cancelamento) : null,
      ...(valeu && {
        serie,
        numero,
        chaveNfe: chave,
        caminhoDanfe: danfe,
        contingencia,
        contingenciaEfetiva: contingencia && efetiva,
      }),
    });
    if (nota.status === autorizado && antes !== autorizado) this.enviarAoCliente(local, nota);
    return nota;
  }

  private enviarAoCliente(local: string, { cliente, caminhoDanfe }: Nota): void {
    const { nome, defNotaFiscal } = this.business.documents.get<Local>(`locais/${local}`)!;
    if (!defNotaFiscal?.enviarEmailDestinatario || !cliente?.email) return;
    const text = `${nome ?? 'Nota fiscal'}: a sua nota fiscal está em ${caminhoDanfe}`;
    this.business.outbox.send({ kind: 'E-mail', to: cliente.email, subject: 'Sua nota fiscal', text });
  }

  /** The order knows whether it has a receipt. */
  private mudar(local: string, id: string, mudanca: Data & { status: string }): Nota {
    const { documents } = this.business;
    return documents.together(() => {
      documents.update(caminhoDa(local, id), mudanca);
      const nota = this.buscar(local, id);
      const caminho = `locais/${local}/pedidos/${nota.pedidoId}`;
      if (nota.pedidoId && documents.get<Pedido>(caminho)?.notaFiscal?.id === id) {
        const emitida = nota.status === autorizado || emAndamento(nota.status);
        documents.update(caminho, { notaFiscal: { id, emitida, cancelada: nota.status === cancelado } });
      }
      return nota;
    });
  }

  private proximaReferencia(local: string): string {
    const { memory } = this.business;
    const chave = `notas-fiscais/${local}`;
    const numero = (memory.get<number>(chave) ?? 0) + 1;
    memory.set(chave, numero);
    return String(numero).padStart(6, '0');
  }
}

function caminhoDa(local: string, id: string): string {
  return `locais/${local}/notas_fiscais/${id}`;
}
