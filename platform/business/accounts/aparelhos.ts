import type { Business } from '../business';

interface Aparelho {
  token: string;
}

/**
 * Where pushes go (`tokens`): a device has one entry, that of whoever uses it. Nobody else knows its token, so whoever
 * registers that takes the device over.
 */
export function aparelhos({ documents, duties }: Business): void {
  duties.follow<Aparelho>('tokens', ({ before, after, byClient, id, local, path, uid }) => {
    const { token } = (after ?? before)!;
    const tokens = `locais/${local}/tokens`;
    const outros = documents.find(tokens, { where: { token }, only: [] }).filter((outro) => outro.id !== id);
    if (after) for (const outro of outros) documents.remove(`${tokens}/${outro.id}`);
    // Anybody could say that somebody else's device has passed on.
    else if (byClient && uid !== id && !outros.length) documents.set(path, { ...before });
  });
}
