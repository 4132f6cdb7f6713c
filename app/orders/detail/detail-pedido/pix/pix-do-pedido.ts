/*
 * Shows the PIX code of the open order and its amount, and tells whether the payment is still
 * awaited. Two live sources meet here: the order from PedidoAberto, which carries the code, and
 * its latest payment from PedidoService.
 */
import { Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { switchMap } from 'rxjs';
import { dinheiro } from '../../../../core/dinheiro';
import { insistir } from '../../../../core/data/insistir';
import { CodigoCopiavel } from '../../../../payment/codigo-copiavel';
import { encerrado } from '../../../movimentos';
import { StatusPagamento } from '../../../record/pedido';
import { PedidoService } from '../../../pedido.service';
import { PedidoAberto } from '../pedido-aberto';

/** The code with which the customer pays an order by an automatic PIX. It goes away with the payment. */
@Component({
  selector: 'pix-do-pedido',
  imports: [CodigoCopiavel, IonSpinner],
  templateUrl: './pix-do-pedido.html',
  styleUrl: './pix-do-pedido.scss',
})
export class PixDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly pedidoService = inject(PedidoService);

  private readonly id = computed(() => this.aberto.pedido()!.id!);
  private readonly pagamentos = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.pedidoService.buscarUltimoPagamentoPedido(id)),
      insistir(),
    ),
  );
  /**
   * The code counts only once a payment is known. While the payments load, or if there are none,
   * both texts below are empty strings.
   */
  private readonly pix = computed(() => (this.pagamentos()?.length ? this.aberto.pedido()?.pixOnline : null));
  protected readonly qrCode = computed(() => this.pix()?.qrcode ?? '');
  protected readonly qrCodeText = computed(() => this.pix()?.chave ?? '');
  protected readonly valor = computed(() => dinheiro(this.aberto.pedido()?.valor_total));
  protected readonly pendente = computed(() => {
    const pedido = this.aberto.pedido();
    // Pending needs both sources to agree: a first payment that is still pending, and an order
    // neither paid nor closed. Whichever changes first ends the wait.
    const espera = this.pagamentos()?.[0]?.status === StatusPagamento.pendente;
    return Boolean(pedido) && espera && !pedido!.pago && !encerrado(pedido!);
  });
}
