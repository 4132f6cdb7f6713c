/** Whether the address asks for the staff login: "?empresa=1" or "#/login-empresa". */
export function pedeLoginDaEmpresa({ search, hash }: Pick<Location, 'search' | 'hash'>): boolean {
  const empresa = new URLSearchParams(search).get('empresa')?.trim();
  return empresa === '1' || empresa === 'true' || hash === '#/login-empresa';
}
