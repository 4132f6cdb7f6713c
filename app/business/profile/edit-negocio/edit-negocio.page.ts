/*
 * Keeps one form in step with the stored business document while it is edited, and writes the
 * edits back. Each document that arrives goes through receber, which merges it into the edited
 * lists, refreshes the fields nobody touched and remembers it as lido for the next merge. Saving
 * takes the opposite path: entries still being typed in the payment part are stored in the form,
 * checks across fields follow, and then gravar writes the edited fields against the document as it
 * is stored at that moment.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { filter, tap } from 'rxjs';
import type { Local } from '../../../core/business-document/local';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { atualizarNaoEditados, editados } from '../../../core/forms/edicao';
import { Salvamento } from '../../../core/forms/salvamento';
import { valoresDe } from '../../../core/forms/valores-do-form';
import { MsgService } from '../../../core/messages/msg.service';
import { Recusa } from '../../../core/recusa';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { SecaoDados } from './dados/secao-dados';
import { SecaoEndereco } from './endereco/secao-endereco';
import {
  criarFormularioDoNegocio,
  emCampos,
  paraLocal,
  unirOEditado,
  type CamposDoNegocio,
} from './formulario-do-negocio';
import { SecaoPagamento } from './pagamento/secao-pagamento';
import { problemaAoSalvar } from './problema-ao-salvar';

/** The business's public profile and the ways to pay that it accepts: one form in three parts. */
@Component({
  selector: 'page-edit-negocio',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    IonContent,
    IonSegment,
    IonSegmentButton,
    ReactiveFormsModule,
    SecaoDados,
    SecaoEndereco,
    SecaoPagamento,
  ],
  templateUrl: './edit-negocio.page.html',
  styleUrl: './edit-negocio.page.scss',
})
export class EditNegocioPage {
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);

  /**
   * Undefined while the payment part is not rendered; atualizar then has no half-typed entry to
   * wait for.
   */
  private readonly pagamento = viewChild(SecaoPagamento);

  protected readonly opcao = signal('dados');
  /**
   * A falsy value means that no picture goes along with the save.
   */
  protected readonly img = signal<string | null | undefined>(undefined);

  protected readonly form = criarFormularioDoNegocio();
  protected readonly valores = valoresDe(this.form);
  /** The business as it was before the next change of others. */
  private lido?: Local;
  /**
   * toSignal subscribes at once, so a stream that already has a document calls receber during
   * construction. For that reason form and lido have to be declared above this field. Its value is
   * undefined until the first document comes.
   */
  protected readonly local = toSignal(
    this.localService.local$.pipe(
      filter((local) => local !== null),
      tap((local) => this.receber(local)),
      avisarFalha(),
    ),
  );
  private readonly salvamento = new Salvamento(this.form, { feito: 'Salvo com sucesso!' });

  /** What a refused save asks for may be in a part that is not open. */
  protected falta(...campos: (keyof CamposDoNegocio)[]): boolean {
    // A wrong field that was not touched yet is not reported.
    return campos.some((campo) => {
      const { invalid, touched } = this.form.controls[campo];
      return invalid && touched;
    });
  }

  protected async atualizar(): Promise<void> {
    // Comes before the form is read, because it may still add a typed entry to a list. Only false
    // stops the save; undefined means that the part is not there.
    if (this.pagamento()?.concluir() === false) return;
    const campos = this.form.getRawValue();
    // An invalid form gives false here, so no toast is shown and Salvamento, which holds the same
    // form, deals with it.
    const problema = this.form.valid && problemaAoSalvar(campos);
    if (problema) this.msgService.exibirToast(problema);
    else await this.salvamento.salvar(() => this.gravar(campos));
  }

  private receber(local: Local): void {
    // The merge needs the previous document, so lido moves on last. Set earlier, it would equal
    // the new one, and the changes of others would not show as a difference.
    unirOEditado(this.form, this.lido, local);
    atualizarNaoEditados(this.form, emCampos(local));
    this.lido = local;
  }

  private async gravar({ config }: CamposDoNegocio): Promise<void> {
    const { vendaPrazo, configPrazo, diaFaturamentoPrazo, diaFechamento } = config;
    // Equal days matter only when billing goes by day: 10 and 10 are refused with 'diaFaturamento'
    // but pass with 'cobrarPorPedido'. It throws before anything is written.
    if (vendaPrazo && configPrazo === 'diaFaturamento' && diaFaturamentoPrazo === diaFechamento) {
      throw new Recusa('O dia de cobrança a prazo tem que ser diferente do dia de fechamento!', 'Atenção');
    }
    // Counts on a document having arrived; before that there is nothing to update.
    const local = this.local()!;
    await this.localService.atualizarGuardado(local.id!, (guardado) => {
      // The stored document may be newer than the one on screen. Merging it first lets the edited
      // lists, read just below, include what others changed meanwhile.
      this.receber(guardado);
      // Whoever has never said so agrees to what is shown.
      const { divulgarEndereco, nomeApp } = this.form.getRawValue();
      // These two are sent even when untouched, since emCampos may have filled them in: a business
      // 'Cantina' without nomeApp gets 'Cantina' stored. Edited fields come later in the spread
      // and win.
      return paraLocal({ divulgarEndereco, nomeApp, ...editados(this.form) }, guardado);
    });
    const img = this.img();
    // Runs after the document is stored; if that write fails, the picture is not sent.
    if (img) await this.localService.salvarImagem({ ...local }, img);
  }
}
