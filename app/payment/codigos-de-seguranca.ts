/** Security codes of cards, by person. They live in memory only, and end with the app. */
export class CodigosDeSeguranca {
  private readonly porPessoa = new Map<string, Map<string, string>>();

  guardar(uid: string, cartaoId: string, cvv: string): void {
    const codigos = this.porPessoa.get(uid) ?? new Map<string, string>();
    this.porPessoa.set(uid, codigos.set(cartaoId, cvv));
  }

  buscar(uid: string, cartaoId: string): string | undefined {
    return this.porPessoa.get(uid)?.get(cartaoId);
  }
}
