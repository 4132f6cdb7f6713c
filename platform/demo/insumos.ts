/*
 * Sets up the stock of a demo shop: first its settings, then categories and ingredients with an
 * opening entry, and last the links from products to what they use up. Names hold it together,
 * since idDe makes the ids of categories, ingredients and products from them. A name in prontos or
 * receitas must therefore be spelled as it is in insumos. Ingredients come before the links, which
 * refer to them by id.
 */
import { TipoVinculo, UnidadeMedida, type DadosDoInsumo } from '../../app/stock/insumo';
import type { Business } from '../business/business';
import { chaveDaConfiguracao } from '../stock/configuracao-guardada';
import { idDe } from './catalogo';

const { UN, KG, L } = UnidadeMedida;

/** What has run out cannot be ordered. */
const ESTOQUE = {
  ativado: true,
  permitirVendaAcimaQuantidadeEstoque: false,
  permitirVendaAcimaQuantidadeFabricacao: false,
};

/**
 * Both amounts are in the unit of the line: Gorgonzola has 1.2 kg on hand and should have at least
 * 2 kg.
 */
type Linha = [nome: string, unidade: UnidadeMedida, quantidade: number, minima: number];

export interface EstoqueDaLoja {
  /** By their categories, with what is on hand and the least that there should be. */
  insumos: Record<string, Linha[]>;
  /** Products that are bought or made beforehand, and sold as they are. */
  prontos: string[];
  /** What one of a product takes, whatever is chosen with it; of what is sold by weight, a kilo. */
  receitas: Record<string, Record<string, number>>;
}

export const ESTOQUE_DA_LOJA: EstoqueDaLoja = {
  insumos: {
    'Queijos e frios': [
      ['Mussarela', KG, 18.5, 10],
      ['Gorgonzola', KG, 1.2, 2],
      ['Presunto cozido', KG, 6.35, 3],
      ['Calabresa', KG, 0, 4],
    ],
    Mercearia: [
      ['Farinha de trigo 00', KG, 75, 50],
      ['Molho de tomate', L, 12.75, 8],
      ['Azeite de oliva', L, 4.5, 3],
      ['Açúcar', KG, 9, 5],
    ],
    Hortifrúti: [
      ['Tomate italiano', KG, 7.8, 5],
      ['Manjericão', UN, 6, 4],
    ],
    Embalagens: [
      ['Caixa de pizza grande', UN, 240, 100],
      ['Sacola de papel', UN, 85, 100],
    ],
    'Sobremesas prontas': [
      ['Tiramisù', UN, 8, 2],
      ['Pudim de leite', UN, 0, 2],
    ],
  },
  prontos: ['Tiramisù', 'Pudim de leite'],
  receitas: {
    'Pizza grande': {
      'Farinha de trigo 00': 0.3,
      'Molho de tomate': 0.08,
      Mussarela: 0.2,
      'Caixa de pizza grande': 1,
    },
  },
};

/**
 * Fills the stock from the table above unless the caller hands in another one of the same form.
 */
export function abrirEstoque(
  { clock, insumos, memory, movimentos, vinculos }: Business,
  local: string,
  estoque = ESTOQUE_DA_LOJA,
): void {
  memory.set(chaveDaConfiguracao(local), ESTOQUE);
  const agora = clock.now();
  const ontem = new Date(agora.getTime() - 24 * 60 * 60_000);
  let numero = 0;
  for (const [categoria, daCategoria] of Object.entries(estoque.insumos)) {
    const categoriaId = idDe(categoria);
    insumos.salvarCategoria(local, categoriaId, categoria);
    for (const [nome, unidadeMedida, quantidade, quantidadeMinima] of daCategoria) {
      const id = idDe(nome);
      // Counts on across the categories, so that no code comes twice: Mussarela gets 00001,
      // Farinha de trigo 00 as the first of the second category 00005, and the last one 00014.
      const codigo = String(++numero).padStart(5, '0');
      const dados: DadosDoInsumo = { codigo, nome, categoriaId, unidadeMedida, quantidadeMinima, descricao: null };
      insumos.cadastrar(local, id, dados, agora);
      // The goods came in yesterday, although the ingredient is registered now.
      const entrada = { operacao: 'Entrada', tipo: 'CadastroInsumo', quantidade, data: ontem } as const;
      // An amount of 0 makes no entry, so Calabresa is registered but has no movement. The
      // ingredient was stored just above, which is why it is taken as found.
      if (quantidade) movimentos.registrar(local, insumos.buscar(local, id)!, entrada, agora);
    }
  }
  // Ids are made from the names without looking them up here, so a misspelled name would give the
  // id of something else or of nothing.
  const vincular = (produto: string, insumo: string, quantidade: number, vinculo: TipoVinculo) => {
    const ids = { id: idDe(produto), insumoId: idDe(insumo), produtoId: null, opcaoId: null };
    vinculos.vincular(local, 'produtos', { ...ids, quantidade, vinculo });
  };
  // Product and ingredient share one name and so one id; each Tiramisù sold takes 1 from the
  // stock.
  for (const nome of estoque.prontos) vincular(nome, nome, 1, TipoVinculo.PROPRIO);
  for (const [produto, receita] of Object.entries(estoque.receitas)) {
    // Amounts are in the unit of the ingredient: two of Pizza grande take 0.6 kg of flour, 0.16 l
    // of sauce and 2 boxes.
    for (const [insumo, quantidade] of Object.entries(receita)) vincular(produto, insumo, quantidade, TipoVinculo.USA);
  }
}
