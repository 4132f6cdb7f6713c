import { Injectable } from '@angular/core';
import { LocalService } from '../business-document/local.service';
import { abrirArquivo, salvarArquivo } from './arquivo';
import type { Relatorio } from './pdf';
import type { Folhas } from './planilha';

/**
 * Writes spreadsheets and PDFs and hands them to the person. What writes them is loaded with the first one.
 *
 *     await exportacaoService.salvarPlanilha('Clientes.xlsx', { Clientes: tabela(clientes, COLUNAS) });
 *     await exportacaoService.salvarPdf('Clientes.pdf', {
 *       titulo: 'Clientes',
 *       partes: [`Usuário: ${nome}`, tabela(clientes, COLUNAS)],
 *     });
 */
@Injectable({ providedIn: 'root' })
export class ExportacaoService {
  constructor(private readonly localService: LocalService) {}

  async salvarPlanilha(nome: string, folhas: Folhas): Promise<void> {
    const { escreverPlanilha } = await import('./planilha');
    await salvarArquivo(await escreverPlanilha(folhas, this.fuso), nome);
  }

  async salvarPdf(nome: string, relatorio: Relatorio): Promise<void> {
    await salvarArquivo(await this.escreverPdf(relatorio), nome);
  }

  /** Shows the report in a window of its own. The name is for where that is not possible. */
  async abrirPdf(nome: string, relatorio: Relatorio): Promise<void> {
    await abrirArquivo(await this.escreverPdf(relatorio), nome);
  }

  private async escreverPdf(relatorio: Relatorio): Promise<Blob> {
    const { escreverPdf } = await import('./pdf');
    return escreverPdf(relatorio, this.fuso);
  }

  private get fuso(): string | undefined {
    return this.localService.local?.timezone || undefined;
  }
}
