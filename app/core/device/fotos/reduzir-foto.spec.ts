/*
 * Checks `ehFoto` on tiny blobs that all claim to be JPEG, so only their first bytes can decide.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { ehFoto } from './reduzir-foto';

it('knows a photo by its content, whatever its name and type say', async () => {
  const arquivo = (...partes: (string | number[])[]) =>
    new Blob(
      partes.map((parte) => (typeof parte === 'string' ? parte : new Uint8Array(parte))),
      { type: 'image/jpeg' },
    );
  // The four bytes between RIFF and WEBP include 10 and 13, line breaks that `.` in a pattern
  // would not match.
  const fotos = [
    arquivo([0xff, 0xd8, 0xff, 0xe0]),
    arquivo([0x89], 'PNG'),
    arquivo('RIFF', [1, 10, 0, 13], 'WEBPVP8 '),
  ];
  for (const foto of fotos) assert.ok(await ehFoto(foto));
  for (const texto of ['<svg xmlns="http://www.w3.org/2000/svg"/>', '<html>', ''])
    assert.ok(!(await ehFoto(arquivo(texto))));
});
