/*
 * Tests the conversions of `TimeService`, with one test shop open for the whole run. Answers to
 * `getDate` are compared with the device's clock; the other tests use fixed moments.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Shop } from '../../../test/shop';
import { Http } from '../data/http';
import { TimeService } from './time.service';

const timeService = new TimeService(new Http());
let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('asks the back end for the time, and goes by the device when there is no answer', async () => {
  const perto = (data: Date) => Math.abs(data.getTime() - Date.now()) < 5000;
  assert.ok(perto(await timeService.getDate('America/Sao_Paulo')));
  // This names no real zone: the promise must still resolve, to a time near the device's.
  assert.ok(perto(await timeService.getDate('Lua/Tranquilidade')));
});

it('reads times of day', () => {
  // In UTC this base is already 02:00 on 6 January, yet the time must fall on the business's 5
  // January.
  const data = timeService.timeToDate('8:30:15', new Date('2027-01-05T23:00-03:00'))!;
  assert.equal(data.toISOString(), '2027-01-05T11:30:15.000Z');
  assert.equal(timeService.timeToDate('0830'), undefined);
  assert.equal(timeService.timeToDate(' '), undefined);
});

it('turns days into their first or last moment and back into text', () => {
  const fim = timeService.formatToTimestamp('01/02/2024', 'termino');
  const escritas = [timeService.timestampToFormatted(fim), timeService.timestampToFormatted(fim, true, true)];
  assert.deepEqual(escritas, ['01/02/2024', '2024-02-01 23:59:59']);
  assert.deepEqual(timeService.formatToTimestamp('2024-02-01', 'termino'), fim);
  for (const texto of ['1/2/2024', '00/02/2024', '01/02/2024 10:00', '']) {
    assert.equal(timeService.formatToTimestamp(texto, 'inicio'), undefined, texto);
  }
});

it('goes back by months to a day that exists', () => {
  // The 3 days are ignored because a month is given: 31 March goes back to 28 February.
  const data = timeService.definirData(new Date('2027-03-31T12:00Z'), 3, 1, true);
  assert.equal(data.toISOString(), '2027-03-01T02:59:59.999Z');
});
