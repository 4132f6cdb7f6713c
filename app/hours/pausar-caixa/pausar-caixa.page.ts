/*
 * Lets the staff choose which services to pause and, if wanted, for how long. The signals hold the
 * form; `pausar` works out the end, asks for confirmation, hands the pause to `CaixaService` and
 * leaves the screen. Failures pass through `AcaoService`, which is given the text for them.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Mascara } from '../../core/forms/mascara';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { TurnoMudou, CaixaService } from '../caixa.service';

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
  private readonly acaoService = inject(AcaoService);
  /**
   * Obtained while the page is constructed, because `inject` works only in an injection context
   * and not later inside `pausar`.
   */
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * The form starts with deliveries paused, pickup going on and no set end. The 30 minutes below
   * count only once `definido` is on.
   */
  protected readonly entregas = signal(true);
  protected readonly retiradas = signal(false);
  protected readonly definido = signal(false);
  protected readonly horas = signal<number | null>(0);
  protected readonly minutos = signal<number | null>(30);
  protected readonly algumServico = computed(() => this.entregas() || this.retiradas());

  protected async pausar(): Promise<void> {
    // The time runs from this tap, not from the answer to the question.
    const fim = this.definido() ? this.fimDaPausa() : undefined;
    const aviso =
      'Deseja realmente pausar o caixa agora? Se o caixa for pausado, os clientes não conseguirão fazer pedidos.';
    // Declining ends here, before anything is written.
    if (!(await this.msgService.perguntar('Pausar o caixa', aviso))) return;
    await this.acaoService.executar(
      async () => {
        try {
          await this.caixaService.pausar({ entregas: this.entregas(), retiradas: this.retiradas() }, fim);
        } catch (erro) {
          // There is nothing left to pause.
          if (erro instanceof TurnoMudou) await this.sair();
          // Thrown again after leaving, so that `executar` still sees the failure instead of a
          // completed action.
          throw erro;
        }
        // Reached only when the pause was stored; the toast waits until the screen has been left.
        await this.sair();
        this.msgService.exibirToast('Caixa pausado com sucesso!');
      },
      { aviso: 'Falha ao pausar o caixa. Tente novamente.' },
    );
  }

  /**
   * Null in either field counts as zero. With 1 hour and 30 minutes this is 90 * 60,000 =
   * 5,400,000 ms from now.
   */
  private fimDaPausa(): Date {
    return new Date(Date.now() + ((this.horas() ?? 0) * 60 + (this.minutos() ?? 0)) * MINUTO_MS);
  }
}
