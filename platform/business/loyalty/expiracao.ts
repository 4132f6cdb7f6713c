import { numero } from '../../../app/core/dinheiro';
import type { Fidelidade } from '../../../app/core/business-document/fidelidade';
import { contaCompleta, type Conta, type ContaCompleta } from '../../../app/loyalty/conta';
import { produtosGuardados } from '../../../app/loyalty/produtos-guardados';
import type { Stored } from '../frame/plain-values';

const DIA_MS = 24 * 60 * 60 * 1000;
/** What was mistyped would lead beyond every calendar, and no order could be finished. */
const MAIS_DIAS = 36_500;

/** When products that are earned now expire: after so many days, or together with the first of those still there. */
export function dataDeExpiracao(
  { qntDiasExpirar, tipoExpiracao }: Fidelidade,
  { pontos, scoreProdutos }: Stored<ContaCompleta>,
  agora: Date,
): Date | undefined {
  const dias = Math.min(numero(qntDiasExpirar), MAIS_DIAS);
  if (!dias) return undefined;
  const primeira = produtosGuardados(pontos, scoreProdutos)
    .filter(({ guardados }) => guardados)
    .map(({ entrada }) => entrada.dataExpiracao)
    .find((quando) => quando && quando > agora);
  if (tipoExpiracao === 'todos' && primeira) return primeira;
  return new Date(agora.getTime() + dias * DIA_MS);
}

/** Takes back the products whose time has come. An entry that was used up takes nothing with it. */
export function expirarProdutos(antes: Stored<Conta>, agora: Date): Stored<ContaCompleta> {
  const conta = contaCompleta(antes);
  let perdidos = 0;
  const pontos = produtosGuardados(conta.pontos, conta.scoreProdutos).map(({ entrada, guardados }) => {
    const { ganho, produtoId, dataExpiracao, expirado } = entrada;
    if (!ganho || !produtoId || expirado || !dataExpiracao || dataExpiracao > agora) return entrada;
    perdidos += guardados;
    return { ...entrada, expirado: true };
  });
  return { ...conta, pontos, scoreProdutos: conta.scoreProdutos - perdidos };
}
