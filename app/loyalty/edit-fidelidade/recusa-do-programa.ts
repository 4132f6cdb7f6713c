/*
 * Checks what single fields can't tell: how amounts relate to each other and whether the menu has
 * suitable products. The type picks the set of rules, and the first one broken gives the message,
 * so their order decides what the user is told to mend first.
 */
import type { Produto } from '../../catalog/produto';
import { centavos } from '../../core/dinheiro';
import type { Valores } from './formulario';

/** Why a programme that is filled in could not work; undefined when it can. `produtos` are those on sale. */
export function recusaDoPrograma(valores: Valores, produtos: Pick<Produto, 'fidelidade'>[]): string | undefined {
  return valores.tipo === 'produto' ? recusaDosProdutos(valores, produtos) : recusaDosPontos(valores);
}

function recusaDosPontos({ valPto, descPt, valMin }: Valores): string | undefined {
  // Anything below one cent counts as zero, for all three amounts.
  if ([valPto, descPt, valMin].some((valor) => centavos(valor) < 1)) {
    return 'Os valores não podem ser 0,00. Verifique e tente novamente.';
  }
  // Compared in cents and not as text; an equal discount is refused too.
  if (centavos(descPt) >= centavos(valPto)) return `O desconto deve ser menor que o valor anterior (${valPto}).`;
  return undefined;
}

function recusaDosProdutos(
  { expirar, qntDiasExpirar }: Valores,
  produtos: Pick<Produto, 'fidelidade'>[],
): string | undefined {
  // One product may meet both this rule and the next.
  if (!produtos.some(({ fidelidade }) => fidelidade?.trocar)) {
    return 'Configure pelo menos um produto que possa ser resgatado.';
  }
  if (!produtos.some(({ fidelidade }) => fidelidade?.acumular)) {
    return 'Configure pelo menos um produto que vai poder acumular.';
  }
  // A 0 is refused like an empty field.
  if (expirar && !qntDiasExpirar) return 'Informe quantos dias os produtos acumulados vai durar.';
  return undefined;
}
