import type { PontoFidelidade } from '../../../app/accounts/usuario';
import type { Fidelidade } from '../../../app/core/business-document/fidelidade';
import { contaCompleta, type Conta, type ContaCompleta } from '../../../app/loyalty/conta';
import type { Stored } from '../frame/plain-values';

const DIA_MS = 24 * 60 * 60 * 1000;

/** When products that are earned now expire: after so many days, or together with the first of those still there. */
export function dataDeExpiracao(
  { qntDiasExpirar, tipoExpiracao }: Fidelidade,
  pontos: Stored<PontoFidelidade>[],
  agora: Date,
): Date | undefined {
  if (!qntDiasExpirar) return undefined;
  const primeira = pontos
    .filter(expira)
    .map(data)
    .find((quando) => quando > agora);
  if (tipoExpiracao === 'todos' && primeira) return primeira;
  return new Date(agora.getTime() + Number(qntDiasExpirar) * DIA_MS);
}

/**
 * Takes back the products whose time has come. What was used was used of the oldest, so the balance consists of the
 * newest: an entry that was used up takes nothing with it.
 */
export function expirarProdutos(antes: Stored<Conta>, agora: Date): Stored<ContaCompleta> {
  const conta = contaCompleta(antes);
  let restante = conta.scoreProdutos;
  let perdidos = 0;
  const pontos = conta.pontos
    .toReversed()
    .map((entrada) => {
      if (!entrada.ganho || !entrada.produtoId || entrada.expirado) return entrada;
      const guardados = Math.min(entrada.ganho, restante);
      restante -= guardados;
      if (!expira(entrada) || data(entrada) > agora) return entrada;
      perdidos += guardados;
      return { ...entrada, expirado: true };
    })
    .toReversed();
  return { ...conta, pontos, scoreProdutos: conta.scoreProdutos - perdidos };
}

function expira({ ganho, produtoId, dataExpiracao, expirado }: Stored<PontoFidelidade>): boolean {
  return Boolean(ganho && produtoId && dataExpiracao && !expirado);
}

function data({ dataExpiracao }: Stored<PontoFidelidade>): Date {
  return dataExpiracao!;
}
