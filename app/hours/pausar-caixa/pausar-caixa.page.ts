import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { NetworkService } from '../../core/device/network.service';
import { numero } from '../../core/dinheiro';
import { Mascara } from '../../core/forms/mascara';
import { LoadingService } from '../../core/messages/loading.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CaixaMudou, CaixaService } from '../caixa.service';

const MINUTO_MS = 60_000;

/** Pauses the orders of the current shift, for delivery, pickup or both, perhaps for a certain time. */
@Component({
  selector: 'page-pausar-caixa',
  imports: [CabecalhoTela, FormsModule, IonBadge, IonButton, IonContent, IonInput, IonToggle, Mascara],
  templateUrl: './pausar-caixa.page.html',
  styleUrl: './pausar-caixa.page.scss',
})
export class PausarCaixaPage {
  private readonly caixaService = inject(CaixaService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly networkService = inject(NetworkService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly entregas = signal(true);
  protected readonly retiradas = signal(false);
  protected readonly definido = signal(false);
  protected readonly horas = signal<string | number | null>(0);
  protected readonly minutos = signal<string | number | null>(30);
  protected readonly algumServico = computed(() => this.entregas() || this.retiradas());

  protected async pausar(): Promise<void> {
    // The time runs from this tap, not from the answer to the question.
    const fim = this.definido() ? this.fimDaPausa() : undefined;
    const aviso =
      'Deseja realmente pausar o caixa agora? Se o caixa for pausado, os clientes não conseguirão fazer pedidos.';
    if (!(await this.msgService.perguntar('Pausar o caixa', aviso))) return;
    if (!this.networkService.exigirConexao()) return;
    this.loadingService.exibir();
    try {
      await this.caixaService.pausar({ entregas: this.entregas(), retiradas: this.retiradas() }, fim);
      await this.navegacao.fecharModal();
      this.msgService.exibirToast('Caixa pausado com sucesso!');
    } catch (erro) {
      await this.explicar(erro);
    } finally {
      this.loadingService.fechar();
    }
  }

  private fimDaPausa(): Date {
    return new Date(Date.now() + (numero(this.horas()) * 60 + numero(this.minutos())) * MINUTO_MS);
  }

  private async explicar(erro: unknown): Promise<void> {
    if (erro instanceof CaixaMudou) {
      await this.navegacao.fecharModal();
      this.msgService.exibirToast(erro.message);
      return;
    }
    this.errorHandlerService.registrarErro(erro);
    this.msgService.exibirToast('Falha ao pausar o caixa. Tente novamente.');
  }
}
