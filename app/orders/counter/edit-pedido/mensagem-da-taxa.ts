import { StatusEntrega, type Pedido } from '../../record/pedido';

export const TAXA_A_CONFIRMAR = 'Taxa de entrega a confirmar!';

/** What the staff has to know about the fee that was found. */
export function mensagemDaTaxa(
  { st_entrega, valor_entrega }: Pick<Pedido, 'st_entrega' | 'valor_entrega'>,
  atual: string | null,
): string | null {
  if (st_entrega === StatusEntrega.distanciaMaior) return 'Distância máxima para entrega atingida!';
  if (valor_entrega > 0) return null;
  if (st_entrega === StatusEntrega.novoBairro) return TAXA_A_CONFIRMAR;
  return st_entrega === StatusEntrega.gratis ? 'Entrega Grátis!' : atual;
}
