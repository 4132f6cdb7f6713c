import { MAIS_SABORES, type Produto } from '../../../app/catalog/produto';
import { Recusa } from '../../../app/core/recusa';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';

/** What the staff's product editor asks the back end for. */
export function produtos({ api, documents, duties, equipe, files, memory }: Business): void {
  // With millions of flavours, the first order of a product would take all of the memory.
  duties.refuse<Produto>('produtos', ({ before, after, byClient }) => {
    if (byClient && after?.qntSabores !== before?.qntSabores && Number(after?.qntSabores) > MAIS_SABORES) {
      throw new Recusa(`Um produto tem no máximo ${MAIS_SABORES} sabores.`);
    }
  });

  api.post('/produtos/gerar-codigo', async (c) => {
    const { localId } = await readBody(c, { localId: 'id' });
    equipe.exigir(c, localId, 'Produtos');
    return c.json({ codigo: proximoCodigo(localId) });
  });

  // Only files of our own: fetching any address would let people reach what only this machine can.
  api.post('/produtos/baixar-imagem', async (c) => {
    const { url } = await readBody(c, { url: 'text' });
    if (!c.get('uid')) throw new Refusal(401, 'Entre com uma conta da equipe.');
    const { pathname, searchParams } = new URL(url, 'http://localhost');
    const [, bucket, nome] = /^\/v0\/b\/([^/]+)\/o\/([^/]+)$/.exec(pathname) ?? [];
    const arquivo = bucket && nome && { bucket, nome: decodeURIComponent(nome) };
    const encontrado = arquivo && files.find(arquivo.bucket, arquivo.nome);
    if (!encontrado || encontrado.downloadTokens !== searchParams.get('token')) {
      throw new Refusal(404, 'Imagem não encontrada.');
    }
    return c.json({ base64: (await files.read(encontrado.bucket, encontrado.name)).toString('base64') });
  });

  /** Counts on, past the codes that people gave themselves. */
  function proximoCodigo(local: string): string {
    const chave = `codigo-de-produto/${local}`;
    let numero = memory.get<number>(chave) ?? 0;
    let codigo: string;
    do codigo = String(++numero).padStart(4, '0');
    while (documents.find(`locais/${local}/produtos`, { where: { codigoInterno: codigo }, limit: 1 }).length);
    memory.set(chave, numero);
    return codigo;
  }
}
