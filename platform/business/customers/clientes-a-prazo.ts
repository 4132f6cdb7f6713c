import { PermissaoMenu, type Usuario } from '../../../app/accounts/usuario';
import { Recusa } from '../../../app/core/recusa';
import { lembrado } from '../accounts/usuarios';
import type { Business } from '../business';
import { celularReal } from './celular';

const NOME_DA_DIVIDA = 'Você compra a prazo. Para mudar o nome ou o celular, fale com a equipe.';

/** Who may buy on credit, by whose word, and under which name he owes: under another one nobody would find him. */
export function clientesAPrazo(business: Business): void {
  const { duties, equipe } = business;

  // What he orders on credit in the app bears no name of the staff. If he never pays, the business knows who has trusted him.
  duties.keep('usuarios', ['quemLiberouPrazo']);
  duties.complete<Usuario>('usuarios', (change) => {
    const { before, after, local, uid } = change;
    const nome = equipe.membro(local, uid)?.nome ?? null;
    // An old debt would speak for him again.
    if (before?.permiteVendaPrazo === false && after.permiteVendaPrazo !== true)
      change.set({ permiteVendaPrazo: false });
    const compra = after.permiteVendaPrazo ?? after.quemLiberouPrazo;
    if (after.permiteVendaPrazo && !before?.permiteVendaPrazo) change.set({ quemLiberouPrazo: nome });
    // Whoever has him owe under another name answers for that one.
    else if (before && compra && nome && trocouDeNome(before, after)) {
      const antes = before.quemLiberouPrazo?.split(', ') ?? [];
      change.set({ quemLiberouPrazo: [...new Set([...antes, nome])].join(', ') });
    }
  });

  duties.refuse<Usuario>('usuarios', ({ before, after, id, path, uid }) => {
    if (uid !== id || !before || !after) return;
    if (trocouDeNome(before, after) && compraAPrazo(business, path)) throw new Recusa(NOME_DA_DIVIDA);
  });
  // Whoever takes an order of the customer gives him no other one either.
  for (const campo of ['nome', 'celular'] as const) {
    duties.keep<Usuario>('usuarios', [campo], ({ before, id, local, path, uid }) => {
      if (uid === id || !before?.[campo] || !compraAPrazo(business, path)) return false;
      return !equipe.pode(local, uid, PermissaoMenu.clientes);
    });
  }
}

/** Whether he would be known by another name or telephone number than before. */
function trocouDeNome(...usuarios: [Pick<Usuario, 'nome' | 'celular'>, Pick<Usuario, 'nome' | 'celular'>]): boolean {
  const [antes, agora] = usuarios.map(({ nome, celular }) => [nome, celularReal(celular)]);
  return antes!.some((dito, i) => dito && dito !== agora![i]);
}

/** Whoever looks after the customers says who may buy on credit, and says so by selling to him once. */
export function compraAPrazo(business: Pick<Business, 'documents' | 'memory'>, path: string): boolean {
  const { permiteVendaPrazo } = creditoDe(business, path);
  return permiteVendaPrazo ?? Boolean(business.documents.get(path.replace('/usuarios/', '/clientes_prazo/')));
}

/** What was said about his credit, also when he has deleted his record since. */
export function creditoDe(
  { documents, memory }: Pick<Business, 'documents' | 'memory'>,
  path: string,
): Pick<Usuario, 'permiteVendaPrazo' | 'quemLiberouPrazo'> {
  return documents.get<Usuario>(path) ?? lembrado(memory, path) ?? {};
}
