import { Injectable } from '@angular/core';
import { urlSdkMercadoPago } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { NomeAdquirente } from '../orders/record/pedido';
import type { Adquirente } from './adquirente';
import { AdquirenteService } from './adquirente.service';
import { carregarScript } from './carregar-script';
import type { CartaoNovo } from './cartao';
import type { ConstrutorMercadoPago, DadosDoToken, MercadoPago, TokenDoCartao } from './sdk-mercado-pago';

/** Turns card data into tokens in the customer's browser, so that they go to the acquirer only. */
@Injectable({ providedIn: 'root' })
export class MercadoPagoService {
  /** Made with the public key of the first business that needs it, and kept until the app ends. */
  mp?: MercadoPago;

  constructor(
    private readonly adquirenteService: AdquirenteService,
    private readonly localService: LocalService,
  ) {}

  get adquirenteMercadoPago(): Adquirente | undefined {
    return this.adquirenteService.adquirentes?.find(({ nome }) => nome === NomeAdquirente.mercadoPago);
  }

  /** Whether tokens can be made; not without the acquirer, its key or its script. */
  async initSdk(): Promise<boolean> {
    if (this.mp) return true;
    const chave = this.adquirenteMercadoPago?.clientId;
    if (!chave) return false;
    await carregarScript(urlSdkMercadoPago).catch(relatarAoBugsnag);
    const { MercadoPago: Sdk } = globalThis as { MercadoPago?: ConstrutorMercadoPago };
    if (!Sdk) return false;
    this.mp ??= new Sdk(chave, { locale: 'pt-BR' });
    return true;
  }

  /** Undefined without the acquirer or its script. Fails when the data are refused. */
  async getToken(dados: DadosDoToken): Promise<TokenDoCartao | undefined> {
    if (!(await this.carregarAdquirente()) || !(await this.initSdk())) return undefined;
    const cardExpirationMonth = dados.cardExpirationMonth?.padStart(2, '0');
    return this.mp!.createCardToken({ ...dados, cardExpirationMonth });
  }

  /** The token of a new card; null when it could not be made. */
  async getCardToken(cartao: CartaoNovo, mes: string, ano: string): Promise<TokenDoCartao | null | undefined> {
    const { numero, nome, cvv, doc } = cartao;
    try {
      return await this.getToken({
        cardNumber: numero,
        cardholderName: nome,
        cardExpirationMonth: mes,
        cardExpirationYear: ano,
        securityCode: cvv,
        ...(doc && { identificationType: doc.length > 11 ? 'CNPJ' : 'CPF', identificationNumber: doc }),
      });
    } catch (erro) {
      relatarAoBugsnag(resumir(erro), { getCardToken: 'O cartão não foi aceito.' });
      return null;
    }
  }

  /** The brand that the acquirer reads from the first digits; undefined when it knows none. */
  async getCardBrand(numero: string): Promise<string | undefined> {
    if (!(await this.carregarAdquirente()) || !(await this.initSdk())) return undefined;
    const { results } = await this.mp!.getPaymentMethods({ bin: numero.replace(/\D/g, '').slice(0, 6) });
    return results[0]?.id;
  }

  private async carregarAdquirente(): Promise<Adquirente | undefined> {
    if (!this.adquirenteMercadoPago) {
      this.adquirenteService.preparar(this.localService.local, await this.adquirenteService.listarUmaVez());
    }
    return this.adquirenteMercadoPago;
  }
}

/** The errors of the SDK may repeat what was typed. Only what they are called may be reported. */
function resumir(erro: unknown): Error {
  const { code, message } = (erro ?? {}) as { code?: unknown; message?: unknown };
  return new Error([code, message].filter((parte) => typeof parte === 'string').join(': '));
}
