/*
 * Follows one record through a live document and a live list, each reduced to whether anything is
 * there, while the record is stored and removed on the test platform.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { collection, doc } from 'firebase/firestore';
import { filter, firstValueFrom, map, timeout, type Observable } from 'rxjs';
import { Shop } from '../../../test/shop';
import { aoVivo, documentoAoVivo } from './ao-vivo';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('says that nothing is there, also where this device has seen something before', async () => {
  const produtos = collection(shop.visit().nuvem.firestore, 'locais/cantina/produtos');
  const casos: Record<string, Observable<boolean>> = {
    documento: documentoAoVivo(doc(produtos, 'suco')).pipe(map(Boolean)),
    lista: aoVivo(produtos).pipe(map(({ length }) => length > 0)),
  };
  for (const [caso, existe] of Object.entries(casos)) {
    // Every call subscribes afresh and rejects after three seconds without the expected answer.
    const ate = (esperado: boolean) =>
      firstValueFrom(
        existe.pipe(
          filter((agora) => agora === esperado),
          timeout(3000),
        ),
      );
    shop.platform.documents.set('locais/cantina/produtos/suco', { nome: 'Suco' });
    await ate(true);
    shop.platform.documents.remove('locais/cantina/produtos/suco');
    await ate(false);
    // This subscription begins when the record is already gone, so it must be told so and not left
    // waiting.
    await assert.doesNotReject(ate(false), caso);
  }
});
