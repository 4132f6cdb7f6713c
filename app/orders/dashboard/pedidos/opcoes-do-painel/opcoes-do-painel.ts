import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { operaCaixa, temAcessoPedido } from '../../../../accounts/acesso';
import { PermissaoPedido, type Usuario } from '../../../../accounts/usuario';
import { LocalService } from '../../../../core/business-document/local.service';
import { insistir } from '../../../../core/data/insistir';
import { MsgService } from '../../../../core/messages/msg.service';
import { Atalho } from '../../../../core/screens/atalho';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { CaixaFinanceiroService } from '../../../../finance/caixa-financeiro.service';
import { ExigirCaixaFinanceiroService } from '../../../../finance/exigir-caixa-financeiro.service';
import { ControleDoTurno } from '../../../../hours/controle-do-turno';
import { TipoPedido } from '../../../record/pedido';

/** The row above the orders: a new one from the counter, and whether the business takes any. */
@Component({
  selector: 'opcoes-do-painel',
  imports: [Atalho, IonButton, IonToggle],
  templateUrl: './opcoes-do-painel.html',
  styleUrl: './opcoes-do-painel.scss',
})
export class OpcoesDoPainel {
  private readonly localService = inject(LocalService);
  private readonly exigirCaixaFinanceiro = inject(ExigirCaixaFinanceiroService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  protected readonly turno = inject(ControleDoTurno);

  readonly usuario = input.required<Usuario | null | undefined>();
  /** Orders are on the screen. */
  readonly temPedidos = input(false);

  private readonly local = toSignal(this.localService.local$);
  private readonly usaCaixaFinanceiro = computed(() => this.local() && this.localService.isUsarCaixaFinanceiro);
  private readonly caixaFinanceiro = toSignal(inject(CaixaFinanceiroService).buscarAberto().pipe(insistir()));

  protected readonly exibeFinalizar = computed(
    () => this.turno.isCaixaFechado() && this.temPedidos() && !this.local()?.ocultarFinalizarPedidos,
  );
  protected readonly exibeRegistrar = computed(
    () =>
      Boolean(this.turno.isCaixaAberto() || this.caixaFinanceiro()) &&
      temAcessoPedido(this.usuario(), PermissaoPedido.cadastrar),
  );
  protected readonly exibeAberto = computed(() => this.usaCaixaFinanceiro() && operaCaixa(this.usuario()));

  protected async finalizarTodosPedidos(): Promise<void> {
    const pergunta = 'Para finalizar os pedidos é necessário ter o caixa aberto. Deseja abrir agora?';
    if (await this.exigirCaixaFinanceiro.exigir(pergunta)) await this.turno.finalizarTodosPedidos();
  }

  /** A new order from the counter. */
  protected async abrir(): Promise<void> {
    if (!this.turno.isCaixaAberto() && !this.caixaFinanceiro()) {
      const aviso = 'Não é possível fazer pedido. Verifique o horário de funcionamento ou tente depois!';
      this.msgService.exibirAlert('Está fechado', aviso);
      return;
    }
    const temEscolha = this.localService.podeConsumir() || this.localService.podeRetirar();
    if (temEscolha) await this.navegacao.abrir('TipoPedidoPage');
    else await this.navegacao.abrir('EditPedidoPage', { tipo: TipoPedido.entregar });
  }
}
