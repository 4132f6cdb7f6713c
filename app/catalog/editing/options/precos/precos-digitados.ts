import { dinheiroDigitado } from '../../../../core/dinheiro';
import type { ItemOpcao } from '../../../produto';

/** The prices of an option item as the staff types them: the regular one, and beside it that of a promotion. */
export interface PrecosDigitados {
  preco: string | null;
  promocaoDelivery: boolean;
  precoPromocaoDelivery: string | null;
  dataTerminoPromocaoDelivery: string | null;
  /** Empty where the table pays the same. */
  precoConsumo: string | null;
  promocaoConsumo: boolean;
  precoPromocaoConsumo: string | null;
  dataTerminoPromocaoConsumo: string | null;
}

/** Items that a group has made available to others are stored with both prices as they were typed. */
type ItemGuardado = Partial<ItemOpcao> &
  Partial<Pick<PrecosDigitados, 'precoPromocaoDelivery' | 'precoPromocaoConsumo'>>;

export type PrecosGuardados = Pick<
  ItemOpcao,
  | 'preco'
  | 'precoOriginal'
  | 'promocaoDelivery'
  | 'dataTerminoPromocaoDelivery'
  | 'precoConsumo'
  | 'precoOriginalConsumo'
  | 'promocaoConsumo'
  | 'dataTerminoPromocaoConsumo'
>;

export function precosParaForm(item: ItemGuardado): PrecosDigitados {
  const entrega = separar(item.promocaoDelivery, item.preco, item.precoOriginal, item.precoPromocaoDelivery);
  const mesa = separar(item.promocaoConsumo, item.precoConsumo, item.precoOriginalConsumo, item.precoPromocaoConsumo);
  return {
    preco: entrega.normal ?? '0,00',
    promocaoDelivery: entrega.promocional !== null,
    precoPromocaoDelivery: entrega.promocional,
    dataTerminoPromocaoDelivery: entrega.promocional && (item.dataTerminoPromocaoDelivery || null),
    precoConsumo: mesa.normal,
    promocaoConsumo: mesa.promocional !== null,
    precoPromocaoConsumo: mesa.promocional,
    dataTerminoPromocaoConsumo: mesa.promocional && (item.dataTerminoPromocaoConsumo || null),
  };
}

/** `preco` is always what the customer pays. Without a price at the table there is no promotion there either. */
export function precosParaDocumento(precos: PrecosDigitados): PrecosGuardados {
  const { preco, precoConsumo, precoPromocaoDelivery, precoPromocaoConsumo } = precos;
  const promocaoDelivery = precos.promocaoDelivery;
  const promocaoConsumo = precos.promocaoConsumo && Boolean(precoConsumo);
  return {
    preco: (promocaoDelivery ? precoPromocaoDelivery : preco) || 0,
    precoOriginal: promocaoDelivery ? preco : null,
    promocaoDelivery,
    dataTerminoPromocaoDelivery: (promocaoDelivery && precos.dataTerminoPromocaoDelivery) || null,
    precoConsumo: (promocaoConsumo ? precoPromocaoConsumo : precoConsumo) || null,
    precoOriginalConsumo: promocaoConsumo ? precoConsumo : null,
    promocaoConsumo,
    dataTerminoPromocaoConsumo: (promocaoConsumo && precos.dataTerminoPromocaoConsumo) || null,
  };
}

type Valor = string | number | null | undefined;

function separar(emPromocao: boolean | null | undefined, preco: Valor, original: Valor, promocional: Valor) {
  if (!emPromocao) return { normal: digitado(preco), promocional: null };
  return original
    ? { normal: digitado(original), promocional: digitado(preco) }
    : { normal: digitado(preco), promocional: digitado(promocional) };
}

function digitado(valor: Valor): string | null {
  return (valor ?? '') === '' ? null : dinheiroDigitado(valor);
}
