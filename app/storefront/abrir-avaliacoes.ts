/*
 * Opens the reviews as a modal, without waiting for the result.
 */
import type { NavegacaoService } from '../core/screens/navegacao.service';

export function abrirAvaliacoes(navegacao: NavegacaoService): void {
  void navegacao.abrirModal('ExibeAvaliacoesPage');
}
