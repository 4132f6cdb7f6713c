import { lerFidelidade } from '../../../app/core/business-document/fidelidade';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, decimal, dinheiro } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { diaEm } from '../../../app/core/time/fuso';
import type { Cupom } from '../../../app/customers/cupom';
import { RECUSA_DO_CUPOM, recusaDoCupom } from '../../../app/customers/recusa-do-cupom';
import { descontarCupom } from '../../../app/customers/regras-do-cupom';
import { totalDoPedido } from '../../../app/checkout/total-do-pedido';
import { devolver } from '../../../app/loyalty/conta';
import { descontoDosPontos, foraDoPrograma, pontosGanhos } from '../../../app/loyalty/pontos';
import { premiaProdutos, recompensasDisponiveis, unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { StatusPedido, type ClientePedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { celularReal } from '../customers/celular';
import { usoDoCupom } from '../customers/cupons';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';
import { vale } from '../orders/vale';
import type { Desejo } from './desejo';
import type { Catalogo } from './versoes-recentes';

const HORA_MS = 60 * 60 * 1000;

type PedidoSemDescontos = Pedido & { id: string };
type Conta = Pick<Pedido, 'valor_total' | 'desc' | 'cupom' | 'pontos'>;

/** What loyalty and coupons take off an order, and what is left to pay. */
export class Descontos {
  private readonly contas: ContasFidelidade;

  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents' | 'memory'>,
    private readonly catalogo: Catalogo,
  ) {
    this.contas = new ContasFidelidade(business.documents);
  }

  /**
   * Nobody pays another total than the one that he has seen, `valor_total`. A coupon that his app worked out after the
   * points takes off less than it could.
   */
  montar(
    local: string,
    pedido: PedidoSemDescontos,
    { desc = 0, valor_total: visto }: Pick<Desejo, 'desc' | 'valor_total'>,
  ): Conta {
    const { valor_total: bruto } = totalDoPedido({ ...pedido, desc: 0 }, 0);
    const semDescontos = { ...pedido, valor_total: bruto };
    const maximo = this.reducaoDoCupom(local, semDescontos);
    this.conferirFidelidade(local, { ...semDescontos, desc }, maximo);
    const pelosPontos = Math.min(desc, bruto);
    const comPontos = decimal(bruto - pelosPontos);
    const minimo = decimal(Math.max(comPontos - maximo, 0));
    if (visto < minimo || visto > comPontos) {
      throw new Recusa(`O total do pedido mudou para ${dinheiro(minimo)}. Confira o pedido e tente novamente.`);
    }
    const pago = { desc: pelosPontos || null, cupom: decimal(comPontos - visto) || null, valor_total: visto };
    return { ...pago, pontos: this.pontos(local, { ...pedido, ...pago }) };
  }

  /** Points that the order earns. One that spends some earns none. */
  private pontos(local: string, pedido: Pedido): number | null {
    const usuario = this.contas.ler(local, pedido.cliente);
    const programa = this.contas.programa(local);
    if (pedido.desc || premiaProdutos(programa) || !this.contas.participa(local, usuario)) return null;
    return pontosGanhos(programa, pedido);
  }

  /** Points and rewards go by the programme of the last hour. */
  private conferirFidelidade(local: string, pedido: PedidoSemDescontos, reducao: number): void {
    const { produtos, desc, cliente, valor_total } = pedido;
    const resgates = unidadesResgatadas(produtos);
    if (!desc && !resgates) return;
    const usuario = this.contas.ler(local, cliente);
    const programas = this.catalogo.de<Local>(`locais/${local}`).flatMap(({ fidelidade }) => {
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

  /** The most that the coupon takes off. What it gave an hour ago it still gives, but not once it is off or used up. */
  private reducaoDoCupom(local: string, pedido: PedidoSemDescontos): number {
    const { id, cupomId, cliente } = pedido;
    if (!cupomId) return 0;
    const { clock, documents, memory } = this.business;
    const caminho = `locais/${local}/cupons_desconto/${cupomId}`;
    const versoes = this.catalogo.de<Cupom>(caminho);
    if (!versoes[0]?.on) throw new Recusa(RECUSA_DO_CUPOM.desativado);
    const proprio = usoDoCupom(memory, local, id)?.cupom === cupomId ? 1 : 0;
    const { primeiraCompra, limiteUsoCliente } = versoes[0];
    const celulares = this.celulares(local, cliente);
    if ((primeiraCompra || Number(limiteUsoCliente)) && !celulares.length) {
      throw new Recusa(RECUSA_DO_CUPOM.semCelular);
    }
    const dele = [{ uid: chaveDoCliente(cliente) ?? '' }, ...celulares.map((celular) => ({ celular }))];
    const usos = dele.flatMap((where) => documents.find(`${caminho}/clientes`, { where }).map((uso) => uso.id));
    const { timezone } = this.catalogo.de<Local>(`locais/${local}`)[0] ?? {};
    const quem = {
      jaComprou: primeiraCompra && this.jaComprou(local, pedido, celulares),
      usos: new Set(usos).size - proprio,
      hoje: diaEm(new Date(clock.now().getTime() - HORA_MS), timezone),
    };
    const recusas = versoes.map((versao) => {
      return recusaDoCupom({ ...versao, qntUtilizado: versao.qntUtilizado - proprio }, pedido, quem);
    });
    const validas = versoes.filter((_, i) => !recusas[i]);
    if (!validas.length) throw new Recusa(recusas[0]!);
    return Math.max(0, ...validas.map((versao) => descontarCupom(pedido, versao)?.reducao ?? 0));
  }

  private jaComprou(local: string, { id, cliente }: Pedido, celulares: string[]): boolean {
    const only = ['status', 'pago', 'pendenteNovo', 'pendenteAgendamento', 'cliente_solicitou'];
    const dele = cliente?.uid ? { 'cliente.uid': cliente.uid } : { 'cliente.id': cliente?.id ?? '' };
    return [dele, ...celulares.map((celular) => ({ 'cliente.celular': celular }))].some((where) =>
      this.business.documents
        .find<Pedido>(`locais/${local}/pedidos`, { where, only })
        // What was ordered by telephone names the phone, too.
        .filter(({ cliente_solicitou }) => cliente_solicitou || where === dele)
        .some((outro) => outro.id !== id && (outro.status !== StatusPedido.emCadastro || vale(outro))),
    );
  }

  /** Where he can be called: he may have many accounts, or none. */
  private celulares(local: string, cliente: ClientePedido | null | undefined): string[] {
    const ditos = [cliente?.celular, this.contas.ler(local, cliente)?.celular].map(celularReal);
    return [...new Set(ditos.filter((celular) => celular !== undefined))];
  }
}
