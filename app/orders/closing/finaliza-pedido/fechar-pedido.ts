/*
 * Runs the checks that stand between the button and a closed order, from the cheap ones on the
 * data to those that may have to ask or look something up. `finalizar` stops at the first that
 * fails, and `concluir` then saves, leaves the screen and notifies the customer. The page provides
 * this class itself, so `semResposta` lives as long as that page and links one attempt to the
 * next.
 */
import { inject, Injectable } from '@angular/core';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { Recusa } from '../../../core/recusa';
import { ExigirCaixaFinanceiroService } from '../../../finance/exigir-caixa-financeiro.service';
import { PedidoMudou } from '../../gravar-pedido';
import { permiteMover } from '../../movimentos';
import { NotificacaoService } from '../../notificacao.service';
import type { Pedido } from '../../record/pedido';
import { restante } from '../../record/partes-pagas';
import { PedidoService } from '../../pedido.service';
import { trocoInvalido } from '../../record/troco';
import { NotaEmitida } from '../nota-emitida.service';
import { aDividir, dividido } from '../conta-fechada';
import { OutraForma } from '../outra-forma.service';

const CONTA_MUDOU = 'Outra pessoa alterou a conta. Confira o total e finalize novamente.';

/** "Finalizar": checks the payment, asks for what it takes, and closes the order. */
@Injectable()
export class FecharPedido {
  private readonly pedidoService = inject(PedidoService);
  private readonly notificacao = inject(NotificacaoService);
  private readonly notaEmitida = inject(NotaEmitida);
  private readonly outraForma = inject(OutraForma);
  private readonly exigirCaixaFinanceiro = inject(ExigirCaixaFinanceiroService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);

  /** Nobody knows whether the last attempt has closed the order. */
  private semResposta = false;

  /**
   * `guardado` is the order as it is stored, `completo` says whether everything is filled in, and `sair` leaves the
   * screen of an order that is closed.
   */
  async finalizar(pedido: Pedido, guardado: Pedido, completo: () => boolean, sair: () => Promise<void>): Promise<void> {
    if (trocoInvalido(pedido)) {
      this.msgService.exibirToast('O cliente precisa efetuar o pagamento total do pedido!');
      return;
    }
    if (!completo()) {
      this.msgService.exibirToast('Verifique todos os campos e tente novamente!');
      return;
    }
    // The second question is put only if the first was allowed. Both services answer with a
    // boolean, and a no ends here without a further message.
    if (!(await this.outraForma.permitir(guardado, pedido)) || !(await this.exigirCaixaFinanceiro.exigir())) return;
    // The parts must cover what is still open, not always the total: if 74 of 80 was paid before,
    // they have to add up to 6. The comparison is in cents, so 33.33 and 66.66 for 100 are
    // refused.
    if (dividido(pedido) && restante(aDividir(pedido), pedido.formasPagamento!) !== 0) {
      const texto = 'A soma dos valores que você informou não está igual ao total do pedido. Altere e tente novamente!';
      this.msgService.exibirAlert('Aviso sobre o total', texto);
      return;
    }
    if (await this.notaEmitida.permitir(guardado, pedido)) await this.concluir({ ...pedido }, sair);
  }

  private async concluir(pedido: Pedido, sair: () => Promise<void>): Promise<void> {
    await this.acaoService.executar(
      async () => {
        try {
          // A false result means the order was closed already. If the last attempt ended without a
          // clear answer, that attempt probably closed it, so it counts as success and the
          // customer is still notified.
          const fechou = (await this.pedidoService.finalizar(pedido)) || this.semResposta;
          await sair();
          this.msgService.exibirToast(fechou ? 'Pedido finalizado com sucesso.' : 'O pedido já estava finalizado.');
          if (fechou) void this.notificacao.enviar('cliente', pedido);
        } catch (erro) {
          // `PedidoMudou` is a clear answer: this attempt closed nothing. Any other error leaves
          // the outcome open.
          this.semResposta = !(erro instanceof PedidoMudou);
          // If the changed order can still be closed, the staff is asked to check the new total
          // and try again. Otherwise the original error goes on to `executar`.
          throw erro instanceof PedidoMudou && permiteMover(erro.pedido, 'finalizar')
            ? new Recusa(CONTA_MUDOU, erro.titulo)
            : erro;
        }
      },
      'Falha ao finalizar',
      'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!',
    );
  }
}
