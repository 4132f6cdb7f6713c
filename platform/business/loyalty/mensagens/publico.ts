import type { Usuario } from '../../../../app/accounts/usuario';
import { tipoDeEnvio, type QuandoEnviar } from '../../../../app/loyalty/mensagens/quando-enviar';
import type { Documents } from '../../frame/documents';
import type { Stored } from '../../frame/plain-values';

const DIA_MS = 24 * 3600 * 1000;
const RECENTE_MS = 15 * DIA_MS;
/** A customer may have begun some orders since his last one, and left them. */
const ULTIMOS = 10;

export type Pessoa = Stored<Usuario>;

/** Whether a message of this kind is meant for that customer. A birthday is judged elsewhere. */
export function ehPara(
  documents: Documents,
  local: string,
  quando: QuandoEnviar,
  pessoa: Pessoa,
  agora: Date,
): boolean {
  const escolha = tipoDeEnvio(quando)?.escolha;
  const desde = agora.getTime() - RECENTE_MS;
  if (escolha === 'nuncaPediu') return !pessoa.qntPedidos && !ultimoPedido(documents, local, pessoa);
  if (escolha !== 'naoPediuRecente') return true;
  // Nobody is missed who has only just come.
  const ultimaVez = ultimoPedido(documents, local, pessoa) ?? pessoa.dataCadastro;
  return !ultimaVez || ultimaVez.getTime() < desde;
}

/** When the customer last placed an order. */
function ultimoPedido(documents: Documents, local: string, { uid, id }: Pessoa): Date | undefined {
  const where = uid ? { 'cliente.uid': uid } : { 'cliente.id': id };
  const busca = {
    where,
    orderBy: 'data_insercao',
    descending: true,
    limit: ULTIMOS,
    only: ['status', 'data_insercao'],
  };
  const pedidos = documents.find<{ status: string; data_insercao: Date }>(`locais/${local}/pedidos`, busca);
  return pedidos.find(({ status }) => status !== 'Em cadastro')?.data_insercao;
}
