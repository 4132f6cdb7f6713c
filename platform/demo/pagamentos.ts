/*
 * Holds the fixed payment data of the demonstration: one acquirer with its credentials and
 * accepted kinds of payment, and two coupons.
 */
import { novoCupom, TipoCupom, TipoValorCupom, type Cupom } from '../../app/customers/cupom';
import { CREDENCIAIS } from '../outside/acquirer/adquirente';

/** Whatever their names, the cards of the demonstration are charged by the test page. */
export const ADQUIRENTES = [
  {
    id: 'mercado-pago',
    nome: 'MercadoPago',
    ...CREDENCIAIS.MercadoPago,
    tiposDePagamento: { credito: true, debito: true, alelo: false, pix: true },
  },
];

/**
 * The fields listed after novoCupom() replace its defaults. Generated orders draw from this list
 * by position, so its order and length affect which coupon they get.
 */
export const CUPONS: Cupom[] = [
  {
    ...novoCupom(),
    id: 'bem-vindo',
    codigo: 'BEMVINDO',
    tipoValor: TipoValorCupom.pct,
    valorDesconto: 10,
    valorMinimo: 30,
    aceitaPromocao: true,
    notificacao: false,
  },
  {
    ...novoCupom(),
    id: 'menos-cinco',
    tipo: TipoCupom.cupom,
    codigo: 'MENOS5',
    tipoValor: TipoValorCupom.real,
    valorDesconto: 5,
    valorMinimo: 0,
    incluiValorEntrega: false,
    aceitaPromocao: false,
    notificacao: false,
  },
];
