import { lerCor, textoSobre } from '../core/look/cores';

/** Colours of a title on a band. Without a colour for the text, the one that can be read on it. */
export function corDaFaixa(fundo: string, texto?: string | null): { background: string; color: string } {
  const rgb = lerCor(fundo);
  return { background: fundo, color: texto || (rgb ? textoSobre(rgb) : 'var(--custom-primary-contrast)') };
}
