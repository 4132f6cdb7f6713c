/*
 * Works out which fields change when promotions are past their last day, and leaves the record it
 * is given untouched. `encerrarPromocoes` and `encerrarNaLista` call each other, so a product
 * reaches its option groups and through them their items. The result is empty when nothing has
 * ended; writing it is up to the caller.
 */
import type { Data } from '../frame/plain-values';

interface Nomes {
  emPromocao: string;
  preco: string;
  original: string;
  termino: string;
}

const ENTREGA = { preco: 'preco', original: 'precoOriginal' };
const CONSUMO = { preco: 'precoConsumo', original: 'precoOriginalConsumo' };

const DO_PRODUTO: Nomes[] = [
  { ...ENTREGA, emPromocao: 'isPromocao', termino: 'dataTerminoPromocao' },
  { ...CONSUMO, emPromocao: 'isPromocaoConsumo', termino: 'dataTerminoPromocaoConsumo' },
];
const DO_ITEM: Nomes[] = [
  { ...ENTREGA, emPromocao: 'promocaoDelivery', termino: 'dataTerminoPromocaoDelivery' },
  { ...CONSUMO, emPromocao: 'promocaoConsumo', termino: 'dataTerminoPromocaoConsumo' },
];

/** What changes in a product, option group or option item whose promotions were over before `hoje` ("2030-01-31"). */
export function encerrarPromocoes(registro: Data, hoje: string): Data {
  const grupos = encerrarNaLista(registro['opcoes'], hoje);
  const itens = encerrarNaLista(registro['itens'], hoje);
  // Both sets of names are tried at every level, and the flags in the record decide which apply.
  return {
    ...encerrar(registro, DO_PRODUTO, hoje),
    ...encerrar(registro, DO_ITEM, hoje),
    ...(grupos && { opcoes: grupos }),
    ...(itens && { itens }),
  };
}

/** The list with what has changed in its entries; undefined when nothing has. */
function encerrarNaLista(lista: unknown, hoje: string): Data[] | undefined {
  if (!Array.isArray(lista)) return undefined;
  const mudancas = (lista as Data[]).map((registro) => encerrarPromocoes(registro, hoje));
  if (!mudancas.some((mudanca) => Object.keys(mudanca).length)) return undefined;
  // Unchanged entries are included as well, because the list replaces the stored one as a whole.
  return (lista as Data[]).map((registro, i) => ({ ...registro, ...mudancas[i] }));
}

function encerrar(registro: Data, promocoes: Nomes[], hoje: string): Data {
  const vencidas = promocoes.filter(({ emPromocao, termino }) => {
    const ultimoDia = registro[termino];
    // Dates in this form sort as text. On the last day "2030-01-31" < "2030-01-31" is false, so
    // the promotion still holds; a day later it is over. Without a last day it goes on.
    return registro[emPromocao] && typeof ultimoDia === 'string' && ultimoDia && ultimoDia < hoje;
  });
  // With `preco` "7,00" and `precoOriginal` "9,00" the price becomes "9,00". If there is no
  // original, the present price stays, so that the record is not left without one.
  return Object.assign(
    {},
    ...vencidas.map(({ emPromocao, preco, original, termino }) => ({
      [emPromocao]: false,
      [preco]: registro[original] || registro[preco],
      [original]: null,
      [termino]: null,
    })),
  ) as Data;
}
