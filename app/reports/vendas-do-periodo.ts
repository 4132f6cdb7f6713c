import { signal } from '@angular/core';
import type { QueryDocumentSnapshot } from 'firebase/firestore';
import { firstValueFrom } from 'rxjs';
import { ambiente } from '../core/ambiente';
import type { Pedido } from '../orders/pedido';
import type { PedidoService } from '../orders/pedido.service';

export const MAXIMO_DE_PEDIDOS = 5000;

/** Which orders are looked at: by the shift that they belong to, or by the moment at which they were placed. */
export interface Alcance {
  inicio: Date;
  termino: Date;
  porInsercao?: boolean;
}

/** The finished and paid orders of a period, the newest first. They are read a page at a time. */
export class VendasDoPeriodo {
  readonly pedidos = signal<readonly Pedido[]>([]);
  /** Nothing more will be read. */
  readonly completas = signal(false);

  private ultimo?: QueryDocumentSnapshot;
  private leitura?: Promise<void>;

  constructor(
    private readonly pedidoService: PedidoService,
    private readonly alcance: Alcance,
  ) {}

  async lerPagina(): Promise<void> {
    const { inicio, termino, porInsercao } = this.alcance;
    const { docs } = await firstValueFrom(
      this.pedidoService.buscarEntreDatasRelatorio(inicio, termino, porInsercao, this.ultimo),
    );
    this.ultimo = docs.at(-1) ?? this.ultimo;
    const pedidos = [...this.pedidos(), ...docs.map((documento) => documento.data() as Pedido)];
    this.pedidos.set(pedidos.sort((a, b) => inseridoEm(b) - inseridoEm(a)));
    this.completas.set(docs.length < ambiente.limitFirebase || pedidos.length >= MAXIMO_DE_PEDIDOS);
  }

  /** Reads the remaining pages; whoever asks meanwhile waits for the same ones. */
  lerTodas(): Promise<void> {
    this.leitura ??= this.lerRestantes().finally(() => (this.leitura = undefined));
    return this.leitura;
  }

  private async lerRestantes(): Promise<void> {
    while (!this.completas()) await this.lerPagina();
  }
}

function inseridoEm({ data_insercao }: Pedido): number {
  return data_insercao?.toMillis() ?? 0;
}
