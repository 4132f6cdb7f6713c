import { excluir, type EntradaQueGrava } from '../core/lists/menu-da-linha';

/** Deletes a record after it was named: `excluirDeVez('a despesa Aluguel', …)`. */
export function excluirDeVez(qual: string, gravar: () => Promise<unknown>): EntradaQueGrava {
  const texto = `Deseja realmente excluir ${qual}? Esta ação é irreversível`;
  return { ...excluir(gravar, 'Muito cuidado', texto), feito: 'Excluído com sucesso!' };
}
