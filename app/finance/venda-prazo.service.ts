/*
 * Reads and settles what customers buy on credit. Customers lie in one collection and each has his
 * sales in another below his own document; the lists follow both live, while the report reads them
 * once. Payment does not touch the sale: it marks the order as paid. Every list depends on the
 * current business and starts again when that changes.
 */
import { Injectable } from '@angular/core';
import { orderBy, query, type QueryConstraint } from 'firebase/firestore';
import { switchMap, type Observable } from 'rxjs';
import { UsuarioService } from '../accounts/usuario.service';
import type { FormaPagamentoTipo } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { aoVivo, comId } from '../core/data/ao-vivo';
import { colecaoDe } from '../core/data/colecao';
import { emTransacao } from '../core/data/transacao';
import { lerUmaVez } from '../core/data/uma-vez';
import { numero } from '../core/dinheiro';
import type { Relatorio } from '../core/export/pdf';
import { relatorioEmHtml } from '../core/export/relatorio-em-html';
import { Recusa } from '../core/recusa';
import type { Pedido } from '../orders/record/pedido';
import { relatorioDePendentes } from './relatorio-de-pendentes';
import type { ClientePrazo, VendaPrazo } from './venda-prazo';

const CLIENTES = 'clientes_prazo';
const ULTIMAS_PRIMEIRO = orderBy('dataRegistro', 'desc');

/** Orders that customers pay later. */
@Injectable({ providedIn: 'root' })
export class VendaPrazoService {
  /**
   * The initializer already reads `localService`, so the constructor's parameter properties have
   * to be assigned before the fields.
   */
  private readonly clientes = colecaoDe<ClientePrazo>(this.localService, CLIENTES);

  constructor(
    private readonly localService: LocalService,
    private readonly usuarioService: UsuarioService,
  ) {}

  /** Everybody who has bought on credit, by name. */
  listarClientes(): Observable<ClientePrazo[]> {
    return this.listar(CLIENTES, orderBy('nome'));
  }

  /** What a customer has bought on credit, the latest first. */
  listarVendasDoCliente(clienteId: string): Observable<VendaPrazo[]> {
    return this.listar(vendasDe(clienteId), ULTIMAS_PRIMEIRO);
  }

  /**
   * The same sales in the same order, but read once, for a report that need not follow later
   * changes.
   */
  listarVendasDoClientePromise(clienteId: string): Promise<VendaPrazo[]> {
    return lerUmaVez(query(this.localService.colecao(vendasDe(clienteId)), ULTIMAS_PRIMEIRO));
  }

  async atualizarDiaCobrar({ id, diaFaturamento }: Pick<ClientePrazo, 'id' | 'diaFaturamento'>): Promise<void> {
    // A day that `numero` turns into 0 is not written, and the promise still resolves. Callers who
    // want to tell the user must check the day first.
    if (numero(diaFaturamento)) await this.clientes.atualizar({ id, diaFaturamento });
  }

  /** The customer has come to pay. The back end settles the sale. */
  async pagarPedido(id: string, fpDaDivida?: FormaPagamentoTipo): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      // The check and the write belong in one transaction. If the order were read outside it, two
      // people could both find it unpaid, and the second would replace the first one's way to pay.
      const guardado = await transacao.ler<Pedido & { id: string }>('pedidos', id);
      if (guardado?.pago) throw new Recusa('Outra pessoa foi mais rápida: o pedido já está pago.');
      // `fpDaDivida` is left out altogether when none is given, instead of being passed as
      // undefined.
      transacao.atualizar<Pedido & { id: string }>('pedidos', { id, pago: true, ...(fpDaDivida && { fpDaDivida }) });
    });
  }

  /** What a customer still owes, to be handed to him. */
  async buscarPendentes(clienteId: string): Promise<Relatorio> {
    // Neither read needs the other, so they run side by side; if one fails, the whole report
    // fails.
    const [usuario, vendas] = await Promise.all([
      this.usuarioService.buscarPorLocal(this.localService.id!, clienteId),
      this.listarVendasDoClientePromise(clienteId),
    ]);
    if (!usuario) throw new Error('O cliente não existe mais.');
    return relatorioDePendentes(usuario, vendas);
  }

  /** The same as a page. */
  async templateTabela(clienteId: string): Promise<string> {
    return relatorioEmHtml(await this.buscarPendentes(clienteId));
  }

  private listar<T>(colecao: string, ordem: QueryConstraint): Observable<T[]> {
    // The query is built inside the function, so that each business gets one on its own
    // collection. `switchMap` then stops following the former business.
    const seguir = () => aoVivo<T>(query(this.localService.colecao(colecao), ordem), comId);
    return this.localService.id$.pipe(switchMap(seguir));
  }
}

/**
 * The id "abc" gives "clientes_prazo/abc/vendas_prazo".
 */
function vendasDe(clienteId: string): string {
  return `${CLIENTES}/${clienteId}/vendas_prazo`;
}
