import { createSecureContext } from 'node:tls';

/** What the fiscal provider says against a certificate; undefined when it opens with the password. */
export function recusaDoCertificado(pfx: Buffer, passphrase: string): string | undefined {
  try {
    createSecureContext({ pfx, passphrase });
  } catch (erro) {
    const { code, message } = erro as NodeJS.ErrnoException;
    if (message.includes('mac verify failure')) return 'A senha do certificado está incorreta.';
    // Many certificates are locked in an older way. Their password is checked, but this machine does not read the rest.
    if (code !== 'ERR_CRYPTO_UNSUPPORTED_OPERATION') return 'Este arquivo não é um certificado A1.';
  }
  return undefined;
}
