/*
 * Plays simulated evenings against one test server, each from its own seed, and has the evening's
 * books checked after each step and at the end. The growing historia goes along to each check.
 */
import { test } from 'node:test';
import { Noite } from './test/evening/noite';
import { TestPlatform } from './test/test-platform';

/** Another evening is played with SEMENTE=17, and many with NOITES=1000 from that one on. */
const { NOITES = 6, SEMENTE = 1, PASSOS = 60 } = process.env;

test('whatever somebody does in an evening, what has left the kitchen is paid, owed or taken off with a name', async (t) => {
  const server = await TestPlatform.start();
  t.after(() => server.stop());
  // Values from the environment are strings: without Number, 17 and 1000 would join to 171000
  // instead of adding up to 1017.
  for (let semente = Number(SEMENTE); semente < Number(SEMENTE) + Number(NOITES); semente++) {
    await t.test(`SEMENTE=${semente}`, async () => {
      const noite = new Noite(server, semente);
      const historia = [`SEMENTE=${semente}`];
      for (let passo = 0; passo < Number(PASSOS); passo++) {
        const { quem, feito } = await noite.passar();
        historia.push(`${passo} ${quem} ${feito}`);
        noite.livro.conferir(quem, historia);
      }
      noite.acabar();
      noite.livro.conferir('', historia);
      noite.livro.conferirTurno(historia);
    });
  }
});
