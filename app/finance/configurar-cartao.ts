import { Timestamp } from 'firebase/firestore';
import type { Local } from '../core/business-document/local';
import { somarDias } from '../core/time/calendario';
import { diaEm, momentoDe } from '../core/time/fuso';
import { getBandeiras, getTipoCartao } from './cartoes-aceitos';
import type { Receita } from './receita';

/** What the brand of its card decides about a revenue: the fee, and the day on which a paid one arrives. */
export function configurarCartao(
  { formaPagamento, bandeiraCartao, dataPagamento }: Partial<Receita>,
  tipoCartoes: Local['tipoCartoes'],
): Pick<Receita, 'taxa' | 'dataCredito'> {
  const bandeiras = getBandeiras(getTipoCartao(formaPagamento), tipoCartoes);
  const bandeira = bandeiras.find(({ nome }) => nome === bandeiraCartao);
  if (!bandeira) return {};
  const { diasReceber, taxa } = bandeira;
  return { taxa, ...(dataPagamento && { dataCredito: diasDepois(dataPagamento, diasReceber) }) };
}

function diasDepois(quando: Timestamp, dias: number): Timestamp {
  return Timestamp.fromDate(momentoDe(somarDias(diaEm(quando.toDate()), dias)));
}
