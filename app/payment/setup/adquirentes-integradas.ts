import { NomeAdquirente } from '../../orders/record/pedido';
import type { NomeTela } from '../../telas';
import type { Adquirente } from '../adquirente';

/** Whoever takes the call sets up the notices of paid PIX. */
export const SUPORTE_DA_CIELO = '4002-5472';
/** Where a business sets them up itself. */
export const WEBHOOKS_DO_PAGAR_ME = 'https://dash.pagar.me/';

interface Credencial {
  rotulo: string;
  convite: string;
}

/** What the app says of an acquirer, and what it takes. */
export interface AdquirenteIntegrada extends Pick<Adquirente, 'nome' | 'tiposDePagamento'> {
  titulo: string;
  /** Files of `assets/imgs/adquirentes`; the first one stands for it in lists. */
  logos: string[];
  aceita: string;
  /** Where the business finds its credentials. */
  site: string;
  publica: Credencial;
  secreta: Credencial;
  incompleto: string;
  salvo: string;
  sobre?: string;
  editor: NomeTela;
  /** Explains how it is told to report a PIX. Without one nothing has to be done. */
  webhook?: NomeTela;
}

export const CIELO: AdquirenteIntegrada = {
  nome: NomeAdquirente.cielo,
  titulo: 'Adicionar Cielo',
  logos: ['logo-cielo'],
  aceita: 'Esta integração aceita cartão de crédito e Pix',
  site: 'https://desenvolvedores.cielo.com.br/',
  publica: { rotulo: 'MerchantId', convite: 'Copie sua MerchantId Cielo e cole aqui' },
  secreta: { rotulo: 'MerchantKey', convite: 'Copie sua MerchantKey Cielo e cole aqui' },
  tiposDePagamento: { credito: true, debito: false, alelo: false, pix: true },
  incompleto: 'Verifique os dados Cielo!',
  salvo: 'Os dados da Cielo foram salvos no seu aplicativo!',
  editor: 'EditCieloPage',
  webhook: 'DetailCieloPage',
};

export const MERCADO_PAGO: AdquirenteIntegrada = {
  nome: NomeAdquirente.mercadoPago,
  titulo: 'Adicionar Mercado Pago',
  logos: ['mercado-pago'],
  aceita: 'Esta integração aceita cartão de crédito, cartão de débito Visa/Mastercard e pix',
  site: 'https://www.mercadopago.com.br/settings/account/credentials',
  publica: { rotulo: 'Chave Pública', convite: 'Copie sua chave pública Mercado Pago e cole aqui' },
  secreta: { rotulo: 'Token de acesso', convite: 'Copie seu token de acesso Mercado Pago e cole aqui' },
  tiposDePagamento: { credito: true, debito: true, alelo: false, pix: true },
  incompleto: 'Verifique os dados Mercado Pago!',
  salvo: 'Os dados do Mercado Pago foram salvos no seu aplicativo!',
  editor: 'EditMercadoPagoPage',
};

export const PAGAR_ME: AdquirenteIntegrada = {
  nome: NomeAdquirente.pagarMe,
  titulo: 'Adicionar Pagar.me',
  logos: ['logo-stone', 'logo-pagarme'],
  aceita: 'Esta integração aceita cartão de crédito e pix',
  site: 'https://pagar.me/',
  publica: { rotulo: 'Chave Pública', convite: 'Copie sua chave pública Pagar.me e cole aqui' },
  secreta: { rotulo: 'Chave Privada', convite: 'Copie sua chave privada Pagar.me e cole aqui' },
  tiposDePagamento: { credito: true, debito: false, alelo: false, pix: true },
  incompleto: 'Verifique os dados Pagar.me!',
  salvo: 'Os dados do Pagar.me foram salvos no seu aplicativo!',
  sobre:
    'A Stone também atende seu negócio digital. A Pagar.me é a tecnologia de pagamento utilizada para pequenos e grandes negócios do mundo online.',
  editor: 'EditPagarMePage',
  webhook: 'DetailPagarMePage',
};

export const ADQUIRENTES_INTEGRADAS = [CIELO, MERCADO_PAGO, PAGAR_ME];
