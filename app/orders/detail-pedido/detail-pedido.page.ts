import { Component, effect, inject, input, signal, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Pedido } from '../../core/pedido';
import { CabecalhoTela } from '../../shell/cabecalho-tela';
import type { Agendamento } from '../agendamento';
import { StatusDoPedido } from '../status-do-pedido';
import { PedidoAberto } from './pedido-aberto';

/** One order, live, for the staff who takes it through its day and for the customer who waits for it. */
@Component({
  selector: 'page-detail-pedido',
  imports: [CabecalhoTela, IonContent, StatusDoPedido],
  providers: [PedidoAberto],
  templateUrl: './detail-pedido.page.html',
  styleUrl: './detail-pedido.page.scss',
})
export class DetailPedidoPage implements OnInit {
  readonly id = input<string>();
  /** Shown until the order itself has been read. */
  readonly pedido = input<Pedido>();
  /** The slot that it is booked for. */
  readonly agendamento = input<Agendamento>();
  /** Leaves out status, customer, deliverer and number of persons. */
  readonly ocultaDetalhes = input(false);
  /** Leaves out how the order is getting on. */
  readonly ocultaAcompanhamento = input(false);
  /** What the counter editor leaves out when the staff changes the order. */
  readonly ocultaTipoEdicao = input(false);
  readonly ocultaMesaEdicao = input(false);

  protected readonly aberto = inject(PedidoAberto);
  /** A screen can close only once it stands. */
  private readonly entrou = signal(false);

  constructor() {
    effect(() => {
      if (this.entrou() && (!this.id() || this.aberto.sumiu())) void this.aberto.fechar();
    });
  }

  ngOnInit(): void {
    const id = this.id();
    if (id) this.aberto.abrir(id, this.pedido());
  }

  ionViewDidEnter(): void {
    this.entrou.set(true);
  }
}
