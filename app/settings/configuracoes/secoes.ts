import type { Type } from '@angular/core';
import { SecaoAvaliacoes } from '../avaliacoes/secao-avaliacoes';
import { SecaoFacebook } from '../facebook/secao-facebook';
import { SecaoPedidos } from '../pedidos/secao-pedidos';
import { SecaoProdutos } from '../produtos/secao-produtos';

/** A part of the settings, with checks and a save of its own. */
export interface Secao {
  salvar(): Promise<void>;
}

export const secoes = {
  produtos: { titulo: 'Produtos', componente: SecaoProdutos },
  pedidos: { titulo: 'Pedidos', componente: SecaoPedidos },
  avaliacoes: { titulo: 'Avaliações', componente: SecaoAvaliacoes },
  facebook: { titulo: 'Pixel do Facebook', componente: SecaoFacebook },
} satisfies Record<string, { titulo: string; componente: Type<Secao> }>;

export type SecaoConfiguracao = keyof typeof secoes;
