import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { StatusPagamento, StatusPedido, type Pagamento, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Stored } from '../frame/plain-values';

/** A payment as the back end keeps it. */
export interface PagamentoGuardado extends Pagamento {
  /** What was asked for, in reais. */
  valor: number;
  /** The charge at the acquirer. */
  cobranca: string;
}

export const ENCERRADOS: (string | null)[] = [StatusPedido.cancelado, StatusPedido.rejeitado, StatusPedido.finalizado];

/** The payments made in the app, each order's apart from those of all others. */
export class Cobrancas {
  constructor(private readonly business: Pick<Business, 'adquirente' | 'clock' | 'documents'>) {}

  registrar(local: string, pedido: string, cobranca: string, status: StatusPagamento, valor: number): void {
    const { clock, documents } = this.business;
    const id = documents.newId();
    const pagamento = { id, pedido, status, valor, cobranca, dataPagamento: clock.now() };
    documents.set(`locais/${local}/pagamentos/${id}`, pagamento);
  }

  doPedido(local: string, pedido: string, status: StatusPagamento): (Stored<PagamentoGuardado> & { id: string })[] {
    return this.business.documents.find<PagamentoGuardado>(`locais/${local}/pagamentos`, { where: { pedido, status } });
  }

  /** Whether exactly the order's total was paid. */
  cobrem(local: string, id: string, { valor_total }: Pick<Pedido, 'valor_total'>): boolean {
    const confirmados = this.doPedido(local, id, StatusPagamento.confirmado);
    return confirmados.length > 0 && centavos(soma(confirmados)) === centavos(valor_total);
  }

  /** Gives back what was paid for an order, and lets nobody pay what was still open. */
  desfazer(local: string, pedido: string): void {
    for (const pagamento of this.doPedido(local, pedido, StatusPagamento.confirmado)) {
      this.mudar(local, pagamento, StatusPagamento.estornado);
    }
    this.cancelarAbertas(local, pedido);
  }

  /** What was asked for and not paid yet can be paid no more. */
  cancelarAbertas(local: string, pedido: string): void {
    for (const pagamento of this.doPedido(local, pedido, StatusPagamento.pendente)) {
      this.business.adquirente.cancelar(pagamento.cobranca);
      this.mudar(local, pagamento, StatusPagamento.falha);
    }
  }

  /** The acquirer reports a charge. What it says is looked up there, whoever brought the news. */
  confirmar(local: string, cobranca: string): void {
    const { adquirente, documents } = this.business;
    if (adquirente.consultar(cobranca)?.situacao !== 'paga') return;
    const where = { cobranca, status: StatusPagamento.pendente };
    const [pagamento] = documents.find<PagamentoGuardado>(`locais/${local}/pagamentos`, { where });
    if (!pagamento) return;
    try {
      documents.together(() => this.receber(local, pagamento));
    } catch (erro) {
      if (!(erro instanceof Recusa)) throw erro;
      // The order has become one that nobody can have for that.
      this.mudar(local, pagamento, StatusPagamento.estornado);
    }
  }

  private receber(local: string, pagamento: Stored<PagamentoGuardado> & { id: string }): void {
    const { documents } = this.business;
    const caminho = `locais/${local}/pedidos/${pagamento.pedido}`;
    const pedido = documents.get<Pedido>(caminho);
    const aberto = pedido && !ENCERRADOS.includes(pedido.status) && !pedido.pago;
    const exato = aberto && centavos(pedido.valor_total) === centavos(pagamento.valor);
    // What was paid before the order changed would come on top.
    if (exato) this.desfazer(local, pagamento.pedido);
    // Nobody keeps money for an order that is no longer, or has become another one.
    this.mudar(local, pagamento, exato ? StatusPagamento.confirmado : StatusPagamento.estornado);
    if (exato) documents.update(caminho, { pago: true, forma_pagamento: FormaPagamentoTipo.pixOnline });
  }

  private mudar(local: string, { id }: { id: string }, status: StatusPagamento): void {
    this.business.documents.update(`locais/${local}/pagamentos/${id}`, { status });
  }
}

function soma(pagamentos: { valor: number }[]): number {
  return pagamentos.reduce((total, { valor }) => total + valor, 0);
}
