/**
 * What nobody would show to a customer, on the page as it stands: a word or an amount that breaks in its middle, a text
 * that leaves the window, two texts on each other. Runs in the browser, so it holds all that it needs.
 */
export function findFaults(): string[] {
  const faults = new Set<string>();
  const screens = [...document.querySelectorAll('.ion-page')];
  const screen = screens.findLast((page) => getComputedStyle(page).display !== 'none') ?? document.body;
  const texts: { words: string; element: Element; boxes: DOMRect[] }[] = [];
  const walker = document.createTreeWalker(screen, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const node = walker.currentNode as Text;
    const element = node.parentElement!;
    if (!node.data.trim() || !element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    const range = document.createRange();
    range.selectNodeContents(node);
    const boxes = [...range.getClientRects()].filter(({ width, height }) => width > 1 && height > 1);
    if (!boxes.length || isCutAway(element)) continue;
    const words = node.data.trim().replace(/\s+/g, ' ').slice(0, 40);
    texts.push({ words, element, boxes });
    // An address of the web, or another long name, may break anywhere.
    const typed = node.data.replace(/\S{20,}|\S+@\S+/g, (long) => ' '.repeat(long.length));
    for (const { index, 0: word } of typed.matchAll(/[^\s\-/–]+(?:\u00a0[^\s\-/–]+)*/g)) {
      range.setStart(node, index);
      range.setEnd(node, index + word.length);
      const lines = new Set(
        [...range.getClientRects()].filter(({ width }) => width > 1).map(({ top }) => Math.round(top)),
      );
      if (lines.size > 1) faults.add(`"${word}" breaks`);
    }
    if (!slides(element) && boxes.some(({ left, right }) => left < -1 || right > innerWidth + 1)) {
      faults.add(`"${words}" leaves the window`);
    }
  }
  for (const [i, one] of texts.entries()) {
    for (const other of texts.slice(i + 1)) {
      if (floats(one.element) !== floats(other.element)) continue;
      if (one.boxes.some((a) => other.boxes.some((b) => overlap(a, b)))) {
        faults.add(`"${one.words}" and "${other.words}" lie on each other`);
      }
    }
  }
  return [...faults];

  function overlap(a: DOMRect, b: DOMRect): boolean {
    const width = Math.min(a.right, b.right) - Math.max(a.left, b.left);
    const height = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
    // Lines that are set tightly touch each other.
    return width > 3 && height > Math.min(a.height, b.height) / 3;
  }

  /** What stands in a row that can be pushed sideways, such as a wide table. */
  function slides(element: Element): boolean {
    return ancestors(element).some((outer) => {
      return outer.scrollWidth > outer.clientWidth + 1 && /auto|scroll/.test(getComputedStyle(outer).overflowX);
    });
  }

  /** Lies above the others on purpose. */
  function floats(element: Element): boolean {
    return ancestors(element).some(
      (outer) =>
        /^(footer|ion-(fab|toast|header|footer))$/i.test(outer.tagName) ||
        getComputedStyle(outer).position === 'sticky',
    );
  }

  /** Texts for screen readers alone, and the rest of one that ends in dots. */
  function isCutAway(element: Element): boolean {
    const { width, height } = element.getBoundingClientRect();
    return (width <= 2 && height <= 2) || getComputedStyle(element).textOverflow === 'ellipsis';
  }

  function ancestors(element: Element): Element[] {
    const all: Element[] = [];
    for (let outer: Element | null = element; outer && outer !== screen; outer = outer.parentElement) all.push(outer);
    return all;
  }
}
