/**
 * Draws one menu, in a thread of its own: the app expects a page around it, and keeps its state. Nothing of this has to
 * look like anything, so most of what a browser has does nothing here.
 */
import { parentPort, workerData } from 'node:worker_threads';
import { parseHTML } from 'linkedom';
import type { PedidoDeDesenho, PrimeiraVista } from '../../app/storefront/first-view/desenhar';

export type Order = Omit<PedidoDeDesenho, 'entregar'> & { app: string };

/** More than anybody reads before the app is there. */
const PRODUCTS = 60;

const { app, ...order } = workerData as Order;
const readPage = (body: string) => parseHTML(`<!doctype html><html><head></head>${body}</html>`);
const { document, Element, Node } = readPage('<app-root></app-root>');
const hearNothing = { addEventListener() {}, removeEventListener() {} };
const isLong = () => document.querySelectorAll('cartao-produto').length >= PRODUCTS;
Element.prototype.scrollTo = () => {};
// Formatted texts are cleaned in a page of their own.
Object.assign(document, { implementation: { createHTMLDocument: () => readPage('<body></body>').document } });

Object.assign(globalThis, {
  ...hearNothing,
  self: globalThis,
  window: globalThis,
  document,
  Element,
  Node,
  DOMParser: class {
    parseFromString = (body: string) => readPage(body).document;
  },
  HTMLElement: class {},
  customElements: { get() {}, define() {} },
  location: new URL('http://localhost'),
  localStorage: { getItem: () => null, setItem() {}, removeItem() {} },
  innerWidth: 400,
  innerHeight: 800,
  matchMedia: () => ({ matches: false, ...hearNothing }),
  requestAnimationFrame: (work: () => void) => setTimeout(work),
  cancelAnimationFrame: clearTimeout,
  // The menu grows in moments without other work.
  requestIdleCallback: (work: () => void) => (isLong() ? 0 : setTimeout(work)),
  cancelIdleCallback: clearTimeout,
  pedidoDeDesenho: { ...order, entregar: (vista?: PrimeiraVista) => parentPort!.postMessage(vista) },
});
await import(app);
