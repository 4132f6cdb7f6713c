const CHAVE = 'carrinho';
const PRIMEIRO_LOCAL = 'carrinhoLocal';

/**
 * Where this device keeps the id of its cart at a business. A look at a sister business must not lose the cart of the
 * first one, so each has its own; the first business that the device has used has the short name.
 */
export function chaveDoCarrinho(localId: string): string {
  const primeiro = localStorage.getItem(PRIMEIRO_LOCAL);
  if (!primeiro) localStorage.setItem(PRIMEIRO_LOCAL, localId);
  return (primeiro ?? localId) === localId ? CHAVE : `${CHAVE}_${localId}`;
}
