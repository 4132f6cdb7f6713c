import { LIMITS } from '../limits';

/** A caller has sent something that is no JSON. */
export class NoJson extends Error {}

/**
 * Reads what comes from outside, unless it has more parts than anybody sends: these take time, whatever its length. The
 * server's own texts are read with JSON.parse: there a slip is a fault of ours.
 */
export function parseJson(text: string): unknown {
  if (text.split(/[[{,]/, LIMITS.partsOfOneCall).length === LIMITS.partsOfOneCall) throw new NoJson('Too many parts');
  try {
    return JSON.parse(text);
  } catch {
    throw new NoJson('Malformed request');
  }
}
