import { afterNextRender, Component, DestroyRef, effect, ElementRef, inject, input } from '@angular/core';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { MercadoPagoService } from '../../mercado-pago.service';
import type { FormDoCartao } from '../../sdk-mercado-pago';

/** What the customer has typed, by the ids of the fields that the acquirer's script reads. */
export interface DadosEspelhados {
  cardNumber: string;
  expirationDate: string;
  securityCode: string;
  cardholderName: string;
  cardholderEmail: string;
  identificationNumber: string;
}

const CAMPOS = {
  cardNumber: 'Número do cartão',
  expirationDate: 'MM/YY',
  securityCode: 'Código de segurança',
  cardholderName: 'Titular do cartão',
  issuer: 'Banco emissor',
  installments: 'Parcelas',
  identificationType: 'Tipo de documento',
  identificationNumber: 'Número do documento',
  cardholderEmail: 'E-mail',
};

/** A hidden form in which Mercado Pago's script finds out which bank has issued the card. */
@Component({
  selector: 'form-mercado-pago',
  template: `
    <form id="mercadopagoCardForm" hidden>
      <input id="cardNumber" />
      <input id="expirationDate" />
      <input id="securityCode" />
      <input id="cardholderName" />
      <input id="cardholderEmail" />
      <input id="identificationNumber" />
      <select id="issuer"></select>
      <select id="installments"></select>
      <select id="identificationType"></select>
    </form>
  `,
})
export class FormMercadoPago {
  readonly dados = input.required<DadosEspelhados>();

  private readonly mercadoPagoService = inject(MercadoPagoService);
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private form?: FormDoCartao;
  private encerrado = false;

  constructor() {
    afterNextRender(() => void this.montar());
    effect(() => this.espelhar());
    inject(DestroyRef).onDestroy(() => {
      this.encerrado = true;
      this.form?.unmount();
    });
  }

  /** Digits only; null when the script has not found it out. */
  get emissorId(): string | null {
    try {
      return this.form?.getCardFormData().issuerId?.replace(/\D/g, '') || null;
    } catch {
      return null;
    }
  }

  private async montar(): Promise<void> {
    if (!(await this.mercadoPagoService.initSdk()) || this.encerrado) return;
    const campos = Object.entries(CAMPOS).map(([id, placeholder]) => [id, { id, placeholder }]);
    this.form = this.mercadoPagoService.mp!.cardForm({
      amount: '1.0',
      iframe: false,
      form: { id: 'mercadopagoCardForm', ...(Object.fromEntries(campos) as Record<string, never>) },
      callbacks: {
        onFormMounted: (erro) => {
          // Errors of the script may repeat what was typed.
          if (erro) relatarAoBugsnag(new Error('ERROR AO MONTAR MERCADO PAGO CARD FORM'));
          else this.espelhar();
        },
      },
    });
  }

  /** The script only notices what is typed, so each change looks like that. */
  private espelhar(): void {
    for (const [id, valor] of Object.entries(this.dados())) {
      const campo = this.elemento.querySelector<HTMLInputElement>(`#${id}`);
      if (!campo || campo.value === valor) continue;
      campo.value = valor;
      campo.dispatchEvent(new Event('input', { bubbles: true }));
    }
  }
}
