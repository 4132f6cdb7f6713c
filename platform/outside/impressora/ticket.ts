import { itensEscolhidos } from '../../../app/catalog/escolhas/escolher-item';
import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { dinheiro } from '../../../app/core/dinheiro';
import { numeroLegivel } from '../../../app/core/numero-legivel';
import { faltaPagar, jaPago } from '../../../app/orders/partes-pagas';
import type { Pedido } from '../../../app/orders/pedido';
import type { ProdutoPedido } from '../../../app/orders/produto-pedido';

const LARGURA = 40;

/** An order as it comes out of a receipt printer. */
export function ticketDoPedido(pedido: Pedido, nomeDoLocal: string): string {
  const { numero, tipo, cliente, endereco_entrega: endereco, produtos, valor_entrega, valor_total } = pedido;
  return [
    centrar(nomeDoLocal),
    centrar(`PEDIDO ${numero ?? ''}`),
    '-'.repeat(LARGURA),
    `${tipo === 'Levar' ? 'Retirar' : (tipo ?? '')}: ${cliente?.nome ?? 'Sem cliente'}`,
    ...(endereco ? enderecoEmLinhas(endereco) : []),
    '-'.repeat(LARGURA),
    ...produtos.flatMap(linhasDoProduto),
    '-'.repeat(LARGURA),
    ...(valor_entrega ? [colunas('Entrega', dinheiro(valor_entrega))] : []),
    colunas('TOTAL', dinheiro(valor_total)),
    ...(jaPago(pedido) && !pedido.pago
      ? [colunas('JÁ PAGO', dinheiro(jaPago(pedido))), colunas('FALTA PAGAR', dinheiro(faltaPagar(pedido)))]
      : []),
    pedido.pago ? 'PAGO' : `A PAGAR ${pedido.forma_pagamento ?? ''}`.trimEnd(),
  ].join('\n');
}

function linhasDoProduto({ produto, qnt, peso, valor, opcoes, observacoes }: ProdutoPedido): string[] {
  const itens = opcoes.flatMap(itensEscolhidos);
  return [
    colunas(`${qnt ?? `${numeroLegivel(peso ?? 0)} kg`} ${produto.nome}`, dinheiro(valor)),
    ...itens.map(({ nome }) => `  + ${nome}`),
    ...(observacoes ? [`  * ${observacoes}`] : []),
  ];
}

function colunas(esquerda: string, direita: string): string {
  return esquerda.slice(0, LARGURA - direita.length - 1).padEnd(LARGURA - direita.length) + direita;
}

function centrar(texto: string): string {
  return texto.padStart((LARGURA + texto.length) / 2);
}
