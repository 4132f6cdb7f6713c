/** A text that nobody else makes up. Browsers have `crypto.randomUUID` over HTTPS alone. */
export function chaveUnica(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
