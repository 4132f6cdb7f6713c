/*
 * Extends the stock of the demonstration shop with more ingredients, ready-made products and
 * recipes, as one constant for the simulated month. Everything is tied together by name: recipes
 * name their ingredients, and the purchases look up the same names, so a renamed ingredient has to
 * be changed in all these places.
 */
import { UnidadeMedida } from '../../../app/stock/insumo';
import { ESTOQUE_DA_LOJA, type EstoqueDaLoja } from '../insumos';

const { UN, KG, L } = UnidadeMedida;
/**
 * The shared parts are spread first below, so a category or recipe of the same name given here
 * replaces the shared one as a whole and isn't merged with it. Bebidas, for example, consists of
 * just the four drinks listed. The shared object itself stays unchanged.
 */
const { insumos, prontos, receitas } = ESTOQUE_DA_LOJA;

/** Enough recipes for the reports to tell something of the whole menu. */
export const ESTOQUE_DO_MES: EstoqueDaLoja = {
  insumos: {
    ...insumos,
    Carnes: [
      ['Carne moída', KG, 9, 4],
      ['Hambúrguer', UN, 60, 24],
      ['Frango', KG, 12, 5],
    ],
    Bebidas: [
      ['Refrigerante lata', UN, 96, 36],
      ['Água mineral 500 ml', UN, 72, 24],
      ['Chope', L, 50, 20],
      ['Vinho tinto', L, 12, 5],
    ],
  },
  prontos: [...prontos, 'Refrigerante lata', 'Água mineral 500 ml'],
  receitas: {
    ...receitas,
    'Pizza família': { 'Farinha de trigo 00': 0.45, 'Molho de tomate': 0.12, Mussarela: 0.3 },
    'Pizza broto': { 'Farinha de trigo 00': 0.15, 'Molho de tomate': 0.04, Mussarela: 0.1 },
    'Calzone de presunto e queijo': { 'Farinha de trigo 00': 0.2, Mussarela: 0.12, 'Presunto cozido': 0.1 },
    'Espaguete à bolonhesa': { 'Farinha de trigo 00': 0.12, 'Molho de tomate': 0.15, 'Carne moída': 0.15 },
    'Espaguete ao alho e óleo': { 'Farinha de trigo 00': 0.12, 'Azeite de oliva': 0.04 },
    'Nhoque ao sugo': { 'Farinha de trigo 00': 0.1, 'Molho de tomate': 0.18 },
    'Lasanha no quilo': { 'Farinha de trigo 00': 0.15, 'Molho de tomate': 0.2, Mussarela: 0.2, 'Carne moída': 0.25 },
    'X-Salada': { Hambúrguer: 1, Mussarela: 0.03, 'Tomate italiano': 0.04 },
    'X-Bacon': { Hambúrguer: 1, Mussarela: 0.03 },
    'X-Tudo': { Hambúrguer: 2, Mussarela: 0.05, 'Tomate italiano': 0.04 },
    'Sanduíche de frango': { Frango: 0.15 },
    'Salada caprese': { 'Tomate italiano': 0.2, Mussarela: 0.08, Manjericão: 0.25 },
    'Frango a passarinho': { Frango: 0.5 },
    'Chope 300 ml': { Chope: 0.3 },
    'Taça de vinho tinto': { 'Vinho tinto': 0.15 },
  },
};
