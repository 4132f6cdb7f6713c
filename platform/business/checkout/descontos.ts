import { lerFidelidade, type Fidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, decimal, dinheiro } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { totalDoPedido } from '../../../app/checkout/total-do-pedido';
import { devolver, type ContaCompleta } from '../../../app/loyalty/conta';
import { descontoDosPontos, foraDoPrograma, pontosGanhos } from '../../../app/loyalty/pontos';
import { premiaProdutos, recompensasDisponiveis, unidadesResgatadas } from '../../../app/loyalty/recompensas';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';
import { CupomDoPedido } from './cupom-do-pedido';
import type { Desejo } from './desejo';
import { EMPRESA, type Catalogo } from './versoes-recentes';

type PedidoSemDescontos = Pedido & { id: string };
type Conta = Pick<Pedido, 'valor_total' | 'desc' | 'cupom' | 'pontos'>;
type ContaNoPrograma = Pick<ContaCompleta, 'score' | 'scoreProdutos'> & { programa: Fidelidade };

/** What loyalty and coupons take off an order, and what is left to pay. */
export class Descontos {
  private readonly contas: ContasFidelidade;
  private readonly cupom: CupomDoPedido;

  constructor(
    business: Pick<Business, 'clock' | 'documents' | 'memory'>,
    private readonly catalogo: Catalogo,
  ) {
    this.contas = new ContasFidelidade(business.documents);
    this.cupom = new CupomDoPedido(business, catalogo);
  }

  /**
   * Nobody pays another total than the one that he has seen, `valor_total`. Coupon and points each take their part of what
   * the other has left, whichever came first.
   */
  montar(pedido: PedidoSemDescontos, { desc = 0, valor_total: visto }: Pick<Desejo, 'desc' | 'valor_total'>): Conta {
    const { valor_total: bruto } = totalDoPedido({ ...pedido, desc: 0 }, 0);
    const pelosPontos = Math.min(desc, bruto);
    const comPontos = decimal(bruto - pelosPontos);
    // Whoever pays with points buys for less, also for the minimum of a coupon.
    const reducoes = this.cupom.reducoes({ ...pedido, valor_total: comPontos });
    const contas = this.contasDe(pedido);
    this.conferirResgates(pedido, contas);
    const pagam = (valor_total: number) => contas.some((conta) => pontosPagam(conta, { ...pedido, valor_total }, desc));
    const cupomPrimeiro = !desc || pagam(bruto - Math.max(...reducoes(bruto)));
    if (!cupomPrimeiro && !pagam(bruto)) throw new Recusa('O desconto da fidelidade mudou.');
    // So much his app has taken off by it. With a part of his coupon he would have just enough left for free delivery.
    const cupom = decimal(comPontos - visto);
    const maximo = Math.max(...reducoes(cupomPrimeiro ? bruto : comPontos));
    // Half a cent may have been rounded the other way.
    const minimo = decimal(Math.min(...reducoes(comPontos)) - 0.01);
    if (cupom > maximo || cupom < Math.max(minimo, 0)) {
      const total = dinheiro(Math.max(comPontos - maximo, 0));
      throw new Recusa(`O total do pedido mudou para ${total}. Confira o pedido e tente novamente.`);
    }
    const pago = { desc: pelosPontos || null, cupom: cupom || null, valor_total: visto };
    return { ...pago, pontos: this.pontos({ ...pedido, ...pago }) };
  }

  /** Points that the order earns. One that spends some earns none. */
  private pontos(pedido: Pedido): number | null {
    const { local } = this.catalogo;
    const usuario = this.contas.ler(local, pedido.cliente);
    const programa = this.contas.programa(local);
    if (pedido.desc || premiaProdutos(programa) || !this.contas.participa(local, usuario)) return null;
    return pontosGanhos(programa, pedido);
  }

  /** What the customer has collected, by each programme of the last hour. */
  private contasDe({ id, cliente }: PedidoSemDescontos): ContaNoPrograma[] {
    const { local } = this.catalogo;
    const usuario = this.contas.ler(local, cliente);
    // Where there is no programme any more, nobody takes out of the account what he spends.
    if (!usuario || !this.contas.programa(local)) return [];
    return this.catalogo.de<Local>(EMPRESA).flatMap(({ fidelidade }) => {
      if (!fidelidade?.on || foraDoPrograma(fidelidade, usuario)) return [];
      const programa = lerFidelidade(fidelidade);
      return { programa, ...devolver(usuario, id, programa) };
    });
  }

  private conferirResgates({ produtos }: Pedido, contas: ContaNoPrograma[]): void {
    const resgates = unidadesResgatadas(produtos);
    if (!resgates) return;
    const resgatavel = produtos.every((linha) => !linha.qntResgatado || linha.produto.fidelidade?.trocar);
    if (!resgatavel || !contas.some(({ programa }) => premiaProdutos(programa))) {
      throw new Recusa('Este produto não pode ser resgatado pela fidelidade.');
    }
    const ganhas = contas.map((conta) => recompensasDisponiveis(conta.programa, conta));
    if (resgates > Math.max(0, ...ganhas)) throw new Recusa('Acabou a quantidade disponível para resgate');
  }
}

/** Whether his points are worth that discount on an order with that total. */
function pontosPagam({ programa, score }: ContaNoPrograma, pedido: Pedido, desc: number): boolean {
  return !premiaProdutos(programa) && centavos(desc) <= centavos(descontoDosPontos(programa, pedido, score));
}
