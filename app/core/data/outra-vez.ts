import { ErroHttp } from './http';

const PAUSA_MS = 1500;

/** For what can be asked twice without being done twice: a lost answer is no failure, so it is asked for once more. */
export async function outraVez<T>(pedir: () => Promise<T>): Promise<T> {
  try {
    return await pedir();
  } catch (erro) {
    if (erro instanceof ErroHttp) throw erro;
    await new Promise((passou) => setTimeout(passou, PAUSA_MS));
    return pedir();
  }
}
