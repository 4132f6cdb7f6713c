/*
 * Lists the sections of the settings under the key by which they are opened, each with its title
 * and component. The settings page looks up its `opcao` here, and the keys also form the type that
 * the cards of the settings menu use.
 */
import type { Type } from '@angular/core';
import { SecaoAvaliacoes } from '../avaliacoes/secao-avaliacoes';
import { SecaoCadastros } from '../cadastros/secao-cadastros';
import { SecaoFacebook } from '../facebook/secao-facebook';
import { SecaoNotaFiscal } from '../notafiscal/secao-notafiscal';
import { SecaoOutros } from '../outros/secao-outros';
import { SecaoPedidos } from '../pedidos/secao-pedidos';
import { SecaoProdutos } from '../produtos/secao-produtos';
import { SecaoSeguranca } from '../seguranca/secao-seguranca';

/** A part of the settings, with checks and a save of its own. */
export interface Secao {
  /**
   * The page ignores the result, so a section may answer with whatever suits it.
   */
  salvar(): Promise<unknown>;
}

/**
 * `satisfies` checks that each component has a `salvar` and still keeps the exact keys; an
 * annotation with Record would widen them to string.
 */
export const secoes = {
  produtos: { titulo: 'Produtos', componente: SecaoProdutos },
  pedidos: { titulo: 'Pedidos', componente: SecaoPedidos },
  avaliacoes: { titulo: 'Avaliações', componente: SecaoAvaliacoes },
  cadastros: { titulo: 'Cadastros', componente: SecaoCadastros },
  notafiscal: { titulo: 'Nota Fiscal', componente: SecaoNotaFiscal },
  facebook: { titulo: 'Pixel do Facebook', componente: SecaoFacebook },
  seguranca: { titulo: 'Segurança', componente: SecaoSeguranca },
  outros: { titulo: 'Outros', componente: SecaoOutros },
} satisfies Record<string, { titulo: string; componente: Type<Secao> }>;

/**
 * Grows with the table: a new entry becomes a valid `opcao` by itself.
 */
export type SecaoConfiguracao = keyof typeof secoes;
