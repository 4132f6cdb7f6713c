import { lerCor, textoSobre } from '../core/look/cores';

interface Cores {
  fundo?: string | null;
  texto?: string | null;
}

/**
 * Colours of a title on a band: those that the business has chosen for it, else those of its theme. Without a colour for
 * the text, the one that can be read.
 */
export function corDaFaixa({ fundo, texto }: Cores, doTema: Required<Cores>) {
  const rgb = fundo ? lerCor(fundo) : undefined;
  // A colour alone: a background might also fetch a picture from anywhere.
  return { 'background-color': fundo || doTema.fundo, color: texto || (rgb ? textoSobre(rgb) : doTema.texto) };
}
