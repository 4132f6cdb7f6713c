import { agrupar } from '../../core/agrupar';
import { centavos, decimal } from '../../core/dinheiro';
import { lerLinhas } from './ler-pedido';
import { SEM_VENDA, type Pedido } from './pedido';
import { somaDasLinhas } from './soma-das-linhas';
import { StatusProduto } from './produto-pedido';

type Conta = Pick<Pedido, 'produtos'> & Partial<Pick<Pedido, 'status' | 'valor_entrega' | 'acrescimo'>>;

interface Porcao {
  /** The product, and when it was ordered. */
  prato: string;
  unidades: number;
  /** Of one of them, in cents. */
  preco: number;
}

/**
 * Less of a product, or something cheaper of it: what a business may guard with its password. Whoever has eaten the dear
 * one still has when two cheap ones stand in its place, or one that the kitchen makes anew: at a table it makes what has a
 * new time.
 */
export function tirouProduto(before: Conta, after: Conta): boolean {
  // What was called off is still on the bill, and somebody may have paid for it.
  const conta = ({ produtos }: Conta) => centavos(somaDasLinhas(produtos));
  if (conta(after) < conta(before) - 1) return true;
  const [eram, sao] = pratos(before, after);
  return [...eram].some(([prato, porcoes]) =>
    porcoes.some(({ preco }) => comoEsta(sao.get(prato) ?? [], preco) < comoEsta(porcoes, preco)),
  );
}

/**
 * What the dishes cost that were not called off, with the way and the surcharge, and what is left of that, in reais: whatever is
 * added at the same time hides nothing.
 */
export function retirada(before: Conta, after: Conta): { de: number; para: number } {
  const [eram, sao] = pratos(before, after);
  const custo = (porcoes: Porcao[] = []) => porcoes.reduce((soma, { unidades, preco }) => soma + unidades * preco, 0);
  let [de, para] = [0, 0];
  for (const [prato, porcoes] of eram) {
    de += custo(porcoes);
    para += Math.min(custo(porcoes), custo(sao.get(prato)));
  }
  for (const campo of ['valor_entrega', 'acrescimo'] as const) {
    const [era, ficou] = [centavos(before[campo]), centavos(after[campo])];
    de += era;
    para += Math.min(era, ficou);
  }
  return { de: decimal(de / 100), para: decimal(para / 100) };
}

/** The dishes of both, by what they are and when they were ordered. */
function pratos(before: Conta, after: Conta): [Map<string, Porcao[]>, Map<string, Porcao[]>] {
  // Older apps have stored some without a time.
  const semHora = new Set(lerLinhas(before.produtos).flatMap(({ produto, ps }) => (ps.length ? [] : produto.id)));
  const pratosDe = (conta: Conta) => agrupar(porcoes(conta, semHora), ({ prato }) => prato);
  return [pratosDe(before), pratosDe(after)];
}

/** Units that cost as much, or more. Rounded, the price of one may miss it by a part of a cent. */
function comoEsta(porcoes: Porcao[], preco: number): number {
  return porcoes.filter((outra) => outra.preco > preco - 1).reduce((soma, { unidades }) => soma + unidades, 0);
}

/** What is sold by weight counts once for each line. */
function porcoes({ produtos, status = null }: Conta, semHora: Set<string>): Porcao[] {
  return lerLinhas(produtos).flatMap(({ produto: { id }, qnt = 1, peso, valor, ps, statusProduto }) => {
    // A line that was called off is out, unless it was so with the whole order.
    if (statusProduto === StatusProduto.cancelado && !SEM_VENDA.includes(status)) return [];
    const unidades = (!peso && qnt) || 1;
    const preco = centavos(valor) / unidades;
    if (semHora.has(id)) return { prato: id, unidades, preco };
    // A line of which there was more at first has more times than units. The last ones are those of what is left.
    const momentos = ps.slice(-unidades);
    // The first time may be that of several units.
    return [...agrupar(momentos, Number)].map(([momento, { length }], i) => {
      return { prato: `${id} ${momento}`, unidades: i ? length : length + unidades - momentos.length, preco };
    });
  });
}
