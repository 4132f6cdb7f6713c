import { lerFidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, decimal, dinheiro } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { totalDoPedido } from '../../../app/checkout/total-do-pedido';
import { devolver } from '../../../app/loyalty/conta';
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
   * Nobody pays another total than the one that he has seen, `valor_total`. A coupon that his app worked out after the
   * points takes off less than it could.
   */
  montar(pedido: PedidoSemDescontos, { desc = 0, valor_total: visto }: Pick<Desejo, 'desc' | 'valor_total'>): Conta {
    const { valor_total: bruto } = totalDoPedido({ ...pedido, desc: 0 }, 0);
    const semDescontos = { ...pedido, valor_total: bruto };
    const maximo = this.cupom.reducao(semDescontos);
    this.conferirFidelidade({ ...semDescontos, desc }, maximo);
    const pelosPontos = Math.min(desc, bruto);
    const comPontos = decimal(bruto - pelosPontos);
    const minimo = decimal(Math.max(comPontos - maximo, 0));
    if (visto < minimo || visto > comPontos) {
      throw new Recusa(`O total do pedido mudou para ${dinheiro(minimo)}. Confira o pedido e tente novamente.`);
    }
    const pago = { desc: pelosPontos || null, cupom: decimal(comPontos - visto) || null, valor_total: visto };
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

  /** Points and rewards go by the programme of the last hour. */
  private conferirFidelidade(pedido: PedidoSemDescontos, reducao: number): void {
    const { produtos, desc, cliente, valor_total } = pedido;
    const resgates = unidadesResgatadas(produtos);
    if (!desc && !resgates) return;
    const usuario = this.contas.ler(this.catalogo.local, cliente);
    const programas = this.catalogo.de<Local>(EMPRESA).flatMap(({ fidelidade }) => {
      return fidelidade?.on && usuario && !foraDoPrograma(fidelidade, usuario) ? lerFidelidade(fidelidade) : [];
    });
    const resgatavel = produtos.every((linha) => !linha.qntResgatado || linha.produto.fidelidade?.trocar);
    if (resgates && !(resgatavel && programas.some(premiaProdutos))) {
      throw new Recusa('Este produto não pode ser resgatado pela fidelidade.');
    }
    const ganhas = programas.map((programa) => {
      return recompensasDisponiveis(programa, devolver(usuario!, pedido.id, programa));
    });
    if (resgates > Math.max(0, ...ganhas)) throw new Recusa('Acabou a quantidade disponível para resgate');
    if (!desc) return;
    // The coupon may have come before the points, or after them.
    const totais = [valor_total, valor_total - reducao];
    const possiveis = programas.flatMap((programa) => {
      if (premiaProdutos(programa)) return 0;
      const { score } = devolver(usuario!, pedido.id, programa);
      return totais.map((total) => descontoDosPontos(programa, { ...pedido, valor_total: total }, score));
    });
    if (centavos(desc) > centavos(Math.max(0, ...possiveis))) throw new Recusa('O desconto da fidelidade mudou.');
  }
}
