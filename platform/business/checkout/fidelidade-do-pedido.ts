import { lerFidelidade, type Fidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { devolver, type ContaCompleta } from '../../../app/loyalty/conta';
import { descontoDosPontos, foraDoPrograma, pontosGanhos } from '../../../app/loyalty/pontos';
import { premiaProdutos, recompensasDisponiveis, unidadesResgatadas } from '../../../app/loyalty/recompensas';
import type { Pedido } from '../../../app/orders/record/pedido';
import { clienteDoPedido, type ClienteGuardado } from '../customers/cliente-do-pedido';
import type { Documents } from '../frame/documents';
import { ContasFidelidade } from '../loyalty/contas-fidelidade';
import { EMPRESA, type Catalogo } from './versoes-recentes';

/** What the customer has collected, and a programme by which he may spend it. */
type Saldo = Pick<ContaCompleta, 'score' | 'scoreProdutos'> & { programa: Fidelidade };

/** What the customer of an order spends on it of his points and rewards, and what it earns him. */
export class FidelidadeDoPedido {
  private readonly contas: ContasFidelidade;
  private readonly usuario: ClienteGuardado | undefined;
  /** One for each programme of the last hour. */
  private readonly saldos: Saldo[];

  constructor(
    documents: Documents,
    private readonly catalogo: Catalogo,
    private readonly pedido: Pedido & { id: string },
  ) {
    this.contas = new ContasFidelidade(documents);
    this.usuario = clienteDoPedido(documents, catalogo.local, pedido.cliente);
    this.saldos = this.lerSaldos();
  }

  /** Refuses rewards that he has not earned, or that the business does not give. */
  conferirResgates(): void {
    const { produtos } = this.pedido;
    const resgates = unidadesResgatadas(produtos);
    if (!resgates) return;
    const resgatavel = produtos.every((linha) => !linha.qntResgatado || linha.produto.fidelidade?.trocar);
    if (!resgatavel || !this.saldos.some(({ programa }) => premiaProdutos(programa))) {
      throw new Recusa('Este produto não pode ser resgatado pela fidelidade.');
    }
    const ganhas = this.saldos.map((saldo) => recompensasDisponiveis(saldo.programa, saldo));
    if (resgates > Math.max(0, ...ganhas)) throw new Recusa('Acabou a quantidade disponível para resgate');
  }

  /** Whether his points are worth that discount when so much of the order is left to pay. */
  cobre(desc: number, valor_total: number): boolean {
    const pedido = { ...this.pedido, valor_total };
    return this.saldos.some(({ programa, score }) => {
      return !premiaProdutos(programa) && centavos(desc) <= centavos(descontoDosPontos(programa, pedido, score));
    });
  }

  /** Points that the order earns with these discounts. One that spends some earns none. */
  pontos(descontos: Pick<Pedido, 'valor_total' | 'desc'>): number | null {
    const programa = this.contas.programaDe(this.catalogo.local, this.usuario);
    if (!programa || descontos.desc || premiaProdutos(programa)) return null;
    return pontosGanhos(programa, { ...this.pedido, ...descontos });
  }

  private lerSaldos(): Saldo[] {
    const { catalogo, contas, pedido, usuario } = this;
    // Where there is no programme any more, nobody takes out of the account what he spends.
    if (!usuario || !contas.programa(catalogo.local)) return [];
    return catalogo.de<Local>(EMPRESA).flatMap(({ fidelidade }) => {
      if (!fidelidade || foraDoPrograma(fidelidade, usuario)) return [];
      const programa = lerFidelidade(fidelidade);
      return { programa, ...devolver(usuario, pedido.id, programa) };
    });
  }
}
