import type { Pedido } from '../../../app/orders/pedido';
import { StatusImpressao, type Impressao, type Impressora } from '../../../app/printing/impressao';
import type { Business } from '../../business/business';
import { attemptEach } from '../../business/frame/timetable';
import { ticketDoPedido } from './ticket';

interface ImpressoraSimulada extends Impressora {
  /** Not a real one, so nobody else prints what is sent to it. */
  simulada: true;
}

interface Ticket {
  hora: string;
  impressora: string;
  texto: string;
}

const GUARDADOS = 50;
const TICKETS = 'impressora-simulada/tickets';
const SEM_PAPEL = 'impressora-simulada/sem-papel';

/** Registers a printer that exists only here. */
export function criarImpressora(local: string, nome: string, { documents }: Business): void {
  const impressora: ImpressoraSimulada = { id: 'simulada', nome, status: 'online', simples: false, simulada: true };
  documents.set(`locais/${local}/impressoras/${impressora.id}`, { ...impressora });
}

/**
 * Stands in for the program on the shop's computer that prints tickets. A ticket takes it about two seconds, and ends
 * on a page where it can be read.
 */
export class ProgramaDeImpressao {
  constructor(private readonly business: Business) {
    business.timetable.every(1, () => this.trabalhar());
  }

  get semPapel(): boolean {
    return !!this.business.memory.get(SEM_PAPEL);
  }
  /** Without paper every ticket fails. */
  set semPapel(semPapel: boolean) {
    this.business.memory.set(SEM_PAPEL, semPapel);
  }

  /** The newest first. */
  get tickets(): Ticket[] {
    return this.business.memory.get<Ticket[]>(TICKETS) ?? [];
  }

  private trabalhar(): void {
    const { documents } = this.business;
    attemptEach(documents.find('locais'), ({ id: local }) => {
      const simuladas = documents.find<Impressora>(`locais/${local}/impressoras`, { where: { simulada: true } });
      for (const impressora of simuladas) {
        const impressoes = (status: string) =>
          documents.find<Impressao>(`locais/${local}/impressoes`, { where: { impressora: impressora.id, status } });
        const passar = ({ id }: Impressao, status: string) =>
          documents.update(`locais/${local}/impressoes/${id}`, { status });
        attemptEach(impressoes(StatusImpressao.enviada), (enviada) => {
          passar(enviada, this.imprimir(local, impressora, enviada));
        });
        for (const criada of impressoes(StatusImpressao.criada)) passar(criada, StatusImpressao.enviada);
      }
    });
  }

  private imprimir(local: string, { nome }: Impressora, { pedido: id }: Impressao): string {
    const { clock, documents, memory } = this.business;
    const pedido = id && documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
    if (this.semPapel || !pedido) return StatusImpressao.falhou;
    const texto = ticketDoPedido(pedido, documents.get<{ nome?: string }>(`locais/${local}`)?.nome ?? '');
    const ticket = { hora: clock.now().toISOString(), impressora: nome, texto };
    memory.set(TICKETS, [ticket, ...this.tickets].slice(0, GUARDADOS));
    return StatusImpressao.impressa;
  }
}
