import type { Fidelidade } from '../core/business-document/fidelidade';
import { centavos, dinheiro, numero } from '../core/dinheiro';
import { diaEm } from '../core/time/fuso';
import { MESES } from '../core/time/meses';
import { palavras, produtos } from './palavras';
import type { Expiracao } from './proxima-expiracao';

/** What stands behind the balance: "pontos", "pizza". */
export function possuiTexto(programa: Fidelidade, saldo: number): string {
  if (programa.tipo === 'produto') return palavras(programa).acumular(saldo);
  return saldo > 1 ? 'pontos' : 'ponto';
}

/** What a customer gets who has collected enough. `desconto` is what his points are worth, as text. */
export function txtPossuiMinimo(programa: Fidelidade, desconto: string): string {
  return programa.tipo === 'produto' ? `ganhe ${premio(programa)}` : `ganhe o Desconto de ${desconto}`;
}

/** What the customer is close to, and how little is missing. */
export function txtFaltaPouco(programa: Fidelidade, faltam: number): string {
  if (programa.tipo !== 'produto') return `o desconto! Falta ${faltam === 1 ? '1 ponto' : `${faltam} pontos`}`;
  const { acumular, temTextos } = palavras(programa);
  return `${premio(programa)}! Falta comprar ${faltam} ${(temTextos ? acumular : produtos)(faltam)}`;
}

/** What there is to win, for somebody who is still far from it. */
export function txtNaoPossuiMinimo(programa: Fidelidade): string {
  const { tipo, minPto, descPt } = programa;
  if (tipo === 'produto') return `Compre ${compra(programa)} e ganhe ${premio(programa)} para escolher`;
  const pontos = Number(minPto ?? 0);
  return `Troque ${pontos} pontos por ${dinheiro(numero(descPt) * pontos)} de Desconto !`;
}

/** The rules of the programme, a line each. How one earns is told to those who have made it. */
export function comoFunciona(programa: Fidelidade, possuiMinimo: boolean): string[] {
  return [
    possuiMinimo && txtComoFunciona(programa),
    centavos(programa.valMin) > 0 && `Compre no mínimo ${dinheiro(programa.valMin)}`,
    !programa.aceitaTaxaEntrega && 'Nos pedidos, o valor da taxa de entrega não é utilizado para fidelidade',
    txtExpirar(programa),
  ].filter((linha) => typeof linha === 'string');
}

/** How many products are lost next; what stands behind it is `dataPorExtenso`. */
export function txtVencendo({ totalExpirando }: Expiracao): string {
  const quantos = totalExpirando > 1 ? `${totalExpirando} produtos acumulados que vão` : '1 produto que vai';
  return `Você possui ${quantos} expirar no dia`;
}

/** "05 de março de 2024" */
export function dataPorExtenso(momento: Date): string {
  const [ano, mes, dia] = diaEm(momento).split('-');
  return `${dia} de ${MESES[Number(mes) - 1]!.toLowerCase()} de ${ano}`;
}

function txtComoFunciona(programa: Fidelidade): string {
  return programa.tipo === 'produto'
    ? `Na compra de ${compra(programa)}, você ganha ${premio(programa)}`
    : `A cada ${dinheiro(programa.valPto)} no pedido, recebe 1 ponto`;
}

/** Only products expire. */
function txtExpirar(programa: Fidelidade): string | undefined {
  const { tipo, qntDiasExpirar, tipoExpiracao, textoAcumularSingular, textoAcumularPlural } = programa;
  if (tipo !== 'produto' || !qntDiasExpirar) return undefined;
  const depois = `expirar depois de ${qntDiasExpirar} dias.`;
  if (tipoExpiracao === 'todos') {
    const nomes = textoAcumularPlural || 'produtos';
    const [todos, acumulados] = nomes.endsWith('as') ? ['Todas as', 'acumuladas'] : ['Todos os', 'acumulados'];
    return `${todos} ${nomes} ${acumulados} vão ${depois}`;
  }
  const nome = textoAcumularSingular || 'produto';
  return `Cada ${nome} ${nome.endsWith('a') ? 'acumulada' : 'acumulado'} vai ${depois}`;
}

function compra(programa: Fidelidade): string {
  const { acumular, temTextos } = palavras(programa);
  return `${programa.qntProdutos} ${temTextos ? acumular(programa.qntProdutos) : 'produtos'}`;
}

function premio(programa: Fidelidade): string {
  const { ganhar, temTextos } = palavras(programa);
  const { qntProdutosParaGanhar } = programa;
  return `${qntProdutosParaGanhar} ${(temTextos ? ganhar : produtos)(qntProdutosParaGanhar)}`;
}
