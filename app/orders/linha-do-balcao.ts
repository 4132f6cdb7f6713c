import { valorDaLinha, vendidoPorPeso } from '../catalog/choices/valor-da-linha';
import { dinheiro, numero } from '../core/dinheiro';
import { novaLinha, StatusProduto, type OpcaoPedido, type ProdutoPedido } from './record/produto-pedido';
import type { EscolhaDeProduto } from './counter/escolha-produto/escolha-produto.page';

/** A product as it comes from the picker: one unit, or a kilogram until somebody has weighed it. */
export function linhaDoBalcao({ produto, opcoesDoProduto }: EscolhaDeProduto, agora: Date): ProdutoPedido {
  return comValor({
    ...novaLinha(),
    produto,
    statusProduto: StatusProduto.aPreparar,
    ...(produto.aceitaOpcoes && { opcoes: opcoesDoProduto }),
    ...(vendidoPorPeso(produto) ? { peso: 1 } : { qnt: 1 }),
    ps: [agora],
    exibirOpcoes: false,
  });
}

/** The line with what was chosen anew. Units taken as a reward are charged from now on. */
export function comProduto(
  { qntResgatado, ...linha }: ProdutoPedido,
  { produto, opcoesDoProduto }: EscolhaDeProduto,
): ProdutoPedido {
  return comValor({ ...linha, produto, ...(linha.produto.aceitaOpcoes && { opcoes: opcoesDoProduto }) });
}

/**
 * One unit more or less. How many were taken as a reward is not for the counter to change. The first time may be that of
 * several units, which a customer has ordered at once.
 */
export function comMaisUnidades(
  linha: ProdutoPedido,
  diferenca: 1 | -1,
  momento: ProdutoPedido['ps'][number],
): ProdutoPedido {
  const ps = diferenca === 1 ? [...linha.ps, momento] : linha.ps.slice(0, Math.max(linha.ps.length - 1, 1));
  return comValor({ ...linha, qnt: (linha.qnt ?? 1) + diferenca, ps });
}

/** What is weighed at the counter is charged, whatever it was before. */
export function pesada({ qntResgatado, ...linha }: ProdutoPedido, peso: number): ProdutoPedido {
  return comValor({ ...linha, peso: peso > 0 ? peso : 1 });
}

/** What was chosen in a group: "2x Barbecue R$ 2,00, Tártaro". */
export function escolhasDaOpcao({ item, itens }: OpcaoPedido): string {
  const escolhidos = item ? [{ ...item, qnt: undefined }] : (itens ?? []);
  const textos = escolhidos.map(({ nome, preco, qnt }) => {
    const valor = numero(preco) > 0 ? ` ${dinheiro(preco)}` : '';
    return `${qnt ? `${qnt}x ` : ''}${nome}${valor}`;
  });
  return textos.join(', ') || 'Não escolheu';
}

function comValor(linha: Omit<ProdutoPedido, 'valor'>): ProdutoPedido {
  return { ...linha, valor: valorDaLinha(linha) };
}
