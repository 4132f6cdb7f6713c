import type { Local } from '../core/business-document/local';
import { ehEquipe } from './acesso';
import type { Usuario } from './usuario';

/** Who has come, how, and with what device. */
export interface Chegada {
  usuario: Usuario | null;
  anonimo: boolean;
  /** The address asks for the staff login. */
  pedeLogin: boolean;
  /** The device served the staff last. */
  aparelhoDaEquipe: boolean;
  /** Installed from a store, not opened in a browser. */
  instalado: boolean;
  local: Pick<Local, 'linkAndroid' | 'linkIos' | 'config'>;
  /** A sign-in with Google is under way. */
  voltaDoGoogle: boolean;
  /** By the link of a table: he is hungry, and wants the menu. */
  mesa: boolean;
}

/** Where a person begins. */
export function primeiraPagina(chegada: Chegada) {
  const { usuario, anonimo, pedeLogin, aparelhoDaEquipe } = chegada;
  if (ehEquipe(usuario)) return 'PedidosPage';
  if (pedeLogin || aparelhoDaEquipe) return 'LoginEmpresaPage';
  return !usuario && !anonimo && podeDarBoasVindas(chegada) ? 'BemvindoPage' : 'HomePage';
}

/** Whether the business welcomes new visitors with its store app. If not, customers need not wait to be recognised. */
export function podeDarBoasVindas({
  instalado,
  local,
  voltaDoGoogle,
  mesa,
}: Pick<Chegada, 'instalado' | 'local' | 'voltaDoGoogle' | 'mesa'>): boolean {
  const temAplicativo = Boolean(local.linkAndroid || local.linkIos);
  return !instalado && !voltaDoGoogle && !mesa && temAplicativo && Boolean(local.config?.exibeBemVindo);
}

/** Where a device that serves the staff starts: with the work, or at the login. */
export function primeiraPaginaDaEquipe(usuario: Usuario | null) {
  return ehEquipe(usuario) ? 'PedidosPage' : 'LoginEmpresaPage';
}

/** Whether the address is the link of a table: "?local=cantina&mesa=7". */
export function vemDeUmaMesa({ search }: Pick<Location, 'search'>): boolean {
  const parametros = new URLSearchParams(search);
  return Boolean(parametros.get('local') && parametros.get('mesa'));
}
