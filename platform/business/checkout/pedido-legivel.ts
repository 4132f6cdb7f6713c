import { isDeepStrictEqual } from 'node:util';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { StatusEntrega, TipoPedido } from '../../../app/orders/record/pedido';
import { isRecord, type Data } from '../frame/plain-values';
import { endereco } from './desejo';
import {
  chave,
  curto,
  digitado,
  exigir,
  lista,
  logico,
  mapa,
  momento,
  umDe,
  valorDigitado,
  type Leitores,
} from './leitores';

const simples = exigir((valor) => typeof valor === 'string' || typeof valor === 'number');
/** Some have names. On a ticket it stands as large as the dishes, and in the register where others read who has paid. */
const mesa = exigir((valor): valor is string | number => /^[\p{L}\d -]{1,15}$/u.test(String(valor)));
const pagamento = { fp: umDe(FormaPagamentoTipo), tipoCartao: curto, chavePix: curto };
/** What registers, reports and screens reckon with, or put in order, of what the staff enters itself. */
const DO_BALCAO: Leitores = {
  tipo: umDe(TipoPedido),
  st_entrega: umDe(StatusEntrega),
  endereco_entrega: mapa({}, endereco),
  enderecoRetirar: mapa({}, { ...endereco, nome: curto }),
  previsao: mapa({}, { min: simples, max: simples }),
  cliente: mapa({}, { nome: curto, celular: simples, email: simples, cpfCnpj: simples }),
  // Also whoever only cooks writes lines. Older apps have stored some as nothing.
  produtos: lista((linha) => isRecord(linha) && mapa({}, { statusProduto: curto, exibirOpcoes: logico })(linha)),
  observacoes: simples,
  numero_mesa: mesa,
  qntPessoas: simples,
  entregador: mapa({ id: chave, nome: curto }),
  levarSimples: logico,
  agendado: logico,
  agendamento: mapa({}, { inicio: momento, termino: momento }),
  valorAcrescimo: valorDigitado,
  pago: logico,
  forma_pagamento: pagamento.fp,
  formasPagamento: lista(mapa({}, pagamento)),
  tipoCartao: curto,
  chavePix: curto,
  troco: digitado,
};

/** Refuses what a single order would spoil for all others. What older apps have stored stays as it was. */
export function exigirLegivel(pedido: Data, guardado: Data = {}): void {
  for (const [nome, ler] of Object.entries(DO_BALCAO)) {
    const valor = pedido[nome] ?? null;
    if (valor !== null && !isDeepStrictEqual(valor, guardado[nome])) ler(valor);
  }
}
