import { isDeepStrictEqual } from 'node:util';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { decimal, numero } from '../../../app/core/dinheiro';
import { ehContagem, ehQuantia } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import { StatusEntrega, StatusPedido, TipoPedido } from '../../../app/orders/record/pedido';
import { isId } from '../frame/api';
import { emUmaLinha } from '../frame/em-uma-linha';
import { isRecord, type Data } from '../frame/plain-values';

/** Takes a value out of what somebody has sent, or refuses it. */
type Leitor<Valor> = (valor: unknown) => Valor;
type Leitores = Record<string, Leitor<unknown>>;
type Lidos<Membros extends Leitores> = { [Nome in keyof Membros]: ReturnType<Membros[Nome]> };

/** In reais, as in the access rules. */
const MAIOR_CONTA = 100_000;

const chave = exigir((valor): valor is string => isId(valor) && valor.length <= 300);
/** One order must not cover all others on the screens of the staff, nor a name look like several lines of a ticket. */
const curto: Leitor<string> = (valor) => emUmaLinha(texto(300)(valor));
const longo: Leitor<string> = (valor) => {
  const linhas = texto(2000)(valor).split('\n');
  return linhas.map(emUmaLinha).join('\n');
};
const logico = exigir((valor) => typeof valor === 'boolean');
const momento = exigir((valor) => valor instanceof Date);
const grau = exigir((valor): valor is number => Number.isFinite(valor));
/** Older apps have stored some as text. */
const posicao: Leitor<number> = (valor) => grau(typeof valor === 'string' && valor.trim() ? Number(valor) : valor);
const quantia = exigir(ehQuantia);
const contagem = exigir(ehContagem);
const digitado: Leitor<string | number> = (valor) => (ehQuantia(valor) ? valor : curto(valor));

/** Whole cents, which sums of reais miss by a breath. */
const reais: Leitor<number> = (valor) => {
  const lido = quantia(valor);
  return Math.abs(lido - decimal(lido)) < 1e-6 ? decimal(lido) : recusar();
};

const item = mapa({}, { id: curto, nome: longo, qnt: contagem });
const opcao = mapa({}, { id: curto, nome: longo, sabor: logico, item, itens: lista(item) });
const ingredientes = lista(mapa({ ingrediente: mapa({ id: chave }) }, { qnt: contagem }));
/** A line, as far as somebody decides about it. */
export const lerLinha = mapa(
  { produto: mapa({ id: chave }, { nome: longo, ingredientes, adicionais: ingredientes }) },
  {
    id: curto,
    /** What it costs, as he has seen it. */
    valor: quantia,
    qnt: quantia,
    peso: quantia,
    qntResgatado: quantia,
    qntPessoas: contagem,
    opcoes: lista(opcao),
    ps: lista(momento),
    observacoes: longo,
  },
);
export type LinhaDesejada = ReturnType<typeof lerLinha>;

/** Each with an id of its own, by which the screens of the staff find it. */
const linhas: Leitor<LinhaDesejada[]> = (valor) => {
  const dadas = new Set<string | undefined>([undefined]);
  return lista(lerLinha)(valor).map((linha) => {
    const id = dadas.has(linha.id) ? crypto.randomUUID() : linha.id;
    dadas.add(id);
    return { ...linha, id };
  });
};

const endereco = mapa(
  {},
  {
    logradouro: curto,
    numero: digitado,
    complemento: longo,
    referencia: longo,
    bairro: curto,
    cidade: curto,
    uf: curto,
    cep: digitado,
    latitude: posicao,
    longitude: posicao,
    distancia: posicao,
    padrao: logico,
  },
);

/** Older apps have stored some as numbers. */
const telefone: Leitor<string> = (valor) => curto(typeof valor === 'number' ? String(valor) : valor);

const aparelho = { platform: curto, marca: curto, model: curto, versionOS: curto, versionApp: curto };
const cliente = mapa(
  {},
  {
    nome: curto,
    celular: telefone,
    email: curto,
    cpfCnpj: curto,
    anonimo: logico,
    tokenNotificacao: longo,
    device: mapa({}, { isApp: logico, browser: curto, versionBrowser: curto, ...aparelho }),
  },
);

/** Beyond what any bill reaches, the staff could not touch an order. */
const conta = exigir((valor): valor is number => ehQuantia(valor) && valor <= MAIOR_CONTA);
/** An amount, as it was typed. */
const valorDigitado: Leitor<string | number> = (valor) => {
  const lido = digitado(valor);
  conta(numero(lido));
  return lido;
};

const { entregar, indefinido, levar } = TipoPedido;

/** What a customer decides about his order. Whatever else he sends, nobody looks at. */
export const lerDesejo = mapa(
  // The total is what he has read, in cents.
  { cliente, produtos: linhas, valor_total: (valor: unknown) => decimal(conta(valor)) },
  {
    status: umDe(StatusPedido),
    // At a table the staff takes the order, and looks for it there.
    tipo: umDe({ entregar, indefinido, levar }),
    observacoes: longo,
    qntPessoas: contagem,
    endereco_entrega: endereco,
    enderecoRetirar: mapa({}, { id: curto }),
    /** The fee, as he has seen it, and how it was found. */
    valor_entrega: quantia,
    st_entrega: umDe(StatusEntrega),
    agendado: logico,
    agendamento: mapa({ inicio: momento, termino: momento }, { id: curto }),
    cupomId: chave,
    /** What his points shall pay. */
    desc: reais,
    forma_pagamento: umDe(FormaPagamentoTipo),
    tipoCartao: curto,
    chavePix: curto,
    troco: valorDigitado,
    cartaoPagamento: mapa({ id: chave }),
    /** He has his PIX code, and the order is for another day. */
    pendenteAgendamento: logico,
  },
);
export type Desejo = ReturnType<typeof lerDesejo>;

const simples = exigir((valor) => typeof valor === 'string' || typeof valor === 'number');
const pagamento = { fp: umDe(FormaPagamentoTipo), tipoCartao: curto, chavePix: curto };
/** What registers, reports and screens reckon with, or put in order, of what the staff enters itself. */
const DO_BALCAO: Leitores = {
  tipo: umDe(TipoPedido),
  cliente: mapa({}, { nome: curto, celular: simples, email: simples, cpfCnpj: simples }),
  // Also whoever only cooks writes lines. Older apps have stored some as nothing.
  produtos: lista((linha) => isRecord(linha) && mapa({}, { statusProduto: curto, exibirOpcoes: logico })(linha)),
  observacoes: simples,
  numero_mesa: simples,
  qntPessoas: simples,
  entregador: mapa({ id: chave, nome: curto }),
  agendamento: mapa({}, { inicio: momento, termino: momento }),
  valorAcrescimo: valorDigitado,
  forma_pagamento: pagamento.fp,
  formasPagamento: lista(mapa({}, pagamento)),
  tipoCartao: curto,
  chavePix: curto,
  troco: digitado,
};

/** Refuses what a single order would spoil for all others. What older apps have stored stays as it was. */
export function exigirLegivel(pedido: Data, guardado: Data = {}): void {
  for (const [nome, ler] of Object.entries(DO_BALCAO)) {
    const valor = pedido[nome] ?? null;
    if (valor !== null && !isDeepStrictEqual(valor, guardado[nome])) ler(valor);
  }
}

/** Members may be missing or null, but for the first ones. */
function mapa<Exigidos extends Leitores, Outros extends Leitores = Record<never, never>>(
  exigidos: Exigidos,
  outros?: Outros,
): Leitor<Lidos<Exigidos> & Partial<Lidos<Outros>>> {
  const leitores = Object.entries({ ...exigidos, ...outros });
  return (valor) => {
    if (!isRecord(valor)) return recusar();
    const lidos: Data = {};
    for (const [nome, ler] of leitores) {
      const membro = valor[nome] ?? null;
      if (membro !== null) lidos[nome] = ler(membro);
      else if (nome in exigidos) recusar();
    }
    return lidos as Lidos<Exigidos> & Partial<Lidos<Outros>>;
  };
}

function lista<Valor>(ler: Leitor<Valor>): Leitor<Valor[]> {
  return (valor) => (Array.isArray(valor) ? valor.map(ler) : recusar());
}

function umDe<Valor extends string>(valores: Record<string, Valor>): Leitor<Valor> {
  const conhecidos: unknown[] = Object.values(valores);
  return exigir((valor): valor is Valor => conhecidos.includes(valor));
}

function texto(letras: number): Leitor<string> {
  return exigir((valor): valor is string => ehTexto(valor, letras));
}

function ehTexto(valor: unknown, letras: number): valor is string {
  return typeof valor === 'string' && valor.length <= letras;
}

function exigir<Valor>(serve: (valor: unknown) => valor is Valor): Leitor<Valor> {
  return (valor) => (serve(valor) ? valor : recusar());
}

function recusar(): never {
  throw new Recusa('O pedido está incompleto. Volte ao carrinho e tente novamente.');
}
