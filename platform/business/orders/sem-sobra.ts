import { centavos } from '../../../app/core/dinheiro';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import { jaPago } from '../../../app/orders/record/partes-pagas';
import type { FormaPagamentoPedido, Pedido } from '../../../app/orders/record/pedido';

/** Of an order that has become cheaper, what was paid too much goes back, first what the acquirer gives back by himself. */
export function semSobra(pedido: Pedido, total: number): Pedido {
  const { partesPagas } = pedido;
  let sobra = centavos(jaPago(pedido)) - centavos(total);
  if (!partesPagas || sobra <= 0) return pedido;
  const [noApp, naLoja] = [true, false].map((peloApp) => partesPagas.filter(({ fp }) => pagaPeloApp(fp) === peloApp));
  const ficam = new Map<FormaPagamentoPedido, number>();
  for (const parte of [...noApp!, ...naLoja!.reverse()]) {
    const volta = Math.min(sobra, centavos(parte.valor));
    ficam.set(parte, (centavos(parte.valor) - volta) / 100);
    sobra -= volta;
  }
  return {
    ...pedido,
    partesPagas: partesPagas.flatMap((parte) => {
      const valor = ficam.get(parte)!;
      return valor ? { ...parte, valor } : [];
    }),
  };
}
