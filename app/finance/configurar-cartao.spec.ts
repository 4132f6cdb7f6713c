import assert from 'node:assert/strict';
import { it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import type { BandeiraCartao, Local } from '../core/business-document/local';
import { momentoDe } from '../core/time/fuso';
import { configurarCartao } from './configurar-cartao';

const tipoCartoes: Local['tipoCartoes'] = [
  { tipo: 'Crédito', bandeiras: [{ nome: 'Visa', diasReceber: 30, taxa: 3.5 }] },
  { tipo: 'Débito', bandeiras: ['Visa' as unknown as BandeiraCartao, { nome: 'Visa', diasReceber: 1, taxa: 2 }] },
  { tipo: 'Refeição', bandeiras: [{ nome: 'Visa', diasReceber: 0, taxa: 0 }] },
];
const noDia = (dia: string) => Timestamp.fromDate(momentoDe(dia));

it('takes fee and day of credit from the brand of the card', () => {
  const visa = { formaPagamento: 'Cartão de Crédito', bandeiraCartao: 'Visa' };
  const dataPagamento = noDia('2024-03-10');
  assert.deepEqual(configurarCartao({ ...visa, dataPagamento }, tipoCartoes), {
    taxa: 3.5,
    dataCredito: noDia('2024-04-09'),
  });
  assert.deepEqual(configurarCartao(visa, tipoCartoes), { taxa: 3.5 });
  // Also where that is nothing: it may have been another brand before.
  const refeicao = { ...visa, formaPagamento: 'Refeição', dataPagamento };
  assert.deepEqual(configurarCartao(refeicao, tipoCartoes), { taxa: 0, dataCredito: dataPagamento });
  // Its name also stands alone before it, as older apps have stored it.
  const debito = { ...visa, formaPagamento: 'Cartão de Débito', dataPagamento };
  assert.deepEqual(configurarCartao(debito, tipoCartoes), { taxa: 2, dataCredito: noDia('2024-03-11') });
  const semEfeito = [
    { ...visa, formaPagamento: 'Pix' },
    { ...visa, bandeiraCartao: 'visa' },
  ];
  for (const receita of semEfeito) assert.deepEqual(configurarCartao({ ...receita, dataPagamento }, tipoCartoes), {});
  assert.deepEqual(configurarCartao({ ...visa, dataPagamento }, undefined), {});
});
