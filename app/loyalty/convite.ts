/*
 * Turns a loyalty balance into a title and a text, choosing by programme type and then by how far
 * the customer has come. Both types go through the same stages: nothing collected, short of the
 * goal, goal reached. The amounts that can be had, `recompensas` and `desconto`, are worked out by
 * the caller and only put into words here, so they must belong to the same account as the scores.
 */
import type { Fidelidade } from '../core/business-document/fidelidade';
import { palavras, produtos } from './palavras';

export interface Convite {
  titulo: string;
  texto: string;
}

/** What the customer has collected, and what he can have for it. */
export interface Saldo {
  score?: number | null;
  scoreProdutos?: number | null;
  /** Units and discount (as text) that are there for the taking. */
  recompensas: number;
  desconto: string;
}

const PARTICIPE = '😍 Participe do nosso Programa de Fidelidade';

/** How a customer is reminded of the loyalty programme. Without `saldo` nobody is signed in. */
export function conviteDaFidelidade(
  fidelidade: Fidelidade,
  tipo: 'cashback' | 'produto' | null,
  saldo?: Saldo,
): Convite | undefined {
  if (tipo === 'cashback') return conviteDosPontos(fidelidade, saldo);
  if (tipo === 'produto') return conviteDosProdutos(fidelidade, saldo);
  return undefined;
}

function conviteDosPontos({ minPto }: Fidelidade, saldo?: Saldo): Convite {
  // Without a minimum, each positive score goes straight to the last message.
  const minimo = Number(minPto ?? 0);
  // A visitor and a missing, null, zero or negative score all get the invitation to take part.
  if (!saldo?.score || saldo.score < 0) {
    return { titulo: PARTICIPE, texto: 'Compre e acumule pontos para trocar por descontos nos seus pedidos' };
  }
  // A score of 30 against a minimum of 50 tells of 20 missing; exactly 50 is enough.
  if (saldo.score < minimo) {
    return {
      titulo: '🤩 Continue comprando para ganhar descontos!',
      texto: `Falta ${minimo - saldo.score} pontos para ganhar um desconto no seu pedido.`,
    };
  }
  return {
    titulo: '🥳 Você tem pontos de fidelidade para usar!',
    texto: `${saldo.desconto} de desconto disponível para usar no próximo pedido.`,
  };
}

function conviteDosProdutos(fidelidade: Fidelidade, saldo?: Saldo): Convite {
  const { qntProdutos, qntProdutosParaGanhar } = fidelidade;
  const { acumular, ganhar, temTextos } = palavras(fidelidade);
  if (!saldo?.scoreProdutos || saldo.scoreProdutos < 0) {
    const brinde = `${qntProdutosParaGanhar} ${ganhar(qntProdutosParaGanhar)}!`;
    const texto = temTextos
      ? `Compre ${qntProdutos} ${acumular(qntProdutos)} e ganhe ${brinde}`
      : `Compre ${qntProdutos} produtos e ganhe brindes!`;
    return { titulo: PARTICIPE, texto };
  }
  // With 10 asked for, 9 collected leave 1 and the singular; 10 leave 0, which goes on to the
  // reward.
  const faltam = qntProdutos - saldo.scoreProdutos;
  if (faltam > 0) {
    // Both words are swapped together, so that own and general words never mix in one sentence.
    const [comprar, resgatar] = temTextos ? [acumular, ganhar] : [produtos, produtos];
    return {
      titulo: '🤩 Continue comprando para ganhar um produto!',
      texto:
        `Compre mais ${faltam} ${comprar(faltam)} do programa fidelidade para poder resgatar ` +
        `${qntProdutosParaGanhar} ${resgatar(qntProdutosParaGanhar)} no seu pedido.`,
    };
  }
  const { recompensas } = saldo;
  return {
    titulo: `🥳 Você tem ${produtos(recompensas)} para resgatar!`,
    texto: `Resgate até ${recompensas} ${ganhar(recompensas)} em nosso cardápio que esteja no programa de fidelidade.`,
  };
}
