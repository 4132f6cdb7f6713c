/**
 * Builds the access key by joining fixed-width fields into 43 digits and appending a check digit
 * computed over them. Each entry here is two letters followed by a two-digit code, which the map
 * below splits apart.
 */
const UFS =
  'RO11 AC12 AM13 RR14 PA15 AP16 TO17 MA21 PI22 CE23 RN24 PB25 PE26 AL27 SE28 BA29 MG31 ES32 RJ33 SP35 PR41 SC42 RS43 MS50 MT51 GO52 DF53';
const CODIGO_DA_UF = new Map(UFS.split(' ').map((uf) => [uf.slice(0, 2), uf.slice(2)]));

interface Identidade {
  uf: string;
  /** "2024-03-10" */
  dia: string;
  cnpj: string;
  modelo: 55 | 65;
  serie: number;
  numero: number;
  contingencia: boolean;
}

/** The 44 digits under which the tax authority knows a receipt. The last one checks the others. */
export function chaveDeAcesso({ uf, dia, cnpj, modelo, serie, numero, contingencia }: Identidade): string {
  // The widths are 2, 4, 14, 2, 3, 9, 1 and 8. padStart fills but does not shorten, so a serie
  // above 999 would make the key too long.
  const digitos = [
    CODIGO_DA_UF.get(uf.trim().toUpperCase()) ?? '41',
    dia.slice(2, 4) + dia.slice(5, 7),
    cnpj.replace(/\D/g, '').padStart(14, '0'),
    modelo,
    String(serie).padStart(3, '0'),
    String(numero).padStart(9, '0'),
    contingencia ? 9 : 1,
    String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1e8).padStart(8, '0'),
  ].join('');
  return digitos + digitoVerificador(digitos);
}

function digitoVerificador(digitos: string): number {
  // Weights run from 2 to 9 starting at the rightmost digit, then begin again at 2.
  const soma = Array.from(digitos)
    .toReversed()
    .reduce((total, digito, i) => total + Number(digito) * (2 + (i % 8)), 0);
  const resto = soma % 11;
  // Remainders 0 and 1 would give 11 and 10, which do not fit one digit; a remainder of 4 gives 7.
  return resto < 2 ? 0 : 11 - resto;
}
