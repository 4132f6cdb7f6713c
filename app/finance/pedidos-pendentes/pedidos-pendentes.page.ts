/*
 * Follows one customer's sales on credit live and lets the staff take payment for the ones that
 * are ticked. The customer's `id` drives a stream of sales, and from that one signal come the
 * filtered list, the ticks and the totals. Each new list ticks again whatever is overdue or on a
 * closed bill. `receber` then asks how the ticked sales are paid, marks their orders as paid and
 * leaves the screen. The inputs `pendentes` and `pagos` decide only which sales are listed, not
 * which are loaded.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { Timestamp } from 'firebase/firestore';
import { addIcons } from 'ionicons';
import { openOutline } from 'ionicons/icons';
import { switchMap } from 'rxjs';
import { UsuarioService } from '../../accounts/usuario.service';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { centavos, dinheiro, dinheiroDigitado } from '../../core/dinheiro';
import { Lista } from '../../core/lists/lista';
import { Marcacao } from '../../core/lists/marcacao';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataLegivel } from '../../core/time/calendario';
import { dataHora } from '../../core/time/data-hora';
import { diaEm } from '../../core/time/fuso';
import { estaFaturada, type VendaPrazo } from '../venda-prazo';
import { ConfirmarPagamentoService } from '../confirmar-pagamento.service';
import { VendaPrazoService } from '../venda-prazo.service';

// Registered when the module loads, so that an `ion-icon` can find the drawing by the name
// "open-outline".
addIcons({ openOutline });

const SUPORTE = 'Tente novamente mais tarde ou entre em contato com nosso suporte técnico!';

/** What one customer has bought on credit: the sales that he still owes, to be collected, or those that he has paid. */
@Component({
  selector: 'page-pedidos-pendentes',
  imports: [IonButton, IonCheckbox, IonFooter, IonIcon, NgTemplateOutlet, PARTES_DA_LISTA],
  templateUrl: './pedidos-pendentes.page.html',
  styleUrl: './pedidos-pendentes.page.scss',
})
export class PedidosPendentesPage {
  private readonly vendaPrazoService = inject(VendaPrazoService);
  private readonly confirmarPagamento = inject(ConfirmarPagamentoService);
  private readonly usuarioService = inject(UsuarioService);
  private readonly localService = inject(LocalService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * Obtained while the page is constructed, and called only once a payment has gone through.
   */
  private readonly sair = this.navegacao.saidaDaTela();

  /** Of the customer. */
  readonly id = input.required<string>();
  readonly nome = input('');
  readonly titulo = input('');
  readonly pendentes = input(false);
  readonly pagos = input(false);
  readonly pagar = input(false);

  /**
   * Undefined until the first list arrives, which is why readers write `?.` or `?? []`. When `id`
   * changes, `switchMap` drops the former customer's stream, so sales of two customers never mix.
   */
  private readonly pedidos = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.vendaPrazoService.listarVendasDoCliente(id)),
      avisarFalha(),
    ),
  );
  /**
   * A settled sale shows only with `pagos`, any other only with `pendentes`; with neither input
   * set the list is empty. While the sales are loading the result stays undefined, which is not
   * the same as an empty list.
   */
  protected readonly pedidosFiltro = new Lista(
    computed(() => this.pedidos()?.filter((venda) => (estaFaturada(venda) ? this.pagos() : this.pendentes()))),
  );
  /**
   * Built on all of the customer's sales, not on the filtered list.
   */
  private readonly marcacao = new Marcacao<VendaPrazo>(this.pedidos);
  protected readonly linhas = computed(() => this.pedidosFiltro.visiveis().map((venda) => this.linha(venda)));

  /**
   * An answer that comes late for a former customer is dropped by `switchMap`.
   */
  protected readonly celular = toSignal(toObservable(this.id).pipe(switchMap((id) => this.buscarCelular(id))));

  protected readonly valorPagar = computed(() => somar(this.marcacao.marcados()));
  protected readonly valorTotal = computed(() => somar((this.pedidos() ?? []).filter(({ faturado }) => !faturado)));
  protected readonly dinheiro = dinheiro;

  constructor() {
    // What is due, or stands on a closed bill, is what the customer has come to pay.
    effect(() => {
      // Runs again with each list that arrives. The clock is no signal, so a sale that falls due
      // while the screen is open is not ticked by the passing of time alone.
      const devidas = (this.pedidos() ?? []).filter(
        (venda) => !estaFaturada(venda) && (isVencido(venda) || isFechado(venda)),
      );
      this.marcacao.marcar(devidas.map(({ id }) => id));
    });
  }

  /**
   * An overdue sale cannot be unticked by hand, and a settled one cannot be ticked. A sale that
   * was ticked only because its bill is closed can still be taken out.
   */
  protected toggleMarcado(venda: VendaPrazo): void {
    if (!isVencido(venda) && !estaFaturada(venda)) this.marcacao.alternar(venda);
  }

  /**
   * The modal needs the id of the order, not that of the sale's own document.
   */
  protected async abrirPedido({ pedidoId }: VendaPrazo): Promise<void> {
    await this.navegacao.abrirModal('DetailPedidoPage', { id: pedidoId });
  }

  protected async receber(): Promise<void> {
    // Taken once, before the question is asked, so that the amount confirmed and the orders paid
    // belong to the same sales even if a new list arrives while the dialog is open.
    const escolhidas = this.marcacao.marcados();
    const valor = dinheiroDigitado(somar(escolhidas));
    const texto = `Confirma o pagamento do valor de R$ ${valor}?`;
    const pagamento = await this.confirmarPagamento.perguntar('Confirmar pagamento?', texto);
    if (!pagamento) return;
    // Each order is paid in a transaction of its own. `Promise.all` rejects at the first failure
    // but undoes nothing, so other orders may be paid all the same.
    const receber = () =>
      Promise.all(escolhidas.map(({ pedidoId }) => this.vendaPrazoService.pagarPedido(pedidoId, pagamento.fp)));
    const quais = this.pedidos()?.length === 1 ? 'o pedido' : 'algum ou nenhum dos pedidos';
    // After a failure the screen stays open, and neither the toast nor the exit below is reached.
    if (!(await this.acaoService.executar(receber, 'Erro inesperado', `Não foi possível pagar ${quais}. ${SUPORTE}`))) {
      return;
    }
    this.msgService.exibirToast(
      escolhidas.length === 1
        ? 'O pedido será faturado em segundo plano!'
        : 'Os pedidos serão faturados em segundo plano!',
    );
    await this.sair();
  }

  /** The sales show also when nothing more is known of the customer. */
  private async buscarCelular(id: string): Promise<string | null | undefined> {
    // Without the `catch`, a failed read would put the signal into an error state, and reading
    // `celular` would then throw. As it is, a failure looks the same as a customer who was not
    // found.
    const usuario = await this.usuarioService.buscarPorLocal(this.localService.id!, id).catch(() => undefined);
    return usuario?.celular;
  }

  private linha(venda: VendaPrazo) {
    const faturada = estaFaturada(venda);
    // A sale paid after its due day keeps that past date, so it must not count as overdue once it
    // is settled.
    const vencida = isVencido(venda) && !faturada;
    return {
      venda,
      faturada,
      vencida,
      marcada: this.marcacao.tem(venda),
      valor: dinheiro(venda.valorPedido),
      vencimento: dia(venda.dataVencimento),
      pagamento: dia(venda.faturamento),
      registro: dataHora(venda.dataRegistro),
    };
  }
}

/**
 * Compares moments, not days: a sale due on the 10th at 23:59 is not overdue until that minute has
 * come. Without a due date it is never overdue.
 */
function isVencido({ dataVencimento }: VendaPrazo): boolean {
  return Boolean(dataVencimento && dataVencimento.toDate() < new Date());
}

/**
 * Sales that stand on no bill have no closing date and never count as closed.
 */
function isFechado({ dataFechamento }: VendaPrazo): boolean {
  return Boolean(dataFechamento && dataFechamento.toDate() < new Date());
}

function dia(quando: Timestamp | null | undefined): string {
  return quando ? dataLegivel(diaEm(quando.toDate())) : '';
}

/**
 * Adds in whole cents, because sums of fractions drift: 0.1 + 0.2 gives 0.30000000000000004, while
 * 10 + 20 = 30 cents gives 0.3. No sales give 0.
 */
function somar(vendas: VendaPrazo[]): number {
  return vendas.reduce((soma, { valorPedido }) => soma + centavos(valorPedido), 0) / 100;
}
