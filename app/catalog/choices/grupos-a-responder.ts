import type { OpcaoPedido } from '../../orders/record/produto-pedido';
import type { ItemOpcao } from '../produto';
import type { Escolhas } from './escolhas';
import { escolheuSabores } from './sabores';

/** The answer to a group so far, and the items on offer. */
interface GrupoAResponder {
  opcao: OpcaoPedido;
  itens: ItemOpcao[];
}

/** Flavours are chosen first: until then there is no group to answer. */
export function gruposAResponder(escolhas: Escolhas): GrupoAResponder[] {
  if (!escolheuSabores(escolhas)) return [];
  return escolhas.opcoes.map((opcao) => ({
    opcao,
    itens: escolhas.grupos.find(({ id }) => id === opcao.id)?.itens ?? [],
  }));
}

export function responderGrupo(escolhas: Escolhas, resposta: OpcaoPedido): Escolhas {
  return { ...escolhas, opcoes: escolhas.opcoes.map((opcao) => (opcao.id === resposta.id ? resposta : opcao)) };
}
