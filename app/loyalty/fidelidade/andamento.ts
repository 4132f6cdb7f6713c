import type { Usuario } from '../../accounts/usuario';
import type { Fidelidade } from '../../core/business-document/fidelidade';

/** How far a customer is on the way to his next reward. */
export interface Andamento {
  /** What he has, in points or products, and what he needs. */
  usuarioScore: number;
  minParaGanhar: number;
  /** Of the way, between 0 and 100. */
  percentualProgresso: number;
  possuiMinimo: boolean;
  /** He has at least 80 % of what he needs. */
  possuiPontosParaExibirMsg: boolean;
}

export function andamento(
  { tipo, qntProdutos, minPto }: Fidelidade,
  usuario: Pick<Usuario, 'score' | 'scoreProdutos'> | null,
): Andamento {
  const [saldo, meta] = tipo === 'produto' ? [usuario?.scoreProdutos, qntProdutos] : [usuario?.score, minPto];
  const usuarioScore = saldo ?? 0;
  const minParaGanhar = Number(meta ?? 0);
  const alcanca = (meta: number) => minParaGanhar > 0 && usuarioScore > 0 && usuarioScore >= meta;
  return {
    usuarioScore,
    minParaGanhar,
    percentualProgresso: minParaGanhar
      ? Math.min(Math.max(Math.round((usuarioScore / minParaGanhar) * 100), 0), 100)
      : 0,
    possuiMinimo: alcanca(minParaGanhar),
    possuiPontosParaExibirMsg: alcanca((minParaGanhar / 100) * 80),
  };
}
