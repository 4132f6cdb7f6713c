/*
 * Holds the form for signing up and signing in, with Ajustes filling it from the business and
 * storing what was edited. Most controls carry the name of a setting and pass straight through.
 * The ways of entering an address are the exception: the form holds them as a list, the settings
 * as an object of flags, so they are converted on the way in and on the way out.
 */
import { Component, computed } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { MetodoLogin, Segmento } from '../../core/business-document/config-local';
import { Campo } from '../../core/forms/campo';
import { criarChave } from '../../core/forms/chave';
import { valoresDe } from '../../core/forms/valores-do-form';
import { Ajustes, exibirConfig } from '../ajustes';
import { comAlgumaForma, gravarFormas, lerFormas, type FormaDeEndereco } from './formas-de-endereco';

/** How customers sign up and in, and what they have to tell about themselves. */
@Component({
  selector: 'secao-cadastros',
  imports: [Campo, IonSelect, IonSelectOption, IonTextarea, IonToggle, ReactiveFormsModule],
  templateUrl: './secao-cadastros.html',
  styleUrl: './secao-cadastros.scss',
})
export class SecaoCadastros {
  /**
   * `login` needs at least one method, as the required validator also refuses an empty list.
   */
  protected readonly form = new FormGroup({
    exibeDataAniversario: criarChave(),
    venderParaMaior: criarChave(),
    login: new FormControl<MetodoLogin[]>([], { nonNullable: true, validators: Validators.required }),
    enviarCodigoLoginWppBot: criarChave(),
    exibeEmailCadastro: criarChave(),
    exibeCpfCadastro: criarChave(),
    exibeCnpjCadastro: criarChave(),
    cpfObrigatorio: criarChave(),
    cpfObrigatorioPedido: criarChave(),
    criarAcessoCadastroManual: criarChave(),
    enviarAcessoCadastro: criarChave(),
    msgAcessoCadastro: new FormControl<string | null>(null),
    formasDeEndereco: new FormControl<FormaDeEndereco[]>([], { nonNullable: true }),
    exibeLegendaCEP: criarChave(),
  });
  /**
   * The list is added after the spread because `exibirConfig` knows no such field. Where the fee
   * goes by distance, `lerFormas` leaves typing the address out of it.
   */
  private readonly ajustes = new Ajustes(this.form, (local) => ({
    ...exibirConfig(local),
    formasDeEndereco: lerFormas(local.config?.cadastroEndereco, Boolean(local.taxaPorKm?.isTaxaPorKm)),
  }));

  protected readonly valores = valoresDe(this.form);
  private readonly config = computed(() => this.ajustes.local()?.config);
  protected readonly ehBar = computed(() => this.config()?.segmento === Segmento.bar);
  protected readonly notificaPorWhatsApp = computed(() => this.config()?.whatsAppConfig?.ativadoNotificar);
  /**
   * False as well while the business has not arrived yet.
   */
  protected readonly isTaxaKm = computed(() => Boolean(this.ajustes.local()?.taxaPorKm?.isTaxaPorKm));
  /**
   * Follows the switch in the form, not the stored setting, so the label changes before anything
   * is saved.
   */
  protected readonly documento = computed(() => (this.valores().exibeCnpjCadastro ? 'CPF / CNPJ' : 'CPF'));
  protected readonly opcoesLogin = Object.values(MetodoLogin);

  salvar(): Promise<boolean> {
    // `formasDeEndereco` is taken out because it is no setting itself. If it was not edited it is
    // undefined, and the spread then adds nothing, which leaves `cadastroEndereco` out of the
    // change. For example, ['cep'] with a fee by distance is stored as googleMaps false, cep true
    // and digitarTodoEndereco true.
    return this.ajustes.salvar(({ formasDeEndereco, ...config }) => ({
      config: {
        ...config,
        ...(formasDeEndereco && { cadastroEndereco: gravarFormas(formasDeEndereco, this.isTaxaKm()) }),
      },
    }));
  }

  /**
   * Puts one way back when the selection is empty: the map if the fee goes by distance, otherwise
   * typing the address. Any other selection is set again unchanged.
   */
  protected atualizarCadastroEndereco(): void {
    const { formasDeEndereco } = this.form.controls;
    formasDeEndereco.setValue(comAlgumaForma(formasDeEndereco.value, this.isTaxaKm()));
  }
}
