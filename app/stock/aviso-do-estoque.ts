/** How long a screen of the stock says what it has done: names are in it, and are read slowly. */
export const AVISO_DO_ESTOQUE_MS = 5000;
