/*
 * Registers a business's account at the acquirer given as input, whose description supplies the
 * texts, the kinds of payment and the next screen. Saving checks the form, stores the credentials,
 * and then asks with the new id whether the acquirer refused them. Only after that does the user
 * hear of success and leave.
 */
import { Component, inject, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { AcaoService } from '../../core/messages/acao.service';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AdquirenteService } from '../adquirente.service';
import type { AdquirenteIntegrada } from './adquirentes-integradas';

const MAXIMO = 100;

/** Where the business enters its account at an acquirer. The secret half goes to the back end, and never comes back. */
@Component({
  selector: 'credenciais-da-adquirente',
  imports: [IonButton, PARTES_DO_EDITOR],
  templateUrl: './credenciais-da-adquirente.html',
  styleUrl: './setup.scss',
  styles: ':host { display: contents; }',
})
export class CredenciaisDaAdquirente {
  readonly adquirente = input.required<AdquirenteIntegrada>();

  private readonly adquirenteService = inject(AdquirenteService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * The form is declared further down, so it is read through a function, when the user leaves, and
   * not while the fields are being set up.
   */
  private readonly sair = perguntarAoSair(() => this.form.dirty);

  /**
   * A template reaches only members of its class, not constants of the module.
   */
  protected readonly MAXIMO = MAXIMO;
  protected readonly form = new FormGroup({
    clientId: criarCredencial(),
    clientSecret: criarCredencial(),
  });

  protected abrirSite(): void {
    abrirLinkExterno(this.adquirente().site);
  }

  protected async salvar(): Promise<void> {
    const { nome, tiposDePagamento, incompleto, salvo, webhook } = this.adquirente();
    // Makes the errors show on fields that the user never entered.
    this.form.markAllAsTouched();
    if (this.form.invalid) return this.msgService.exibirToast(incompleto);
    let tentou = false;
    let id = '';
    const salvou = await this.acaoService.executar(
      async () => {
        tentou = true;
        // The id is kept outside the task, because the check for a refusal needs it afterwards.
        ({ id } = await this.adquirenteService.cadastrar({ ...this.form.getRawValue(), nome, tiposDePagamento }));
      },
      'Ocorreu um erro inesperado',
      'Erro ao salvar. Tente novamente ou solicite suporte!',
    );
    // The credentials are already stored by now, which is why the message asks to delete them and
    // add them again. A check that fails counts as not refused, and goes on to the success
    // message.
    if (salvou && (await this.foiRecusada(id))) {
      this.msgService.exibirAlert('Atenção', 'Os dados não foram reconhecidos. Exclua e adicione novamente.');
      return this.sair();
    }
    if (salvou) {
      this.msgService.exibirAlert('Parabéns', salvo);
      // Awaited, so that leaving is settled before another screen is opened.
      await this.sair();
    }
    if (tentou && webhook) await this.navegacao.abrir(webhook);
  }

  /** Without an answer, the list of the acquirers says it later. */
  private foiRecusada(id: string): Promise<boolean> {
    return this.adquirenteService.foiRecusada(id).catch(() => false);
  }
}

function criarCredencial() {
  // Being non-nullable, an untouched field gives '' and not null, so the raw value fits what is
  // registered. A text of 101 characters is invalid.
  return new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(MAXIMO)] });
}
