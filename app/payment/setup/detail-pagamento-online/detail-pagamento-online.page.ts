/*
 * Lets a business choose an acquirer for credit, debit and PIX, and add or delete acquirers. The
 * lists and the business document arrive as signals, and the screen derives the current choices
 * and the acquirers still to be added from them. A choice is written to the document, which then
 * flows back through the same signal. Deleting an acquirer first clears the choices that name it.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import type { Observable } from 'rxjs';
import { FormaPagamentoTipo, type Local, type TipoPagamentoOnline } from '../../../core/business-document/local';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { Adquirente } from '../../adquirente';
import { AdquirenteService } from '../../adquirente.service';
import { ADQUIRENTES_INTEGRADAS } from '../adquirentes-integradas';

// Ionicons finds an icon by name only after it has been registered.
addIcons({ trashOutline });

type Ativas = NonNullable<Local['adquirentesAtivas']>;

/** Of a business that has never chosen. */
const NENHUMA: Ativas = { alimentacao: null, refeicao: null, credito: null, debito: null, pix: null };

/** Which acquirer takes each kind of payment made in the app. A choice is stored at once. */
@Component({
  selector: 'page-detail-pagamento-online',
  imports: [CabecalhoTela, IonButton, IonContent, IonIcon, IonSelect, IonSelectOption],
  templateUrl: './detail-pagamento-online.page.html',
  styleUrl: './detail-pagamento-online.page.scss',
})
export class DetailPagamentoOnlinePage {
  private readonly localService = inject(LocalService);
  private readonly adquirenteService = inject(AdquirenteService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  protected readonly navegacao = inject(NavegacaoService);

  private readonly local = toSignal(this.localService.local$);
  protected readonly adquirentes = toSignal(this.adquirenteService.listar().pipe(avisarFalha()));
  /**
   * Covers both a document that has not arrived yet and one without choices.
   */
  protected readonly ativas = computed(() => this.local()?.adquirentesAtivas ?? NENHUMA);
  /**
   * Until the list has loaded, `every` is not called and nothing is offered. With an empty list
   * all the integrated ones are offered; with Cielo alone, the other two.
   */
  protected readonly porAdicionar = computed(() =>
    ADQUIRENTES_INTEGRADAS.filter(({ nome }) => this.adquirentes()?.every((adquirente) => adquirente.nome !== nome)),
  );
  /**
   * Has to stay a field initialiser below the injected services: `escolhaDe` calls `toSignal`,
   * which needs the injection context.
   */
  protected readonly escolhas = [
    this.escolhaDe('credito', 'Cartão de crédito', this.adquirenteService.listarParaCredito()),
    this.escolhaDe('debito', 'Cartão de débito', this.adquirenteService.listarParaDebito()),
    this.escolhaDe('pix', 'Pix online', this.adquirenteService.listarParaPix()),
  ];

  protected async salvar(tipo: TipoPagamentoOnline, { target, detail }: SelectCustomEvent<string>): Promise<void> {
    const salvou = await this.acaoService.executar(() => this.gravar({ [tipo]: detail.value }), 'Falha ao salvar');
    if (!salvou) {
      // The select already shows the new choice, so it is set back to the one still stored.
      target.value = this.ativas()[tipo];
      return;
    }
    this.msgService.exibirToast('Salvo com sucesso!');
    // The choice holds an id, while the integrations are told apart by name, so the acquirer is
    // looked up in between. Clearing a choice finds none, and opens nothing.
    const escolhida = this.adquirentes()?.find(({ id }) => id === detail.value);
    const webhook = ADQUIRENTES_INTEGRADAS.find(({ nome }) => nome === escolhida?.nome)?.webhook;
    // Only PIX is reported by notice. Mercado Pago has no such screen, so choosing it ends here.
    if (tipo === 'pix' && webhook) await this.navegacao.abrir(webhook);
  }

  protected async remover({ id, nome }: Adquirente): Promise<void> {
    if (!(await this.msgService.perguntar('Cuidado', `Deseja realmente excluir ${nome}?`))) return;
    const excluiu = await this.acaoService.executar(async () => {
      // First, so that no payment is ever offered that nobody takes.
      const daExcluida = Object.entries(this.ativas()).filter(([, ativa]) => ativa === id);
      // With credit and PIX at 'a' and debit at 'b', deleting 'a' gives null for credit and PIX
      // and leaves debit out.
      const adquirentesAtivas: Ativas = Object.fromEntries(daExcluida.map(([tipo]) => [tipo, null]));
      await this.localService.atualizarAdquirentes({ ...this.local()!, adquirentesAtivas });
      // Not reached when clearing the choices fails, so the acquirer then stays.
      await this.adquirenteService.remover({ id });
    }, 'Falha ao excluir');
    if (excluiu) this.msgService.exibirToast(`${nome} foi excluído com sucesso!`);
  }

  /** Whoever takes payments in the app accepts them, too. */
  private async gravar(escolha: Ativas): Promise<void> {
    const { online } = FormaPagamentoTipo;
    // Read once before anything is awaited, so the steps below compare with the state before this
    // choice.
    const local = this.local()!;
    // The first choice is written along with null for the other kinds. Later ones hold the chosen
    // kind alone, as spreading false adds nothing.
    const adquirentesAtivas = { ...(!local.adquirentesAtivas && NENHUMA), ...escolha };
    await this.localService.atualizarAdquirentes({ ...local, adquirentesAtivas });
    // Merged with the stored choices, because clearing credit must still count a PIX that stays
    // active.
    const { credito, debito, pix } = { ...local.adquirentesAtivas, ...escolha };
    // Adds the form of payment at most once. Clearing the last choice does not take it away again.
    if ((credito || debito || pix) && !local.fps.includes(online)) {
      await this.localService.aceitarForma(local.id!, online);
    }
  }

  private escolhaDe(tipo: TipoPagamentoOnline, rotulo: string, adquirentes$: Observable<Adquirente[]>) {
    // Each kind has its own list, since an acquirer need not take all of them.
    return { tipo, rotulo, disponiveis: toSignal(adquirentes$.pipe(avisarFalha())) };
  }
}
