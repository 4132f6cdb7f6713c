import { novoEndereco } from '../../../app/core/business-document/endereco';
import { Recusa } from '../../../app/core/recusa';
import type { Conta, ContaCompleta } from '../../../app/loyalty/conta';
import type { Business } from '../business';
import { isRecord, type Data } from '../frame/plain-values';

interface Usuario extends Conta {
  qntPedidos?: number;
}

/**
 * What a person's own document says about him, but not by his own word. Role and permissions are not listed: to change
 * those is refused by the access rules.
 */
const DITO_PELA_EMPRESA = [
  'locais',
  'entregador',
  'qntPedidos',
  'permiteVendaPrazo',
  'fidelidadeBloqueada',
  'idPagarMe',
  'idMercadoPago',
];

/** Loyalty is booked with the orders, and by nobody else. */
const SEM_PONTOS: ContaCompleta = { pontos: [], score: 0, scoreProdutos: 0 };

export function usuarios({ duties, memory }: Business): void {
  const lembrado = (path: string) => `usuario-excluido/${path}`;

  duties.keep('usuarios', ['qntPedidos']);
  duties.keep('usuarios', [...DITO_PELA_EMPRESA, ...Object.keys(SEM_PONTOS)], ({ id, uid }) => uid === id);

  // The staff's screens look into every address.
  duties.refuse<Data>('usuarios', ({ after, byClient }) => {
    const enderecos = after?.['enderecos'] ?? [];
    if (byClient && !(Array.isArray(enderecos) && enderecos.every(ehEndereco))) {
      throw new Recusa('O endereço está incompleto. Digite novamente.');
    }
  });

  duties.complete<Usuario & Data>('usuarios', (change) => {
    const { before, after, id, path, uid } = change;
    // The list of customers who never ordered finds only documents with a count.
    if (after.qntPedidos === undefined) change.set({ qntPedidos: 0 });
    if (uid !== id) return;
    if (!before) change.set({ ...SEM_PONTOS, ...memory.get<Data>(lembrado(path)) });
  });

  // Whoever deletes his document and begins anew is still the same person to the business.
  duties.follow<Data>('usuarios', ({ before, after, path }) => {
    if (after || !before) return;
    memory.set(lembrado(path), Object.fromEntries(DITO_PELA_EMPRESA.map((campo) => [campo, before[campo]])));
  });
}

function ehEndereco(valor: unknown): boolean {
  return isRecord(valor) && Object.keys(novoEndereco()).every((nome) => typeof (valor[nome] ?? '') !== 'object');
}
