import { decimal } from '../core/dinheiro';
import { UnidadeMedida } from './insumo';

/** One item of the invoice with which a supplier has sold something to the business. */
export interface ItemNotaCompra {
  nome: string;
  unidadeMedida: UnidadeMedida;
  quantidade: number;
  /** Of one unit, in reais. */
  precoCusto: number;
}

/** Items of an invoice, by its key and their places in it, so that none comes into the stock twice. */
export interface ItensDaNota {
  chave: string;
  itens: number[];
}

/** How a new stock item was bought: its unit price, the address of the invoice's file, and its place in that invoice. */
export interface CompraDeInsumo {
  precoCusto: number;
  urlNotaFiscal: string;
  notaFiscal: ItensDaNota;
}

/** What the person has chosen to bring into the stock. */
export interface NotaDeCompra {
  produtos: ItemNotaCompra[];
  arquivo: File;
  /** When the goods left the supplier, with its offset from UTC. */
  dataNotaFiscal: string;
  /** The same in every copy of the invoice. */
  chave?: string;
}

/** An item by the names that every such invoice has for it. */
export type ItemDaNfe = Record<'xProd' | 'uCom' | 'qCom' | 'vUnCom', string>;

export function lerItemDaNfe({ xProd, uCom, qCom, vUnCom }: ItemDaNfe): ItemNotaCompra {
  return {
    nome: xProd,
    unidadeMedida: UNIDADES[uCom.trim().toUpperCase()] ?? UnidadeMedida.UN,
    // Whoever imports it says in which unit it is counted, and only then it is rounded.
    quantidade: decimal(qCom, 4),
    precoCusto: decimal(vUnCom),
  };
}

const UNIDADES: Partial<Record<string, UnidadeMedida>> = {
  KG: UnidadeMedida.KG,
  L: UnidadeMedida.L,
  LT: UnidadeMedida.L,
};
