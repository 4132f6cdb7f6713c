/*
 * Turns the status of a receipt into a label and, for most statuses, a colour name, mainly by
 * looking it up in a table.
 */
import { StatusNotaFiscal, type NotaFiscal } from './nota-fiscal';

type Cor = 'andamento' | 'certo' | 'erro' | 'cancelada';

const { pendente, emitindo, processando, autorizado, erro, cancelado } = StatusNotaFiscal;

const SITUACOES: Record<string, [texto: string, cor?: Cor]> = {
  [pendente]: ['Pendente', 'andamento'],
  [emitindo]: ['Emitindo', 'andamento'],
  [processando]: ['Processando autorização'],
  [autorizado]: ['Autorizada', 'certo'],
  [erro]: ['Erro ao emitir', 'erro'],
  [cancelado]: ['Cancelada', 'cancelada'],
};

/** How a receipt is doing, in words and in colour. */
export function situacaoDaNota(nota: NotaFiscal): [texto: string, cor?: Cor] {
  const { status, contingencia, contingenciaEfetiva } = nota;
  if (!status) return ['Pendente'];
  // Must come before the table, which would say just 'Autorizada'. Other statuses ignore
  // contingency.
  if (status === autorizado && contingencia) {
    return [`Autorizada em contingência e ${contingenciaEfetiva ? '' : 'não '}efetivado`, 'certo'];
  }
  // An unknown status is shown as it is stored, without colour.
  return SITUACOES[status] ?? [status];
}
