/*
 * Writes a fixed list of orders into a shop, so that its counter shows work in different states.
 * Each entry names its products, and criarPedidos looks them up among those already stored, so the
 * products must be there first. It then builds lines, total, address and change from the entry and
 * stores the order under a new id. Times are counted back from the clock, so the evening looks
 * recent whenever it is made.
 */
import { alternarItem } from '../../app/catalog/choices/escolher-item';
import type { Produto } from '../../app/catalog/produto';
import { novoPedido, type Pedido } from '../../app/orders/record/pedido';
import { novaOpcaoPedido, type OpcaoPedido } from '../../app/orders/record/produto-pedido';
import type { Business } from '../business/business';
import type { Documents } from '../business/frame/documents';
import type { Data } from '../business/frame/plain-values';
import { ultimoTurno } from '../business/hours/turno';
import { EDU } from './pessoas';
import { criarEndereco } from './unidades';

/**
 * What differs from one order to the next; criarPedido derives or fills in the rest.
 */
interface Encomenda extends Pick<Pedido, 'tipo' | 'status'> {
  cliente: string;
  /**
   * Age of the order in minutes, counted back from the clock at the moment of writing.
   */
  minutos: number;
  /**
   * The name must be exactly the nome of a stored product, accents included, since it is the key
   * of the lookup.
   */
  pratos: [nome: string, qnt: number, observacoes?: string][];
  /** Neighbourhood and fee of a delivery. */
  entrega?: [bairro: string, taxa: number];
  /**
   * Laid over the finished order, so a field given here wins over the computed one.
   */
  outros?: Partial<Pedido>;
}

/** An evening at the counter, the earliest order first. */
const ENCOMENDAS: Encomenda[] = [
  {
    cliente: 'Otávio Reis',
    tipo: 'Levar',
    status: 'Finalizado',
    minutos: 96,
    pratos: [['Calzone de presunto e queijo', 2]],
    outros: { forma_pagamento: 'Maquininha de cartão', tipoCartao: 'Débito Visa', pago: true },
  },
  {
    cliente: 'Helena Dias',
    tipo: 'Entregar',
    status: 'Saiu para entrega',
    minutos: 58,
    pratos: [
      ['Salada Caesar', 1, 'Molho à parte'],
      ['Suco de laranja', 2],
    ],
    entrega: ['Batel', 8],
    outros: {
      forma_pagamento: 'Dinheiro',
      troco: '100,00',
      entregador: EDU,
    },
  },
  {
    cliente: 'Rafael Moura',
    tipo: 'Levar',
    status: 'Pronto para retirar',
    minutos: 41,
    pratos: [
      ['Pão de alho', 1],
      ['Tiramisù', 2],
    ],
    outros: { forma_pagamento: 'Pix', pago: true },
  },
  {
    cliente: 'Beatriz Lopes',
    tipo: 'Entregar',
    status: 'Cancelado',
    minutos: 37,
    pratos: [['Brusqueta', 1]],
    entrega: ['Centro', 5],
    outros: { forma_pagamento: 'Dinheiro', cli_cancelou: true },
  },
  {
    cliente: 'Caetano Alves',
    tipo: 'Entregar',
    status: 'Em andamento',
    minutos: 22,
    pratos: [
      ['Frango a passarinho', 1],
      ['Chope 300 ml', 4],
    ],
    entrega: ['São Francisco', 7],
    outros: { forma_pagamento: 'Maquininha de cartão', tipoCartao: 'Crédito Mastercard' },
  },
  {
    cliente: 'Lúcia Prado',
    tipo: 'Levar',
    status: 'Confirmado',
    minutos: 9,
    pratos: [['Polenta frita', 2, 'Bem crocante']],
    outros: { cliente_solicitou: false, atendente: { uid: 'bruno', nome: 'Bruno Costa' }, levarSimples: true },
  },
  {
    cliente: 'Íris Fonseca',
    tipo: 'Entregar',
    status: 'Novo',
    minutos: 2,
    pratos: [
      ['Camarão empanado', 1],
      ['Limonada suíça', 2, 'Pouco açúcar'],
    ],
    entrega: ['Centro', 5],
    outros: { forma_pagamento: 'Dinheiro', troco: '150,00' },
  },
  {
    cliente: 'Vicente Amaral',
    tipo: 'Entregar',
    status: 'Novo',
    minutos: 1,
    pratos: [['Espaguete à bolonhesa', 2, 'Sem queijo ralado']],
    // Nobody has said yet what a delivery there costs.
    entrega: ['Vila Nova', 0],
    outros: { forma_pagamento: 'Maquininha de cartão', tipoCartao: 'Débito Elo', st_entrega: 'novoBairro' },
  },
];

/** Gives the open shift of a business some orders in every state. */
export function criarPedidos({ clock, documents }: Business, local: string): void {
  // Without a shift the orders are still written, with null as their data_hora.
  const turno = ultimoTurno(documents, local);
  const produtos = produtosPorNome(documents, local);
  for (const { minutos, ...encomenda } of ENCOMENDAS) {
    const id = documents.newId();
    const caminho = `locais/${local}/pedidos/${id}`;
    // An order of 96 minutes is dated 5,760,000 milliseconds before now.
    const data_insercao = new Date(clock.now().getTime() - minutos * 60_000);
    documents.set(caminho, { ...criarPedido(encomenda, produtos), id, versao: 1, data_hora: turno?.inicio ?? null });
    documents.update(caminho, { data_insercao });
  }
}

function produtosPorNome(documents: Documents, local: string): Map<unknown, Data> {
  // When two products share a name, the later one in the list is found.
  return new Map(documents.find<Data>(`locais/${local}/produtos`).map((produto) => [produto['nome'], produto]));
}

function criarPedido(encomenda: Omit<Encomenda, 'minutos'>, produtos: Map<unknown, Data>): Data {
  const { cliente, tipo, status, pratos, entrega, outros } = encomenda;
  // The default turns a remark that was left out into null, so the field is present in each line.
  const linhas = pratos.map(([nome, qnt, observacoes = null], i) => {
    const produto = produtos.get(nome)!;
    // Prices may be text with a decimal comma: '8,90' becomes 8.9. The line keeps this number in
    // its copy of the product, and the stored product stays as it is.
    const preco = Number(String(produto['preco']).replace(',', '.'));
    return {
      id: `linha-${i + 1}`,
      produto: { ...produto, preco, precoInicial: preco },
      statusProduto: 'A preparar',
      qnt,
      valor: preco * qnt,
      opcoes: responder(produto as unknown as Produto),
      ps: [],
      observacoes,
    };
  });
  // An order without a delivery has no neighbourhood and a fee of 0, which leads to a null address
  // further down.
  const [bairro, valor_entrega = 0] = entrega ?? [];
  // The sum starts at the fee: lines of 20 and 14 with a fee of 8 make 42.
  const valor_total = linhas.reduce((soma, { valor }) => soma + valor, valor_entrega);
  // In an entry, troco is the money handed over, as text. With '100,00' and a total of 42 the
  // customer gets 58 back; an entry without troco gets null.
  const troco = outros?.troco ? Number(String(outros.troco).replace(',', '.')) - valor_total : null;
  // The order of the spreads counts: novoPedido() gives defaults, the computed fields replace
  // them, and outros has the last word. That is how the order of Lúcia Prado gets
  // cliente_solicitou false although true stands above.
  return {
    ...novoPedido(),
    tipo,
    status,
    cliente_solicitou: true,
    cliente: { nome: cliente, celular: '(41) 98888-0100', anonimo: true },
    produtos: linhas,
    valor_total,
    valor_entrega,
    endereco_entrega: bairro ? criarEndereco('Rua das Acácias', '210', bairro, '80020000', -25.43, -49.27) : null,
    troco_do_cliente: troco,
    ...outros,
  };
}

/** Whatever a product asks is answered with the first that it offers. */
function responder({ opcoes }: Produto): OpcaoPedido[] {
  // Questions that may be left open are skipped, and a product without any gets an empty list. An
  // obligatory group must offer at least one item, because its first is taken.
  const perguntas = opcoes?.filter(({ obrigatorio }) => obrigatorio) ?? [];
  return perguntas.map((grupo) => alternarItem(novaOpcaoPedido(grupo), grupo.itens![0]!));
}
