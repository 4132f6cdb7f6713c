/*
 * Drives `NetworkService` through a lost and a regained connection on a mocked clock. The helper
 * keeps the callback that the service registers, so a test can report a change by calling
 * `conexao`, and collects the titles of alerts and the texts of toasts in one list.
 */
import assert from 'node:assert/strict';
import { it, type TestContext } from 'node:test';
import type { LoadingService } from '../messages/loading.service';
import type { MsgService } from '../messages/msg.service';
import type { Aparelho } from './aparelho';
import { NetworkService } from './network.service';

it('does not alarm about a connection that comes back at once', (t) => {
  const { conexao, avisos } = abrirNoTelefone(t);
  conexao(false);
  t.mock.timers.tick(1000);
  conexao(true);
  // The timer of the loss fires at 3000 ms, within this tick, but finds `off` false again and adds
  // no alert.
  t.mock.timers.tick(5000);
  assert.deepEqual(avisos, ['Conectado!']);
});

it('tells about a connection that stays lost', (t) => {
  const { conexao, avisos, networkService } = abrirNoTelefone(t);
  conexao(false);
  assert.equal(networkService.off.value, true);
  t.mock.timers.tick(3000);
  assert.deepEqual(avisos, ['Problema na conexão']);
});

/** There is no phone in a test: its network events and the notices are stood in for. */
function abrirNoTelefone(t: TestContext) {
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const avisos: string[] = [];
  let conexao!: (conectado: boolean) => void;
  const seguirRede = async (aoMudar: typeof conexao) => void (conexao = aoMudar);
  const msgService = {
    exibirAlert: (titulo: string) => avisos.push(titulo),
    exibirToast: (texto: string) => avisos.push(texto),
    fecharAlert: () => undefined,
  };
  // The constructor calls `seguirRede`, whose body runs synchronously, so `conexao` is set before
  // it is returned below.
  const networkService = new NetworkService(
    { instalado: true, seguirRede } as unknown as Aparelho,
    { fechar: () => undefined } as unknown as LoadingService,
    msgService as unknown as MsgService,
  );
  return { avisos, networkService, conexao };
}
