/*
 * Builds yes-or-no checks for data of unknown shape out of small ones: `mapa` and `lista` take
 * checks and return a new one, so the nested constants add up to `temFormaDePedido`. A check
 * converts and copies nothing, and does not say which member failed. The constants are built once,
 * as the module loads, so each must stand below those it uses; `mapa` and `lista` are hoisted and
 * may stand last.
 */
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { ehQuantia } from '../../../app/core/quantia';
import { isId } from '../frame/api';
import type { Data } from '../frame/plain-values';

type Forma = (valor: unknown) => boolean;

/** One order must not cover all others on the screens of the staff. */
const ate =
  (letras: number): Forma =>
  (valor) =>
    typeof valor === 'string' && valor.length <= letras;
const curto = ate(300);
const texto = ate(2000);
const logico: Forma = (valor) => typeof valor === 'boolean';
const momento: Forma = (valor) => valor instanceof Date;
/**
 * Unlike the global `isFinite`, this converts nothing: the text '12' fails, as do NaN and
 * Infinity, while negative coordinates pass.
 */
const posicao: Forma = (valor) => Number.isFinite(valor);
const digitado: Forma = (valor) => texto(valor) || ehQuantia(valor);
const pagamento: Forma = (valor) => Object.values<unknown>(FormaPagamentoTipo).includes(valor);

const item = mapa({ id: texto, nome: texto, qnt: ehQuantia });
const opcao = mapa({ id: texto, nome: texto, item, itens: lista(item) });
/**
 * An entry without its `ingrediente`, or with one that has no `id`, fails the whole list; a
 * missing `qnt` does not.
 */
const ingredientes = lista(mapa({ ingrediente: mapa({ id: isId, nome: texto }, 'id'), qnt: ehQuantia }, 'ingrediente'));
const produto = mapa({ id: isId, nome: texto, ingredientes, adicionais: ingredientes }, 'id', 'nome');
const quantidades = { qnt: ehQuantia, peso: ehQuantia, qntResgatado: ehQuantia, qntPessoas: ehQuantia };
const linha = mapa(
  {
    id: texto,
    produto,
    valor: ehQuantia,
    opcoes: lista(opcao),
    ps: lista(momento),
    observacoes: texto,
    ...quantidades,
  },
  'produto',
  'valor',
);
/**
 * With no members named, any entry passes that is an object but no list or date. What it holds is
 * left unchecked.
 */
export const temFormaDeEnderecos = lista(mapa({}));
const lugar = { logradouro: curto, numero: digitado, complemento: curto, bairro: curto, cidade: curto, uf: curto };
const medido = { latitude: posicao, longitude: posicao, distancia: posicao };

/**
 * Whether what a customer has sent has the form of an order. The app's rules and the staff's screens look into all of
 * this, and a text in place of a list would stop them.
 */
export const temFormaDePedido = mapa(
  {
    cliente: mapa({ nome: curto, celular: curto, email: curto, cpfCnpj: curto, tokenNotificacao: texto }),
    produtos: lista(linha),
    observacoes: texto,
    qntPessoas: ehQuantia,
    endereco_entrega: mapa({ ...lugar, referencia: texto, cep: digitado, ...medido }),
    enderecoRetirar: mapa({ id: texto, nome: texto, ...lugar }),
    valor_entrega: ehQuantia,
    agendado: logico,
    agendamento: mapa({ id: texto, inicio: momento, termino: momento }, 'inicio', 'termino'),
    previsao: mapa({ min: curto, max: curto }),
    valor_total: ehQuantia,
    cupom: ehQuantia,
    cupomId: isId,
    desc: ehQuantia,
    pontos: ehQuantia,
    forma_pagamento: pagamento,
    tipoCartao: texto,
    chavePix: texto,
    troco: digitado,
    troco_do_cliente: Number.isFinite,
    adquirentePix: texto,
    pendenteNovo: logico,
    pendenteAgendamento: logico,
    cli_cancelou: logico,
    cartaoPagamento: mapa({ id: isId, descricao: texto }),
  },
  'cliente',
  'produtos',
  'valor_total',
);

/** Members may be missing or null, but for the `exigidos`. */
function mapa(membros: Record<string, Forma>, ...exigidos: string[]): Forma {
  return (valor) => {
    // `typeof` also says 'object' for null, lists and dates, so each is ruled out by itself.
    if (typeof valor !== 'object' || valor === null || Array.isArray(valor) || valor instanceof Date) return false;
    const dados = valor as Data;
    // Only undefined and null count as missing; 0, false and an empty text are present and go to
    // their check. Members that `membros` does not name are ignored, so a further field needs an
    // entry there to be checked.
    return (
      exigidos.every((nome) => (dados[nome] ?? null) !== null) &&
      Object.entries(membros).every(([nome, forma]) => (dados[nome] ?? null) === null || forma(dados[nome]))
    );
  };
}

function lista(cada: Forma): Forma {
  // An empty list passes. A null entry goes straight to `cada`, so one made by `mapa` refuses it,
  // though the same null would do for an optional member.
  return (valor) => Array.isArray(valor) && valor.every(cada);
}
