/*
 * Carries answers over from old choices to fresh ones, starting from the fresh ones so that
 * groups, prices and limits are the new ones. Flavours are matched by position, groups and
 * ingredients by id, and `responder` rebuilds each answer from the items now on offer.
 */
import type { ItemEscolhido, OpcaoPedido } from '../../orders/record/produto-pedido';
import type { OpcaoProduto } from '../produto';
import type { Escolhas } from './escolhas';
import { copiarItem, itensEscolhidos } from './escolher-item';
import { comTantosSabores } from './sabores';

/** The product has changed in the menu while somebody was choosing: what is still offered stays chosen, at its new price. */
export function manterEscolhas(antigas: Escolhas, novas: Escolhas): Escolhas {
  const quantos = Math.min(antigas.sabores.length, novas.sabores.length);
  // With no flavours on one side, the new places stay as they came.
  const comSabores = quantos ? comTantosSabores(novas, quantos) : novas;
  const qnt = ({ id }: { id: string }, entradas: Escolhas['adicionais'], padrao: number) =>
    entradas.find(({ ingrediente }) => ingrediente.id === id)?.qnt ?? padrao;
  // An ingredient keeps its old quantity up to the new default: 2 becomes 1 if the product now has
  // 1. Extras are the old list, prices included.
  return {
    ...comSabores,
    sabores: comSabores.sabores.map((sabor, i) => responder(sabor, antigas.sabores[i], novas.grupos)),
    opcoes: novas.opcoes.map((opcao) =>
      responder(
        opcao,
        antigas.opcoes.find(({ id }) => id === opcao.id),
        novas.grupos,
      ),
    ),
    ingredientes: novas.ingredientes.map((entrada) => ({
      ...entrada,
      qnt: Math.min(qnt(entrada.ingrediente, antigas.ingredientes, entrada.qnt), entrada.default),
    })),
    adicionais: antigas.adicionais,
  };
}

function responder(nova: OpcaoPedido, antiga: OpcaoPedido | undefined, grupos: OpcaoProduto[]): OpcaoPedido {
  const oferecidos = grupos.find(({ id }) => id === nova.id)?.itens ?? [];
  const itens = itensEscolhidos(antiga ?? {}).flatMap(({ id, qnt }): ItemEscolhido[] => {
    const item = oferecidos.find((oferecido) => oferecido.id === id);
    // `copiarItem` leaves the quantity out, so it is put back here.
    return item ? [{ ...copiarItem(item), ...(qnt && { qnt }) }] : [];
  });
  // The new group decides the form: a list takes what is left, even above a lowered maximum, while
  // a group of one takes the first.
  if (nova.itens) return { ...nova, itens };
  return itens[0] ? { ...nova, item: itens[0] } : nova;
}
