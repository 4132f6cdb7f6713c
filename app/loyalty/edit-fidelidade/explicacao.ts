/*
 * Describes the programme from the raw form values, which may still be incomplete. Points
 * programmes get a sentence that grows with each value filled in, or a general text when the basic
 * ones are missing; product programmes always get a full sentence, with example amounts in the
 * gaps.
 */
import { dinheiro, numero } from '../../core/dinheiro';
import { palavras, produtos } from '../palavras';
import { paraPrograma, type Valores } from './formulario';

const GERAL =
  'Utilize a fidelidade do app e conquiste seus clientes. Após conseguirem os pontos necessários, ' +
  'terão descontos automaticamente.';

/** The programme in words, for whoever is setting it up. */
export function explicacao(valores: Valores): string {
  return valores.tipo === 'produto' ? explicacaoDosProdutos(valores) : explicacaoDosPontos(valores);
}

function explicacaoDosPontos({ valPto, descPt, minPto, limDes, valMin }: Valores): string {
  const pontos = minPto ?? 0;
  if (!numero(valPto) || !pontos) return GERAL;
  // The sum is told for the smallest number of points that can be used: at 10,00 and 0,50 a point
  // with a minimum of 10, it is R$ 100,00 in orders for R$ 5,00 off.
  const ganho =
    `A cada ${dinheiro(numero(valPto) * pontos)} em pedidos, ` +
    `o cliente vai ganhar ${dinheiro(numero(descPt) * pontos)} de desconto`;
  // An empty or zero limit ends the text here, so the minimum order is not mentioned either.
  if (!limDes) return `${ganho}.`;
  const limite = `${ganho}, podendo utilizar até ${limDes} ponto(s).`;
  if (!numero(valMin)) return limite;
  return `${limite} Ele deve comprar no mínimo ${dinheiro(valMin)} para acumular ou utilizar os pontos.`;
}

function explicacaoDosProdutos(valores: Valores): string {
  // `||` also replaces a 0, so an untouched field reads as 10 products for 1 reward.
  const comprar = valores.qntProdutos || 10;
  const ganhar = valores.qntProdutosParaGanhar || 1;
  // `palavras` reads a programme, so the form values are first brought into that shape.
  const nomes = palavras(paraPrograma(valores));
  const [comprados, ganhos] = valores.personalizarTextos
    ? [nomes.acumular(comprar), nomes.ganhar(ganhar)]
    : ['produtos', produtos(ganhar)];
  return `Quando o cliente comprar ${comprar} ${comprados}, ele ganha ${ganhar} ${ganhos} na próxima compra.`;
}
