/*
 * Ties fiscal receipts to orders, staff and the provider. Duties guard what a client may write or
 * undo and let a finished order ask for its receipt, a recurring job carries waiting receipts on,
 * and routes serve the staff; they share one Emissao, which does the issuing. The stored status
 * connects them: a request that ends without an answer leaves emitindo behind, and the job finds
 * it there at a later turn. Routes check the person before they touch a receipt.
 */
import { zip } from 'fflate';
import { promisify } from 'node:util';
import { AcaoSenhaAdm, type Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { somarMeses } from '../../../app/core/time/calendario';
import { momentoDe } from '../../../app/core/time/fuso';
import { emAndamento, StatusNotaFiscal, type NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { arquivosXml } from '../../outside/fiscal/xml';
import { exigirSenhaAdm } from '../accounts/senha-adm';
import type { Business } from '../business';
import { readBody, Refusal, type ApiContext } from '../frame/api';
import type { Found } from '../frame/documents';
import type { Stored } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { interrompeu, terminou, terminouSozinho } from '../orders/terminou';
import { Emissao } from './emissao';

const NOTAS = 'Notas Fiscais';
/** Whoever writes a draft cannot say that it was issued, nor whose order it belongs to. */
const DO_PROVEDOR = [
  'pedidoId',
  'numeroPedido',
  'referencia',
  'statusSefaz',
  'chaveNfe',
  'caminhoDanfe',
  'serie',
  'numero',
  'teste',
  'contingencia',
  'contingenciaEfetiva',
];
const DESCONHECIDA = 'O provedor fiscal não conhece esta nota fiscal.';
const POR_VEZ = 50;
const { autorizado, cancelado, emitindo, pendente, processando } = StatusNotaFiscal;

/** Fiscal receipts: issued when the staff asks for them, or by themselves when an order is finished. */
export function notasFiscais(business: Business): void {
  const { api, documents, duties, equipe, provedorFiscal, timetable } = business;
  const emissao = new Emissao(business);
  const zipar = promisify(zip);

  // This binds clients; what the back end writes itself goes through. The cancel route relies on
  // it, because it decides by pedidoId which permission is needed.
  duties.keep('notas_fiscais', DO_PROVEDOR);
  // Without a date it would be in no month, and nobody could issue or delete it.
  duties.complete<NotaFiscal>('notas_fiscais', (change) => {
    // A draft saved again without its date keeps the one it had and so stays in its month; a new
    // one gets the time of the commit. Once the date is there, a further run of the duty sets
    // nothing.
    if (!change.after.dataEmissao) change.set({ dataEmissao: change.before?.dataEmissao ?? change.time });
  });

  // It says that the business has been paid. Whoever may not cancel it does not take the money back out of the drawer.
  duties.refuse<Pedido>('pedidos', ({ before, after, byClient }) => {
    const desfez = !after || interrompeu(before, after);
    // The order is judged as it was before the change, so a client cannot get past this by
    // clearing notaFiscal in the same write.
    if (byClient && desfez && before?.notaFiscal?.emitida) throw new Recusa('A NFC-e já foi emitida!');
  });

  // What was sold stays in the books of a business with fiscal duties, whether or not it has a receipt.
  duties.refuse<Pedido>('pedidos', ({ before, after, byClient, local }) => {
    if (!byClient || after || before?.status !== StatusPedido.finalizado) return;
    // Having fiscal settings is enough, even with emiteNf switched off.
    const temNotas = documents.get<Local>(`locais/${local}`)?.defNotaFiscal;
    if (temNotas) throw new Recusa('Um pedido finalizado não pode ser excluído.');
  });

  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, local, id } = change;
    if (!terminou(before, after) || terminouSozinho(change)) return;
    const fiscal = documents.get<Local>(`locais/${local}`)?.defNotaFiscal;
    const sozinha = fiscal?.emiteNf && fiscal.emiteAuto === 'EMITIR_FINALIZADO';
    // The order is finished, whatever comes of its receipt. So that waits for its turn.
    if (sozinha && centavos(after.valor_total) > 0) emissao.doPedido(local, id);
  });

  timetable.every(1, () => {
    attemptEach(documents.find('locais'), ({ id: local }) => {
      const com = (status: string) =>
        documents.find<NotaFiscal>(`locais/${local}/notas_fiscais`, { where: { status }, limit: POR_VEZ });
      attemptEach(com(pendente), ({ id }) => emissao.emitir(local, id));
      // Both lists are read before the first update, so a receipt that moves from emitindo to
      // processando is not asked about twice in one turn. They are read after the pending ones
      // went out, so one just sent without an answer can already be among them.
      attemptEach([...com(emitindo), ...com(processando)], ({ id }) => emissao.atualizar(local, id));
    });
  });

  api.post('/nfce/emitir', async (c) => {
    const { localId, pedidoId } = await readBody(c, { localId: 'id', pedidoId: 'id' });
    const { nome } = equipe.exigir(c, localId);
    exigirEmissao(localId);
    // doPedido runs first and gives the id of the order's receipt. An order that has one which was
    // not cancelled gets that same one, so asking twice does not issue two.
    return responder(c, emissao.emitir(localId, emissao.doPedido(localId, pedidoId, nome)));
  });

  api.post('/nfce/emitir-sem-pedido', async (c) => {
    const { localId, notaId } = await readBody(c, { localId: 'id', notaId: 'id' });
    equipe.exigir(c, localId, NOTAS);
    exigirEmissao(localId);
    return responder(c, emissao.emitir(localId, notaId));
  });

  api.post('/nfce/cancelar', async (c) => {
    const { localId, nfId } = await readBody(c, { localId: 'id', nfId: 'id' });
    const { nome } = equipe.exigir(c, localId);
    // From an order, whoever may see it cancels its receipt.
    if (!emissao.buscar(localId, nfId).pedidoId) equipe.exigir(c, localId, NOTAS);
    // Has to stand before the cancellation: its result is not used, so it can stop the request
    // only by throwing.
    exigirSenhaAdm(business, localId, c.get('uid')!, AcaoSenhaAdm.cancelarNotaFiscal);
    return responder(c, emissao.cancelar(localId, nfId, nome));
  });

  api.post('/nfce/sincronizar-nf', async (c) => {
    const { localId, nfId } = await readBody(c, { localId: 'id', nfId: 'id' });
    equipe.exigir(c, localId, NOTAS);
    const notaFiscal = emissao.sincronizar(localId, nfId);
    if (!notaFiscal.contingenciaEfetiva) throw new Refusal(409, DESCONHECIDA);
    return c.json({ msg: 'Nota fiscal sincronizada.', notaFiscal });
  });

  api.post('/nfce/sincronizar', async (c) => {
    const { localId } = await readBody(c, { localId: 'id' });
    equipe.exigir(c, localId, NOTAS);
    const where = { contingencia: true, contingenciaEfetiva: false };
    let falhas = 0;
    let notas: Found<NotaFiscal>[] = [];
    do {
      // The cursor moves past receipts that failed. They still match the filter, so without it a
      // full page of failures would come back forever. With 120 receipts the pages hold 50, 50 and
      // 20, and the short one ends the loop.
      const after = notas.at(-1)?.id;
      notas = documents.find<NotaFiscal>(`locais/${localId}/notas_fiscais`, { where, after, limit: POR_VEZ });
      for (const { id } of notas) if (!emissao.sincronizar(localId, id).contingenciaEfetiva) falhas++;
      // Lets other requests have their turn between two pages.
      await new Promise(setImmediate);
    } while (notas.length === POR_VEZ);
    // Those that succeeded stay reported; the 409 tells of the rest.
    if (falhas) throw new Refusal(409, `Notas fiscais que não puderam ser sincronizadas: ${falhas}.`);
    return c.json({ msg: 'Notas fiscais sincronizadas.' });
  });

  api.get('/nfce/consultar', (c) => {
    const { localId = '', nfId = '' } = c.req.query();
    equipe.exigir(c, localId, NOTAS);
    return responder(c, emissao.atualizar(localId, nfId));
  });

  api.get('/nfce/baixar-xmls', async (c) => {
    const { localId = '', ano, mes } = c.req.query();
    equipe.exigir(c, localId, NOTAS);
    // mes counts from 0, so 0 becomes 01 and 11 becomes 12. A value left out turns into NaN and 12
    // into 13, and both fail the pattern.
    const dia = `${ano}-${String(Number(mes) + 1).padStart(2, '0')}-01`;
    if (!/^2\d{3}-(0[1-9]|1[0-2])-01$/.test(dia)) return c.text('Mês inválido.', 400);
    const fuso = fusoDoLocal(documents, localId);
    // Midnight at the start of this month and of the next, in the time zone of the business and
    // not of the server. For mes=11 the end falls in January of the following year.
    const [inicio, fim] = [dia, somarMeses(dia, 1)].map((limite) => momentoDe(limite, '00:00', fuso));
    const arquivos: Record<string, Uint8Array> = {};
    for (const notas of provedorFiscal.doPeriodo(localId, inicio!, fim!)) {
      for (const nota of notas) Object.assign(arquivos, arquivosXml(nota));
      await new Promise(setImmediate);
    }
    return c.body(Buffer.from(await zipar(arquivos)), 200, { 'Content-Type': 'application/zip' });
  });

  // Stops new receipts alone: the routes that cancel, synchronise and download do not call it and
  // keep working once emiteNf is off. A business without settings counts as switched off.
  function exigirEmissao(local: string): void {
    const emite = documents.get<Local>(`locais/${local}`)?.defNotaFiscal?.emiteNf;
    if (!emite) throw new Refusal(400, 'A emissão de notas fiscais está desativada.');
  }
}

/**
 * A refused receipt is answered with 200 as well, so the caller has to look at its status.
 */
function responder(c: ApiContext, notaFiscal: Stored<NotaFiscal>) {
  // The provider said nothing. What has become of the receipt will turn out.
  if (notaFiscal.status === emitindo) throw new Refusal(504, '');
  return c.json({ msg: mensagem(notaFiscal), notaFiscal });
}

function mensagem({ status, contingencia, contingenciaEfetiva, msgSefaz }: Stored<NotaFiscal>): string {
  if (status === cancelado) return 'Nota fiscal cancelada.';
  if (emAndamento(status)) return 'A nota fiscal foi enviada e aguarda a autorização.';
  if (status !== autorizado) return msgSefaz || 'A nota fiscal não foi autorizada.';
  return contingencia && !contingenciaEfetiva ? 'Nota fiscal emitida em contingência.' : 'Nota fiscal emitida.';
}
