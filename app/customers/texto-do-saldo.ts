import type { Usuario } from '../accounts/usuario';

/** What a customer has collected, as the staff reads it after "Fidelidade:". */
export function textoDoSaldo(
  tipo: 'cashback' | 'produto' | null | undefined,
  { score, scoreProdutos }: Pick<Usuario, 'score' | 'scoreProdutos'>,
): string {
  const produtos = tipo === 'produto';
  const saldo = (produtos ? scoreProdutos : score) ?? 0;
  const [um, varios] = produtos ? ['produto acumulado', 'produtos acumulados'] : ['ponto', 'pontos'];
  if (saldo <= 0) return `não possui ${varios}`;
  return saldo > 1 ? `possui ${saldo} ${varios}` : `possui 1 ${um}`;
}
