/*
 * Exercises CaixaService through two instances, each with its own connection, that share one test
 * shop. What one instance writes, the other must respect, even if its own live copy of the shift
 * is still older. Before each test a fixed document becomes an open shift again, and the test
 * starts once both instances have received it. The last test uses a separate visitor's instance to
 * check what is forgotten when the business changes.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { filter, firstValueFrom, map } from 'rxjs';
import { eventually } from '../../platform/test/eventually';
import { Shop } from '../../test/shop';
import { Http } from '../core/data/http';
import { TimeService } from '../core/time/time.service';
import { TurnoMudou, CaixaService } from './caixa.service';
import { FuncionamentoService } from './funcionamento.service';
import type { Horario } from './horario';

let shop: Shop;
/** Two devices of the staff. */
let balcao: CaixaService;
let cozinha: CaixaService;

before(async () => {
  shop = await Shop.open();
  balcao = await abrirAparelho();
  cozinha = await abrirAparelho();
});
after(() => shop.close());

async function abrirAparelho(): Promise<CaixaService> {
  const { nuvem, localService } = await shop.enter({ tipo: 'Gerência', empresa: true });
  // The service takes the collection of shifts and the timezone from the selected business, so a
  // device is usable only once that has loaded.
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const funcionamentoService = new FuncionamentoService(nuvem, localService);
  return new CaixaService(nuvem, new TimeService(new Http()), localService, funcionamentoService);
}

const TURNO = 'locais/cantina/horarios_caixa/turno';
/**
 * Reads the stored shift anew at each call, so assertions don't wait for either device's live
 * copy.
 */
const gravado = () => shop.platform.documents.get<Horario>(TURNO)!;

/** Both devices see an open shift. */
beforeEach(async () => {
  const inicio = new Date();
  const termino = new Date(inicio.getTime() + 3_600_000);
  shop.platform.documents.set(TURNO, { id: 'turno', status: 'Aberto', pausado: false, inicio, termino });
  // The fresh start time tells this test's shift from the one before, which has the same id.
  const chegou = () => [balcao, cozinha].every(({ horario }) => horario?.inicio?.toMillis() === inicio.getTime());
  await eventually(() => assert.ok(chegou()));
});

it('does not let a pause reopen a shift that another device has just closed', async () => {
  await balcao.fechar(true);
  // `mudar` decides on what its transaction reads: 'Fechado' without `pausado` makes both calls
  // throw before anything is written.
  await assert.rejects(cozinha.pausar({ entregas: true }, new Date(Date.now() + 60_000)), TurnoMudou);
  await assert.rejects(cozinha.retomar(), TurnoMudou);
  const { status, pausado, finalizarPedidos, fimPausa } = gravado();
  assert.deepEqual([status, pausado, finalizarPedidos, fimPausa], ['Fechado', false, true, undefined]);
});

it('keeps what another device has changed when it pauses and resumes', async () => {
  await cozinha.finalizarPedidosDepois(true);
  await balcao.pausar({ entregas: true });
  // A pause is stored as 'Fechado' with `pausado` true, and the service that was not named becomes
  // false.
  const { status, pausado, pausa, finalizarPedidos } = gravado();
  assert.deepEqual(
    { status, pausado, pausa, finalizarPedidos },
    { status: 'Fechado', pausado: true, pausa: { entregas: true, retiradas: false }, finalizarPedidos: true },
  );
  await cozinha.retomar();
  assert.equal(gravado().status, 'Aberto');
});

it('opens a shift by hand once the last one is closed', async () => {
  await balcao.fechar(false);
  // Subscribed before the request is written, so the opening can't be missed.
  const aberto = firstValueFrom(cozinha.aberto().pipe(filter((horario) => horario?.manual === true)));
  await balcao.abrirManualmente(false);
  assert.equal((await aberto)!.status, 'Aberto');
  // The current shift is the one with the latest start, so this one could otherwise hide 'turno'
  // from later tests.
  shop.platform.documents.remove(`locais/cantina/horarios_caixa/${(await aberto)!.id}`);
});

it('offers the slots of the shift, and during a pause those after it', async () => {
  const em = (minutos: number) => Timestamp.fromMillis(Date.now() + minutos * 60_000);
  const vaga = (inicio: number) => ({
    inicio: em(inicio),
    termino: em(inicio + 10),
    agendamento: true,
    maximo: { entregas: 1, retiradas: 0 },
  });
  // The slots end at -10, +5 and +40 minutes, so two are left; a pause until +20 leaves only the
  // last. `agendamento` keeps slots on offer while the status is 'Fechado'.
  await balcao.salvar({ id: 'turno', agendamento: true }, [vaga(-20), vaga(-5), vaga(30)]);
  const livres = (quantos: number) =>
    firstValueFrom(
      cozinha.horariosAgendamento('Entregar').pipe(
        map(({ length }) => length),
        filter((length) => length === quantos),
      ),
    );
  await livres(2);
  await balcao.pausar({ entregas: true }, em(20).toDate());
  await livres(1);
  // No slot takes pickups, so this is false whatever the pause covers.
  assert.equal(await firstValueFrom(cozinha.permiteAgendamento('Levar')), false);
});

it('says nothing of when the business opens that somebody has just left', async () => {
  const { documents } = shop.platform;
  const { nuvem, localService } = shop.visit();
  const time = new TimeService(new Http());
  const caixa = new CaixaService(nuvem, time, localService, new FuncionamentoService(nuvem, localService));
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
  const horariosDia = [{ aberto: true, inicio: '23:59', termino: '23:59' }];
  const hoje = { id: 'hoje', numeroDaSemana: new Date().getDay() + 1, diaDaSemana: 'Hoje', aberto: true, horariosDia };
  documents.set('locais/cantina/dias_funcionamento/hoje', hoje);
  caixa.proximoHorario();
  await eventually(() => assert.equal(caixa.proximoHrAbrir, 'hoje - 23:59'));

  documents.set('locais/norte', { nome: 'Cantina do Norte', config: {} });
  // The new id ends the running calculation and clears its text; `proximoHorario` isn't called
  // again.
  localService.definirLocal('norte');
  await firstValueFrom(localService.local$.pipe(filter((local) => local?.nome === 'Cantina do Norte')));
  assert.equal(caixa.proximoHrAbrir, undefined);
});
