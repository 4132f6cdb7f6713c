import type { OpcaoPedido, ProdutoPedido } from '../../orders/produto-pedido';
import type { FidelidadeProduto, Produto } from '../produto';
import { itensEscolhidos } from './escolher-item';
import { ligado } from './grupos-oferecidos';
import type { IngredientesAtuais } from './recalcular-linha';

/** Whether the line can be ordered at all. */
export function linhaDisponivel(produto: Produto | undefined, linha: ProdutoPedido): boolean {
  return produto?.on === true && linha.produto.on === true;
}

/** Whether something that was chosen is no longer sold, or counts otherwise for loyalty. Prices do not matter. */
export function linhaMudou(produto: Produto, linha: ProdutoPedido, ingredientes: IngredientesAtuais): boolean {
  const { adicionais = [], fidelidade } = linha.produto;
  return (
    (linha.opcoes ?? []).some((opcao) => !aindaOferecida(opcao, produto)) ||
    adicionais.some(({ ingrediente }) => !ligado(ingredientes.get(ingrediente.id) ?? { on: false })) ||
    !mesmaFidelidade(produto.fidelidade, fidelidade)
  );
}

function aindaOferecida(opcao: OpcaoPedido, { opcoes = [] }: Produto): boolean {
  const grupo = opcoes.filter(ligado).find(({ id }) => id === opcao.id);
  const itens = new Set(grupo?.itens?.filter(ligado).map(({ id }) => id));
  return grupo !== undefined && itensEscolhidos(opcao).every(({ id }) => itens.has(id));
}

/** One that was never set is the same as one that is off. */
function mesmaFidelidade(a?: FidelidadeProduto | null, b?: FidelidadeProduto | null): boolean {
  return Boolean(a?.acumular) === Boolean(b?.acumular) && Boolean(a?.trocar) === Boolean(b?.trocar);
}
