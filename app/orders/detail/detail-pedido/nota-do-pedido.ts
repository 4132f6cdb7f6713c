/*
 * Follows the receipt of the open order and issues or cancels it. The id of the receipt comes from
 * PedidoAberto and drives a live query, whose latest answer is documento. Both actions started
 * from the screen run through AcaoEmCurso and leave the work to ContatoFiscal.
 */
import { computed, inject, Injectable } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, of, switchMap } from 'rxjs';
import { MsgService } from '../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { ContatoFiscal } from '../../../fiscal/contato-fiscal.service';
import { NotaFiscalService } from '../../../fiscal/nota-fiscal.service';
import { AcaoEmCurso } from './acao-em-curso';
import { PedidoAberto } from './pedido-aberto';

/** The fiscal receipt of the order. */
@Injectable()
export class NotaDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly emCurso = inject(AcaoEmCurso);
  private readonly notaFiscalService = inject(NotaFiscalService);
  private readonly contatoFiscal = inject(ContatoFiscal);
  private readonly msgService = inject(MsgService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /**
   * Being a computed string, it does not restart the query when the order changes but keeps the
   * same receipt.
   */
  private readonly id = computed(() => this.aberto.pedido()?.notaFiscal?.id);
  /** Live: the tax authority may take its time. */
  readonly documento = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => {
        if (!id) return of(undefined);
        return this.notaFiscalService.buscarPorId(id).pipe(
          catchError((erro) => {
            this.errorHandlerService.registrarErro(erro);
            // EMPTY ends only this query: documento keeps its last value, and another id still
            // starts a new one. An error let through would be thrown at whoever reads the signal.
            return EMPTY;
          }),
        );
      }),
    ),
  );

  emitirNfce(): Promise<void> {
    return this.emCurso.executar(async () => {
      await this.contatoFiscal.emitir(() => this.notaFiscalService.emitir(this.pedido.id!));
    });
  }

  cancelarNfce(): Promise<void> {
    return this.emCurso.executar(async () => {
      const texto = 'Deseja realmente cancelar a nota fiscal?';
      const sim = await this.msgService.perguntar('CUIDADO', texto, { subtitulo: 'Cancelar NFC-e' });
      if (sim) await this.cancelar();
    });
  }

  /** Cancels it without a question; the back end tells the order. False when it still stands. */
  async cancelar(): Promise<boolean> {
    // PassosDaEquipe calls this from within its own executar, so none is started here. An order
    // without a receipt gives false.
    const { notaFiscal } = this.pedido;
    return Boolean(notaFiscal) && this.contatoFiscal.cancelar(notaFiscal!);
  }

  private get pedido() {
    return this.aberto.pedido()!;
  }
}
