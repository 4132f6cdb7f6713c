/*
 * Shows an order with its total, its ways of payment and what is still open, and closes it. As on
 * the table screen, the stored order feeds `FormularioDoFechamento`, and nearly everything shown
 * is computed from the edited `pedido`. Many of these signals assert that the order exists, so the
 * template must not read them before it has loaded. A split is made in a modal and put back into
 * the form, and `FecharPedido` does the checks and the saving.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { printOutline, trashOutline } from 'ionicons/icons';
import { enderecoEmLinhas } from '../../../core/business-document/endereco-em-linhas';
import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { LocalService } from '../../../core/business-document/local.service';
import { dinheiro } from '../../../core/dinheiro';
import { perguntarAoSair } from '../../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../../core/messages/msg.service';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { PrintService } from '../../../printing/print.service';
import { totalNegativo } from '../../record/conta-do-pedido';
import { parteDoPagamento } from '../../record/textos-do-pagamento';
import { pagoOnline } from '../../record/pago-online';
import { faltaPagar, jaPago } from '../../record/partes-pagas';
import { aDevolver } from '../../record/recebimentos';
import { TipoPedido, type FormaPagamentoPedido } from '../../record/pedido';
import { seguirPedido } from '../../seguir-pedido';
import { DetalheDaForma } from '../../../payment/campos-do-pagamento/detalhe-da-forma';
import { EscolhaDaForma } from '../../../payment/campos-do-pagamento/escolha-da-forma';
import { cartoesDaMaquininha } from '../../../payment/formas-de-pagamento';
import { aDividir, dividido } from '../conta-fechada';
import { formasAoFechar, formasDoCliente } from '../formas-oferecidas';
import { AjusteDaConta } from '../ajuste-da-conta';
import { FormularioDoFechamento, soNoApp } from '../formulario-do-fechamento';
import { LinhasDaConta } from '../linhas-da-conta';
import { FecharPedido } from './fechar-pedido';

// Ionicons finds an icon by name only after it was registered, so an icon newly used in the
// template has to be added here.
addIcons({ printOutline, trashOutline });

/** Takes the payment of an order and closes it. */
@Component({
  selector: 'page-finaliza-pedido',
  imports: [
    BotaoSalvar,
    AjusteDaConta,
    CabecalhoTela,
    DetalheDaForma,
    EscolhaDaForma,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    LinhasDaConta,
    ReactiveFormsModule,
  ],
  providers: [FecharPedido],
  templateUrl: './finaliza-pedido.page.html',
  styleUrl: './finaliza-pedido.page.scss',
})
export class FinalizaPedidoPage {
  readonly id = input<string>();

  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  private readonly printService = inject(PrintService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly fecharPedido = inject(FecharPedido);

  protected readonly parteDoPagamento = parteDoPagamento;
  protected readonly dinheiro = dinheiro;

  private readonly local = toSignal(this.localService.local$);
  /**
   * The order of these three fields matters, since each is built from the one before it.
   */
  private readonly guardado = seguirPedido(this.id);
  protected readonly formulario = new FormularioDoFechamento(this.guardado);
  protected readonly pedido = this.formulario.pedido;

  /**
   * Table 7 gives "MESA 7"; an order without a table gives its number, as in "Pedido 12".
   */
  protected readonly titulo = computed(() => {
    const { numero_mesa, numero } = this.pedido() ?? {};
    if (!this.pedido()) return '';
    return numero_mesa ? `MESA ${numero_mesa}` : `Pedido ${numero ?? ''}`;
  });
  protected readonly exibeImprimir = computed(() => Boolean(this.local() && this.printService.isAtivo()));
  /**
   * Orders eaten in the house show no customer name, even if one is stored.
   */
  protected readonly cliente = computed(() =>
    this.pedido()?.tipo === TipoPedido.consumir ? undefined : this.pedido()?.cliente?.nome,
  );
  /**
   * Given only for a delivery that has an address. The reference is blanked on a copy, so it is
   * left out here but stays in the order.
   */
  protected readonly endereco = computed(() => {
    const { tipo, endereco_entrega } = this.pedido()!;
    if (tipo !== TipoPedido.entregar || !endereco_entrega) return undefined;
    return enderecoEmLinhas({ ...endereco_entrega, referencia: null }).join('\n');
  });

  /** Nothing is left to be paid, so nobody can choose how. */
  protected readonly pagoOnline = computed(() => pagoOnline(this.pedido()!));
  /**
   * An order that `soNoApp` accepts offers just the way it already has; the settings of the
   * business do not matter then.
   */
  protected readonly formas = computed(() => {
    const pedido = this.pedido()!;
    return soNoApp(pedido) ? [pedido.forma_pagamento!] : formasDoCliente(formasAoFechar(this.local() ?? {}), pedido);
  });
  /**
   * Undefined unless the bill is split, so `finalizar` can take its presence as the sign of a
   * split.
   */
  protected readonly partes = computed(() => (dividido(this.pedido()!) ? this.pedido()!.formasPagamento! : undefined));
  /**
   * A card has to be chosen only if the business has listed cards; otherwise the form would demand
   * something that cannot be picked.
   */
  private readonly escolheCartao = computed(
    () =>
      this.pedido()!.forma_pagamento === FormaPagamentoTipo.maquininha &&
      cartoesDaMaquininha(this.local() ?? {}).length > 0,
  );
  /** What the customer gets back, or that it is not enough. */
  protected readonly troco = computed(() => {
    // Null counts as 0 and shows nothing. 50 for a bill of 42.50 shows 7.50 as change, and a
    // negative value means too little cash.
    const troco = this.pedido()!.troco_do_cliente ?? 0;
    return troco > 0 ? `Troco do Cliente: ${dinheiro(troco)}` : troco < 0 ? 'Sem troco!' : undefined;
  });

  protected readonly total = computed(() => dinheiro(this.pedido()!.valor_total));
  /** Something was added to the order after it had been paid. */
  protected readonly falta = computed(() => {
    // `comFechamento` sets `pago` back to false when a surcharge raises a paid bill. With 74 paid
    // and 6 added, this shows 6.
    const pedido = this.pedido()!;
    return jaPago(pedido) && !pedido.pago ? dinheiro(faltaPagar(pedido)) : undefined;
  });
  protected readonly sobras = computed(() => aDevolver(this.guardado()!, this.pedido()!.valor_total));

  /**
   * True while closing is under way, so that a second tap does nothing.
   */
  protected readonly finalizando = signal(false);
  private readonly sair = perguntarAoSair(() => this.formulario.campos.dirty);

  /**
   * Hands over only the id, not the edited order, so what was typed but not saved is not passed to
   * the printer.
   */
  protected async imprimir(): Promise<void> {
    const configurar = () => void this.navegacao.abrirModal('ImpressaoPage');
    await this.printService.imprimir(this.id()!, configurar);
  }

  protected async usarMaisFormasPagamento(): Promise<void> {
    const { forma_pagamento, chavePix, tipoCartao, formasPagamento } = this.pedido()!;
    // The modal gets the open amount as its total, and the current split, so that an earlier one
    // can be continued.
    const partes = await this.navegacao.abrirModal<'FormaPagamentoPedidoPage', FormaPagamentoPedido[]>(
      'FormaPagamentoPedidoPage',
      { total: aDividir(this.pedido()!), fp: forma_pagamento, chavePix, tipoCartao, formasPagamento },
      { classe: 'forma-pagamento-pedido' },
    );
    // Leaving the modal without a result keeps the payment as it was.
    if (partes) this.formulario.dividir(partes);
  }

  /** A discount cannot be larger than the bill. */
  protected conferirDesconto(): boolean {
    // Without an order there is nothing to refuse. A negative total removes the discount, so the
    // next attempt starts from a valid bill.
    if (!this.pedido() || !totalNegativo(this.pedido()!)) return true;
    this.formulario.semDesconto();
    this.msgService.exibirAlert('Desconto inválido', 'O desconto não pode ser maior que o valor total!');
    return false;
  }

  protected async finalizar(): Promise<void> {
    if (!this.pedido() || this.finalizando() || this.formulario.acabouDeMudar || !this.conferirDesconto()) return;
    this.finalizando.set(true);
    try {
      // Passed as a function because `FecharPedido` checks the cash first and looks at the fields
      // only after that. A split bill or one paid online needs neither a single way of payment nor
      // a card.
      const completo = () => {
        const unica = !this.partes() && !this.pagoOnline();
        return this.formulario.conferir({ forma: unica, cartao: unica && this.escolheCartao() });
      };
      await this.fecharPedido.finalizar(this.pedido()!, this.guardado()!, completo, this.sair);
    } finally {
      // Also reached after a refusal or an error, so the staff can try again.
      this.finalizando.set(false);
    }
  }
}
