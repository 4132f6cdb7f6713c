import { LIMITS } from '../limits';

/** A caller has sent something that is no JSON. */
export class NoJson extends Error {}

/**
 * Reads what comes from outside, unless it has more parts than anybody sends: these take time, whatever its length. The
 * server's own texts are read with JSON.parse: there a slip is a fault of ours.
 */
export function parseJson(text: string): unknown {
  // Most texts are too short for so many.
  if (text.length >= LIMITS.partsOfOneCall) countParts(text);
  try {
    return JSON.parse(text);
  } catch {
    throw new NoJson('Malformed request');
  }
}

function countParts(text: string): void {
  const part = /[[{,]/g;
  for (let parts = 1; part.test(text); parts++) {
    if (parts === LIMITS.partsOfOneCall) throw new NoJson('Too many parts');
  }
}
