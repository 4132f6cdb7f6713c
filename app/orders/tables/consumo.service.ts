import { Injectable } from '@angular/core';
import { orderBy, where, type QueryConstraint, type Timestamp } from 'firebase/firestore';
import { map, type Observable } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { Recusa } from '../../core/recusa';
import { CaixaService } from '../../hours/caixa.service';
import { lerPedido } from '../record/ler-pedido';
import { novoPedido, StatusPedido, TipoPedido, type Pedido } from '../record/pedido';
import { condicoesDoFiltro, PedidoService } from '../pedido.service';
import { taxaDeConsumo } from '../record/taxa-de-consumo';

const NA_MESA = where('tipo', '==', TipoPedido.consumir);

/** The orders of the tables. */
@Injectable({ providedIn: 'root' })
export class ConsumoService {
  /** Whether the dashboard shows the tables alone. */
  usarMesa = false;

  constructor(
    private readonly localService: LocalService,
    private readonly pedidoService: PedidoService,
    private readonly caixaService: CaixaService,
  ) {}

  /** A new order for a table, in the current shift. Nothing is stored yet. */
  async criar(numeroMesa: number | string): Promise<Pedido> {
    const { horario } = this.caixaService;
    if (!horario) throw new Recusa('Não há caixa aberto.');
    const taxa = taxaDeConsumo(this.localService.config);
    return {
      ...novoPedido(),
      tipo: TipoPedido.consumir,
      numero_mesa: numeroMesa,
      data_hora: horario.inicio,
      status: StatusPedido.andamento,
      ...(taxa && { acrescimoReais: false, valorAcrescimo: taxa }),
    };
  }

  async salvar(pedido: Pedido): Promise<void> {
    await (pedido.id ? this.pedidoService.atualizar(pedido) : this.pedidoService.cadastrar(pedido));
  }

  /** Answers whether it was this call that closed the order. */
  finalizar(pedido: Pedido): Promise<boolean> {
    return this.pedidoService.finalizar(pedido);
  }

  excluir(pedido: Pedido): Promise<void> {
    return this.pedidoService.excluir(pedido);
  }

  /** The orders of the shift that began at that moment, by table, live. */
  buscarPorDia(inicio: Timestamp): Observable<Pedido[]> {
    return this.listar(where('data_hora', '==', inicio), orderBy('numero_mesa'));
  }

  /** The newest first, live. Without `pago` both paid and unpaid ones; the period needs both its ends. */
  buscarPorFiltro(pago?: boolean | null, inicio?: Date | null, fim?: Date | null): Observable<Pedido[]> {
    return this.listar(...condicoesDoFiltro(pago, inicio, fim));
  }

  /** Live; undefined once it is deleted. */
  buscarPorId(id: string): Observable<Pedido | undefined> {
    return this.pedidoService.buscarPorId(id);
  }

  buscarPorIdAsync(id: string): Promise<Pedido | undefined> {
    return this.pedidoService.buscarPorIdUmaVez(id);
  }

  private listar(...filtros: QueryConstraint[]): Observable<Pedido[]> {
    const pedidos$ = this.localService.consultar<Pedido>('pedidos', NA_MESA, ...filtros);
    return pedidos$.pipe(map((pedidos) => pedidos.map(lerPedido)));
  }
}
