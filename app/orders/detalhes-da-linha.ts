import { precoDaOpcao, precoDoAdicional } from '../catalog/choices/preco-das-escolhas';
import type { ItemIngrediente } from '../catalog/ingrediente';
import { dinheiro, numero } from '../core/dinheiro';
import { numeroLegivel } from '../core/numero-legivel';
import type { OpcaoPedido, ProdutoPedido } from './record/produto-pedido';

/** A choice, and what it adds to the price. */
export interface Escolha {
  texto: string;
  valor?: string;
}

/** The price of one unit, or of one kilogram, before options and extras. */
export function getPreco({ produto, opcoes }: ProdutoPedido): number {
  const preco = numero(produto.preco);
  if (preco <= 0) return preco;
  const acrescimos = [
    ...(opcoes ?? []).filter(({ sabor }) => !sabor).map(precoDaOpcao),
    ...(produto.adicionais ?? []).map(precoDoAdicional),
  ];
  return acrescimos.reduce((resto, acrescimo) => resto - acrescimo, preco);
}

/** "x2", or "x0,75kg" of what is sold by weight. */
export function quantidade({ qnt, peso }: Pick<ProdutoPedido, 'qnt' | 'peso'>): string {
  return typeof qnt === 'number' ? `x${qnt}` : `x${peso ? numeroLegivel(peso) : ''}kg`;
}

/** The customer wants less of it than usual, or none. */
export function isIngredienteAlterado({ qnt, default: padrao }: ItemIngrediente): boolean {
  return padrao > qnt;
}

/** Those ingredients, as the kitchen reads them: "(1) Bacon", "Sem Cebola". */
export function ingredientesReduzidos({ produto }: Pick<ProdutoPedido, 'produto'>): string[] {
  return (produto.ingredientes ?? [])
    .filter(isIngredienteAlterado)
    .map(({ qnt, ingrediente: { nome } }) => (qnt > 0 ? `(${qnt}) ${nome}` : `Sem ${nome}`));
}

/** The extras of one unit, whatever the number of units. */
export function adicionaisDaLinha({ produto }: Pick<ProdutoPedido, 'produto'>): Escolha[] {
  return (produto.adicionais ?? []).map((adicional) => ({
    texto: `(${adicional.qnt}) ${adicional.ingrediente.nome}`,
    valor: aMais(precoDoAdicional(adicional)),
  }));
}

/** What was chosen in a group; empty when nothing was. Where several may be chosen, all units are counted together. */
export function escolhasDoGrupo(opcao: OpcaoPedido, linha: Pick<ProdutoPedido, 'qnt'>): Escolha[] {
  const { item, itens, sabor } = opcao;
  if (opcao.qnt > 1) {
    return (itens ?? []).map(({ nome, preco, qnt }) => {
      // A line sold by weight has no number of units.
      const vezes = qnt && qnt * (linha.qnt ?? 1);
      return { texto: vezes ? `(${vezes}) ${nome}` : nome, valor: aMais(numero(preco) * (vezes || 1)) };
    });
  }
  return item?.id ? [{ texto: item.nome, valor: sabor ? undefined : aMais(numero(item.preco)) }] : [];
}

export function resgatados({ qntResgatado }: Pick<ProdutoPedido, 'qntResgatado'>): string | undefined {
  if (!qntResgatado) return undefined;
  return qntResgatado === 1 ? 'Resgatado' : `${qntResgatado} Resgatados`;
}

export function pessoas(quantas: number | null | undefined): string | undefined {
  if (!quantas) return undefined;
  return quantas > 1 ? `${quantas} pessoas` : '1 pessoa';
}

function aMais(valor: number): string | undefined {
  return valor > 0 ? `+ ${dinheiro(valor)}` : undefined;
}
