import { centavos } from '../../core/dinheiro';
import { StatusPagamento, type Pagamento } from './pedido';

/** In reais: what has gone back to the customer of all that he has paid for an order in the app, whatever became of it. */
export function estornado(pagamentos: readonly Pagamento[]): number {
  const voltou = ({ status, valor, devolvido }: Pagamento) =>
    centavos(devolvido) + (status === StatusPagamento.estornado ? centavos(valor) : 0);
  return pagamentos.reduce((soma, pagamento) => soma + voltou(pagamento), 0) / 100;
}
