import { excluir, type EntradaQueGrava } from '../core/lists/menu-da-linha';
import { AVISO_DO_ESTOQUE_MS } from './aviso-do-estoque';

type Textos = Required<Pick<EntradaQueGrava, 'pergunta' | 'gravar' | 'feito' | 'tituloDaFalha'>>;

/** The entry of a row's menu that deletes it from the stock. */
export function excluirDoEstoque({ pergunta, gravar, ...textos }: Textos): EntradaQueGrava {
  const textoDaFalha = 'Ocorreu um erro inesperado. Tente novamente mais tarde.';
  const duracao = AVISO_DO_ESTOQUE_MS;
  return { ...excluir(gravar, pergunta.titulo, pergunta.texto), ...textos, duracao, textoDaFalha };
}
