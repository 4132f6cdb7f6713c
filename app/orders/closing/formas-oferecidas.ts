import { FormaPagamentoTipo, type Local } from '../../core/business-document/local';
import { chaveDoCliente } from '../record/chave-do-cliente';
import type { Pedido } from '../record/pedido';

const { dinheiro, online, prazo } = FormaPagamentoTipo;

const TODAS = Object.values(FormaPagamentoTipo);

/**
 * How an order can be paid when the staff closes it. What is paid in the app only the customer can pay, and where the business
 * gives no credit, no screen shows who owes.
 */
export function formasAoFechar({ fps = [], config }: Partial<Pick<Local, 'fps' | 'config'>>): FormaPagamentoTipo[] {
  const soOnline = fps.length > 0 && fps.every((forma) => forma === online);
  const formas = (soOnline ? semVendaAPrazo(TODAS) : fps).filter((forma) => forma !== online);
  return config?.vendaPrazo && !formas.includes(prazo) ? [...formas, prazo] : formas;
}

/** The same for an order that begins at the counter. */
export function formasOferecidas(local: Partial<Pick<Local, 'fps' | 'config'>>): FormaPagamentoTipo[] {
  const formas = formasAoFechar(local);
  return formas.length ? formas : [dinheiro];
}

/** The same for a part of a bill, which nobody buys on credit. */
export function formasAoDividir({ fps = [] }: Partial<Pick<Local, 'fps'>>): FormaPagamentoTipo[] {
  const aceitas = fps.every((forma) => forma === online) ? TODAS : fps;
  const formas = aceitas.filter((forma) => forma !== online && forma !== prazo);
  return formas.length ? formas : [dinheiro];
}

/** The ways of payment for whoever has ordered this: nobody can owe what nobody knows him to have bought. */
export function formasDoCliente(
  formas: FormaPagamentoTipo[],
  { cliente }: Pick<Pedido, 'cliente'>,
): FormaPagamentoTipo[] {
  return chaveDoCliente(cliente) ? formas : semVendaAPrazo(formas);
}

/** The same for somebody of whom only the name is known. */
export function semVendaAPrazo(formas: FormaPagamentoTipo[]): FormaPagamentoTipo[] {
  return formas.filter((forma) => forma !== prazo);
}
