import { PermissaoMenu } from '../../../app/accounts/usuario';
import { novoEndereco } from '../../../app/core/business-document/endereco';
import { Recusa } from '../../../app/core/recusa';
import type { Conta, ContaCompleta } from '../../../app/loyalty/conta';
import type { Business } from '../business';
import { celularReal } from '../customers/celular';
import type { Memory } from '../frame/memory';
import { isRecord, type Data } from '../frame/plain-values';
import { daGerencia, type DadosDoMembro } from './membro';

interface Usuario extends Conta {
  nome?: string | null;
  qntPedidos?: number;
  celular?: string | number | null;
  celularConfirmado?: boolean;
}

/** The back end alone writes these. Role and permissions are not listed: to change those is refused by the access rules. */
const DO_SERVIDOR = ['qntPedidos', 'idPagarMe', 'idMercadoPago', 'locais', 'entregador', 'quemLiberouPrazo'];
/** What the business decides about a customer, and he does not. */
const DA_EMPRESA = ['permiteVendaPrazo', 'fidelidadeBloqueada'];
/** What it knows of him, also when he has deleted his document and comes back. */
const LEMBRADO = ['qntPedidos', 'idPagarMe', 'idMercadoPago', ...DA_EMPRESA];

/** Loyalty is booked with the orders, and by nobody else. */
const SEM_PONTOS: ContaCompleta = { pontos: [], score: 0, scoreProdutos: 0 };

const DO_ENDERECO = [...Object.keys(novoEndereco()), 'latitude', 'longitude', 'distancia', 'padrao'];

const NOME_DA_DIVIDA = 'Você compra a prazo. Para mudar o nome ou o celular, fale com a equipe.';

/** What the business still knows of somebody whose document was deleted. */
function lembrado(memory: Memory, path: string): Data | undefined {
  return memory.get<Data>(chaveDoLembrado(path));
}

function chaveDoLembrado(path: string): string {
  return `usuario-excluido/${path}`;
}

/** Whoever looks after the customers says who may buy on credit, and says so by selling to him once. */
export function compraAPrazo({ documents, memory }: Pick<Business, 'documents' | 'memory'>, path: string): boolean {
  const registro = documents.get(path) ?? lembrado(memory, path);
  const permite = registro?.['permiteVendaPrazo'] as boolean | null | undefined;
  return permite ?? Boolean(documents.get(path.replace('/usuarios/', '/clientes_prazo/')));
}

export function usuarios(business: Business): void {
  const { accounts, duties, equipe, memory } = business;
  duties.keep('usuarios', DO_SERVIDOR);
  duties.keep('usuarios', [...DA_EMPRESA, ...Object.keys(SEM_PONTOS)], ({ id, uid }) => uid === id);

  // By his name the business knows who has taken money. Whoever looks after the staff gives it to him.
  duties.keep<DadosDoMembro>('usuarios', ['nome'], ({ before, id, uid }) => {
    return Boolean(uid === id && before?.empresa && before['nome'] && !daGerencia(before));
  });
  // Nor does a debt get another one by whoever takes an order of the customer.
  for (const campo of ['nome', 'celular'] as const) {
    duties.keep<Usuario>('usuarios', [campo], ({ before, id, local, path, uid }) => {
      if (uid === id || !before?.[campo] || !compraAPrazo(business, path)) return false;
      return !equipe.pode(local, uid, PermissaoMenu.clientes);
    });
  }

  // The staff's screens look into every address.
  duties.refuse<Data>('usuarios', ({ after, byClient }) => {
    const enderecos = after?.['enderecos'] ?? [];
    if (byClient && !(Array.isArray(enderecos) && enderecos.every(ehEndereco))) {
      throw new Recusa('O endereço está incompleto. Digite novamente.');
    }
  });

  // Under another name nobody would find who owes.
  duties.refuse<Usuario>('usuarios', ({ before, after, id, path, uid }) => {
    if (uid !== id || !before || !after) return;
    const [antes, agora] = [before, after].map(({ nome, celular }) => [nome, celularReal(celular)]);
    const trocou = antes!.some((dito, i) => dito && dito !== agora![i]);
    if (trocou && compraAPrazo(business, path)) throw new Recusa(NOME_DA_DIVIDA);
  });

  duties.complete<Usuario & Data>('usuarios', (change) => {
    const { before, after, id, path, uid } = change;
    // The list of customers who never ordered finds only documents with a count, and the register those with a name.
    if (after.qntPedidos === undefined) change.set({ qntPedidos: 0 });
    if (after.nome === undefined) change.set({ nome: null });
    if (!before) change.set({ ...(uid === id && SEM_PONTOS), ...lembrado(memory, path) });
    const conta = accounts.find('uid', id);
    // Screens let members go by it, and take a customer without it, or with the other one, for one whom the staff has entered.
    if (conta && (after.uid !== id || after.id)) change.set({ uid: id, id: null });
    // Whoever signs in by e-mail has only typed his number, and it may be anybody's.
    const celular = celularReal(conta?.phone);
    const confirmado = celular !== undefined && celular === celularReal(after.celular);
    if (confirmado !== Boolean(after.celularConfirmado)) change.set({ celularConfirmado: confirmado });
  });

  // What he orders on credit in the app bears no name of the staff. If he never pays, the business knows who has trusted him.
  duties.complete<Usuario & Data>('usuarios', (change) => {
    const { before, after, local, uid } = change;
    if (!after['permiteVendaPrazo'] || before?.['permiteVendaPrazo']) return;
    change.set({ quemLiberouPrazo: equipe.membro(local, uid)?.nome ?? null });
  });

  // Whoever deletes his document and begins anew is still the same person to the business, but has no credit until it gives
  // him some.
  duties.follow<Data>('usuarios', ({ before, after, path }) => {
    if (after || !before) return;
    const lembrados: Data = { ...before, permiteVendaPrazo: false };
    memory.set(chaveDoLembrado(path), Object.fromEntries(LEMBRADO.map((campo) => [campo, lembrados[campo]])));
  });
}

function ehEndereco(valor: unknown): boolean {
  return isRecord(valor) && DO_ENDERECO.every((nome) => typeof (valor[nome] ?? '') !== 'object');
}
