/*
 * Turns a stored account entry into titles for what was earned or used and lines for the details.
 * Both lists are first written with conditions that leave a falsy value where a part is missing,
 * and are then filtered. A `produtoId` decides whether the entry speaks of products or of points.
 */
import type { PontoFidelidade } from '../../accounts/usuario';
import { dinheiro } from '../../core/dinheiro';
import { dataHora } from '../../core/time/data-hora';

/** One entry of a loyalty account as the staff reads it. */
export interface Movimento {
  titulos: { texto: string; ganhou: boolean }[];
  linhas: string[];
}

export function lerMovimento(entrada: PontoFidelidade): Movimento {
  const { ganho, utilizou, produtoId, nomeProduto, valor, data, score } = entrada;
  // A missing or zero amount leaves `undefined` or 0 in its place, which the check for objects
  // removes below.
  const titulos = [
    ganho && { texto: `${produtoId ? produtosAcumulados(ganho) : 'Pontos ganhos'}: ${ganho}`, ganhou: true },
    utilizou && { texto: `${produtoId ? produtosResgatados(utilizou) : 'Pontos usados'}: ${utilizou}`, ganhou: false },
  ];
  // The order here is the order on screen. A score of 0 stays a number and is dropped by `textos`.
  const linhas = [
    ganho && nomeProduto && `Produto comprado: ${nomeProduto}`,
    utilizou && nomeProduto && `Produto resgatado: ${nomeProduto}`,
    valor && `Desconto: ${dinheiro(valor)}`,
    dataHora(data),
    score && `${produtoId ? 'Produtos acumulados anteriormente' : 'Pontuação anterior'}: ${score}`,
  ];
  return { titulos: titulos.filter((titulo) => typeof titulo === 'object' && titulo !== null), linhas: textos(linhas) };
}

function produtosAcumulados(quantos: number): string {
  return quantos > 1 ? 'Produtos acumulados' : 'Produto acumulado';
}

function produtosResgatados(quantos: number): string {
  return quantos > 1 ? 'Produtos resgatados' : 'Produto resgatado';
}

/**
 * It takes `unknown` because the conditions may leave numbers, null or undefined among the texts.
 */
function textos(linhas: unknown[]): string[] {
  return linhas.filter((linha): linha is string => typeof linha === 'string' && linha !== '');
}
