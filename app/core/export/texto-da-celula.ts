import { decimal, dinheiro } from '../dinheiro';
import { escreverNumero } from '../forms/numero-digitado';
import { dataLegivel } from '../time/calendario';
import { diaEm, horaEm } from '../time/fuso';
import type { Celula, Tipo } from './tabela';

const CASAS: Partial<Record<Tipo, number>> = { inteiro: 0, quantidade: 3, porcentagem: 2 };

/** A cell as people read it: "R$ 12,50", "0,250", "31/03/2026 20:14". */
export function textoDaCelula(celula: Celula | undefined): string {
  if (!celula) return '';
  const { tipo, valor } = celula;
  if (typeof valor === 'string') return valor;
  if (valor instanceof Date) return dataLegivel(diaEm(valor)) + (tipo === 'data' ? '' : ` ${horaEm(valor)}`);
  if (tipo === 'dinheiro') return dinheiro(valor);
  const casas = CASAS[tipo];
  // Nothing is left of the minus when what stands behind it is rounded away.
  const arredondado = decimal(valor, casas ?? 3) || 0;
  if (casas === undefined) return String(arredondado).replace('.', ',');
  return escreverNumero(arredondado, casas) + (tipo === 'porcentagem' ? '%' : '');
}
