import type { AnotacaoDoPedido } from '../../../app/orders/record/pedido';
import type { Stored } from '../frame/plain-values';

/** More than most evenings bring. Every device that shows the order loads them. */
const UMA_A_UMA = 200;

/**
 * An order tells of whatever is done to it. In a long list, what the same person does again is counted: so nobody is refused at
 * a table that stays all evening, and nobody pushes out what it has told before.
 */
export function anotar<Anotacao extends Stored<AnotacaoDoPedido>>(
  lista: Anotacao[],
  novas: Anotacao[],
  tipo: (anotacao: Anotacao) => unknown,
  somar: (uma: Anotacao, outra: Anotacao) => Partial<Anotacao> = () => ({}),
): Anotacao[] {
  return novas.reduce((anotadas, nova) => {
    const repetida = (uma: Anotacao) => uma.nome === nova.nome && tipo(uma) === tipo(nova);
    const lugar = anotadas.findIndex((uma, i) => i >= UMA_A_UMA && repetida(uma));
    const uma = anotadas[lugar];
    if (!uma) return [...anotadas, nova];
    return anotadas.with(lugar, { ...uma, ...somar(uma, nova), vezes: (uma.vezes ?? 1) + 1 });
  }, lista);
}
