import type { Usuario } from '../../../../app/accounts/usuario';
import { tipoDeEnvio, type QuandoEnviar } from '../../../../app/loyalty/messages/quando-enviar';
import type { Documents } from '../../frame/documents';
import type { Stored } from '../../frame/plain-values';
import { ultimoPedido } from '../ultimo-pedido';

const DIA_MS = 24 * 3600 * 1000;
const RECENTE_MS = 15 * DIA_MS;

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
  const ultimaVez = ultimoPedido(documents, local, pessoa)?.data_insercao ?? pessoa.dataCadastro;
  return !ultimaVez || ultimaVez.getTime() < desde;
}
