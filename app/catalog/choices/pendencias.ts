import type { OpcaoPedido } from '../../orders/record/produto-pedido';
import type { Escolhas } from './escolhas';
import { qntEscolhida } from './escolher-item';

/** Why the answer to a group cannot stay as it is: it is missing, too short or too long. */
export type Pendencia = 'obrigatorio' | 'minimo' | 'maximo';

export function pendencia(opcao: OpcaoPedido): Pendencia | undefined {
  const quantos = qntEscolhida(opcao);
  if (quantos === 0) return opcao.obrigatorio ? 'obrigatorio' : undefined;
  if (opcao.itens && quantos > opcao.qnt) return 'maximo';
  // Whoever may leave the group out has to reach its minimum once he has begun.
  return opcao.itens && quantos < (opcao.qntMin ?? 0) ? 'minimo' : undefined;
}

/** Every group that keeps the product from being ordered, flavours included. */
export function pendencias({ sabores, opcoes }: Escolhas): { opcao: OpcaoPedido; pendencia: Pendencia }[] {
  return [...sabores, ...opcoes].flatMap((opcao) => {
    const falta = pendencia(opcao);
    return falta ? [{ opcao, pendencia: falta }] : [];
  });
}

/** Whether something keeps the staff from taking the product down. It may go below the fewest items of a group. */
export function faltaNoBalcao(escolhas: Escolhas): boolean {
  return pendencias(escolhas).some(({ pendencia }) => pendencia !== 'minimo');
}

/** How much can be chosen: "Escolha no máximo 3 itens". */
export function instrucao({ qnt, qntMin = 0 }: Pick<OpcaoPedido, 'qnt' | 'qntMin'>): string {
  if (qnt <= 1) return 'Escolha 1 item';
  return qnt === qntMin ? `Escolha ${qnt} itens` : `Escolha no máximo ${qnt} itens`;
}
