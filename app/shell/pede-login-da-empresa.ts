/** Whether the address asks for the staff login: "?empresa=1" or "#/login-empresa". */
export function pedeLoginDaEmpresa({ search, hash }: Pick<Location, 'search' | 'hash'>): boolean {
  const empresa = new URLSearchParams(search).get('empresa')?.trim();
  return empresa === '1' || empresa === 'true' || hash === '#/login-empresa';
}

/** The same address without that. */
export function semPedidoDeLogin({ pathname, search }: Pick<Location, 'pathname' | 'search'>): string {
  const parametros = new URLSearchParams(search);
  parametros.delete('empresa');
  const resto = parametros.toString();
  return pathname + (resto && `?${resto}`);
}
