/*
 * Drives ColorService with the LocalService of a test shop: colours stored in the business
 * document must reach the subjects, and a change of business must empty them.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../../test/shop';
import { ColorService } from './color.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('follows the colours of the business, darkens the first, and takes none along to the next business', async () => {
  const { localService } = await shop.enter({ nome: 'Ana' });
  const colorService = new ColorService(localService);
  colorService.event();
  shop.platform.documents.update('locais/cantina', { config: { corPrincipal: '#a00611', corSecundaria: 'gold' } });
  // The second colour is published last, so once it is gold the first one and its shade are set as
  // well.
  await firstValueFrom(colorService.secondaryColorSubject.pipe(filter((cor) => cor === 'gold')));
  assert.equal(colorService.primaryColorSubject.value, '#a00611');
  // A weight of 20 keeps |0.4 - 1| = 0.6 of the colour over black: 160, 6 and 17 give 96, 3.6 and
  // 10.2, then rounded.
  assert.equal(colorService.primaryShadeColorSubject.value, 'rgba(96, 4, 10, 1)');

  shop.platform.documents.set('locais/norte', { nome: 'Cantina Norte', config: {} });
  localService.definirLocal('norte');
  await firstValueFrom(localService.local$);
  colorService.event();
  assert.deepEqual([colorService.primaryColorSubject.value, colorService.primaryShadeColorSubject.value], [null, null]);
});
