import { procurarPor } from '../../core/lists/procurar-por';
import { dataLegivel } from '../../core/time/calendario';
import { diaEm } from '../../core/time/fuso';
import type { NotaFiscal } from '../nota-fiscal';

const porTexto = procurarPor<NotaFiscal>(({ chaveNfe, cliente, referencia, statusSefaz }) => [
  chaveNfe,
  cliente?.nome,
  cliente?.cpfCnpj,
  referencia,
  statusSefaz,
]);

/** With its strokes, "05/03" is a date, and not four digits that some access key has as well. */
export function procurarNotas(notas: NotaFiscal[], digitado: string): NotaFiscal[] {
  const texto = digitado.trim();
  const comoData = texto.includes('/') && /^[\d/]+$/.test(texto);
  if (!comoData) return porTexto(notas, texto);
  return notas.filter(
    ({ dataEmissao, cliente }) =>
      (dataEmissao && dataLegivel(diaEm(dataEmissao.toDate())).includes(texto)) || cliente?.cpfCnpj?.includes(texto),
  );
}
