/*
 * Offers the routes that register a business for receipts and manage its list of webhooks. What
 * they store sits in the settings within the business's own document, and each route demands
 * management rights before it reads or changes them. The id given at registration is what conferir
 * looks for before a receipt may be issued.
 */
import type { DefNotaFiscal } from '../../../app/core/business-document/def-nota-fiscal';
import { recusaDoCertificado } from '../../outside/fiscal/certificado';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';

interface Local {
  defNotaFiscal?: DefNotaFiscal | null;
}

/** Registers a business at the fiscal provider. The settings themselves stand in its document already. */
export function empresa({ api, documents, equipe }: Business): void {
  api.post('/nfce/empresa', async (c) => {
    const { localId, certificado, senha } = await readBody(c, {
      localId: 'id',
      def: 'record',
      certificado: 'text?',
      senha: 'text?',
    });
    equipe.exigirGerencia(c, localId);
    // Without a certificate nothing is checked or stored, and the answer is still a success.
    if (certificado !== undefined) {
      // The provider keeps it. Here nothing remains of it, nor of its password.
      const recusa = recusaDoCertificado(Buffer.from(certificado, 'base64'), senha ?? '');
      if (recusa) throw new Refusal(400, recusa);
      const idFocusNFe = documents.get<Local>(`locais/${localId}`)?.defNotaFiscal?.idFocusNFe;
      // The dotted key changes this one field and leaves the other settings alone. An id that
      // exists is kept, so a renewed certificate does not give the business a new one.
      if (!idFocusNFe) documents.update(`locais/${localId}`, { 'defNotaFiscal.idFocusNFe': documents.newId() });
    }
    return c.json({ msg: 'Empresa cadastrada para emitir notas fiscais.' });
  });

  // A business without settings or hooks has an empty list, which the routes below can extend or
  // filter directly.
  const hooksDe = (local: string) => documents.get<Local>(`locais/${local}`)?.defNotaFiscal?.hooks ?? [];
  const mudarHooks = (local: string, hooks: { evento: string }[]) =>
    documents.update(`locais/${local}`, { 'defNotaFiscal.hooks': hooks });

  api.get('/nfce/webhook/listar/:localId', (c) => {
    const { localId } = c.req.param();
    equipe.exigirGerencia(c, localId);
    return c.json({ hooks: hooksDe(localId) });
  });

  api.post('/nfce/webhook/nfe/criar/:localId', (c) => {
    const { localId } = c.req.param();
    equipe.exigirGerencia(c, localId);
    const hooks = hooksDe(localId);
    // A repeated request adds no second entry but gets the same answer.
    if (!hooks.some(({ evento }) => evento === 'nfe')) mudarHooks(localId, [...hooks, { evento: 'nfe' }]);
    return c.json({ msg: 'Aviso de NF-e criado.' });
  });

  api.delete('/nfce/webhook/nfe/remover/:localId', (c) => {
    const { localId } = c.req.param();
    equipe.exigirGerencia(c, localId);
    // Removing a hook that is not there writes the same list back, so this can be repeated as
    // well.
    mudarHooks(
      localId,
      hooksDe(localId).filter(({ evento }) => evento !== 'nfe'),
    );
    return c.json({ msg: 'Aviso de NF-e removido.' });
  });
}
