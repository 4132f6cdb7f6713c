/*
 * Checks the timeline of an order as short lines of text, one per step, for orders in different
 * states. The cases fix which steps appear, which count as reached, where a time comes from when a
 * step has none of its own, and how the wording depends on the reader.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { novoPedido, type Pedido } from '../../../record/pedido';
import { etapasDoPedido } from './etapas';

/**
 * The text has no zone, so it is read in the local time of the process that runs the tests.
 */
const as = (hora: string) => Timestamp.fromDate(new Date(`2025-03-05T${hora}:00`));
const equipe = { cliente: false, config: undefined };

/**
 * The order was placed at 19:30 unless a case says otherwise; passing data_insercao as undefined
 * takes that time away.
 */
function pedido(outros: Partial<Pedido>): Pedido {
  return { ...novoPedido(), tipo: 'Entregar', data_insercao: as('19:30'), ...outros };
}

/** "Confirmado 05/03 - 19:40"; a step still to come has a question mark. */
function linha(umPedido: Pedido, quem: Parameters<typeof etapasDoPedido>[1] = equipe): string[] {
  // An interrupting step is written like a reached one, with its time. Trimming removes the space
  // left by a step without a time.
  return etapasDoPedido(umPedido, quem).map(({ nome, ok, interrompeu, quando }) =>
    ok || interrompeu ? `${nome} ${quando}`.trim() : `${nome}?`,
  );
}

it('shows what was reached and when, and what is still to come', () => {
  // A reached step without its own time takes that of a later one: production at 19:45 also dates
  // the confirmation. This does not go back without end: an order finished at 20:30 dates delivery
  // and production, but 'Confirmado' stays without a time. After a cancellation no further steps
  // are listed, and an order to be consumed on the spot has no delivery step.
  const casos: [Partial<Pedido>, string[]][] = [
    [{ status: 'Novo' }, ['Pedido realizado 05/03/2025 - 19:30', 'Confirmado?', 'Em produção?', 'Saiu para entrega?']],
    [
      { status: 'Em andamento', data_producao: as('19:45') },
      [
        'Pedido realizado 05/03/2025 - 19:30',
        'Confirmado 05/03 - 19:45',
        'Em produção 05/03 - 19:45',
        'Saiu para entrega?',
      ],
    ],
    [
      { status: 'Pronto para retirar', tipo: 'Levar', dataRetirar: as('20:00') },
      [
        'Pedido realizado 05/03/2025 - 19:30',
        'Confirmado',
        'Em produção 05/03 - 20:00',
        'Pronto para retirar 05/03 - 20:00',
      ],
    ],
    [
      { status: 'Finalizado', data_finalizado: as('20:30') },
      [
        'Pedido realizado 05/03/2025 - 19:30',
        'Confirmado',
        'Em produção 05/03 - 20:30',
        'Saiu para entrega 05/03 - 20:30',
        'Finalizado 05/03 - 20:30',
      ],
    ],
    [
      { status: 'Cancelado', data_confirmacao: as('19:35'), data_cancelado: as('19:50') },
      ['Pedido realizado 05/03/2025 - 19:30', 'Confirmado 05/03 - 19:35', 'Cancelado 05/03 - 19:50'],
    ],
    [
      { status: 'Em andamento', tipo: 'Consumir', data_producao: as('19:45') },
      ['Pedido realizado 05/03/2025 - 19:30', 'Confirmado 05/03 - 19:45', 'Em produção 05/03 - 19:45'],
    ],
  ];
  for (const [outros, esperadas] of casos) assert.deepEqual(linha(pedido(outros)), esperadas, outros.status!);
});

it('keeps steps from customers until they are reached, when the business wants that', () => {
  // Both settings are on, so production and delivery are hidden from the customer while they are
  // still to come.
  const config = { ocultarStatusAndamento: true, ocultarStatusEntrega: true };
  const confirmado = pedido({ status: 'Confirmado', data_insercao: undefined });
  assert.deepEqual(linha(confirmado, { cliente: true, config }), ['Pedido realizado', 'Confirmado', 'Finalizado?']);
  // Once production is reached it shows in spite of the setting, while the delivery ahead remains
  // hidden.
  assert.deepEqual(linha(pedido({ status: 'Em andamento', data_insercao: undefined }), { cliente: true, config }), [
    'Pedido realizado',
    'Confirmado',
    'Em produção',
  ]);
  // The same settings take nothing from the staff, who see all four steps.
  assert.equal(linha(confirmado, { cliente: false, config }).length, 4);
});

it('tells who cancelled in the words of whoever reads it', () => {
  // The message belongs to the last step, which is the cancellation itself.
  const mensagem = (cliente: boolean, cli_cancelou: boolean) =>
    etapasDoPedido(pedido({ status: 'Cancelado', cli_cancelou }), { cliente, config: undefined }).at(-1)!.mensagem;
  assert.equal(mensagem(true, true), 'O pedido não foi realizado, pois você cancelou!');
  assert.equal(mensagem(false, true), 'O pedido não foi realizado, pois o cliente cancelou!');
  // When the business cancelled, only the beginning of the text is checked.
  assert.match(mensagem(true, false)!, /^Infelizmente tivemos um imprevisto/);
});
