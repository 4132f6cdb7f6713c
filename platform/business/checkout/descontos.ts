import type { Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { diaEm } from '../../../app/core/time/fuso';
import type { Cupom } from '../../../app/customers/cupom';
import { recusaDoCupom } from '../../../app/customers/recusa-do-cupom';
import { descontarCupom, type DescontoDoCupom } from '../../../app/customers/regras-do-cupom';
import { devolver } from '../../../app/loyalty/conta';
import { descontoDosPontos, foraDoPrograma } from '../../../app/loyalty/pontos';
import { premiaProdutos, recompensasDisponiveis, unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { StatusPedido, type ClientePedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { usoDoCupom } from '../customers/cupons';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';
import type { Catalogo } from './versoes-recentes';

const HORA_MS = 60 * 60 * 1000;

/** What loyalty and coupons may take off an order. Its `valor_total` is what it costs without them. */
export class Descontos {
  private readonly contas: ContasFidelidade;

  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents' | 'memory'>,
    private readonly catalogo: Catalogo,
  ) {
    this.contas = new ContasFidelidade(business.documents);
  }

  /** Points and rewards go by the programme of the last hour. */
  conferirFidelidade(local: string, pedido: Pedido & { id: string }, reducao: number): void {
    const { produtos, desc, cliente, valor_total } = pedido;
    const resgates = unidadesResgatadas(produtos);
    if (!desc && !resgates) return;
    const usuario = this.contas.ler(local, cliente);
    const programas = this.catalogo.de<Local>(`locais/${local}`).flatMap(({ fidelidade }) => {
      return fidelidade?.on && usuario && !foraDoPrograma(fidelidade, usuario) ? fidelidade : [];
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
  conferirCupom(local: string, pedido: Pedido & { id: string }): Pick<DescontoDoCupom, 'desconto' | 'reducao'> {
    const { id, cupomId, cliente } = pedido;
    if (!cupomId) return { desconto: 0, reducao: 0 };
    const { clock, documents, memory } = this.business;
    const caminho = `locais/${local}/cupons_desconto/${cupomId}`;
    const versoes = this.catalogo.de<Cupom>(caminho);
    if (!versoes[0]?.on) throw new Recusa('Não foi possível utilizar o cupom!');
    const proprio = usoDoCupom(memory, local, id)?.cupom === cupomId ? 1 : 0;
    // As it stands with each use. Of somebody without a name nobody knows what he had before.
    const uid = cliente?.uid ?? cliente?.id;
    const celular = this.celularSemConta(local, cliente);
    const usosDele = celular ? { celular } : uid && { uid };
    const { timezone } = this.catalogo.de<Local>(`locais/${local}`)[0] ?? {};
    const quem = {
      jaComprou: versoes[0].primeiraCompra && this.jaComprou(local, pedido),
      usos: usosDele ? documents.find(`${caminho}/clientes`, { where: usosDele }).length - proprio : 0,
      hoje: diaEm(new Date(clock.now().getTime() - HORA_MS), timezone),
    };
    const recusas = versoes.map((versao) => {
      return recusaDoCupom({ ...versao, qntUtilizado: versao.qntUtilizado - proprio }, pedido, quem);
    });
    const validas = versoes.filter((_, i) => !recusas[i]);
    if (!validas.length) throw new Recusa(recusas[0]!);
    const descontos = validas.flatMap((versao) => descontarCupom(pedido, versao) ?? []);
    return {
      desconto: Math.max(0, ...descontos.map(({ desconto }) => desconto)),
      reducao: Math.max(0, ...descontos.map(({ reducao }) => reducao)),
    };
  }

  private jaComprou(local: string, { id, cliente }: Pedido): boolean {
    const { uid, id: chave } = cliente ?? {};
    if (!uid && !chave) return false;
    const celular = this.celularSemConta(local, cliente);
    const where = celular ? { 'cliente.celular': celular } : uid ? { 'cliente.uid': uid } : { 'cliente.id': chave };
    const only = ['status', 'pago', 'cliente_solicitou'];
    const pedidos = this.business.documents
      .find<Pedido>(`locais/${local}/pedidos`, { where, only })
      // What was ordered by telephone names the phone, too.
      .filter(({ cliente_solicitou }) => cliente_solicitou || !celular);
    return pedidos.some((outro) => outro.id !== id && (outro.status !== StatusPedido.emCadastro || outro.pago));
  }

  /** Whoever orders without an account is somebody new on each device, and known by his phone alone. */
  private celularSemConta(local: string, cliente: ClientePedido | null | undefined): string | undefined {
    return this.contas.ler(local, cliente) ? undefined : cliente?.celular || undefined;
  }
}
