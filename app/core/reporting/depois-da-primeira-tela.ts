const ESPERA_MS = 4000;

let espera: Promise<void> | undefined;

/** What only watches the app, such as statistics, loads when the first screen no longer needs the connection. */
export function depoisDaPrimeiraTela(): Promise<void> {
  return (espera ??= new Promise((resolver) => setTimeout(resolver, ESPERA_MS)));
}
