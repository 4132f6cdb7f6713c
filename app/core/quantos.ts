/** "1 produto", "3 produtos". A word that needs more than an "s" brings its plural. */
export function quantos(quantidade: number, um: string, varios = `${um}s`): string {
  return `${quantidade} ${quantidade === 1 ? um : varios}`;
}
