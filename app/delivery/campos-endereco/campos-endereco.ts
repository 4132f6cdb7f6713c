import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { AuthService } from '../../accounts/auth.service';
import { ambiente } from '../../core/ambiente';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { EnderecoEmEdicao } from './endereco-em-edicao';
import { PreencherEndereco } from './preencher-endereco';
import { ESTADOS } from './estados';

const PAUSA_CEP_MS = 600;
const PAUSA_TEXTO_MS = 800;

/** The fields of the address on the screen. */
@Component({
  selector: 'campos-endereco',
  imports: [Campo, IonButton, IonInput, IonSelect, IonSelectOption, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './campos-endereco.html',
  styleUrl: './campos-endereco.scss',
})
export class CamposEndereco {
  readonly exibeCep = input(false);
  /** How the neighbourhood is entered: chosen from the fee table, or typed. */
  readonly bairro = input.required<'lista' | 'texto'>();
  /** The customer has other addresses, so one of them is the default. */
  readonly exibePadrao = input(false);
  readonly enderecoDaEmpresa = input(false);
  /** Ends the invitations to type, where the staff enters somebody else's address: " do cliente". */
  readonly deQuem = input('');
  readonly escolherBairro = output<void>();

  private readonly preencher = inject(PreencherEndereco);
  protected readonly endereco = inject(EnderecoEmEdicao);
  protected readonly cliente = inject(AuthService).isCliente();

  protected readonly estados = ESTADOS;
  protected readonly exemploBairro = computed(() =>
    this.cliente || this.enderecoDaEmpresa() ? 'Digite o seu bairro' : `Digite o bairro${this.deQuem()}`,
  );

  private readonly pausas = new Map<number, ReturnType<typeof setTimeout>>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.pausas.forEach((pausa) => clearTimeout(pausa)));
  }

  protected digitarCep(): void {
    if (!this.endereco.temCep()) return;
    const { cep: codigo } = this.endereco.ler();
    this.depoisDaPausa(PAUSA_CEP_MS, () => this.preencher.porCep(codigo!));
  }

  protected digitar(): void {
    this.endereco.auto.set(false);
  }

  protected procurar(): void {
    this.depoisDaPausa(PAUSA_TEXTO_MS, () => this.preencher.porTexto());
  }

  /** Opens the postal service's own search. */
  protected irParaPesquisarCep(): void {
    abrirLinkExterno(ambiente.buscaCep);
  }

  /** Each kind of search has a pause of its own: whoever goes on to the number still gets the street of the code. */
  private depoisDaPausa(ms: number, acao: () => Promise<void>): void {
    clearTimeout(this.pausas.get(ms));
    this.pausas.set(
      ms,
      setTimeout(() => void acao(), ms),
    );
  }
}
