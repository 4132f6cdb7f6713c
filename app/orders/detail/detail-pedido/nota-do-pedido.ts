import { computed, inject, Injectable } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, from, of, switchMap } from 'rxjs';
import { AcaoService } from '../../../core/messages/acao.service';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { textoDaRecusa } from '../../../core/messages/texto-da-recusa';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import type { RespostaNotaFiscal } from '../../../fiscal/nota-fiscal';
import { NotaFiscalService } from '../../../fiscal/nota-fiscal.service';
import { PedidoService } from '../../pedido.service';
import { AcaoEmCurso } from './acao-em-curso';
import { PedidoAberto } from './pedido-aberto';

/** The fiscal receipt of the order. */
@Injectable()
export class NotaDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly emCurso = inject(AcaoEmCurso);
  private readonly notaFiscalService = inject(NotaFiscalService);
  private readonly pedidoService = inject(PedidoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** Read again whenever the order says something new about it. */
  private readonly ligacao = computed(() => this.aberto.pedido()?.notaFiscal ?? null, {
    equal: (a, b) => JSON.stringify(a) === JSON.stringify(b),
  });
  readonly documento = toSignal(
    toObservable(this.ligacao).pipe(
      switchMap((ligacao) => {
        if (!ligacao?.id) return of(undefined);
        return from(this.notaFiscalService.buscarUmaVezPorId(ligacao.id)).pipe(
          catchError((erro) => {
            this.errorHandlerService.registrarErro(erro);
            return EMPTY;
          }),
        );
      }),
    ),
  );

  emitirNfce(): Promise<void> {
    return this.emCurso.executar(async () => {
      const falha = 'Não foi possível emitir a NFC-e';
      const resposta = await this.pedir(() => this.notaFiscalService.emitir(this.pedido.id!), falha);
      if (!resposta?.msg) return;
      if (resposta.notaFiscal?.status === 'autorizado') this.msgService.exibirToast(resposta.msg);
      else this.msgService.exibirAlert(falha, resposta.msg);
    });
  }

  cancelarNfce(): Promise<void> {
    return this.emCurso.executar(async () => {
      const texto = 'Deseja realmente cancelar a nota fiscal?';
      const sim = await this.msgService.perguntar('CUIDADO', texto, { subtitulo: 'Cancelar NFC-e' });
      if (sim) await this.cancelar();
    });
  }

  /** Cancels it without a question. False when it still stands. */
  async cancelar(): Promise<boolean> {
    const { pedido } = this;
    if (!pedido.notaFiscal) return false;
    const falha = 'Não foi possível cancelar a NFC-e';
    const resposta = await this.pedir(() => this.notaFiscalService.cancelarPorPedido(pedido), falha);
    if (!resposta) return false;
    const cancelou = resposta.notaFiscal?.status === 'cancelado';
    if (cancelou) {
      const notaFiscal = { ...pedido.notaFiscal, cancelada: true, emitida: false };
      // The back end tells the order as well; nothing is lost when this does not get through.
      await this.pedidoService
        .atualizar({ ...pedido, notaFiscal }, pedido)
        .catch((erro) => this.errorHandlerService.registrarErro(erro));
    }
    if (resposta.msg) this.msgService.exibirToast(resposta.msg);
    return cancelou;
  }

  /** Undefined when the request failed, which the person then knows. */
  private async pedir(
    pedido: () => Promise<RespostaNotaFiscal>,
    falha: string,
  ): Promise<RespostaNotaFiscal | undefined> {
    try {
      return await this.loadingService.durante(pedido);
    } catch (erro) {
      const titulo = textoDaRecusa(erro) ? 'Atenção' : falha;
      this.acaoService.contarFalha(erro, titulo, 'Ocorreu um erro inesperado. Tente novamente!');
      return undefined;
    }
  }

  private get pedido() {
    return this.aberto.pedido()!;
  }
}
