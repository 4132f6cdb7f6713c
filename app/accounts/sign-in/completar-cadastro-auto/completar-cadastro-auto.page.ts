/*
 * Has the customer complete his name between the cart and the checkout. The field follows the
 * stored name and cleans what is typed; sending writes the name and then goes on with the order
 * through `AntesDoCheckout`. The same helper serves a customer who wants another account, and it
 * leaves for the home page if he is signed out elsewhere. The order's `id` and `isEdicao` are
 * handed on unchanged in both directions.
 */
import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { phonePortraitOutline } from 'ionicons/icons';
import { filter } from 'rxjs';
import { Campo } from '../../../core/forms/campo';
import { atualizarNaoEditados } from '../../../core/forms/edicao';
import { MsgService } from '../../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { AntesDoCheckout } from '../antes-do-checkout';
import { AuthService } from '../../auth.service';
import { conferirForm } from '../../dados-do-cliente/form-do-cliente';
import { limparNome } from '../../limpar-nome';
import { UsuarioService } from '../../usuario.service';

addIcons({ phonePortraitOutline });

/** Asks a customer who came by a WhatsApp link for his full name before he orders. */
@Component({
  selector: 'page-completar-cadastro-auto',
  imports: [Campo, IonButton, IonIcon, IonInput, ReactiveFormsModule],
  providers: [AntesDoCheckout],
  templateUrl: './completar-cadastro-auto.page.html',
  styleUrl: './completar-cadastro-auto.page.scss',
})
export class CompletarCadastroAutoPage {
  private readonly antesDoCheckout = inject(AntesDoCheckout);
  private readonly authService = inject(AuthService);
  private readonly usuarioService = inject(UsuarioService);
  private readonly msgService = inject(MsgService);

  /** The order that the cart is about to close. */
  readonly id = input<string>();
  readonly isEdicao = input<boolean>();

  protected readonly usuario = toSignal(this.authService.usuario$);
  /**
   * Read once when the page is created, so it does not change while the page is open.
   */
  protected readonly isExpirouLoginAuto = this.authService.isExpirouLoginAuto();
  protected readonly form = new FormGroup({
    nome: new FormControl<string | null>(null, [Validators.required, Validators.minLength(4)]),
  });
  /**
   * Set from the start of the write until the checkout has been opened or has failed, so that a
   * second press does not save and navigate twice.
   */
  private salvando = false;

  constructor() {
    const { nome } = this.form.controls;
    // Null and the empty string pass through untouched. The field is written back just when
    // cleaning changed something, and without an event, so that this subscription does not trigger
    // itself.
    nome.valueChanges.pipe(takeUntilDestroyed()).subscribe((valor) => {
      const limpo = valor && limparNome(valor);
      if (limpo !== valor) nome.setValue(limpo, { emitEvent: false });
    });
    // The customer's document can arrive or change while the page is open. `filter(Boolean)` skips
    // the signed-out state, in which there is no name to read.
    this.authService.usuario$
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((usuario) => atualizarNaoEditados(this.form, { nome: usuario.nome }));
  }

  protected async atualizar(): Promise<void> {
    if (this.salvando) return;
    // Checked before `salvando` is set, since returning after that but outside the `try` would
    // leave the page locked.
    if (!conferirForm(this.form)) {
      this.msgService.exibirToast('Verifique todos os campos e tente novamente!');
      return;
    }
    this.salvando = true;
    try {
      // The write names just the account and the new name. It is awaited before going on, so a
      // failed write keeps the customer from reaching the checkout with the old name.
      await this.usuarioService.salvar({ uid: this.authService.uid, nome: this.form.value.nome });
      await this.antesDoCheckout.seguir({ id: this.id(), isEdicao: this.isEdicao() });
      this.msgService.exibirToast('Cadastro completado com sucesso.');
    } catch (erro) {
      // Catches a failed write as well as a failed step to the checkout. In the second case the
      // name has already been stored.
      relatarAoBugsnag(erro);
      this.msgService.exibirAlert(
        'Não foi possível atualizar',
        'Ocorreu um erro inesperado. Acesse o menu para atualizar sua conta.',
      );
    } finally {
      this.salvando = false;
    }
  }

  protected sair(): Promise<void> {
    // `trocar` notes that the account is being changed, so the sign-out on the way does not count
    // as leaving and does not open the home page.
    return this.antesDoCheckout.trocar({ id: this.id(), isEdicao: this.isEdicao() });
  }
}
