import { decimal, numero } from '../../../app/core/dinheiro';
import { ehContagem, ehQuantia } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import { isId } from '../frame/api';
import { emUmaLinha } from '../frame/em-uma-linha';
import { isRecord, type Data } from '../frame/plain-values';

/** Takes a value out of what somebody has sent, or refuses it. */
export type Leitor<Valor> = (valor: unknown) => Valor;
export type Leitores = Record<string, Leitor<unknown>>;
type Lidos<Membros extends Leitores> = { [Nome in keyof Membros]: ReturnType<Membros[Nome]> };

/** In reais, as in the access rules. */
const MAIOR_CONTA = 100_000;

export const chave = exigir((valor): valor is string => isId(valor) && valor.length <= 300);
/** One order must not cover all others on the screens of the staff, nor a name look like several lines of a ticket. */
export const curto: Leitor<string> = (valor) => emUmaLinha(texto(300)(valor));
export const longo: Leitor<string> = (valor) => emUmaLinha(texto(2000)(valor));
/** What he wants to say to the kitchen may have several lines. */
export const paragrafos: Leitor<string> = (valor) => {
  const linhas = texto(2000)(valor).split('\n');
  return linhas.map(emUmaLinha).join('\n');
};
/** A state has two letters. As a longer text it would stand on the ticket like the name of another town. */
export const estado: Leitor<string | null> = (valor) => /^[a-z]{2}$/i.exec(curto(valor).trim())?.[0] ?? null;
export const logico = exigir((valor) => typeof valor === 'boolean');
export const momento = exigir((valor) => valor instanceof Date);
const grau = exigir((valor): valor is number => Number.isFinite(valor));
/** Older apps have stored some as text. */
export const posicao: Leitor<number> = (valor) =>
  grau(typeof valor === 'string' && valor.trim() ? Number(valor) : valor);
export const quantia = exigir(ehQuantia);
export const contagem = exigir(ehContagem);
export const digitado: Leitor<string | number> = (valor) => (ehQuantia(valor) ? valor : curto(valor));

/** Whole cents, which sums of reais miss by a breath. */
export const reais: Leitor<number> = (valor) => {
  const lido = quantia(valor);
  return Math.abs(lido - decimal(lido)) < 1e-6 ? decimal(lido) : recusar();
};

/** Beyond what any bill reaches, the staff could not touch an order. */
export const conta = exigir((valor): valor is number => ehQuantia(valor) && valor <= MAIOR_CONTA);
/** An amount, as it was typed. */
export const valorDigitado: Leitor<string | number> = (valor) => {
  const lido = digitado(valor);
  conta(numero(lido));
  return lido;
};

/** Members may be missing or null, but for the first ones. */
export function mapa<Exigidos extends Leitores, Outros extends Leitores = Record<never, never>>(
  exigidos: Exigidos,
  outros?: Outros,
): Leitor<Lidos<Exigidos> & Partial<Lidos<Outros>>> {
  const leitores = Object.entries({ ...exigidos, ...outros });
  return (valor) => {
    if (!isRecord(valor)) return recusar();
    const lidos: Data = {};
    for (const [nome, ler] of leitores) {
      const membro = valor[nome] ?? null;
      if (membro !== null) lidos[nome] = ler(membro);
      else if (nome in exigidos) recusar();
    }
    return lidos as Lidos<Exigidos> & Partial<Lidos<Outros>>;
  };
}

export function lista<Valor>(ler: Leitor<Valor>): Leitor<Valor[]> {
  return (valor) => (Array.isArray(valor) ? valor.map(ler) : recusar());
}

export function umDe<Valor extends string>(valores: Record<string, Valor>): Leitor<Valor> {
  const conhecidos: unknown[] = Object.values(valores);
  return exigir((valor): valor is Valor => conhecidos.includes(valor));
}

function texto(letras: number): Leitor<string> {
  return exigir((valor): valor is string => typeof valor === 'string' && valor.length <= letras);
}

export function exigir<Valor>(serve: (valor: unknown) => valor is Valor): Leitor<Valor> {
  return (valor) => (serve(valor) ? valor : recusar());
}

function recusar(): never {
  throw new Recusa('O pedido está incompleto. Volte ao carrinho e tente novamente.');
}
