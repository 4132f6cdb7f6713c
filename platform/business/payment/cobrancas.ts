import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { StatusPagamento, type Pagamento, type Pedido } from '../../../app/orders/record/pedido';
import type { Cobranca } from '../../outside/acquirer/adquirente';
import type { Business } from '../business';
import type { Found } from '../frame/documents';
import { storedTime } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { aCobrar } from './a-cobrar';
import { comoPago } from './como-pago';

export type FormaOnline = typeof FormaPagamentoTipo.online | typeof FormaPagamentoTipo.pixOnline;

/** A payment as the back end keeps it. */
export interface PagamentoGuardado extends Pagamento {
  /** Names the charge to the acquirer, who charges once under one name. */
  cobranca: string;
  /** Older ones do not say how they are paid. */
  forma?: FormaOnline;
}

type Devido = Pick<Pedido, 'valor_total' | 'partesPagas'>;

/** What has become of the money that an order was to bring in the app, in reais. */
export interface Conta {
  /** Received, and not given back. */
  pago: number;
  /** Asked for, and may still come. */
  aberto: number;
  /** How `pago` came in. */
  forma?: FormaOnline;
}

/** An unpaid PIX keeps the last dish, a slot or a coupon from others. Whoever really pays does so within minutes. */
const VALIDADE_MS = 15 * 60 * 1000;

const { confirmado, estornado, falha, pendente, recusado } = StatusPagamento;

/**
 * The payments made in the app. What was paid for an order is known from here, whatever the order says of itself. The acquirer
 * is never spoken to inside a commit: what he has done cannot be undone with it.
 */
export class Cobrancas {
  constructor(private readonly business: Pick<Business, 'adquirente' | 'clock' | 'documents'>) {}

  /**
   * The first search makes its index, but not inside a commit, where every order asks for its payments. So a shop that has
   * years of them searches once before it opens.
   */
  prepararBuscas(): void {
    for (const { id } of this.business.documents.find('locais')) {
      this.buscar(id, { pedido: '' });
      this.buscar(id, { cobranca: '' });
    }
  }

  conta(local: string, pedido: string): Conta {
    const pagamentos = this.buscar(local, { pedido });
    const com = (status: StatusPagamento) => pagamentos.filter((pagamento) => pagamento.status === status);
    const [ultimo] = com(confirmado);
    return {
      pago: soma(com(confirmado)),
      aberto: soma(com(pendente)),
      ...(ultimo && { forma: this.formaDe(local, ultimo) }),
    };
  }

  /** Whether exactly that was paid what the order is to bring here. */
  cobrem(local: string, id: string, pedido: Devido): boolean {
    const { pago } = this.conta(local, id);
    return pago > 0 && centavos(pago) === centavos(aCobrar(pedido));
  }

  /** As long as the acquirer has not said that nobody can pay any more, the order waits. */
  venceu(local: string, { id, pago, data_insercao }: Found<Pedido>): boolean {
    const primeiro = this.buscar(local, { pedido: id }).at(-1);
    return !pago && this.passouDoPrazo(primeiro?.dataPagamento ?? data_insercao) && !this.conta(local, id).aberto;
  }

  abertas(local: string, pedido?: string): Found<PagamentoGuardado>[] {
    return this.buscar(local, { status: pendente, ...(pedido && { pedido }) });
  }

  /** Stored before the acquirer hears of it, so that whatever fails afterwards, the charge is found again. */
  abrir(local: string, pedido: Devido & { id: string }, forma: FormaOnline): Found<PagamentoGuardado> {
    const { clock, documents } = this.business;
    const id = documents.newId();
    const cobrado = { pedido: pedido.id, valor: aCobrar(pedido), forma, dataPagamento: storedTime(clock.now()) };
    const pagamento = { ...cobrado, id, status: pendente, cobranca: id };
    documents.set(`locais/${local}/pagamentos/${id}`, pagamento);
    return pagamento;
  }

  /** Asks the acquirer what has become of a payment that is open. One that can come to nothing is given up there. */
  conferir(local: string, pagamento: Found<PagamentoGuardado>): void {
    if (!this.serve(local, pagamento)) return this.desistir(local, pagamento);
    const cobranca = this.business.adquirente.consultar(pagamento.cobranca);
    if (cobranca) this.anotar(local, pagamento, cobranca);
  }

  /** Lets nobody pay it any more. Whoever has just done so has paid. */
  desistir(local: string, pagamento: Found<PagamentoGuardado>): void {
    const cobranca = this.business.adquirente.cancelar(pagamento.cobranca);
    if (cobranca) this.anotar(local, pagamento, cobranca);
    else this.mudar(local, pagamento, falha);
  }

  /** The acquirer reports a charge. What it says is looked up there, whoever brought the news, and however late. */
  avisar(local: string, cobranca: string): void {
    const [pagamento] = this.buscar(local, { cobranca });
    if (!pagamento || pagamento.status === confirmado || pagamento.status === estornado) return;
    const atual = this.business.adquirente.consultar(cobranca);
    if (atual) this.anotar(local, pagamento, atual);
  }

  /** Keeps what the acquirer says of a charge. */
  anotar(local: string, pagamento: Found<PagamentoGuardado>, { situacao }: Cobranca): void {
    if (situacao === 'paga') this.receber(local, pagamento);
    else if (situacao !== 'pendente') this.mudar(local, pagamento, situacao === 'recusada' ? recusado : falha);
  }

  /** Gives back what was paid for an order, and lets nobody pay what is still open. */
  desfazer(local: string, pedido: string): void {
    const { documents } = this.business;
    for (const pagamento of this.buscar(local, { pedido, status: confirmado })) {
      this.mudar(local, pagamento, estornado);
    }
    const caminho = `locais/${local}/pedidos/${pedido}`;
    const pagas = documents.get<Pedido>(caminho)?.partesPagas ?? [];
    const naLoja = pagas.filter(({ fp }) => !pagaPeloApp(fp));
    if (naLoja.length < pagas.length) documents.update(caminho, { partesPagas: naLoja.length ? naLoja : null });
    // Once the commit stands. If that is the server's last moment, they are looked after when it is back.
    queueMicrotask(() => attemptEach(this.abertas(local, pedido), (aberta) => this.desistir(local, aberta)));
  }

  /** Gives back what was paid for an order beyond so many reais. */
  devolverAlemDe(local: string, pedido: string, valor: number): void {
    let resta = centavos(valor);
    for (const pagamento of this.buscar(local, { pedido, status: confirmado })) {
      const recebido = centavos(pagamento.valor);
      const fica = Math.min(recebido, resta);
      resta -= fica;
      if (!fica) this.mudar(local, pagamento, estornado);
      else if (fica < recebido) {
        const devolvido = (centavos(pagamento.devolvido) + recebido - fica) / 100;
        this.business.documents.update(`locais/${local}/pagamentos/${pagamento.id}`, { valor: fica / 100, devolvido });
      }
    }
  }

  private receber(local: string, pagamento: Found<PagamentoGuardado>): void {
    try {
      this.business.documents.together(() => this.confirmar(local, pagamento));
    } catch (erro) {
      if (!(erro instanceof Recusa)) throw erro;
      // The order has become one that nobody can have for that.
      this.mudar(local, pagamento, estornado);
    }
  }

  private confirmar(local: string, pagamento: Found<PagamentoGuardado>): void {
    const { documents } = this.business;
    const caminho = `locais/${local}/pedidos/${pagamento.pedido}`;
    const pago = this.comoPago(local, pagamento);
    // What was paid before the order changed would come on top.
    if (pago) this.desfazer(local, pagamento.pedido);
    // Nobody keeps money for an order that is no longer, or has become another one.
    this.mudar(local, pagamento, pago ? confirmado : estornado);
    if (pago) documents.update(caminho, pago);
  }

  /** Whether it can still become what its order waits for. */
  private serve(local: string, pagamento: Found<PagamentoGuardado>): boolean {
    return !this.passouDoPrazo(pagamento.dataPagamento) && !!this.comoPago(local, pagamento);
  }

  private comoPago(local: string, pagamento: Found<PagamentoGuardado>): Partial<Pedido> | undefined {
    const pedido = this.business.documents.get<Pedido>(`locais/${local}/pedidos/${pagamento.pedido}`);
    return comoPago(pedido, { ...pagamento, forma: this.formaDe(local, pagamento) });
  }

  private passouDoPrazo(desde: Date | null | undefined): boolean {
    return this.business.clock.now().getTime() - (desde?.getTime() ?? 0) > VALIDADE_MS;
  }

  private formaDe(local: string, { pedido, cobranca, forma }: Found<PagamentoGuardado>): FormaOnline {
    const { pixOnline } = this.business.documents.get<Pedido>(`locais/${local}/pedidos/${pedido}`) ?? {};
    const { online, pixOnline: pix } = FormaPagamentoTipo;
    return forma ?? (pixOnline?.chave.includes(cobranca) ? pix : online);
  }

  /** The newest first, as the app asks for them, so that one index serves both. */
  private buscar(local: string, where: Partial<PagamentoGuardado>): Found<PagamentoGuardado>[] {
    const search = { where, orderBy: 'dataPagamento', descending: true };
    return this.business.documents.find<PagamentoGuardado>(`locais/${local}/pagamentos`, search);
  }

  private mudar(local: string, { id }: { id: string }, status: StatusPagamento): void {
    this.business.documents.update(`locais/${local}/pagamentos/${id}`, { status });
  }
}

function soma(pagamentos: { valor: number }[]): number {
  return pagamentos.reduce((total, { valor }) => total + centavos(valor), 0) / 100;
}
