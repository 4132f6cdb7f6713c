/*
 * Checks how the lists stored on the device and the person's changes combine into the tasks shown
 * for each printer, with and without fiscal receipts.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { signal } from '@angular/core';
import { guardarImpressoras, ListaDoAparelho } from '../impressoras-do-aparelho';
import { EscolhaDeImpressoras } from './escolha-de-impressoras';

it('shows what each printer does, also one that was chosen before receipts were issued', () => {
  const impressoras = signal([
    { id: 'cozinha', nome: 'Cozinha' },
    { id: 'caixa', nome: 'Caixa' },
  ]);
  const escolha = (emiteNotas = true) => new EscolhaDeImpressoras(impressoras, signal(emiteNotas));
  const tarefas = (de: EscolhaDeImpressoras) => de.linhas()!.map(({ id, pedidos, nf }) => [id, pedidos, nf]);

  // Has to come before escolha(), because the stored lists are read when the object is created.
  guardarImpressoras(['cozinha']);
  const antes = escolha();
  antes.escolher(antes.linhas()![1]!);
  // Choosing caixa gave it both tasks. Without orders it stays chosen for its receipts.
  antes.alternarPedidos(antes.linhas()![1]!);
  assert.deepEqual(tarefas(antes), [
    ['cozinha', true, true],
    ['caixa', false, true],
  ]);
  // Once a list for receipts is stored, the general choice of cozinha no longer counts for either
  // task.
  guardarImpressoras(['caixa'], ListaDoAparelho.notasFiscais);
  assert.deepEqual(tarefas(escolha()), [
    ['cozinha', false, false],
    ['caixa', false, true],
  ]);

  // The receipts were given up, and orders still come out where they did.
  guardarImpressoras(['caixa'], ListaDoAparelho.pedidos);
  assert.deepEqual(
    escolha(false)
      .linhas()!
      .map(({ select }) => select),
    [false, true],
  );
});
