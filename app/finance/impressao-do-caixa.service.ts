import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { MsgService } from '../core/messages/msg.service';
import { TipoImpressao } from '../printing/impressao';
import { PrintService } from '../printing/print.service';

/** A cash register on paper. */
@Injectable({ providedIn: 'root' })
export class ImpressaoDoCaixa {
  constructor(
    private readonly printService: PrintService,
    private readonly msgService: MsgService,
  ) {}

  async imprimirResumo(caixaId: string): Promise<void> {
    const impressora = await this.escolherImpressora();
    if (impressora) this.printService.imprimirCaixa(impressora, TipoImpressao.resumoCaixa, caixaId);
  }

  /** The register that was closed last. */
  imprimirFechamento(impressora: string): void {
    this.printService.imprimirCaixa(impressora, TipoImpressao.fecharCaixa);
  }

  /** Asks only where there are several. Undefined when nothing is to be printed. */
  async escolherImpressora(): Promise<string | undefined> {
    const impressoras = await firstValueFrom(this.printService.listarImpressoras());
    if (!impressoras.length) this.msgService.exibirToast('Não tem nenhuma impressora cadastrada!');
    if (impressoras.length < 2) return impressoras[0]?.id;
    return this.msgService.perguntarComo(
      'Impressora',
      'Escolha uma opção para imprimir o caixa:',
      Object.fromEntries(impressoras.map(({ id, nome }) => [id, nome])),
      { nao: 'Fechar', sim: 'Imprimir', exigir: 'Não foi possível imprimir !' },
    );
  }
}
