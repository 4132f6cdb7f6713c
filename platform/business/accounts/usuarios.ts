import { isDeepStrictEqual } from 'node:util';
import { novaFidelidade } from '../../../app/core/business-document/fidelidade';
import { Recusa } from '../../../app/core/recusa';
import type { Conta } from '../../../app/loyalty/conta';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { temFormaDeEnderecos } from '../checkout/forma-do-pedido';
import type { OpenChange } from '../frame/document-change';
import type { Data } from '../frame/plain-values';
import { conferirConta } from '../loyalty/conferir-conta';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';
import { vale } from '../orders/vale';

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

export function usuarios({ documents, duties, memory }: Business): void {
  const contas = new ContasFidelidade(documents);

  const lembrado = (path: string) => `usuario-excluido/${path}`;

  duties.keep('usuarios', ['qntPedidos']);
  duties.keep('usuarios', DITO_PELA_EMPRESA, ({ id, uid }) => uid === id);

  // The staff's screens look into every address.
  duties.refuse<Data>('usuarios', ({ after, byClient }) => {
    if (byClient && after?.['enderecos'] && !temFormaDeEnderecos(after['enderecos'])) {
      throw new Recusa('O endereço está incompleto. Digite novamente.');
    }
  });

  duties.complete<Usuario & Data>('usuarios', (change) => {
    const { before, after, id, path, uid } = change;
    // The list of customers who never ordered finds only documents with a count.
    if (after.qntPedidos === undefined) change.set({ qntPedidos: 0 });
    if (uid !== id) return;
    if (!before) change.set(memory.get<Data>(lembrado(path)) ?? {});
    protegerFidelidade(change);
  });

  // Whoever deletes his document and begins anew is still the same person to the business.
  duties.follow<Data>('usuarios', ({ before, after, path }) => {
    if (after || !before) return;
    memory.set(lembrado(path), Object.fromEntries(DITO_PELA_EMPRESA.map((campo) => [campo, before[campo]])));
  });

  /** Customers spend their points themselves; only the business gives them. */
  function protegerFidelidade(change: OpenChange<Usuario>): void {
    const { before = {}, after, local } = change;
    const programa = contas.programa(local) ?? novaFidelidade();
    const colocado = (id: string) => {
      const pedido = documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
      return !!pedido && (pedido.status !== 'Em cadastro' || vale(pedido));
    };
    const conta = conferirConta(before, after, { programa, colocado });
    if (!conta) throw new Recusa('Os seus pontos já foram utilizados.');
    for (const saldo of ['score', 'scoreProdutos'] as const) {
      const { [saldo]: escrito } = after;
      // Who only throws points away may do so.
      const menor = semMudanca(before, after) && typeof escrito === 'number' && escrito < conta[saldo];
      if (!menor && escrito !== conta[saldo] && (escrito !== undefined || before[saldo])) {
        change.set({ [saldo]: conta[saldo] });
      }
    }
    if (!isDeepStrictEqual(after.pontos ?? [], conta.pontos)) change.set({ pontos: conta.pontos });
  }
}

function semMudanca(antes: Usuario | undefined, depois: Usuario | undefined): boolean {
  return isDeepStrictEqual(antes?.pontos ?? [], depois?.pontos ?? []);
}
