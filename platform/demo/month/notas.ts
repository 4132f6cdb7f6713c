/*
 * Issues a fiscal receipt for every ninth finished order and remembers the latest one that went
 * without. oferecer is called for each order in turn; emitirEsquecida comes after the last of
 * them. Both end in emitir, which picks the outcome from the number of sales so far.
 */
import { StatusPedido } from '../../../app/orders/record/pedido';
import type { Business } from '../../business/business';
import { Emissao } from '../../business/fiscal/emissao';
import { Desfecho } from '../../outside/fiscal/provedor';
import type { Atendido } from './atendimento';

const UMA_EM = 9;
/** What became of some of the receipts. */
const DESFECHOS: Record<number, Desfecho> = { 4: Desfecho.recusada, 20: Desfecho.contingencia };
/**
 * Counted in receipts like the keys above: the 13th comes with sale 117, the 4th with sale 36.
 */
const CANCELADA = 13;

/** Fiscal receipts for the customers who ask for one. */
export class Notas {
  private readonly emissao: Emissao;
  private vendas = 0;
  private semNota?: string;

  constructor(
    private readonly business: Business,
    private readonly local: string,
  ) {
    this.emissao = new Emissao(business);
  }

  oferecer({ id, pedido: { status } }: Atendido): void {
    if (status !== StatusPedido.finalizado) return;
    if (++this.vendas % UMA_EM) this.semNota = id;
    else this.emitir(id);
  }

  /** The last customer without a receipt comes back for it. */
  emitirEsquecida(): void {
    if (this.semNota) this.emitir(this.semNota);
  }

  private emitir(pedido: string): void {
    // Whole when called from oferecer. For the forgotten receipt it may be a fraction, such as 40
    // / 9, which matches no special case and ends as authorised.
    const quantas = this.vendas / UMA_EM;
    // The provider has to know the outcome before the receipt is issued below.
    this.business.provedorFiscal.proximo = DESFECHOS[quantas] ?? Desfecho.autorizada;
    const nota = this.emissao.doPedido(this.local, pedido);
    this.emissao.emitir(this.local, nota);
    if (quantas === CANCELADA) this.emissao.cancelar(this.local, nota, 'Ana Ribeiro');
  }
}
