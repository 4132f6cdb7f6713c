/*
 * Finds the first reason not to store a coupon as typed, or undefined if there is none. `conflito`
 * compares it with the other coupons and `contradicao` its own values with each other; after them
 * come validity and use. It reads nothing itself: the caller supplies the keys of the others and
 * the day.
 */
import { centavos } from '../../core/dinheiro';
import { TipoCupom, TipoValorCupom, type Cupom } from '../cupom';
import { expirou, limiteAlcancado } from '../regras-do-cupom';

type Digitado = Omit<Cupom, 'id' | 'cadastro' | 'notificarDenovo'> & { id?: string };

/** What has to be known of the other coupons. */
interface Outros {
  /** The active one that needs no code. */
  automaticoId?: string;
  /** One that has the same code. */
  mesmoCodigoId?: string;
  /** "2030-03-01" */
  hoje: string;
}

/** What speaks against storing a coupon as it was typed. Under a title it stays until it is closed. */
export interface ProblemaDoCupom {
  titulo?: string;
  texto: string;
}

export function problemaDoCupom(cupom: Digitado, outros: Outros): ProblemaDoCupom | undefined {
  // `contradicao` runs only when `conflito` finds nothing, so one problem is told at a time.
  const texto = conflito(cupom, outros) ?? contradicao(cupom);
  if (texto) return { texto };
  const titulo = 'Não foi possível atualizar';
  if (expirou(cupom, outros.hoje)) return { titulo, texto: 'Digite a validade do cupom após a data de hoje.' };
  if (!limiteAlcancado(cupom, 0)) return undefined;
  return {
    titulo,
    texto: 'Limite de uso alcançado para este cupom. Necessário alterar a quantidade disponível.',
  };
}

function conflito({ id, on, tipo, codigo }: Digitado, { automaticoId, mesmoCodigoId }: Outros): string | undefined {
  if (tipo === TipoCupom.auto) {
    // The coupon itself isn't a second one. Another automatic coupon stands in the way of a new
    // one and of a stored one that is active; a stored inactive one can still be changed.
    const segundo = automaticoId && automaticoId !== id && (!id || on);
    return segundo ? 'Já possui cupom de desconto automático!' : undefined;
  }
  // Spaces at the ends don't count: " DEZ " passes, "DEZ POR" doesn't.
  if (/\s/.test(codigo?.trim() ?? '')) return 'O código não pode ter espaços. Tente novamente!';
  const outro = mesmoCodigoId && mesmoCodigoId !== id;
  return outro ? 'Já existe um cupom com este código. Tente novamente!' : undefined;
}

function contradicao(cupom: Digitado): string | undefined {
  const { limiteUso, limiteUsoCliente, tipoValor, valorDesconto, valorMinimo } = cupom;
  // A limit of 0 or null means none, and then there is nothing to compare.
  if (limiteUso && limiteUsoCliente && limiteUsoCliente > limiteUso) {
    return 'O limite por cliente não pode ser superior que a quantidade disponível.';
  }
  // Null is no minimum and passes, whereas 0 is compared and refused. Equal amounts pass: 10 off a
  // minimum of 10 is accepted, 10 off 9.99 isn't.
  const comMinimo = tipoValor === TipoValorCupom.real && valorMinimo !== null;
  return comMinimo && centavos(valorMinimo) < centavos(valorDesconto)
    ? 'O desconto precisa ser menor que o valor mínimo!'
    : undefined;
}
