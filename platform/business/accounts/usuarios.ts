import { isDeepStrictEqual } from 'node:util';
import { novaFidelidade } from '../../../app/core/business-document/fidelidade';
import { Recusa } from '../../../app/core/recusa';
import type { Conta } from '../../../app/loyalty/conta';
import type { Pedido } from '../../../app/orders/pedido';
import type { Business } from '../business';
import type { DocumentChange } from '../frame/duties';
import type { Data } from '../frame/plain-values';
import { conferirConta } from '../loyalty/conferir-conta';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';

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

  duties.on<Usuario & Data>('usuarios', (change) => {
    const { before, after, path } = change;
    const lembrado = `usuario-excluido/${path}`;
    if (!after) {
      // Whoever deletes his document and begins anew is still the same person to the business.
      if (before) memory.set(lembrado, Object.fromEntries(DITO_PELA_EMPRESA.map((campo) => [campo, before[campo]])));
      return;
    }
    if (change.uid === change.id) {
      change.keep(...DITO_PELA_EMPRESA);
      if (!before) change.set(memory.get<Data>(lembrado) ?? {});
      protegerFidelidade(change);
    } else {
      change.keep('qntPedidos');
    }
    // The list of customers who never ordered finds only documents with a count.
    if (change.after?.qntPedidos === undefined) change.set({ qntPedidos: 0 });
  });

  /** Customers spend their points themselves; only the business gives them. */
  function protegerFidelidade(change: DocumentChange<Usuario>): void {
    const { before = {}, after = {}, local } = change;
    const programa = contas.programa(local) ?? novaFidelidade();
    const colocado = (id: string) => {
      const pedido = documents.get<Pedido>(`locais/${local}/pedidos/${id}`);
      // One for another day waits for its PIX as a draft.
      return !!pedido && (pedido.status !== 'Em cadastro' || Boolean(pedido.pendenteAgendamento));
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
