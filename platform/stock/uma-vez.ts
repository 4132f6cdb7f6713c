import { createHash } from 'node:crypto';
import type { Business } from '../business/business';
import { Refusal, type ApiContext } from '../business/frame/api';

/**
 * Whoever did not get the answer sends the same once more, under the same key, and it is done once. `feito` says so to
 * somebody who has changed something in between.
 */
export function umaVez(
  { documents, memory }: Pick<Business, 'documents' | 'memory'>,
  c: ApiContext,
  corpo: { localId: string; envio?: unknown },
  feito: string,
  fazer: () => void,
): void {
  // Older apps put it into a header.
  const chave = typeof corpo.envio === 'string' ? corpo.envio : c.req.header('Idempotency-Key');
  const lembranca = chave && `estoque/${corpo.localId}/registrado/${chave}`;
  const conteudo = createHash('sha256').update(JSON.stringify(corpo)).digest('base64');
  documents.together(() => {
    const registrado = lembranca && memory.get<string>(lembranca);
    if (registrado === conteudo) return;
    if (registrado) throw new Refusal(409, feito);
    fazer();
    if (lembranca) memory.set(lembranca, conteudo);
  });
}
