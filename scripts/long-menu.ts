/*
 * Replaces the menu of a business with 300 products, then measures in a browser how evenly it
 * scrolls and how fast a product opens. The menu has to be written before scrolling is measured,
 * which waits for a card that a shorter menu lacks. Both measurements open a page of their own,
 * read the clock inside it, so that calls between script and browser do not count, and close its
 * context at the end.
 */
import type { Browser, Page } from '@playwright/test';
import type { Documents } from '../platform/business/frame/documents';
import { openOnPhone } from './phone';
import { median } from './results';

const CATEGORIES = 20;
const PRODUCTS = 15;
const SWIPES = 60;

/** Gives the shop a menu that is as long as menus get, made of the products that it has. */
export function makeLongMenu(documents: Documents, local: string): void {
  const path = `locais/${local}`;
  // Read before the loop below removes them, since the new products are copies of these.
  const samples = documents.find(`${path}/produtos`);
  documents.together(() => {
    for (const collection of ['produtos', 'categorias']) {
      for (const { id } of documents.find(`${path}/${collection}`)) documents.remove(`${path}/${collection}/${id}`);
    }
    for (let c = 0; c < CATEGORIES; c++) {
      const categoria = { id: `categoria-${c}`, descricao: `Categoria ${c + 1}` };
      documents.set(`${path}/categorias/${categoria.id}`, { ...categoria, status: 'Ativado', ordem: c });
      for (let p = 0; p < PRODUCTS; p++) {
        const id = `produto-${c}-${p}`;
        // Goes round the samples as often as needed: with 7 of them, the first product of category
        // 1 has number 15 and copies sample 1.
        const sample = samples[(c * PRODUCTS + p) % samples.length];
        documents.set(`${path}/produtos/${id}`, { ...sample, id, categoria, ordem: p });
      }
    }
  });
}

/** Reads the whole menu from top to bottom; gives the longest that the picture stood still, in ms. */
export async function scrollLongMenu(browser: Browser, address: string): Promise<number> {
  const page = await openOnPhone(browser);
  await page.goto(address);
  // Counting starts at zero, so this waits for card 271 of 300; the height read below would be too
  // small without them.
  await page
    .locator('cartao-produto')
    .nth(CATEGORIES * PRODUCTS - 30)
    .waitFor({ state: 'attached' });
  await page.waitForTimeout(2000);
  const longest = await page.evaluate(async (swipes) => {
    const content = document.querySelector('page-home ion-content') as HTMLIonContentElement;
    const scroller = await content.getScrollElement();
    // Ten steps a swipe make 600: a way of 6,000 px gives 10 px each.
    const step = (scroller.scrollHeight - scroller.clientHeight) / (swipes * 10);
    let before = performance.now();
    let longest = 0;
    for (let i = 0; i < swipes * 10; i++) {
      scroller.scrollTop += step;
      // One step a frame, so work that holds up a frame shows as a longer gap between two of these
      // times.
      const now = await new Promise<number>(requestAnimationFrame);
      longest = Math.max(longest, now - before);
      before = now;
    }
    return longest;
  }, SWIPES);
  await page.context().close();
  return Math.round(longest);
}

/** Opens a product, a few of them one after the other; gives the typical time from the tap to its name, in ms. */
export async function openProducts(browser: Browser, address: string): Promise<number> {
  const page = await openOnPhone(browser);
  await page.goto(address);
  await page.locator('cartao-produto').first().waitFor();
  await page.waitForTimeout(4000);
  const times: number[] = [];
  for (let i = 0; i < 5; i++) times.push(await openProduct(page, i));
  await page.context().close();
  return Math.round(median(times));
}

async function openProduct(page: Page, index: number): Promise<number> {
  const time = await page.evaluate(async (i) => {
    const card = document.querySelectorAll('cartao-produto button')[i] as HTMLElement;
    const tap = performance.now();
    card.click();
    // Goes on while the heading is missing, too, and looks once a frame, which limits how exact
    // the time is.
    while (!document.querySelector('page-produto-cliente h1')?.checkVisibility({ opacityProperty: true })) {
      await new Promise(requestAnimationFrame);
    }
    return performance.now() - tap;
  }, index);
  await page.waitForTimeout(800);
  await page.locator('page-produto-cliente').getByRole('button', { name: 'Fechar' }).click();
  // The next round looks for the same heading: one left over would end its wait at once.
  await page.locator('page-produto-cliente').waitFor({ state: 'detached' });
  return time;
}
