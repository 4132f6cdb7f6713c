/*
 * Hands out one fixed sample menu for one known link, and reads the pictures of its items from the
 * demo folder. A caller gets the menu from lerCardapio and passes an item's foto to baixarFoto,
 * which adds the file extension. The menu is a shared object, not a copy, so a change made by one
 * caller would show up in later calls.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

/**
 * Resolved from the folder of this module, not from where the process was started, so moving the
 * module breaks the path.
 */
const IMAGENS = join(import.meta.dirname, '../demo/pictures');

/** The one page that this marketplace has. */
export const CARDAPIO_DE_EXEMPLO = 'https://ifood.example/lanchonete-da-esquina';

/** A menu as the marketplace shows it. Prices are in reais. */
export interface CardapioDoIfood {
  secoes: { nome: string; itens: ItemDoIfood[] }[];
}

export interface ItemDoIfood {
  nome: string;
  descricao?: string;
  preco: number;
  /** Name of its picture. */
  foto: string;
  /**
   * Left out for an item without extras, such as the drinks, so readers have to allow for
   * undefined.
   */
  complementos?: ComplementoDoIfood[];
}

export interface ComplementoDoIfood {
  nome: string;
  /**
   * Bounds on how many options may be chosen: 1 and 1 in PONTO make the choice compulsory, 0 and 3
   * in TURBINE make it optional.
   */
  minimo: number;
  maximo: number;
  itens: { nome: string; preco: number }[];
}

const PONTO: ComplementoDoIfood = {
  nome: 'Ponto da carne',
  minimo: 1,
  maximo: 1,
  itens: ['Mal passado', 'Ao ponto', 'Bem passado'].map((nome) => ({ nome, preco: 0 })),
};
/**
 * Two burgers refer to this same object, so an edit here changes both.
 */
const TURBINE: ComplementoDoIfood = {
  nome: 'Turbine seu lanche',
  minimo: 0,
  maximo: 3,
  itens: [
    { nome: 'Bacon', preco: 5 },
    { nome: 'Queijo extra', preco: 4.5 },
    { nome: 'Cebola caramelizada', preco: 3 },
  ],
};

const LANCHONETE: CardapioDoIfood = {
  secoes: [
    {
      nome: 'Hambúrgueres',
      itens: [
        {
          nome: 'Smash da esquina',
          descricao: 'Pão brioche, 90 g de carne, queijo e picles.',
          preco: 24.9,
          foto: 'hamburguer',
          complementos: [TURBINE],
        },
        {
          nome: 'Costela na brasa',
          descricao: '180 g de costela, queijo prato e molho da casa.',
          preco: 34.9,
          foto: 'hamburguer',
          complementos: [PONTO, TURBINE],
        },
        { nome: 'Cachorro-quente prensado', descricao: 'Duas salsichas.', preco: 18, foto: 'cachorro-quente' },
      ],
    },
    {
      nome: 'Porções',
      itens: [
        { nome: 'Fritas com cheddar', descricao: 'Serve duas pessoas.', preco: 29.9, foto: 'batata-frita' },
        { nome: 'Tiras de frango', descricao: 'Com molho barbecue.', preco: 32, foto: 'frango' },
      ],
    },
    {
      nome: 'Bebidas',
      itens: [
        { nome: 'Refrigerante lata', preco: 7, foto: 'refrigerante' },
        { nome: 'Suco de laranja', descricao: '400 ml, feito na hora.', preco: 12, foto: 'laranja' },
      ],
    },
    {
      nome: 'Sobremesas',
      itens: [{ nome: 'Milk-shake de baunilha', descricao: '400 ml.', preco: 19.9, foto: 'sorvete' }],
    },
  ],
};

/** Stands in for the marketplace; undefined for a link to anything else. */
export async function lerCardapio(link: string): Promise<CardapioDoIfood | undefined> {
  // The whole link is compared, so even an added slash or query string gives undefined.
  return link === CARDAPIO_DE_EXEMPLO ? LANCHONETE : undefined;
}

export function baixarFoto(foto: string): Promise<Buffer> {
  // The promise rejects when there is no such file; a new foto in the menu needs a .webp picture
  // of the same name.
  return readFile(join(IMAGENS, `${foto}.webp`));
}
