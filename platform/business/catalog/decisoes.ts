import { LIMITE_DE_ADICIONAIS } from '../../../app/catalog/choices/ingredientes';
import { vendidoPorPeso } from '../../../app/catalog/choices/valor-da-linha';
import type { Medida } from '../../../app/catalog/produto';
import { dinheiro } from '../../../app/core/dinheiro';
import { quantos } from '../../../app/core/quantos';
import { isRecord, type Data } from '../frame/plain-values';

/** What follows the name of a record because of a field; nothing where that decides nothing. */
type Palavras = (valor: unknown) => string;

/** The fields of a record that decide what is paid, how often and of what. Some are lists of further records. */
interface Campos {
  [campo: string]: Palavras | Campos;
}

const PRECOS: Campos = {
  // What has none costs nothing.
  preco: (valor) => ` ${dinheiro(texto(valor))}`,
  precoConsumo: reais(' no consumo'),
  precoOriginal: reais(' fora da promoção'),
  precoOriginalConsumo: reais(' no consumo, fora da promoção'),
};

const GRUPO: Campos = {
  // Nobody has to choose a size while there is none.
  on: (on) => chave('desativada')(on === false),
  obrigatorio: chave('obrigatório'),
  qnt: ate('escolha'),
  permiteRepetirItem: chave('o mesmo item mais de uma vez'),
  sabor: chave('usada como sabor'),
  itens: PRECOS,
};

/** By collection. Whoever prices one of them, or puts a second one beside it, decides what is paid for it. */
export const DECIDEM: Record<string, Campos> = {
  produtos: {
    ...PRECOS,
    precoDiferenteConsumo: chave('preço diferente no consumo'),
    medida: (medida) => chave('por quilo')(vendidoPorPeso({ medida: medida as Medida })),
    qntSabores: ate('sabor', 'sabores'),
    somarPrecoSabores: chave('soma o valor de cada sabor'),
    aceitaIngredientes: chave('aceita ingredientes'),
    aceitaAdicionais: chave('aceita adicionais'),
    fidelidade: (fidelidade) => chave('prêmio da fidelidade')(isRecord(fidelidade) && fidelidade['trocar']),
    aceitaOpcoes: chave('aceita opções'),
    opcoes: GRUPO,
  },
  opcoes_produto: GRUPO,
  itens_opcao: PRECOS,
  ingredientes: {
    ...PRECOS,
    permiteAdicional: chave('adicional'),
    limiteAdicional: (limite) => ate('adicional', 'adicionais')(limite ?? LIMITE_DE_ADICIONAIS),
  },
};

/** Something that a record, or one of those in it, says and that decides. */
export interface Decisao {
  /** Of the group and the item that say it. In another one the same words decide something else. */
  ids: string[];
  /** "Tamanho: ", where an item of a product's group says it. */
  grupo: string;
  nome: string;
  diz: string;
}

export function decisoes(registro: Data, campos: Campos, ids: string[] = [], grupo = ''): Decisao[] {
  const nome = texto(registro['nome']);
  return Object.entries(campos).flatMap(([campo, palavras]) => {
    const valor = registro[campo];
    if (typeof palavras === 'function') return palavras(valor) ? [{ ids, grupo, nome, diz: palavras(valor) }] : [];
    return (Array.isArray(valor) ? valor : [])
      .filter(isRecord)
      .flatMap((parte) => decisoes(parte, palavras, [...ids, texto(parte['id'])], ids.length ? `${nome}: ` : ''));
  });
}

function reais(onde: string): Palavras {
  return (valor) => (valor ? ` ${dinheiro(texto(valor))}${onde}` : '');
}

function chave(palavras: string): Palavras {
  return (valor) => (valor ? `: ${palavras}` : '');
}

function ate(um: string, varios?: string): Palavras {
  return (valor) => (valor ? `: até ${quantos(Number(valor), um, varios)}` : '');
}

function texto(valor: unknown): string {
  return typeof valor === 'string' || typeof valor === 'number' ? String(valor) : '';
}
