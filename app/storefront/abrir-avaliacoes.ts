import type { NavegacaoService } from '../shell/navegacao.service';

const TELA: string = 'ExibeAvaliacoesPage';

/** Whether customers can read what others say about the business. */
export function temAvaliacoes(navegacao: NavegacaoService): boolean {
  return navegacao.existe(TELA);
}

export function abrirAvaliacoes(navegacao: NavegacaoService): void {
  if (navegacao.existe(TELA)) void navegacao.abrirModal(TELA);
}
