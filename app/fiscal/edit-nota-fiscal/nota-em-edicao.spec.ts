/*
 * Checks that a stored receipt, once opened for editing, is read back unchanged. The compiler
 * import comes first because the Angular libraries loaded after it may need it.
 */
import '@angular/compiler';
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Injector } from '@angular/core';
import { of } from 'rxjs';
import { novoEndereco } from '../../core/business-document/endereco';
import { novoLocal } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { MsgService } from '../../core/messages/msg.service';
import type { NotaFiscal } from '../nota-fiscal';
import { NotaEmEdicao } from './nota-em-edicao';

it('goes on with a stored receipt as it was written', () => {
  // The factory runs inside the injector, so NotaEmEdicao can inject its services. MsgService is
  // an empty object, so calling a method on it would make the test fail.
  const edicao = Injector.create({
    providers: [
      { provide: LocalService, useValue: { local$: of(novoLocal()) } },
      { provide: MsgService, useValue: {} },
      { provide: NotaEmEdicao, useFactory: () => new NotaEmEdicao() },
    ],
  }).get(NotaEmEdicao);
  // The total has to agree with its parts: 25.90 + 5 − 3 = 27.90.
  const nota: NotaFiscal & { id: string } = {
    id: 'n1',
    status: 'rascunho',
    tipoNotaFiscal: 'NF-e',
    tipo: 'entrega',
    localOperacao: 2,
    finalidadeEmissao: 4,
    consumidorFinal: 0,
    formaPagamento: 'Maquininha de cartão',
    tipoCartao: 'Crédito Visa',
    valorEntrega: 5,
    desconto: 3,
    total: 27.9,
    atendente: null,
    cliente: {
      nome: 'Nina Reis',
      cpfCnpj: '529.982.247-25',
      celular: '(41) 98888-7777',
      email: null,
      indicadorEstadual: 1,
      inscricaoEstadual: '123',
    },
    endereco: { ...novoEndereco(), logradouro: 'Rua das Flores', numero: '45', bairro: 'Centro', cidade: 'Curitiba' },
    produtos: [{ id: 'l1', qnt: 1, valor: 25.9, produto: { id: 'p', nome: 'Pastel', preco: '25,90' } }],
  };
  // `numero` is added only to the input. The strict comparison below therefore also proves that it
  // is not carried into the receipt that is read back.
  edicao.reabrir({ ...nota, numero: 7 });
  assert.deepEqual(edicao.lerNota('n1', null), nota);
});
