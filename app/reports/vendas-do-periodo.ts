import { signal } from '@angular/core';
import type { QueryDocumentSnapshot } from 'firebase/firestore';
import { firstValueFrom } from 'rxjs';
import { ambiente } from '../core/ambiente';
import { lerPedido } from '../orders/record/ler-pedido';
import type { Pedido } from '../orders/record/pedido';
import { dentroDaJanela, type Janela } from '../core/time/janela';
import type { PedidoService } from '../orders/pedido.service';

export const MAXIMO_DE_PEDIDOS = 5000;

/** Which orders are looked at: by the shift that they belong to, or those that were placed in a part of each day. */
export interface Alcance {
  inicio: Date;
  termino: Date;
  janela?: Janela;
}

/** The finished and paid orders of a period, the newest first. They are read a page at a time. */
export class VendasDoPeriodo {
  readonly pedidos = signal<readonly Pedido[]>([]);
  /** Nothing more will be read. */
  readonly completas = signal(false);

  /** A page is on its way. */
  readonly lendo = signal(false);

  private ultimo?: QueryDocumentSnapshot;
  private pagina?: Promise<void>;

  constructor(
    private readonly pedidoService: PedidoService,
    private readonly alcance: Alcance,
  ) {}

  /** Whoever asks while a page is on its way waits for the same one. */
  lerPagina(): Promise<void> {
    this.lendo.set(true);
    this.pagina ??= this.buscarPagina().finally(() => {
      this.pagina = undefined;
      this.lendo.set(false);
    });
    return this.pagina;
  }

  async lerTodas(): Promise<void> {
    while (!this.completas()) await this.lerPagina();
  }

  private async buscarPagina(): Promise<void> {
    const { inicio, termino, janela } = this.alcance;
    const { docs } = await firstValueFrom(
      this.pedidoService.buscarEntreDatasRelatorio(inicio, termino, Boolean(janela), this.ultimo),
    );
    this.ultimo = docs.at(-1) ?? this.ultimo;
    const lidos = docs.map((documento) => lerPedido(documento.data() as Pedido));
    const pedidos = [...this.pedidos(), ...lidos.filter((pedido) => !janela || foiInserido(pedido, janela))];
    this.pedidos.set(pedidos.sort((a, b) => inseridoEm(b) - inseridoEm(a)));
    this.completas.set(docs.length < ambiente.limitFirebase || pedidos.length >= MAXIMO_DE_PEDIDOS);
  }
}

function foiInserido({ data_insercao }: Pedido, janela: Janela): boolean {
  return Boolean(data_insercao && dentroDaJanela(data_insercao.toDate(), janela));
}

function inseridoEm({ data_insercao }: Pedido): number {
  return data_insercao?.toMillis() ?? 0;
}
