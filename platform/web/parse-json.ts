/** A caller has sent something that is no JSON. */
export class NoJson extends Error {}

/** Reads what comes from outside. The server's own texts are read with JSON.parse: there a slip is a fault of ours. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new NoJson('Malformed request');
  }
}
