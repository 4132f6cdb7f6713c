/** Waits for an answer from outside, but not for ever: after the time limit it counts as failed. */
export async function comPrazo<T>(resposta: Promise<T>, prazoMs = 10_000): Promise<T> {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const fim = new Promise<never>((_, rejeitar) => {
    relogio = setTimeout(() => rejeitar(new Error(`Sem resposta em ${prazoMs} ms.`)), prazoMs);
  });
  try {
    return await Promise.race([resposta, fim]);
  } finally {
    clearTimeout(relogio);
  }
}
