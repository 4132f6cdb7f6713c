import type { NavegacaoService } from '../core/screens/navegacao.service';

/** Whether customers can read what others say about the business. */
export function temAvaliacoes(navegacao: NavegacaoService): boolean {
  return navegacao.existe('ExibeAvaliacoesPage');
}

export function abrirAvaliacoes(navegacao: NavegacaoService): void {
  void navegacao.abrirModalSeExiste('ExibeAvaliacoesPage');
}
