import { itensEscolhidos } from '../../../app/catalog/choices/escolher-item';
import { semMarcas } from '../../../app/catalog/sem-marcas';
import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { IMPRESSAO_INICIAL, type ImpressoraConfig } from '../../../app/core/business-document/impressora-config';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { dinheiro, numero } from '../../../app/core/dinheiro';
import { numeroLegivel } from '../../../app/core/numero-legivel';
import { exibirFormaPagamento, parteDoPagamento } from '../../../app/orders/record/textos-do-pagamento';
import { getPreco, ingredientesReduzidos } from '../../../app/orders/detalhes-da-linha';
import { aReceberNaEntrega, jaPago } from '../../../app/orders/record/partes-pagas';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { trocoDoCliente } from '../../../app/orders/record/troco';

/** A line on paper. */
export interface Linha {
  texto: string;
  /** At the right end. */
  valor?: string;
  /** Height of the letters, 1 being that of a price. */
  tamanho: number;
  negrito?: boolean;
  /** Begins a part of the ticket. */
  separa?: boolean;
}

/** What is read while cooking is read at arm's length. */
export const Tamanho = { titulo: 2, prato: 1.9, observacao: 1.6, escolha: 1.4, destaque: 1.4, texto: 1 };

const TIPOS: Partial<Record<TipoPedido, string>> = {
  [TipoPedido.entregar]: 'ENTREGA',
  [TipoPedido.levar]: 'RETIRAR',
  [TipoPedido.consumir]: 'CONSUMIR',
};

interface Impresso {
  local: { nome?: string; impressora?: ImpressoraConfig | null };
  /** Those that this printer prints. */
  produtos: ProdutoPedido[];
  /** For the kitchen, which cooks and does not cash up. */
  cozinha: boolean;
  /** It has had all of them before, and cooks only what it has not cooked yet. */
  jaImpresso?: boolean;
  hora: string;
}

/** An order as it comes out of a receipt printer. */
export function ticketDoPedido(pedido: Pedido, { local, produtos, cozinha, jaImpresso, hora }: Impresso): Linha[] {
  const config = { ...IMPRESSAO_INICIAL, imprimeTaxaGratis: true, ...local.impressora };
  return [
    ...(cozinha ? [] : [{ texto: local.nome ?? '', tamanho: Tamanho.texto }]),
    { texto: `PEDIDO ${pedido.numero ?? ''}`.trim(), valor: hora, tamanho: Tamanho.titulo, negrito: true },
    ...(jaImpresso ? [{ texto: 'JÁ IMPRESSO', tamanho: Tamanho.prato, negrito: true }] : []),
    ...destino(pedido, cozinha),
    ...produtos.flatMap((linha) => linhasDoProduto(linha, config, cozinha)),
    ...observacao(pedido.observacoes, true),
    ...(cozinha ? [] : conta(pedido, config)),
  ];
}

/** Shows whether the printer works, and how its letters look. */
export function ticketDeTeste(local: string, impressora: string): Linha[] {
  return [
    { texto: 'TESTE DE IMPRESSÃO', tamanho: Tamanho.titulo, negrito: true },
    { texto: `${local} - ${impressora}`, tamanho: Tamanho.texto },
    { texto: '(2) Nome do produto', tamanho: Tamanho.prato, separa: true },
    { texto: 'Observação do cliente', tamanho: Tamanho.observacao, negrito: true },
    { texto: 'Preço', valor: dinheiro(10), tamanho: Tamanho.texto },
  ];
}

/** Where the dishes go: to a table, an address, or whoever fetches them. */
function destino({ tipo, numero_mesa, cliente, endereco_entrega }: Pedido, cozinha: boolean): Linha[] {
  const { destaque, texto } = Tamanho;
  const lugar = tipo === TipoPedido.consumir && numero_mesa ? `MESA ${numero_mesa}` : TIPOS[tipo!];
  const entrega = tipo === TipoPedido.entregar && !cozinha && endereco_entrega;
  return [
    ...(lugar ? [{ texto: lugar, tamanho: Tamanho.prato, negrito: true }] : []),
    ...(cliente?.nome ? [{ texto: `Cliente: ${cliente.nome}`, tamanho: destaque }] : []),
    ...(cliente?.celular && !cozinha ? [{ texto: cliente.celular, tamanho: texto }] : []),
    ...(entrega ? enderecoEmLinhas(entrega).map((linha) => ({ texto: linha, tamanho: destaque })) : []),
  ];
}

function linhasDoProduto(linha: ProdutoPedido, config: ImpressoraConfig, cozinha: boolean): Linha[] {
  const { produto, qnt, peso, valor } = linha;
  const quantos = `(${qnt ?? `${numeroLegivel(peso ?? 0)} kg`})`;
  const nome = (texto: string): Linha => ({
    texto,
    tamanho: Tamanho.prato,
    negrito: config.nomeProdutoNegrito,
    separa: true,
  });
  const preco = (texto: string, quanto: number): Linha => ({ texto, valor: dinheiro(quanto), tamanho: Tamanho.texto });
  const escolhido = [...escolhas(linha, config), ...observacao(linha.observacoes)];
  if (cozinha) return [nome(`${quantos} ${produto.nome}`), ...escolhido];
  switch (Number(config.layoutProduto)) {
    case 1:
      return [nome(`${quantos} ${produto.nome}`), preco('Preço', produto.preco), ...escolhido];
    case 2:
      return [nome(`${quantos} ${produto.nome}`), preco('Total', valor), ...escolhido];
    case 4:
      return [
        nome(`${quantos} ${produto.nome}`),
        preco('Preço', getPreco(linha)),
        ...escolhido,
        preco('Total do produto', valor),
      ];
    default: {
      const vezes = { texto: `${quantos} x ${dinheiro(produto.preco)}`, valor: dinheiro(valor) };
      return [nome(produto.nome), { ...vezes, tamanho: Tamanho.escolha }, ...escolhido];
    }
  }
}

function escolhas(linha: ProdutoPedido, config: ImpressoraConfig): Linha[] {
  const { produto, opcoes } = linha;
  const vezes = config.exibeNumeroItensPorQntProduto ? (linha.qnt ?? 1) : 1;
  const item = (nome: string, qnt = 1) => (qnt * vezes > 1 ? `(${qnt * vezes}) ${nome}` : nome);
  const textos = [
    ...opcoes
      .map((opcao) => ({ grupo: opcao.nome, itens: itensEscolhidos(opcao) }))
      .filter(({ itens }) => itens.length)
      .map(({ grupo, itens }) => `${grupo}: ${itens.map(({ nome, qnt }) => item(nome, qnt)).join(', ')}`),
    ...(produto.adicionais ?? []).map(({ qnt, ingrediente }) => `+ ${item(ingrediente.nome, qnt)}`),
    ...ingredientesReduzidos(linha),
  ];
  const ingredientes = (produto.ingredientes ?? []).filter(({ qnt }) => qnt > 0).map((i) => i.ingrediente.nome);
  const detalhes = config.imprimeDetalhes && semMarcas(produto.detalhes);
  return [
    ...textos.map((texto) => ({ texto, tamanho: Tamanho.escolha })),
    ...(config.imprimeIngredientes && ingredientes.length
      ? [{ texto: ingredientes.join(', '), tamanho: Tamanho.texto }]
      : []),
    ...(detalhes ? [{ texto: detalhes, tamanho: Tamanho.texto }] : []),
  ];
}

/** None of its lines looks like a dish. */
function observacao(texto: string | null | undefined, separa = false): Linha[] {
  const linhas = (texto ?? '').split('\n').filter((linha) => linha.trim());
  return linhas.map((linha, i) => ({
    texto: `OBS: ${linha}`,
    tamanho: Tamanho.observacao,
    negrito: true,
    separa: separa && !i,
  }));
}

/** What the deliverer or the cashier has to know. */
function conta(pedido: Pedido, { imprimeTaxaGratis, trocoNegrito }: ImpressoraConfig): Linha[] {
  const { tipo, valor_entrega, acrescimo, descontoEquipe, cupom, desc, valor_total, formasPagamento } = pedido;
  const { texto: tamanho, destaque } = Tamanho;
  const parcela = (texto: string, valor: number | null | undefined) =>
    valor ? [{ texto, valor: dinheiro(valor), tamanho }] : [];
  const descontos = numero(descontoEquipe) + numero(cupom) + numero(desc);
  const gratis = tipo === TipoPedido.entregar && !valor_entrega && imprimeTaxaGratis;
  const forma = pedido.forma_pagamento && exibirFormaPagamento(pedido.forma_pagamento);
  const troco = pedido.forma_pagamento === FormaPagamentoTipo.dinheiro ? trocoDoCliente(pedido) : null;
  // Whoever hands it over goes by this, also when the end of the shift has closed the bill before.
  const falta = aReceberNaEntrega(pedido);
  return [
    { texto: '', tamanho, separa: true },
    ...(gratis ? [{ texto: 'Entrega', valor: 'Grátis', tamanho }] : parcela('Entrega', valor_entrega)),
    ...parcela('Acréscimo', acrescimo),
    ...parcela('Desconto', -descontos),
    { texto: 'TOTAL', valor: dinheiro(valor_total), tamanho: destaque, negrito: true },
    ...(pedido.pago ? [] : parcela('Já pago', jaPago(pedido))),
    falta
      ? { texto: 'A PAGAR', valor: dinheiro(falta), tamanho: destaque, negrito: true }
      : { texto: 'PAGO', tamanho: destaque, negrito: true },
    ...[forma, pedido.tipoCartao, ...(formasPagamento ?? []).map(parteDoPagamento)]
      .filter((texto) => texto)
      .map((texto) => ({ texto: texto!, tamanho })),
    ...(troco && falta
      ? [
          {
            texto: `Troco para ${dinheiro(pedido.troco)}`,
            valor: dinheiro(troco),
            tamanho: destaque,
            negrito: trocoNegrito,
          },
        ]
      : []),
  ];
}
