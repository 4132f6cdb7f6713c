import type { Data } from '../business/frame/plain-values';
import type { TestPlatform } from './test-platform';

const PRATO = { id: 'prato', nome: 'Prato', preco: '10,00', on: true, fidelidade: { acumular: true, trocar: true } };

/** Opens a business that sells one dish, for 10 reais. */
export function openKitchen({ platform: { clock, documents } }: TestPlatform, local: string): void {
  const turno = { id: 'turno', status: 'Aberto', inicio: clock.now(), termino: null };
  documents.set(`locais/${local}/horarios_caixa/turno`, turno);
  documents.set(`locais/${local}/produtos/prato`, PRATO);
}

/** A line with so many units of the dish. */
export function lineOf(units: number, others: Data = {}): Data {
  const produto = { ...PRATO, preco: 10 };
  return { id: 'l1', produto, qnt: units, valor: units * 10, opcoes: [], ps: [], observacoes: null, ...others };
}

/** What the app of a customer writes when he orders the dish for so many reais, to fetch it himself. */
export function orderOf(uid: string, reais: number, others: Data = {}): Data {
  return {
    status: 'Em cadastro',
    tipo: 'Levar',
    cliente: { uid, nome: uid },
    cliente_solicitou: true,
    produtos: [lineOf(reais / 10)],
    valor_entrega: 0,
    valor_total: reais,
    ...others,
  };
}
