/*
 * Closes a table's order from one form, and prints it if asked. The stored order feeds
 * `FormularioDoFechamento`, whose `pedido` signal is that order with the decisions typed so far;
 * the computed values and the checks read it. `finalizar` goes through the discount, the cash
 * handed over and the permission for another way of payment, and only then calls the service. Each
 * of these can stop it with nothing saved.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { LocalService } from '../../../core/business-document/local.service';
import { dinheiro } from '../../../core/dinheiro';
import { Campo } from '../../../core/forms/campo';
import { Mascara } from '../../../core/forms/mascara';
import { AcaoService } from '../../../core/messages/acao.service';
import { perguntarAoSair } from '../../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../../core/messages/msg.service';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { horaDoDia } from '../../../core/time/data-hora';
import { PrintService } from '../../../printing/print.service';
import { totalNegativo } from '../../record/conta-do-pedido';
import { faltaPagar, jaPago } from '../../record/partes-pagas';
import { aDevolver } from '../../record/recebimentos';
import { seguirPedido } from '../../seguir-pedido';
import { ConsumoService } from '../../tables/consumo.service';
import { trocoInvalido } from '../../record/troco';
import { EscolhaDaForma } from '../../../payment/campos-do-pagamento/escolha-da-forma';
import { AjusteDaConta } from '../ajuste-da-conta';
import { formasDoCliente } from '../formas-oferecidas';
import { FormularioDoFechamento } from '../formulario-do-fechamento';
import { LinhasDaConta } from '../linhas-da-conta';
import { OutraForma } from '../outra-forma.service';

/** Closes the order of a table in a few taps. */
@Component({
  selector: 'page-finaliza-pedido-consumo',
  imports: [
    BotaoSalvar,
    AjusteDaConta,
    CabecalhoTela,
    Campo,
    EscolhaDaForma,
    IonButton,
    IonContent,
    IonInput,
    IonSpinner,
    LinhasDaConta,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './finaliza-pedido-consumo.page.html',
})
export class FinalizaPedidoConsumoPage {
  readonly id = input<string>();

  private readonly consumoService = inject(ConsumoService);
  private readonly printService = inject(PrintService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * The callback runs later than this line, so it may read `formulario`, which is set further
   * down.
   */
  private readonly sair = perguntarAoSair(() => this.formulario.campos.dirty);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly outraForma = inject(OutraForma);

  protected readonly dinheiro = dinheiro;
  protected readonly horaDoDia = horaDoDia;
  protected readonly jaPago = jaPago;
  protected readonly faltaPagar = faltaPagar;

  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * The next three fields build on each other and must stay in this order: the id gives the stored
   * order, that gives the form, and the form gives the edited order.
   */
  private readonly guardado = seguirPedido(this.id);
  protected readonly formulario = new FormularioDoFechamento(this.guardado);
  protected readonly pedido = this.formulario.pedido;
  /**
   * Computed lazily, so the template may read it only once there is an order. The online way is
   * taken out first, as it is not one to choose at the table.
   */
  protected readonly formasPagamento = computed(() => {
    const formas = (this.local()?.fps ?? []).filter((forma) => forma !== FormaPagamentoTipo.online);
    return formasDoCliente(formas, this.pedido()!);
  });
  /**
   * Compares the stored order with the total of the edited one, so a discount shows its effect
   * before anything is saved.
   */
  protected readonly sobras = computed(() => aDevolver(this.guardado()!, this.pedido()!.valor_total));
  protected readonly isDinheiro = computed(() => this.pedido()?.forma_pagamento === FormaPagamentoTipo.dinheiro);

  /**
   * Needs a loaded order. A discount of 20.01 on a bill of 20 gives -0.01: the discount is
   * dropped, the staff is told, and false stops the caller.
   */
  protected conferirDesconto(): boolean {
    if (!totalNegativo(this.pedido()!)) return true;
    this.formulario.semDesconto();
    this.msgService.exibirAlert('Desconto inválido', 'O desconto não pode ser maior que o valor total.');
    return false;
  }

  protected async finalizar(imprimir: boolean): Promise<void> {
    // Read once, so that the checks, the saving and the printing all work on the same order even
    // if the signal changes during an await.
    const pedido = this.pedido();
    // The test for a missing order comes first because `conferirDesconto` relies on there being
    // one.
    if (!pedido || this.formulario.acabouDeMudar || !this.conferirDesconto()) return;
    if (trocoInvalido(pedido)) {
      this.msgService.exibirToast('O cliente precisa efetuar o pagamento total do pedido.');
      return;
    }
    if (!(await this.outraForma.permitir(this.guardado()!, pedido))) return;
    await this.acaoService.executar(
      async () => {
        // The service gets a shallow copy, so fields it may set do not change the object that the
        // signal holds.
        await this.consumoService.finalizar({ ...pedido });
        this.msgService.exibirToast('Pedido finalizado com sucesso.');
        // Reached only after the order was closed, as a failure above skips it. Printing is not
        // awaited, so a slow printer does not hold up the screen.
        if (imprimir) {
          void this.printService.imprimir(pedido.id!, () => void this.navegacao.abrirModal('ImpressaoPage'));
        }
      },
      'Falha ao finalizar',
      'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!',
    );
    await this.sair();
  }
}
