import { FormaPagamentoTipo, type TipoCartao } from '../../../core/business-document/local';
import type { CamposDoNegocio } from './formulario-do-negocio';

/** The kinds of card without any brand, of which the last one was taken away. */
export function cartoesSemBandeira({
  cartoes,
  bandeiras,
}: Pick<CamposDoNegocio, 'cartoes' | 'bandeiras'>): TipoCartao[] {
  return cartoes.filter((tipo) => bandeiras[tipo]?.length === 0);
}

/** What is missing or wrong beyond single fields; undefined when the business can be saved. */
export function problemaAoSalvar(campos: CamposDoNegocio): string | undefined {
  const ehLink = (perfil: string | null) => /http|www|@/.test(perfil ?? '');
  if (ehLink(campos.instagram)) return 'Digite somente o nome do seu Instagram.';
  if (ehLink(campos.facebook)) return 'Digite somente o nome do seu Facebook.';
  if (campos.fps.includes(FormaPagamentoTipo.pix) && !campos.chavesPix?.length) return 'Adicione chave Pix!';
  if (cartoesSemBandeira(campos).length) return 'Há cartões sem bandeiras adicionadas.';
  return undefined;
}
