/*
 * Checks when Avisos shows a notice and when it closes one, with toasts that only record their
 * texts. Page globals are replaced by hand, and those set by the first test stay in place for the
 * second.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { ToastController } from '@ionic/angular/toast-controller';
import { Avisos } from './avisos';

it('tells what goes on by itself only once the answer to the person has been read', async () => {
  const ditos: string[] = [];
  const create = ({ message }: { message: string }) => ({
    style: {},
    present: () => ditos.push(message),
    dismiss: () => true,
    // Never settles, as if the notice stayed on screen.
    onDidDismiss: () => new Promise(() => {}),
  });
  // No screen is open, so there are no buttons to stay above.
  Object.assign(globalThis, {
    document: { querySelectorAll: () => [] },
    innerHeight: 800,
    addEventListener: () => undefined,
  });
  const avisos = new Avisos({ create } as unknown as ToastController);
  await avisos.exibirAndamento('Preparando para imprimir.', 1000);
  await avisos.exibir('Pedido em andamento!', 50);
  // Not awaited, so the next text arrives while this one still waits for the 50 ms to pass. On
  // waking it finds a newer text in its place and is dropped.
  void avisos.exibirAndamento('Enviado para impressora.', 1000);
  await avisos.exibirAndamento('Imprimiu com sucesso.', 1000);
  assert.deepEqual(ditos, ['Preparando para imprimir.', 'Pedido em andamento!', 'Imprimiu com sucesso.']);
});

it('makes room for a choice that comes up where it lies', async () => {
  const janela = new EventTarget();
  const fechados: string[] = [];
  const create = ({ message }: { message: string }) => ({
    style: {},
    present: () => undefined,
    dismiss: () => fechados.push(message),
    onDidDismiss: () => new Promise(() => {}),
  });
  // Must come before Avisos is created, whose constructor registers the listener. The method is
  // called without an object, hence the bind.
  Object.assign(globalThis, { addEventListener: janela.addEventListener.bind(janela) });
  await new Avisos({ create } as unknown as ToastController).exibir('O cupom foi adicionado com sucesso!', 3000);
  janela.dispatchEvent(new Event('ionActionSheetWillPresent'));
  // No notice came before this one, so its dismissal can only stem from the event.
  assert.deepEqual(fechados, ['O cupom foi adicionado com sucesso!']);
});
