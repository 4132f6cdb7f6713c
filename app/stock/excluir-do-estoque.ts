import { excluir, type EntradaQueGrava } from '../core/lists/menu-da-linha';

type Textos = Required<Pick<EntradaQueGrava, 'pergunta' | 'gravar' | 'feito' | 'tituloDaFalha'>>;

/** The entry of a row's menu that deletes it from the stock. */
export function excluirDoEstoque({ pergunta, gravar, ...textos }: Textos): EntradaQueGrava {
  const textoDaFalha = 'Ocorreu um erro inesperado. Tente novamente mais tarde.';
  return { ...excluir(gravar, pergunta.titulo, pergunta.texto), ...textos, textoDaFalha };
}
