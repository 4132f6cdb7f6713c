import type { NavegacaoService } from '../shell/navegacao.service';

/** What other customers say about the business. */
export function abrirAvaliacoes(navegacao: NavegacaoService): void {
  const tela: string = 'ExibeAvaliacoesPage';
  if (navegacao.existe(tela)) void navegacao.abrirModal(tela);
}
