import { abrirArquivo, salvarArquivo } from './arquivo';
import type { Relatorio } from './pdf';
import type { Folhas } from './planilha';

/*
 * Writes spreadsheets and PDFs and hands them to the person. What writes them is loaded with the first one.
 *
 *     await salvarPlanilha('Clientes.xlsx', { Clientes: tabela(clientes, COLUNAS) });
 *     await salvarPdf('Clientes.pdf', { titulo: 'Clientes', partes: [`Usuário: ${nome}`, tabela(clientes, COLUNAS)] });
 */

/** The sheets by their names. */
export async function salvarPlanilha(nome: string, folhas: Folhas): Promise<void> {
  const { escreverPlanilha } = await import('./planilha');
  await salvarArquivo(await escreverPlanilha(folhas), nome);
}

export async function salvarPdf(nome: string, relatorio: Relatorio): Promise<void> {
  const { escreverPdf } = await import('./pdf');
  await salvarArquivo(escreverPdf(relatorio), nome);
}

/** Shows the report in a window of its own. The name is for where that is not possible. */
export async function abrirPdf(nome: string, relatorio: Relatorio): Promise<void> {
  const { escreverPdf } = await import('./pdf');
  await abrirArquivo(escreverPdf(relatorio), nome);
}
