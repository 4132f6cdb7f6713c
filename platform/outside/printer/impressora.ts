import { dataLegivel } from '../../../app/core/time/calendario';
import { diaEm, horaEm } from '../../../app/core/time/fuso';
import type { Local } from '../../../app/core/business-document/local';
import type { Categoria } from '../../../app/catalog/categoria';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import type { NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import { linhasGuardadas } from '../../../app/orders/record/linhas-guardadas';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { StatusImpressao, TipoImpressao, type Impressao, type Impressora } from '../../../app/printing/impressao';
import type { Business } from '../../business/business';
import type { Stored } from '../../business/frame/plain-values';
import { attemptEach } from '../../business/frame/timetable';
import { vagaDeOutroDia } from '../../business/hours/agendamentos';
import { DestinosDoPedido } from './destinos-do-pedido';
import { NovidadesDoPedido } from './novidades-do-pedido';
import { produtosDaImpressora } from './produtos-da-impressora';
import { ticketDoCaixa } from './ticket-do-caixa';
import { ticketDaNota } from './ticket-da-nota';
import { ticketDeTeste, ticketDoPedido, type Linha } from './ticket';

interface ImpressoraSimulada extends Impressora {
  /** Not a real one, so nobody else prints what is sent to it. */
  simulada: true;
}

interface Ticket {
  hora: string;
  impressora: string;
  fonte: number;
  linhas: Linha[];
}

/** What a tester can make of the program and its printers. */
export const EstadoDoPrograma = {
  pronto: 'Imprime',
  semPapel: 'Está sem papel: nada sai',
  segura: 'Está sem papel e guarda os tickets até ter',
  falha: 'Falha no próximo ticket',
  travado: 'Travou: volta quando o aplicativo o reinicia',
  desligado: 'Está desligado',
} as const;
export type EstadoDoPrograma = keyof typeof EstadoDoPrograma;

const GUARDADOS = 50;
const TICKETS = 'impressora-simulada/tickets';
const TOMADAS = 'impressora-simulada/tomadas';
const ESTADO = 'impressora-simulada/estado';

/** Registers a printer that exists only here. */
export function criarImpressora(local: string, nome: string, { documents }: Business): void {
  const id = documents.newId();
  const impressora: ImpressoraSimulada = { id, nome, status: 'online', simples: false, simulada: true };
  documents.set(`locais/${local}/impressoras/${id}`, { ...impressora });
}

/**
 * Stands in for the program on the shop's computer that prints tickets. A ticket takes it about two seconds, and ends
 * on a page where it can be read.
 */
export class ProgramaDeImpressao {
  private readonly novidades: NovidadesDoPedido;
  private readonly destinos: DestinosDoPedido;

  constructor(private readonly business: Business) {
    this.novidades = new NovidadesDoPedido(business.memory);
    this.destinos = new DestinosDoPedido(business.memory);
    // A real one would seem to print, and the kitchen would see nothing.
    business.duties.keep('impressoras', ['simulada']);
    business.timetable.every(1, () => this.trabalhar());
  }

  get estado(): EstadoDoPrograma {
    return this.business.memory.get(ESTADO) ?? 'pronto';
  }
  set estado(estado: EstadoDoPrograma) {
    this.business.memory.set(ESTADO, estado);
  }

  /** The newest first. */
  get tickets(): Ticket[] {
    return this.business.memory.get<Ticket[]>(TICKETS) ?? [];
  }

  /** The app asks for it when a ticket does not get on. Answers false when nobody is there to hear it. */
  reiniciar(): boolean {
    if (this.estado === 'travado') this.estado = 'pronto';
    return this.estado !== 'desligado';
  }

  private trabalhar(): void {
    const { estado } = this;
    if (estado === 'travado' || estado === 'desligado') return;
    const { documents } = this.business;
    attemptEach(documents.find('locais'), ({ id: local }) => {
      const caminho = `locais/${local}`;
      const status = estado === 'semPapel' || estado === 'segura' ? 'sem papel' : 'online';
      for (const impressora of documents.find<Impressora>(`${caminho}/impressoras`, { where: { simulada: true } })) {
        if (impressora.status !== status) documents.update(`${caminho}/impressoras/${impressora.id}`, { status });
        const impressoes = (no: string) =>
          documents.find<Impressao>(`${caminho}/impressoes`, { where: { impressora: impressora.id, status: no } });
        const passar = ({ id }: Impressao, para: string) => {
          const documento = `${caminho}/impressoes/${id}`;
          if (documents.get(documento)) documents.update(documento, { status: para });
        };
        const prontas = estado === 'segura' ? [] : this.tomadas.filter((tomada) => tomada.impressora === impressora.id);
        attemptEach(prontas, (impressao) => {
          this.tomadas = this.tomadas.filter(({ id }) => id !== impressao.id);
          passar(impressao, this.imprimir(local, impressora, impressao));
        });
        const { criada, espera, enviada } = StatusImpressao;
        for (const nova of [...impressoes(criada), ...impressoes(espera)]) {
          this.tomadas = [...this.tomadas, nova];
          passar(nova, enviada);
        }
      }
    });
  }

  /** What has been sent to a printer comes out, whatever becomes of its document. */
  private get tomadas(): Impressao[] {
    return this.business.memory.get<Impressao[]>(TOMADAS) ?? [];
  }
  private set tomadas(tomadas: Impressao[]) {
    this.business.memory.set(TOMADAS, tomadas);
  }

  private imprimir(local: string, impressora: Impressora, impressao: Impressao): string {
    const { clock, memory } = this.business;
    const { estado } = this;
    if (estado === 'falha') this.estado = 'pronto';
    const linhas = estado === 'pronto' && this.preparar(local, impressora, impressao);
    if (!linhas) return StatusImpressao.falhou;
    const ticket = { hora: clock.now().toISOString(), impressora: impressora.nome, fonte: impressao.fonte, linhas };
    if (linhas.length) memory.set(TICKETS, [ticket, ...this.tickets].slice(0, GUARDADOS));
    return StatusImpressao.impressa;
  }

  /** Undefined when it is not known what to print; without lines, another printer has the dishes. */
  private preparar(local: string, impressora: Impressora, impressao: Impressao): Linha[] | undefined {
    const { clock, documents } = this.business;
    const documento = documents.get<Local>(`locais/${local}`)!;
    if (impressao.teste) return ticketDeTeste(documento.nome ?? '', impressora.nome);
    if (impressao.tipo === TipoImpressao.fecharCaixa || impressao.tipo === TipoImpressao.resumoCaixa) {
      const caixa = this.acharCaixa(local, impressao.caixaId);
      return caixa && ticketDoCaixa(impressao.tipo, caixa, documento);
    }
    const nota =
      impressao.notaFiscal && documents.get<NotaFiscal>(`locais/${local}/notas_fiscais/${impressao.notaFiscal}`);
    if (nota) return ticketDaNota(nota, documento.nome ?? '');
    const guardado = impressao.pedido && documents.get<Pedido>(`locais/${local}/pedidos/${impressao.pedido}`);
    if (!guardado) return undefined;
    const pedido = { ...guardado, produtos: linhasGuardadas(guardado.produtos) };
    const cozinha = Boolean(impressora.simples);
    const dela =
      impressao.completo && !cozinha ? pedido.produtos : this.produtosDela(local, impressora, pedido, impressao);
    if (pedido.produtos.length && !dela.length) return [];
    const copias = Number(documento.impressora?.qntImpressoes) || 1;
    // Whoever came to fetch his order may sit down to eat it.
    const novos = this.novidades.separar(`${impressora.id}/${impressao.pedido}`, dela, copias);
    // One adds to an order again and again, and the kitchen has cooked the first dishes by then. It also gets the bills.
    const naMesa = pedido.tipo === TipoPedido.consumir;
    const jaImpresso = cozinha && (!naMesa || Boolean(impressao.completo)) && !novos.length;
    const soNovos = !jaImpresso && (cozinha || (naMesa && !impressao.completo));
    const produtos = soNovos ? novos : dela;
    if (dela.length && !produtos.length) return [];
    const hora = horaDoTicket(pedido, clock.now(), documento.timezone);
    return ticketDoPedido(pedido, { local: documento, produtos, cozinha, jaImpresso, hora });
  }

  /** A closing does not name its register: it is the last one. */
  private acharCaixa(local: string, id: string | undefined) {
    const { documents } = this.business;
    const caixas = `locais/${local}/caixas_financeiro`;
    if (id) return documents.get<CaixaFinanceiro>(`${caixas}/${id}`);
    return documents.find<CaixaFinanceiro>(caixas, { orderBy: 'dataHora', descending: true, limit: 1 })[0];
  }

  private produtosDela(
    local: string,
    impressora: Impressora,
    { produtos, tipo }: Stored<Pedido>,
    { pedido, sessao }: Impressao,
  ) {
    const { documents } = this.business;
    const categorias = documents.find<Categoria>(`locais/${local}/categorias`);
    // A table is served by several devices, each with printers of its own.
    const where = tipo === TipoPedido.consumir ? { pedido, sessao } : { pedido };
    const irmas = documents.find<Impressao>(`locais/${local}/impressoes`, { where });
    return produtosDaImpressora(produtos, impressora, {
      destinos: this.destinos.juntar(
        Object.values(where).join('/'),
        irmas.map((irma) => irma.impressora),
      ),
      porCategoria: new Map(categorias.map(({ id, impressorasAtivadas }) => [id, impressorasAtivadas])),
    });
  }
}

/**
 * When it was sold, or is to be made. The kitchen would cook once more what was sold last week, or at once what was ordered for
 * tomorrow, and nobody would find that among the orders of today.
 */
function horaDoTicket(pedido: Stored<Pedido>, agora: Date, fuso: string | null | undefined): string {
  const momento = pedido.data_finalizado ?? vagaDeOutroDia(pedido)?.inicio ?? agora;
  const dia = diaEm(momento, fuso);
  return `${dia === diaEm(agora, fuso) ? '' : `${dataLegivel(dia)} `}${horaEm(momento, fuso)}`;
}
