/*
 * Collects the parts of a split bill until they add up to `total`, and closes with them. The form
 * holds one part at a time: `add` moves it into `fps`, and `proporResto` clears the fields and
 * proposes what is missing. `confirmar` checks the list as a whole and hands it back with
 * percentages. An earlier split is taken up again in `ngOnInit`; otherwise the payment chosen so
 * far fills the first part.
 */
import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { cartoesDaMaquininha, chavesPix } from '../../../payment/formas-de-pagamento';
import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { LocalService } from '../../../core/business-document/local.service';
import { dinheiro, dinheiroDigitado, numero } from '../../../core/dinheiro';
import { Campo } from '../../../core/forms/campo';
import { Mascara } from '../../../core/forms/mascara';
import { perguntarAoSair } from '../../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../../core/messages/msg.service';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import type { FormaPagamentoPedido } from '../../record/pedido';
import { DetalheDaForma } from '../../../payment/campos-do-pagamento/detalhe-da-forma';
import { EscolhaDaForma } from '../../../payment/campos-do-pagamento/escolha-da-forma';
import { restante } from '../../record/partes-pagas';
import { formasAoDividir } from '../formas-oferecidas';
import { chaveUnica, comPercentual, parteDaConta, parteDeAntes } from './parte-da-conta';

addIcons({ trashOutline });

const { maquininha, pix } = FormaPagamentoTipo;
const INCOMPLETO = 'Preencha todas informações e tente novamente!';

/** Splits a bill over several ways to pay. Hands back the parts, a `FormaPagamentoPedido[]`, or nothing. */
@Component({
  selector: 'page-forma-pagamento-pedido',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    Campo,
    DetalheDaForma,
    EscolhaDaForma,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './forma-pagamento-pedido.page.html',
  styleUrl: './forma-pagamento-pedido.page.scss',
})
export class FormaPagamentoPedidoPage implements OnInit {
  readonly total = input(0);
  // How the order was to be paid so far.
  readonly fp = input<FormaPagamentoTipo | null>();
  readonly chavePix = input<string | null>();
  readonly tipoCartao = input<string | null>();
  readonly formasPagamento = input<FormaPagamentoPedido[] | null>();

  private readonly msgService = inject(MsgService);
  /**
   * Compares references, not contents: `fps` starts as the very array in `fpsDeAntes`, and each
   * change makes a new one. Adding a part and removing it again therefore still counts as a
   * change.
   */
  private readonly sair = perguntarAoSair(() => this.form.dirty || this.fps() !== this.fpsDeAntes);

  protected readonly dinheiro = dinheiro;

  private readonly local = toSignal(inject(LocalService).local$);
  protected readonly fpsDoLocal = computed(() => (this.local() ? formasAoDividir(this.local()!) : []));
  private readonly chaves = computed(() => chavesPix(this.local() ?? {}));

  protected readonly form = new FormGroup({
    fp: new FormControl<FormaPagamentoTipo | null>(null, Validators.required),
    valor: new FormControl<string | null>(null, Validators.required),
    tipoCartao: new FormControl<string | null>(null),
    chavePix: new FormControl<string | null>(null),
  });
  /**
   * Resets emit here too, so this goes back to null when the fields are cleared for the next part.
   * It has to come after `form`.
   */
  protected readonly escolhida = toSignal(this.form.controls.fp.valueChanges);

  /** The parts of the bill, and how they were when the screen was opened. */
  private fpsDeAntes: FormaPagamentoPedido[] = [];
  /**
   * Must follow `fpsDeAntes`, whose array it shares.
   */
  protected readonly fps = signal(this.fpsDeAntes);

  /**
   * The inputs are not set yet in the constructor, so they are read here.
   */
  ngOnInit(): void {
    const antes = this.formasPagamento();
    if (antes?.length) {
      this.fpsDeAntes = antes.map((parte) => parteDeAntes(parte, this.chaves()));
      this.fps.set(this.fpsDeAntes);
      this.proporResto();
      return;
    }
    const fp = this.fp() ?? null;
    // A key is carried over only if the order was to be paid by Pix.
    const chavePix = fp === pix ? chaveUnica({ chavePix: this.chavePix() }, this.chaves()) : null;
    // `valor` is not named, so it ends up empty and the staff has to type the first amount.
    this.form.reset({ fp, chavePix, tipoCartao: this.tipoCartao() ?? null });
  }

  /** What else must be said depends on the way of payment, and on whether the business has named a choice. */
  protected escolheuFp(): void {
    const { fp, tipoCartao, chavePix } = this.form.controls;
    exigir(tipoCartao, fp.value === maquininha && cartoesDaMaquininha(this.local() ?? {}).length > 0);
    exigir(chavePix, fp.value === pix && this.chaves().length > 0);
    if (fp.value === pix) chavePix.setValue(chaveUnica({ chavePix: chavePix.value }, this.chaves()));
  }

  /**
   * Tells whether a part was added, which `confirmar` relies on. Zero gets through here and is
   * refused only there.
   */
  protected add(): boolean {
    // Fields that were never visited show their errors as well.
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirAlert('Aviso', INCOMPLETO);
      return false;
    }
    const parte = parteDaConta(this.form.getRawValue());
    if (parte.valor < 0) {
      this.avisarSobreTotal('Não pode conter valor negativo. Altere e tente novamente!');
      return false;
    }
    // A new array is needed: the signal would not notice a push into the old one, nor would the
    // question on leaving.
    this.fps.update((fps) => [...fps, parte]);
    this.proporResto();
    return true;
  }

  protected remover(posicao: number): void {
    this.fps.update((fps) => fps.toSpliced(posicao, 1));
    // A proposed amount does not make the form dirty, so it is renewed, while something the staff
    // typed is kept. With 30 and 70 for a bill of 100, removing the 70 proposes 70 again.
    if (this.form.pristine) this.proporResto();
  }

  /**
   * With fewer than two parts, the fields are added first. So 30 in the list and 70 in the fields
   * can be confirmed in one tap, while a first part alone is added and then leads to the request
   * for another.
   */
  protected async confirmar(): Promise<void> {
    // With two parts there is a split; what stands in the fields was not added to it.
    if (this.fps().length < 2 && !this.add()) return;
    // Read again because `add` may just have put in a part.
    const fps = this.fps();
    if (fps.length < 2) {
      this.msgService.exibirAlert('Aviso', 'Adicione mais de 1 forma de pagamento no pedido!');
    } else if (fps.some(({ valor }) => numero(valor) <= 0)) {
      this.avisarSobreTotal('Não pode conter valor negativo ou 0. Altere e tente novamente!');
    } else if (restante(this.total(), fps) !== 0) {
      this.avisarSobreTotal(
        'A soma dos valores que você informou não está igual ao total do pedido. Altere e tente novamente!',
      );
    } else {
      // Percentages are worked out only now, when the parts are final and match the total.
      await this.sair(comPercentual(fps, this.total()));
    }
  }

  /** The fields are ready for the next part, with what is still missing. */
  private proporResto(): void {
    const { tipoCartao, chavePix } = this.form.controls;
    // The requirements came from the part before; left in place, they would ask for a card or key
    // before a way of payment is chosen.
    exigir(tipoCartao, false);
    exigir(chavePix, false);
    const resto = restante(this.total(), this.fps());
    // With 100 to pay and parts of 30 and 60, this proposes 10. If nothing is missing or too much
    // was entered, the field stays empty.
    this.form.reset({ valor: resto > 0 ? dinheiroDigitado(resto) : null });
  }

  private avisarSobreTotal(texto: string): void {
    this.msgService.exibirAlert('Aviso sobre o total', texto);
  }
}

function exigir(campo: FormControl, exigido: boolean): void {
  // Changing the validators does not check the field again, so the update below is needed for the
  // form's validity to follow.
  campo.setValidators(exigido ? Validators.required : null);
  campo.updateValueAndValidity();
}
