import type { Timestamp } from 'firebase/firestore';
import { centavos, decimal, numero } from '../core/dinheiro';

/** Units, or kilograms of what is sold by weight, and reais. */
export interface Vendido {
  quantidade: number;
  peso: number;
  total: number;
}

export interface Balanco extends Vendido {
  nome: string;
  valorUnitario: number;
  /** The single sales, for reports on a part of the day. */
  intervalos: (Vendido & { dataHora: Date | null })[];
}

/** With what was chosen for it, by option id, and in them by item id. */
export interface BalancoDoProduto extends Balanco {
  opcoes: Record<string, { nome: string; itens: Record<string, Balanco> }>;
}

export function acrescentar(soma: Vendido, { quantidade, peso, total }: Vendido): void {
  soma.quantidade += quantidade;
  soma.peso = decimal(soma.peso + peso, 3);
  soma.total = (centavos(soma.total) + centavos(total)) / 100;
}

type Texto = string | number | null;
type VendidoGuardado = Partial<Record<keyof Vendido, Texto>>;
interface ItemGuardado extends VendidoGuardado {
  nome: string;
  valorUnitario?: Texto;
  intervalos?: (VendidoGuardado & { dataHora?: Timestamp | null })[];
}
interface ProdutoGuardado extends ItemGuardado {
  opcoes?: Record<string, { nome: string; itens?: Record<string, ItemGuardado> }>;
}

/** A day as it is stored. Back ends leave out what is empty, and some write numbers as texts. */
export interface BalancoGuardado {
  dia: Timestamp;
  produtos?: Record<string, ProdutoGuardado>;
}

export function lerBalanco({ produtos }: BalancoGuardado): Record<string, BalancoDoProduto> {
  return paraCada(produtos, (produto) => ({
    ...lerItem(produto),
    opcoes: paraCada(produto.opcoes, ({ nome, itens }) => ({ nome, itens: paraCada(itens, lerItem) })),
  }));
}

function lerItem({ nome, valorUnitario, intervalos, ...vendido }: ItemGuardado): Balanco {
  return {
    ...lerVendido(vendido),
    nome,
    valorUnitario: decimal(valorUnitario),
    intervalos: (intervalos ?? []).map((venda) => ({
      ...lerVendido(venda),
      dataHora: venda.dataHora?.toDate() ?? null,
    })),
  };
}

function lerVendido({ quantidade, peso, total }: VendidoGuardado): Vendido {
  return { quantidade: numero(quantidade), peso: decimal(peso, 3), total: decimal(total) };
}

export function paraCada<T, U>(mapa: Record<string, T> | undefined, mudar: (valor: T) => U): Record<string, U> {
  return Object.fromEntries(Object.entries(mapa ?? {}).map(([id, valor]) => [id, mudar(valor)]));
}
