import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { switchMap } from 'rxjs';
import { insistir } from '../../../../core/data/insistir';
import { copiarTexto } from '../../../../core/device/copiar-texto';
import { encerrado } from '../../../movimentos';
import { StatusPagamento } from '../../../pedido';
import { PedidoService } from '../../../pedido.service';
import { PedidoAberto } from '../pedido-aberto';

const AVISO_MS = 3000;

/** The code with which the customer pays an order by an automatic PIX. It goes away with the payment. */
@Component({
  selector: 'pix-do-pedido',
  imports: [IonSpinner],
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
  private readonly pix = computed(() => (this.pagamentos()?.length ? this.aberto.pedido()?.pixOnline : null));
  protected readonly qrCode = computed(() => this.pix()?.qrcode ?? '');
  protected readonly qrCodeText = computed(() => this.pix()?.chave ?? '');
  protected readonly pendente = computed(() => {
    const pedido = this.aberto.pedido();
    const espera = this.pagamentos()?.[0]?.status === StatusPagamento.pendente;
    return Boolean(pedido) && espera && !pedido!.pago && !encerrado(pedido!);
  });

  protected readonly exibirMsgCodigo = signal(false);
  private aviso?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.aviso));
    effect(() => {
      if (this.pendente() && this.qrCodeText()) untracked(() => void this.copiarCodigo());
    });
  }

  protected async copiarCodigo(): Promise<void> {
    if (!(await copiarTexto(this.qrCodeText())) || this.exibirMsgCodigo()) return;
    this.exibirMsgCodigo.set(true);
    this.aviso = setTimeout(() => this.exibirMsgCodigo.set(false), AVISO_MS);
  }
}
