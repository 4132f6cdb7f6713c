import { limparNome } from '../../../../app/accounts/limpar-nome';

const MAIOR_NOME = 30;

export type Valores = Partial<Record<string, string | number | null>>;

/** Fills in the words in double braces. A text may address somebody whose name is not known. */
export function preencher(mensagem: string, valores: Valores): string {
  const texto = valores['nome'] ? mensagem : mensagem.replace(/^\{\{nome\}\},? */, '').replace(/ ?\{\{nome\}\}/g, '');
  const preenchido = texto.replace(/\{\{(\w+)\}\}/g, (_, tag: string) => String(valores[tag] ?? ''));
  // A line that was there for what is missing, such as a second telephone, says nothing.
  const linhas = preenchido
    .split('\n')
    .filter((linha, i) => !/^\W*$/u.test(linha) || !texto.split('\n')[i]?.includes('{{'));
  return linhas.join('\n').replace(/^\p{Ll}/u, (letra) => letra.toUpperCase());
}

export function saudacao(hora: string): string {
  if (hora >= '05:00' && hora < '12:00') return 'bom dia';
  return hora >= '12:00' && hora < '18:00' ? 'boa tarde' : 'boa noite';
}

/** How the business addresses somebody. Without signs, or a customer could have it send his link to other people. */
export function primeiroNome(nome: string): string {
  return limparNome(nome).trim().split(' ')[0]!.slice(0, MAIOR_NOME);
}
