import { TipoUsuario, type Usuario } from '../../../app/accounts/usuario';
import { novoEndereco } from '../../../app/core/business-document/endereco';
import { Recusa } from '../../../app/core/recusa';
import type { ContaCompleta } from '../../../app/loyalty/conta';
import type { Business } from '../business';
import { celularReal } from '../customers/celular';
import { numeroDeOutro } from '../customers/numero-de-outro';
import type { Memory } from '../frame/memory';
import { isRecord, type Data } from '../frame/plain-values';
import { daGerencia, type DadosDoMembro } from './membro';

/** The back end alone writes these. Role and permissions are not listed: to change those is refused by the access rules. */
const DO_SERVIDOR = ['qntPedidos', 'celularNovo', 'idPagarMe', 'idMercadoPago', 'locais', 'entregador'];
/** What the business decides about a customer, and he does not. */
const DA_EMPRESA = ['permiteVendaPrazo', 'fidelidadeBloqueada'];
/** What it knows of him, also when he has deleted his document and comes back. */
const LEMBRADO = ['qntPedidos', 'celularNovo', 'idPagarMe', 'idMercadoPago', 'quemLiberouPrazo', ...DA_EMPRESA];

/** Loyalty is booked with the orders, and by nobody else. */
const SEM_PONTOS: ContaCompleta = { pontos: [], score: 0, scoreProdutos: 0 };

/** Each is looked up on the map. */
const MAIS_ENDERECOS = 100;
const DO_ENDERECO = [...Object.keys(novoEndereco()), 'latitude', 'longitude', 'distancia', 'padrao'];

/** The documents of customers and staff: what each of them says of himself, and what only the business does. */
export function usuarios(business: Business): void {
  const { accounts, duties, equipe, memory } = business;
  duties.keep('usuarios', DO_SERVIDOR);
  duties.keep('usuarios', [...DA_EMPRESA, ...Object.keys(SEM_PONTOS)], ({ id, uid }) => uid === id);

  // The staff goes by the number of whom it has entered itself. So nobody there calls one with an account such a customer.
  duties.keep('usuarios', ['uid', 'id'], ({ before, id, uid }) => Boolean(before) && uid !== id);

  // By his name the business knows who has taken money. Whoever looks after the staff gives it to him.
  duties.keep<DadosDoMembro>('usuarios', ['nome'], ({ before, id, uid }) => {
    return Boolean(uid === id && before?.empresa && before['nome'] && !daGerencia(before));
  });

  // Orders name whoever earns by them, and the staff finds him by his number. With those of another customer he would earn by what
  // that one orders.
  for (const campo of ['nome', 'celular'] as const) {
    duties.keep<Usuario>('usuarios', [campo], ({ before, id, local, uid }) => {
      const daConta = before?.uid && before[campo] && uid !== id;
      return Boolean(daConta) && equipe.membro(local, uid)?.tipo !== TipoUsuario.gerencia;
    });
  }

  // The staff's screens look into every address.
  duties.refuse<Data>('usuarios', ({ after, byClient }) => {
    const enderecos = after?.['enderecos'] ?? [];
    if (!byClient) return;
    if (!Array.isArray(enderecos) || !enderecos.every(ehEndereco)) {
      throw new Recusa('O endereço está incompleto. Digite novamente.');
    }
    if (enderecos.length > MAIS_ENDERECOS) throw new Recusa('Exclua um endereço que você não usa mais.');
  });

  duties.complete<Usuario>('usuarios', (change) => {
    const { before, after, id, path, uid } = change;
    // The list of customers who never ordered finds only documents with a count, and the register those with a name.
    if (after.qntPedidos === undefined) change.set({ qntPedidos: 0 });
    if (after.nome === undefined) change.set({ nome: null });
    if (!before) change.set({ ...(uid === id && SEM_PONTOS), ...lembrado(memory, path) });
    // Screens let members go by it, and take a customer without it, or with the other one, for one whom the staff has entered.
    if (accounts.find('uid', id) && (after.uid !== id || after.id)) change.set({ uid: id, id: null });
  });

  // By his number the staff finds a customer.
  duties.complete<Usuario>('usuarios', (change) => {
    const { before, after, byClient, id, local, uid } = change;
    // Who else has the same one is found only where all are written alike.
    const escrito = celularReal(after.celular);
    if (escrito && escrito !== after.celular) change.set({ celular: escrito });
    // Whoever signs in by e-mail has only typed his number, and it may be anybody's.
    const celular = celularReal(accounts.find('uid', id)?.phone);
    if (!before && celular && byClient && uid !== id) change.set({ celular });
    if (before && celularReal(before.celular) !== escrito) {
      change.set({ celularNovo: uid === id || numeroDeOutro(business, local, id, after.celular) });
    }
    const confirmado = celular !== undefined && celular === escrito;
    if (confirmado !== Boolean(after.celularConfirmado)) change.set({ celularConfirmado: confirmado });
  });

  // Whoever deletes his document and begins anew is still the same person to the business, but has no credit until it gives
  // him some, and may give another number.
  duties.follow<Data>('usuarios', ({ before, after, path }) => {
    if (after || !before) return;
    const lembrados: Data = { ...before, permiteVendaPrazo: false, celularNovo: true };
    memory.set(chaveDoLembrado(path), Object.fromEntries(LEMBRADO.map((campo) => [campo, lembrados[campo]])));
  });
}

/** What the business still knows of somebody whose document was deleted. */
export function lembrado(memory: Memory, path: string): Data | undefined {
  return memory.get<Data>(chaveDoLembrado(path));
}

function chaveDoLembrado(path: string): string {
  return `usuario-excluido/${path}`;
}

function ehEndereco(valor: unknown): boolean {
  return isRecord(valor) && DO_ENDERECO.every((nome) => typeof (valor[nome] ?? '') !== 'object');
}
