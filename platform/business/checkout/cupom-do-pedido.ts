import { Recusa } from '../../../app/core/recusa';
import { diaEm } from '../../../app/core/time/fuso';
import type { Cupom } from '../../../app/customers/cupom';
import { RECUSA_DO_CUPOM, recusaDoCupom } from '../../../app/customers/recusa-do-cupom';
import { descontarCupom } from '../../../app/customers/regras-do-cupom';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { celularReal } from '../customers/celular';
import { usoDoCupom } from '../customers/cupons';
import { vale } from '../orders/vale';
import type { Catalogo } from './versoes-recentes';

const HORA_MS = 60 * 60 * 1000;

/** Whether the customer may use the coupon of his order, and what it takes off. */
export class CupomDoPedido {
  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents' | 'memory'>,
    private readonly catalogo: Catalogo,
  ) {}

  /**
   * What the coupon may take off the order when so much of it is left to pay. What it gave an hour ago it still gives, but
   * not once it is off or used up.
   */
  reducoes(pedido: Pedido & { id: string }): (valor_total: number) => number[] {
    const { id, cupomId } = pedido;
    if (!cupomId) return () => [0];
    const versoes = this.catalogo.de<Cupom>(`cupons_desconto/${cupomId}`);
    if (!versoes[0]?.on) throw new Recusa(RECUSA_DO_CUPOM.desativado);
    const guardado = usoDoCupom(this.business.memory, this.catalogo.local, id);
    const proprio = guardado?.cupom === cupomId ? guardado.id : undefined;
    const quem = this.clienteDo(versoes[0], pedido, proprio);
    const recusas = versoes.map((versao) => {
      const qntUtilizado = versao.qntUtilizado - (proprio ? 1 : 0);
      return recusaDoCupom({ ...versao, qntUtilizado }, pedido, quem);
    });
    const validas = versoes.filter((_, i) => !recusas[i]);
    if (!validas.length) throw new Recusa(recusas[0]!);
    return (valor_total) => {
      return validas.map((versao) => descontarCupom({ ...pedido, valor_total }, versao)?.reducao ?? 0);
    };
  }

  /**
   * What the coupon has to know of its customer, by his account and by where he can be called. `proprio` is the use by the
   * order itself, which does not count against it.
   */
  private clienteDo({ primeiraCompra, limiteUsoCliente }: Cupom, pedido: Pedido, proprio: string | undefined) {
    const { clock, documents } = this.business;
    // He may have many accounts, or none. Whoever has one orders with its phone.
    const celular = celularReal(pedido.cliente?.celular);
    if ((primeiraCompra || Number(limiteUsoCliente)) && !celular) {
      throw new Recusa(RECUSA_DO_CUPOM.semCelular);
    }
    const dele = [{ uid: chaveDoCliente(pedido.cliente) ?? '' }, { celular: celular ?? '' }];
    const clientes = `locais/${this.catalogo.local}/cupons_desconto/${pedido.cupomId}/clientes`;
    const usos = new Set(dele.flatMap((where) => documents.find(clientes, { where }).map((uso) => uso.id)));
    return {
      jaComprou: primeiraCompra && this.jaComprou(pedido, celular!),
      usos: [...usos].filter((uso) => uso !== proprio).length,
      hoje: diaEm(new Date(clock.now().getTime() - HORA_MS), this.catalogo.empresa()?.timezone),
    };
  }

  private jaComprou({ id, cliente }: Pedido, celular: string): boolean {
    const only = ['status', 'pago', 'pendenteNovo', 'pendenteAgendamento', 'cliente_solicitou'];
    const dele = cliente?.uid ? { 'cliente.uid': cliente.uid } : { 'cliente.id': cliente?.id ?? '' };
    return [dele, { 'cliente.celular': celular }].some((where) =>
      this.business.documents
        .find<Pedido>(`locais/${this.catalogo.local}/pedidos`, { where, only })
        // What was ordered by telephone names the phone, too.
        .filter(({ cliente_solicitou }) => cliente_solicitou || where === dele)
        .some((outro) => outro.id !== id && (outro.status !== StatusPedido.emCadastro || vale(outro))),
    );
  }
}
