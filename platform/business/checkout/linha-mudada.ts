import { centavos, numero } from '../../../app/core/dinheiro';
import type { CardapioDoBalcao } from './cardapio-do-balcao';
import type { LinhaDesejada } from './desejo';
import type { Linha } from './versoes-da-linha';

/** A line that was sold, with something changed in it. It keeps its price, and what is added costs what it costs by now. */
export function linhaMudada(cardapio: CardapioDoBalcao, linha: LinhaDesejada, vendida: Linha): Linha[] {
  const { qnt, peso } = vendida;
  if (qnt && numero(linha.qnt) > qnt) return comMaisUnidades(cardapio, linha, vendida);
  if (peso && numero(linha.peso) > peso) return [maisPesada(cardapio, linha, vendida)];
  return [cardapio.comoVendida(linha, vendida)];
}

/** The units that are new are a line of their own where they cost more. */
function comMaisUnidades(cardapio: CardapioDoBalcao, linha: LinhaDesejada, vendida: Linha): Linha[] {
  const todas = cardapio.comoVendida(linha, vendida);
  const { qnt, ps } = vendida;
  const antigas = cardapio.comoVendida({ ...linha, qnt, ps: ps as LinhaDesejada['ps'] }, vendida);
  const { id, ...nova } = linha;
  const novas = cardapio.vender({ ...nova, qnt: numero(linha.qnt) - numero(qnt) }, todas.valor - antigas.valor);
  const encareceram = centavos(antigas.valor) + centavos(novas.valor) > centavos(todas.valor) + 1;
  return encareceram ? [antigas, novas] : [todas];
}

/**
 * What is weighed anew is the same plate, at the price that its customer was told. But a crumb of lunch makes no dinner, neither
 * at once nor bit by bit.
 */
function maisPesada(cardapio: CardapioDoBalcao, linha: LinhaDesejada, vendida: Linha): Linha {
  const mesma = cardapio.comoVendida(linha, vendida);
  const deHoje = cardapio.procurar(linha, { lido: mesma.valor });
  if (deHoje && deHoje.valor <= mesma.valor) return mesma;
  const pesoPedido = vendida.pesoPedido ?? numero(vendida.peso);
  return numero(linha.peso) > 2 * pesoPedido ? (deHoje ?? cardapio.recusar(linha)) : { ...mesma, pesoPedido };
}
