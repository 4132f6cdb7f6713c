import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { decimal } from '../../../app/core/dinheiro';
import { StatusEntrega, StatusPedido, TipoPedido } from '../../../app/orders/record/pedido';
import {
  chave,
  conta,
  contagem,
  curto,
  digitado,
  estado,
  lista,
  logico,
  longo,
  paragrafos,
  mapa,
  momento,
  posicao,
  quantia,
  reais,
  umDe,
  valorDigitado,
  type Leitor,
} from './leitores';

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
    observacoes: paragrafos,
  },
);
export type LinhaDesejada = ReturnType<typeof lerLinha>;

const linhas: Leitor<LinhaDesejada[]> = (valor) => comIdsProprios(lista(lerLinha)(valor));

/** Each with an id of its own, by which the screens of the staff find it. */
export function comIdsProprios<Linha extends { id?: string | null }>(linhas: Linha[]): Linha[] {
  const dados = new Set<string | null | undefined>([null, undefined]);
  return linhas.map((linha) => {
    const id = dados.has(linha.id) ? crypto.randomUUID() : linha.id;
    dados.add(id);
    return { ...linha, id };
  });
}

export const endereco = {
  logradouro: curto,
  numero: digitado,
  complemento: longo,
  referencia: longo,
  bairro: curto,
  cidade: curto,
  uf: estado,
  cep: digitado,
  latitude: posicao,
  longitude: posicao,
  distancia: posicao,
  padrao: logico,
};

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

const { entregar, indefinido, levar } = TipoPedido;

/** What a customer decides about his order. Whatever else he sends, nobody looks at. */
export const lerDesejo = mapa(
  // The total is what he has read, in cents.
  { cliente, produtos: linhas, valor_total: (valor: unknown) => decimal(conta(valor)) },
  {
    status: umDe(StatusPedido),
    // At a table the staff takes the order, and looks for it there.
    tipo: umDe({ entregar, indefinido, levar }),
    observacoes: paragrafos,
    qntPessoas: contagem,
    endereco_entrega: mapa({}, endereco),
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
