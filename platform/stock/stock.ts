/*
 * Adds the stock to one Api and hands each subject the same Business, which is what they have in
 * common. esgotados runs before all others, because its result is an argument of
 * configuracaoEstoque. autoresDaFicha gets no Api, so it adds its part through the business alone.
 * Nothing is returned or awaited.
 */
import type { Business } from '../business/business';
import type { Api } from '../business/frame/api';
import { autoresDaFicha } from './autores-da-ficha';
import { categoriasInsumo } from './categorias-insumo';
import { configuracaoEstoque } from './configuracao-estoque';
import { consumoDosPedidos } from './consumo-dos-pedidos';
import { esgotados } from './esgotados';
import { insumos } from './insumos';
import { movimentacoes } from './movimentacoes';
import { notasDeCompra } from './notas-de-compra';
import { quantidadeDisponivel } from './quantidade-disponivel';
import { relatoriosDoEstoque } from './relatorios';
import { vinculos } from './vinculos';

/** The subjects of the stock, which has an API of its own. */
export function addStock(api: Api, business: Business): void {
  configuracaoEstoque(api, business, esgotados(business));
  quantidadeDisponivel(api, business);
  categoriasInsumo(api, business);
  insumos(api, business);
  vinculos(api, business);
  autoresDaFicha(business);
  movimentacoes(api, business);
  notasDeCompra(api, business);
  consumoDosPedidos(api, business);
  relatoriosDoEstoque(api, business);
}
