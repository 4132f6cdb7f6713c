/*
 * Pins down which fields pendenciasDoPedido reports for an order, and when trocoSuperior finds the
 * change too large. The first test is a table: each row lays its differences over a complete
 * delivery order and a situation that asks for nothing extra. It names the whole result, so a
 * surplus entry fails just as a missing one does.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { novoPedido, type Pedido } from '../orders/record/pedido';
import { trocoSuperior } from '../orders/record/troco';
import { pendenciasDoPedido, type Pendencias, type Situacao } from './pendencias-do-pedido';

/**
 * The offset is part of the text, so this is the same instant in whatever time zone the tests run.
 */
const agora = Date.parse('2030-03-01T19:00:00-03:00');
const situacao: Situacao = {
  local: { config: {} } as never,
  escolheLocalRetirar: false,
  escolheDia: false,
  dia: null,
  pedeQntPessoas: false,
  agora,
};
const comCartao = { cartoes: ['Débito'], tipoCartoes: [{ tipo: 'Débito', bandeiras: [{ nome: 'Visa' }] }] } as never;
/**
 * Negative minutes give a slot that has already ended: vaga(-1) closes a minute before agora, and
 * a slot counts only while its end is later than that.
 */
const vaga = (minutos: number) => ({
  inicio: Timestamp.fromMillis(agora),
  termino: Timestamp.fromMillis(agora + minutos * 60_000),
});
/**
 * Passes each check as it stands, so whatever a row reports comes from that row's own change.
 */
const pronto: Partial<Pedido> = {
  tipo: 'Entregar',
  endereco_entrega: { logradouro: 'Rua das Flores' } as never,
  forma_pagamento: 'Dinheiro',
  valor_total: 50,
};

it('asks for what the choices of the customer need, and for nothing else', () => {
  // Each row holds changes to the order, changes to the situation and the expected result. In the
  // last one "Maria" has the 4 characters a name needs but is not a full name, hence invalid,
  // while "(41) 9888" has 9 of the 14 a phone needs.
  const casos: [Partial<Pedido>, Partial<Situacao>, Pendencias][] = [
    [pronto, {}, {}],
    [{ ...pronto, tipo: null }, {}, { tipo: 'required' }],
    // An order is stored with an empty address while none is chosen.
    [{ ...pronto, endereco_entrega: {} as never }, {}, { endereco: 'required' }],
    [{ ...pronto, tipo: 'Levar' }, { escolheLocalRetirar: true }, { enderecoRetirar: 'required' }],
    [{ ...pronto, agendado: true }, { escolheDia: true }, { dataAgendamento: 'required', agendamento: 'required' }],
    [{ ...pronto, agendado: true, agendamento: vaga(60) }, { escolheDia: true }, {}],
    // The customer took so long that the time is over.
    [{ ...pronto, agendado: true, agendamento: vaga(-1) }, {}, { agendamento: 'required' }],
    [{ ...pronto, qntPessoas: 81 }, { pedeQntPessoas: true }, { qntPessoas: 'max' }],
    [{ ...pronto, qntPessoas: 2.5 }, { pedeQntPessoas: true }, { qntPessoas: 'min' }],
    [{ ...pronto, forma_pagamento: null }, {}, { fp: 'required' }],
    [{ ...pronto, forma_pagamento: null, valor_total: 0, cupom: 50 }, {}, {}],
    [{ ...pronto, troco: '49,99' }, {}, { troco: 'min' }],
    [{ ...pronto, forma_pagamento: 'Maquininha de cartão' }, { local: comCartao }, { tipoCartao: 'required' }],
    // A new business takes cards before it has said which.
    [{ ...pronto, forma_pagamento: 'Maquininha de cartão' }, { local: { cartoes: ['Débito'] } as never }, {}],
    [
      { ...pronto, forma_pagamento: 'Pagamento online no celular' },
      { cvv: '' },
      { cartaoPagamento: 'required', cvv: 'required' },
    ],
    [{ ...pronto, cliente: { cpfCnpj: '111.111.111-11' } }, {}, { cpfCnpj: 'invalid' }],
    [
      pronto,
      { anonimo: { nome: 'Maria', celular: '(41) 9888', nomeCompleto: false } },
      { nome: 'invalid', celular: 'minlength' },
    ],
  ];
  for (const [pedido, outra, pendencias] of casos) {
    // The strict comparison tells a key holding undefined from an absent one, so this also checks
    // that fields in order are dropped from the result.
    assert.deepEqual(pendenciasDoPedido({ ...novoPedido(), ...pedido }, { ...situacao, ...outra }), pendencias);
  }
});

it('takes no more cash than the deliverers can change', () => {
  const pago = { forma_pagamento: 'Dinheiro', troco: '100,00', valor_total: 62.5 } as const;
  // Paying 62.50 with 100.00 calls for 37.50 back, which is more than 20.00. A limit of exactly
  // 37.50 is still enough, and another way of paying needs no change at all.
  assert.equal(trocoSuperior(pago, '20,00'), true);
  assert.equal(trocoSuperior(pago, '37,50'), false);
  assert.equal(trocoSuperior({ ...pago, forma_pagamento: 'Pix' }, '20,00'), false);
});
