/*
 * Feeds whole user agent strings to `aparelhoDoNavegador` and compares system, browser and both
 * versions in one go.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { aparelhoDoNavegador } from './aparelho-do-navegador';

it('names system and browser, also of browsers that pretend to be others', () => {
  // The Samsung string also contains Chrome/121 and Safari, and the Edge string Chrome/124, so
  // these cases hold only while the narrower names are tried first. "curl" matches no pattern and
  // gives four empty texts.
  const casos = {
    'Mozilla/5.0 (Linux; Android 14; SM-A546E) AppleWebKit/537.36 (KHTML, like Gecko) SamsungBrowser/25.0 Chrome/121.0.0.0 Mobile Safari/537.36':
      ['Android', '14', 'Samsung Internet', '25.0'],
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.4 Mobile/15E148 Safari/604.1':
      ['iOS', '17.4', 'Safari', '17.4'],
    'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/124.0.0.0 Safari/537.36 Edg/124.0.2478.51':
      ['Windows', '10.0', 'Edge', '124.0.2478.51'],
    curl: ['', '', '', ''],
  };
  for (const [userAgent, esperado] of Object.entries(casos)) {
    const aparelho = aparelhoDoNavegador(userAgent);
    // This also narrows the union type, without which `browser` could not be read below.
    assert.ok(!aparelho.isApp);
    assert.deepEqual([aparelho.platform, aparelho.versionOS, aparelho.browser, aparelho.versionBrowser], esperado);
  }
});
