/*
 * Follows the cover of LoadingService through nested calls: work, a question that uncovers the
 * screen, and work within that question. `vistas` holds the messages on screen, and `coberta`
 * reads them together with the inert state of the page.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { LoadingService } from './loading.service';
import type { Overlays } from './overlays';

it('uncovers the screen after what somebody does while he is asked, and says afterwards what it goes on with', async () => {
  const vistas: string[] = [];
  const create = async ({ message }: { message: string }) => ({
    present: () => vistas.push(message),
    dismiss: () => vistas.splice(vistas.indexOf(message), 1),
  });
  const overlays = { abrir: async () => ({ avisos: { fechar() {} }, carregando: { create } }) };
  Object.assign(globalThis, { document: { body: {} }, addEventListener: () => undefined });
  const coberta = async () => {
    // Lets pending promises settle first, since the cover is created and removed asynchronously.
    await new Promise(setImmediate);
    return [vistas.join(), document.body.inert];
  };
  const loadingService = new LoadingService(overlays as unknown as Overlays);
  await loadingService.durante(async () => {
    assert.deepEqual(await coberta(), ['Exportando...', true]);
    await loadingService.descobrir(async () => {
      assert.deepEqual(await coberta(), ['', false]);
      await loadingService.durante(async () => assert.deepEqual(await coberta(), ['Aguarde...', true]));
      // The inner work is over but the question is not, so the outer message must not return yet.
      assert.deepEqual(await coberta(), ['', false]);
    });
    // Now the outer work goes on, under its own text and not the default one.
    assert.deepEqual(await coberta(), ['Exportando...', true]);
  }, 'Exportando...');
  assert.deepEqual(await coberta(), ['', false]);
});
