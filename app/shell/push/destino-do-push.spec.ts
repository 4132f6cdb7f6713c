/*
 * Runs a table of cases through destinoDoPush, a pure function, so no services are needed. Each
 * row pairs a person and a push with the destination expected, and becomes a test of its own.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { destinoDoPush, type DadosPush, type Destinatario, type DestinoDoPush } from './destino-do-push';

/**
 * Everything is false here, so each person below states only what sets him apart.
 */
const visitante: Destinatario = { conectado: false, cliente: false, equipe: false, temCarrinho: false };
const cliente = { ...visitante, conectado: true, cliente: true };
const equipe = { ...visitante, conectado: true, equipe: true };

/**
 * Undefined as the last entry means that the push leads nowhere for this person. The staff's order
 * also carries a chatId: the order must win, since the chat is only the last resort.
 */
const casos: [quem: string, Destinatario, DadosPush, DestinoDoPush | undefined][] = [
  [
    'a customer rates an order',
    cliente,
    { tipo: 'avaliacao', pedido_id: 'p' },
    { tela: 'AvaliacaoPage', parametros: { idDoPedido: 'p' } },
  ],
  [
    'a customer reads the answer to a rating',
    cliente,
    { tipo: 'avaliacao', pedido_id: 'p', avaliacaoId: 'a' },
    { tela: 'AvaliacaoPage', parametros: { avaliacaoId: 'a', idDoPedido: 'p' } },
  ],
  ['the staff does not rate', equipe, { tipo: 'avaliacao', pedido_id: 'p' }, undefined],
  [
    'the staff opens an order',
    equipe,
    { tipo: 'pedido', pedido_id: 'p', chatId: 'c' },
    { tela: 'DetailPedidoPage', parametros: { id: 'p' }, modal: true },
  ],
  ['a message about no order opens its chat', cliente, { tipo: 'pedido', chatId: 'c' }, { chat: 'c' }],
  ['a customer gets the coupon', cliente, { tipo: 'cupom', cupomId: 'x' }, { cupom: 'x' }],
  ['a visitor gets no coupon', visitante, { tipo: 'cupom', cupomId: 'x' }, undefined],
  [
    'a visitor returns to his cart',
    { ...visitante, temCarrinho: true },
    { tipo: 'emCadastro' },
    { tela: 'CarrinhoPage' },
  ],
  ['without a cart there is nothing to return to', cliente, { tipo: 'emCadastro' }, undefined],
  [
    'a customer reads a message of the business',
    cliente,
    { tipo: 'msgEmpresa', msgEmpresaId: 'm' },
    { tela: 'DetailMensagemEmpresaPage', parametros: { id: 'm' } },
  ],
];

// The strict comparison also counts keys that hold undefined, so a rating without avaliacaoId must
// leave that key out.
for (const [nome, quem, push, destino] of casos) {
  it(nome, () => assert.deepEqual(destinoDoPush(push, quem), destino));
}
