/*
 * Picks a printer and sends it the summary or the closing of a cash register. The summary chooses
 * its printer here, while the closing expects an id that the caller already has, for instance from
 * escolherImpressora.
 */
import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AcaoService } from '../core/messages/acao.service';
import { MsgService } from '../core/messages/msg.service';
import { TipoImpressao, type Impressora } from '../printing/impressao';
import { PrintService } from '../printing/print.service';

const INESPERADO = 'Ocorreu um erro inesperado, feche a página e tente novamente!';

/** A cash register on paper. */
@Injectable({ providedIn: 'root' })
export class ImpressaoDoCaixa {
  constructor(
    private readonly printService: PrintService,
    private readonly msgService: MsgService,
    private readonly acaoService: AcaoService,
  ) {}

  async imprimirResumo(caixaId: string): Promise<void> {
    const impressora = await this.escolherImpressora();
    // No printer means a failed listing, an empty list or no choice, and then nothing is sent.
    if (impressora) this.printService.imprimirCaixa(impressora, TipoImpressao.resumoCaixa, caixaId);
  }

  /** The register that was closed last. */
  imprimirFechamento(impressora: string): void {
    this.printService.imprimirCaixa(impressora, TipoImpressao.fecharCaixa);
  }

  /** Asks only where there are several. Undefined when nothing is to be printed. */
  async escolherImpressora(): Promise<string | undefined> {
    let impressoras: Impressora[] = [];
    // Takes just the first list that arrives and leaves it in the outer variable, since the result
    // of executar is used only to tell success from failure.
    const listar = async () => (impressoras = await firstValueFrom(this.printService.listarImpressoras()));
    if (!(await this.acaoService.executar(listar, 'ATENÇÃO', INESPERADO))) return undefined;
    if (!impressoras.length) this.msgService.exibirToast('Não tem nenhuma impressora cadastrada!');
    // One printer is taken without asking; with none, the optional access gives undefined.
    if (impressoras.length < 2) return impressoras[0]?.id;
    return this.msgService.perguntarComo(
      'Impressora',
      'Escolha uma opção para imprimir o caixa:',
      Object.fromEntries(impressoras.map(({ id, nome }) => [id, nome])),
      { nao: 'Fechar', sim: 'Imprimir', exigir: 'Não foi possível imprimir !' },
    );
  }
}
