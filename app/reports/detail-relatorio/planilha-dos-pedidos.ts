/*
 * Turns orders into up to four tables, going one level deeper each time: orders, their lines, the
 * options of a line, and the items chosen in an option. Each level is flattened from the one
 * before, and a row carries its parents along, so that every sheet can repeat the ids that tie it
 * to the others. The columns are functions from such a row to a value, and null or undefined
 * stands for an empty cell. The loyalty columns depend on the programme's settings, which is why
 * the columns of orders and lines are built per call while those of options and items are
 * constants. Amounts that are added or compared go through whole cents.
 */
import type { Endereco } from '../../core/business-document/endereco';
import type { Fidelidade } from '../../core/business-document/fidelidade';
import { centavos, decimal } from '../../core/dinheiro';
import type { Folhas } from '../../core/export/planilha';
import { tabela, type Coluna } from '../../core/export/tabela';
import { chaveDoCliente } from '../../orders/record/chave-do-cliente';
import { TipoPedido, type Pedido } from '../../orders/record/pedido';
import type { ItemEscolhido, OpcaoPedido, ProdutoPedido } from '../../orders/record/produto-pedido';

/**
 * Partial, because not every kind has a text: TipoPedido.indefinido is not listed and finds
 * nothing here.
 */
const TIPOS: Partial<Record<TipoPedido, string>> = {
  [TipoPedido.levar]: 'Retirar',
  [TipoPedido.entregar]: 'Entregar',
  [TipoPedido.consumir]: 'Consumo Local',
};

/**
 * A line does not know its order, so the two travel together. Grupo and Item extend this pair, and
 * a column can reach any level above its own.
 */
interface Linha {
  pedido: Pedido;
  linha: ProdutoPedido;
}
interface Grupo extends Linha {
  opcao: OpcaoPedido;
}
interface Item extends Grupo {
  item: ItemEscolhido;
}

/** The orders, their lines, and what was chosen in these, each on a sheet of its own. */
export function planilhaDosPedidos(pedidos: readonly Pedido[], fidelidade: Fidelidade | null | undefined): Folhas {
  // Needs produtos to be an array in each order; null would throw here. An order without lines
  // still has its row on the first sheet.
  const linhas = pedidos.flatMap((pedido) => pedido.produtos.map((linha): Linha => ({ pedido, linha })));
  // Options may be missing on a line, which then adds no rows. The spread hands the order and the
  // line on to the option.
  const grupos = linhas.flatMap((linha) => (linha.linha.opcoes ?? []).map((opcao): Grupo => ({ ...linha, opcao })));
  const itens = grupos.flatMap((grupo) => itensDe(grupo.opcao).map((item): Item => ({ ...grupo, item })));
  // A length of 0 is spread as nothing, so a sheet without rows does not appear at all. The first
  // two sheets are there even when no orders are given.
  return {
    Pedidos: tabela([...pedidos], colunasDoPedido(fidelidade)),
    'Produtos dos Pedidos': tabela(linhas, colunasDaLinha(fidelidade)),
    ...(grupos.length && { 'Opcões dos Produtos Pedido': tabela(grupos, COLUNAS_DA_OPCAO) }),
    ...(itens.length && { 'Itens das Opcões do Pedido': tabela(itens, COLUNAS_DO_ITEM) }),
  };
}

function colunasDoPedido(fidelidade: Fidelidade | null | undefined): Coluna<Pedido>[] {
  // Needs the whole test, minimum included. 0 stands for "does not count" as well as for "nothing
  // to count", and both end as an empty cell.
  const acumulados = (pedido: Pedido) => (contaProdutos(pedido, fidelidade) ? produtosAcumulados(pedido) : 0);
  // Asks less than acumulados: the programme has to look at the order, but the minimum need not be
  // reached. With a minimum of 50, an order of 47 can therefore still show what was redeemed.
  const resgatados = (pedido: Pedido) =>
    consideraProdutos(pedido, fidelidade) ? somar(pedido, ({ qntResgatado }) => qntResgatado ?? 0) : 0;
  // Where an amount is followed by "|| null", zero becomes an empty cell, so a discount or fee of
  // 0 looks the same as none.
  return [
    { titulo: 'ID do Pedido', valor: ({ id }) => id },
    { titulo: 'Número do Pedido', valor: ({ numero }) => numero, tipo: 'inteiro' },
    { titulo: 'Número da Mesa', valor: ({ numero_mesa }) => numero_mesa },
    { titulo: 'Tipo de Pedido', valor: ({ tipo }) => tipo && TIPOS[tipo] },
    { titulo: 'Status do Pedido', valor: ({ status }) => status },
    { titulo: 'ID do Cliente', valor: ({ cliente }) => chaveDoCliente(cliente) },
    { titulo: 'Nome do Cliente', valor: ({ cliente }) => cliente?.nome },
    { titulo: 'CPF/CNPJ', valor: ({ cliente }) => cliente?.cpfCnpj },
    { titulo: 'Telefone', valor: ({ cliente }) => cliente?.celular },
    { titulo: 'E-mail', valor: ({ cliente }) => cliente?.email },
    { titulo: 'Nome do Atendente', valor: ({ atendente }) => atendente?.nome },
    { titulo: 'Forma de Pagamento', valor: formaDePagamento },
    { titulo: 'Chave Pix', valor: ({ chavePix }) => chavePix },
    { titulo: 'Tipo de Cartão', valor: ({ tipoCartao }) => tipoCartao },
    { titulo: 'Endereço Entrega', valor: ({ endereco_entrega }) => enderecoEmTexto(endereco_entrega) },
    { titulo: 'Desconto Fidelidade', valor: ({ desc }) => desc || null, tipo: 'dinheiro' },
    { titulo: 'Desconto Cupom', valor: ({ cupom }) => cupom || null, tipo: 'dinheiro' },
    { titulo: 'Desconto do Atendente', valor: ({ descontoEquipe }) => descontoEquipe || null, tipo: 'dinheiro' },
    { titulo: 'Acréscimo', valor: ({ acrescimo }) => acrescimo || null, tipo: 'dinheiro' },
    {
      titulo: 'Tipo de Acréscimo',
      // Only the service charge of a table is worked out in percent.
      valor: ({ tipo, acrescimo, acrescimoReais, valorAcrescimo }) => {
        // A table with valorAcrescimo 10 and acrescimo 5 gives "Porcentagem"; the same amounts on
        // a delivery give "Dinheiro", and so does a table with acrescimoReais set.
        const porcentagem = tipo === TipoPedido.consumir && valorAcrescimo && !acrescimoReais;
        // Without a surcharge the kind stays empty too, whatever the other members say.
        return acrescimo ? (porcentagem ? 'Porcentagem' : 'Dinheiro') : null;
      },
    },
    { titulo: 'Troco', valor: ({ troco }) => troco || null, tipo: 'dinheiro' },
    { titulo: 'Troco do Cliente', valor: ({ troco_do_cliente }) => troco_do_cliente || null, tipo: 'dinheiro' },
    { titulo: 'Valor Entrega', valor: ({ valor_entrega }) => valor_entrega || null, tipo: 'dinheiro' },
    { titulo: 'Subtotal', valor: subtotal, tipo: 'dinheiro' },
    { titulo: 'Total', valor: ({ valor_total }) => valor_total || null, tipo: 'dinheiro' },
    { titulo: 'Agendado', valor: ({ agendado }) => Boolean(agendado) },
    { titulo: 'Data do Agendamento', valor: ({ agendado, agendamento }) => (agendado ? agendamento?.inicio : null) },
    { titulo: 'Data Hora do Funcionamento', valor: ({ data_hora }) => data_hora },
    { titulo: 'Data do Pedido', valor: ({ data_insercao }) => data_insercao },
    { titulo: 'Data da Confirmação', valor: ({ data_confirmacao }) => data_confirmacao },
    { titulo: 'Data da Produção', valor: ({ data_producao }) => data_producao },
    { titulo: 'Data da Entrega', valor: ({ data_entrega }) => data_entrega },
    { titulo: 'Data de Retirar', valor: ({ dataRetirar }) => dataRetirar },
    { titulo: 'Data da Finalização', valor: ({ data_finalizado }) => data_finalizado },
    { titulo: 'Observações', valor: ({ observacoes }) => observacoes },
    { titulo: 'Pontos Fidelidade', valor: ({ pontos }) => pontos || null, opcional: true },
    {
      titulo: 'Produtos Acumulados Fidelidade',
      // An order has either points or products: any points leave this cell empty before products
      // are counted.
      valor: (pedido) => (pedido.pontos ? null : acumulados(pedido) || null),
      opcional: true,
    },
    {
      titulo: 'Produtos Resgatados Fidelidade',
      // Filled only if nothing was accumulated. Three pizzas of which one was redeemed show 3 and
      // no redeemed count if the order reaches the minimum, and 1 redeemed if it does not.
      valor: (pedido) => (pedido.pontos || acumulados(pedido) ? null : resgatados(pedido) || null),
      opcional: true,
    },
  ];
}

/**
 * Takes the programme only to tell whether the order of a line counts; everything else comes from
 * the pair itself.
 */
function colunasDaLinha(fidelidade: Fidelidade | null | undefined): Coluna<Linha>[] {
  return [
    { titulo: 'ID do Produto no Pedido', valor: ({ linha }) => linha.id },
    { titulo: 'ID do Produto', valor: ({ linha }) => linha.produto.id },
    { titulo: 'Nome', valor: ({ linha }) => linha.produto.nome },
    { titulo: 'Valor Unitario', valor: ({ linha }) => linha.produto.preco, tipo: 'dinheiro' },
    { titulo: 'Valor Total', valor: ({ linha }) => linha.valor, tipo: 'dinheiro' },
    { titulo: 'Observações', valor: ({ linha }) => linha.observacoes },
    { titulo: 'ID do Pedido', valor: ({ pedido }) => pedido.id },
    { titulo: 'Número do Pedido', valor: ({ pedido }) => pedido.numero, tipo: 'inteiro' },
    { titulo: 'Quantidade', valor: ({ linha }) => linha.qnt || null, opcional: true },
    {
      titulo: 'Peso',
      // The count goes before the weight, so a line that has both shows only its count. A weight
      // of 0.456 is written as 0.46.
      valor: ({ linha }) => (!linha.qnt && linha.peso ? decimal(linha.peso) : null),
      opcional: true,
    },
    {
      titulo: 'Acumulou Produto Fidelidade',
      // Asked of the order, not of the line, so all lines of one order get the same answer. A no
      // is left empty.
      valor: ({ pedido }) => contaProdutos(pedido, fidelidade) || null,
      opcional: true,
    },
    { titulo: 'Quantidade Resgatado Fidelidade', valor: ({ linha }) => linha.qntResgatado || null, opcional: true },
  ];
}

/**
 * The option's id comes with those of the line and the order, so that a row can be traced back to
 * both sheets above.
 */
const COLUNAS_DA_OPCAO: Coluna<Grupo>[] = [
  { titulo: 'ID da Opção', valor: ({ opcao }) => opcao.id },
  { titulo: 'ID do Produto no Pedido', valor: ({ linha }) => linha.id },
  { titulo: 'ID do Pedido', valor: ({ pedido }) => pedido.id },
  { titulo: 'Nome da Opção', valor: ({ opcao }) => opcao.nome },
  { titulo: 'Quantidade Máxima', valor: ({ opcao }) => opcao.qnt },
  { titulo: 'Quantidade Mínima', valor: ({ opcao }) => opcao.qntMin },
  { titulo: 'Obrigatório', valor: ({ opcao }) => Boolean(opcao.obrigatorio) },
  { titulo: 'Sabor', valor: ({ opcao }) => Boolean(opcao.sabor) },
  { titulo: 'Nome do Produto', valor: ({ linha }) => linha.produto.nome },
  { titulo: 'Número do Pedido', valor: ({ pedido }) => pedido.numero, tipo: 'inteiro' },
];

/**
 * Rows come from itensDe, which has already settled the count, so the columns need not tell a
 * single item from a list.
 */
const COLUNAS_DO_ITEM: Coluna<Item>[] = [
  { titulo: 'ID do Item', valor: ({ item }) => item.id },
  { titulo: 'ID da Opção', valor: ({ opcao }) => opcao.id },
  { titulo: 'ID do Produto no Pedido', valor: ({ linha }) => linha.id },
  { titulo: 'ID do Pedido', valor: ({ pedido }) => pedido.id },
  { titulo: 'Nome do Item', valor: ({ item }) => item.nome },
  { titulo: 'Preço', valor: ({ item }) => item.preco, tipo: 'dinheiro' },
  { titulo: 'Quantidade', valor: ({ item }) => item.qnt },
  { titulo: 'Detalhes', valor: ({ item }) => item.detalhes },
  { titulo: 'Nome da Opção', valor: ({ opcao }) => opcao.nome },
  { titulo: 'Nome do Produto', valor: ({ linha }) => linha.produto.nome },
  { titulo: 'Número do Pedido', valor: ({ pedido }) => pedido.numero, tipo: 'inteiro' },
];

/** Several items, or a single one that was taken as often as the group says. */
function itensDe({ itens, item, qnt }: OpcaoPedido): ItemEscolhido[] {
  // A list with anything in it wins over a single item. It is handed out as it is, not copied, so
  // callers must only read it.
  if (itens?.length) return itens;
  // A copy, because the count is set on it and the order must stay as it was. The group's qnt
  // replaces any the item has: one item in a group with 2 becomes one row with 2.
  return item ? [{ ...item, qnt }] : [];
}

/** A split payment has several ways. */
function formaDePagamento({ formasPagamento, forma_pagamento }: Pedido): string | null {
  // An empty list counts as no split, and the single way to pay is used.
  return formasPagamento?.length ? formasPagamento.map(({ fp }) => fp).join(', ') : forma_pagamento;
}

function subtotal({ valor_total, valor_entrega }: Pedido): number | null {
  // Worked out in cents to avoid fractions that do not come out even: 55 with a fee of 8 is 5500 -
  // 800, so 47. Without a fee it would equal the total, and the cell stays empty.
  return valor_total && valor_entrega ? (centavos(valor_total) - centavos(valor_entrega)) / 100 : null;
}

function enderecoEmTexto(endereco: Endereco | null | undefined): string | null {
  // Street and number are both required. Without either, the cell stays empty even if the city is
  // known.
  if (!endereco?.logradouro || !endereco.numero) return null;
  const { logradouro, numero, complemento, bairro, cidade, uf, cep } = endereco;
  // Each part brings its own separator in front, so a missing one leaves no stray comma: without
  // bairro it reads "Rua A 10 Curitiba - PR, 80000-000". The state is only written after a city.
  return [
    `${logradouro} ${numero}`,
    complemento && ` ${complemento}`,
    bairro && `, ${bairro}`,
    cidade && ` ${cidade}`,
    cidade && uf && ` - ${uf}`,
    cep && `, ${cep}`,
  ]
    .filter(Boolean)
    .join('');
}

/** Whether the loyalty programme looks at the order at all. */
function consideraProdutos({ cupom }: Pedido, fidelidade: Fidelidade | null | undefined): boolean {
  // A programme that is missing or has no minimum looks at no order. A coupon shuts an order out
  // unless onCupom is set; a coupon of 0 counts as none.
  return Boolean(fidelidade?.valMin) && (!cupom || Boolean(fidelidade?.onCupom));
}

/** Whether its products count for a reward. */
function contaProdutos(pedido: Pedido, fidelidade: Fidelidade | null | undefined): boolean {
  if (!consideraProdutos(pedido, fidelidade)) return false;
  // The fee does not help to reach the minimum unless aceitaTaxaEntrega says so: 55 with a fee of
  // 8 counts as 47, or as 55 with the setting on.
  const entrega = fidelidade?.aceitaTaxaEntrega ? 0 : centavos(pedido.valor_entrega);
  // Exactly the minimum is enough. Both sides are in cents, so text such as "50,00" can be
  // compared with a number.
  return centavos(pedido.valor_total) - entrega >= centavos(fidelidade?.valMin);
}

function produtosAcumulados(pedido: Pedido): number {
  // Only products marked acumular count. A line without a count, such as one sold by weight,
  // counts as one.
  return somar(pedido, ({ produto, qnt }) => (produto.fidelidade?.acumular ? qnt || 1 : 0));
}

function somar({ produtos }: Pedido, quantos: (linha: ProdutoPedido) => number): number {
  // Starts from 0, so an order without lines gives 0 and not an error.
  return produtos.reduce((soma, linha) => soma + quantos(linha), 0);
}
