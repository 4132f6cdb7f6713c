import { pesoValido, qntValida, valorDaLinha, vendidoPorPeso } from '../catalog/choices/valor-da-linha';
import {
  StatusProduto,
  type OpcaoPedido,
  type ProdutoEscolhido,
  type ProdutoPedido,
} from '../orders/record/produto-pedido';

/** What the product screen hands over. */
export interface ProdutoPronto {
  produto: ProdutoEscolhido;
  opcoes: OpcaoPedido[];
  /** Units, or for a product sold by weight the `peso` in kg. */
  qnt?: number;
  peso?: number;
  observacoes?: string | null;
  qntPessoas?: number;
  /** How many units may be taken as a loyalty reward; missing when the customer pays for all. */
  resgates?: number;
}

/** The order line, or the one being edited with everything that was chosen anew. */
export function montarLinha(
  { produto, opcoes, qnt, peso, observacoes, qntPessoas, resgates = 0 }: ProdutoPronto,
  {
    qntResgatado,
    qntPessoas: pessoasDeAntes,
    ...existente
  }: Pick<ProdutoPedido, 'id' | 'opcoes' | 'ps' | 'qntResgatado' | 'qntPessoas'>,
): ProdutoPedido {
  const porPeso = vendidoPorPeso(produto);
  const quantidade = porPeso ? { peso: pesoValido(peso) } : { qnt: qntValida(qnt) };
  const resgatados = Math.min(resgates, quantidade.qnt ?? 1);
  const linha = {
    ...existente,
    produto,
    statusProduto: StatusProduto.aPreparar,
    observacoes: observacoes?.trim() || null,
    ...(qntPessoas && { qntPessoas }),
    ...(produto.aceitaOpcoes && { opcoes }),
    ...quantidade,
    ...(resgatados > 0 && { qntResgatado: resgatados }),
  };
  return { ...linha, valor: valorDaLinha(linha) };
}
