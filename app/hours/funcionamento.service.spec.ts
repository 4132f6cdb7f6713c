/*
 * Exercises the weekly schedule through two service instances that share one shop, as two devices
 * would. The tests run in order and build on each other: the first creates the week, the second
 * stores an evening period on Sunday, and the third puts off the end of that same period. Running
 * one alone would leave it without its data.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import { novoHorarioDia, type DiaFuncionamento } from './dia-funcionamento';
import { FuncionamentoService } from './funcionamento.service';

let shop: Shop;
let balcao: FuncionamentoService;
let gerencia: FuncionamentoService;

before(async () => {
  shop = await Shop.open();
  [balcao, gerencia] = await Promise.all([abrirAparelho(), abrirAparelho()]);
});
after(() => shop.close());

async function abrirAparelho(): Promise<FuncionamentoService> {
  const { nuvem, localService } = await shop.enter({ tipo: 'Gerência', empresa: true });
  return new FuncionamentoService(nuvem, localService);
}

/**
 * Reads the stored document directly, so the assertions see what was written and not what a
 * service made of it.
 */
const gravado = (id: string) =>
  shop.platform.documents.get<DiaFuncionamento>(`locais/cantina/dias_funcionamento/${id}`)!;

it('gives a new business one week, also when two devices open the screen at once', async () => {
  // Either call may find the collection empty before the other has written. Both use the ids
  // `dia-1` to `dia-7`, so the result is seven days and not fourteen.
  await Promise.all([balcao.cadastrarSemana(), gerencia.cadastrarSemana()]);
  const dias = await firstValueFrom(balcao.buscarTodos());
  assert.deepEqual(
    dias.map(({ numeroDaSemana }) => numeroDaSemana),
    [1, 2, 3, 4, 5, 6, 7],
  );
});

it('closes a day without touching the periods that somebody else has just saved', async () => {
  const [domingo] = await firstValueFrom(balcao.buscarPorNumeroDia(1));
  const noite = { ...novoHorarioDia(), inicio: '18:00', termino: '23:00' };
  await gerencia.atualizar({ id: domingo!.id, horariosDia: [noite] });
  // Sends `aberto` alone. Had the whole day been sent from the copy read earlier, the evening just
  // saved by `gerencia` would be lost.
  await balcao.atualizar({ id: domingo!.id, aberto: false });
  const { aberto, horariosDia } = gravado(domingo!.id);
  assert.deepEqual([aberto, horariosDia[0]!.inicio, typeof horariosDia[0]!.id], [false, '18:00', 'string']);
});

it('remembers the end of the schedule, however often the end of today is put off', async () => {
  const [domingo] = await firstValueFrom(balcao.buscarPorNumeroDia(1));
  const id = gravado(domingo!.id).horariosDia[0]!.id!;
  // Between two shifts the schedule is as it was.
  shop.platform.documents.set('locais/cantina/horarios_caixa/turno', { status: 'Aberto', inicio: new Date() });
  // The first delay moves 23:00 into `terminoBkp`. The second replaces 23:30 with 00:15 but must
  // leave that backup at 23:00.
  assert.ok(await balcao.adiarTermino(id, '23:30'));
  assert.ok(await gerencia.adiarTermino(id, '00:15'));
  const { termino, terminoBkp, adiou } = gravado(domingo!.id).horariosDia[0]!;
  assert.deepEqual({ termino, terminoBkp, adiou }, { termino: '00:15', terminoBkp: '23:00', adiou: true });
  assert.equal(await balcao.adiarTermino('outro', '23:30'), false);
});
