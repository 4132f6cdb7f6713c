import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { dinheiro, numero } from '../../../app/core/dinheiro';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import { mudaPagamento } from '../../../app/orders/record/muda-pagamento';
import { nomeDoTipo } from '../../../app/orders/record/nome-do-tipo';
import { SEM_VENDA, type CorrecaoDoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { parteDoPagamento } from '../../../app/orders/record/textos-do-pagamento';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import type { Stored } from '../frame/plain-values';

/** Whoever reads it knows what it was. */
const MAIOR_TEXTO = 300;

/** What an order has said before a change, and says no longer. */
type Perdido = (before: Stored<Pedido>, after: Stored<Pedido>) => string[];
type Escrito = (pedido: Stored<Pedido>) => (string | number | null | undefined)[];
type Texto = CorrecaoDoPedido['oQue'];

/** By these the kitchen cooks, a dish finds its way, and somebody pays. */
const PERDIDO: Record<Texto, Perdido> = {
  // Prices, fees and coupons of one kind are not those of another.
  tipo: perdidos(({ tipo }) => [nomeDoTipo(tipo)]),
  // What nobody sells any more, somebody may have been paid for.
  status: (before, after) =>
    SEM_VENDA.includes(after.status) ? perdidos(({ status }) => [status])(before, after) : [],
  mesa: perdidos(({ numero_mesa }) => [numero_mesa]),
  servico: perdidos(({ valorAcrescimo, acrescimoReais }) => {
    const taxa = numero(valorAcrescimo);
    return [taxa && (acrescimoReais ? dinheiro(taxa) : `${taxa.toLocaleString('pt-BR')}%`)];
  }),
  cliente: outroCliente,
  endereco: perdidos(({ endereco_entrega }) => [endereco_entrega && enderecoEmLinhas(endereco_entrega).join(', ')]),
  entregador: perdidos(({ entregador }) => [entregador?.nome]),
  pagamento: outroPagamento,
  observacao: perdidos(({ observacoes, produtos }) => [
    observacoes,
    ...lerLinhas(produtos).map((linha) => linha.observacoes),
  ]),
};

/** What somebody has written over. Nobody is to read that he has changed what he has only added to. */
export function textosMudados(before: Stored<Pedido>, after: Stored<Pedido>): Pick<CorrecaoDoPedido, 'oQue' | 'era'>[] {
  return (Object.keys(PERDIDO) as Texto[]).flatMap((oQue) =>
    PERDIDO[oQue](before, after).map((era) => ({ oQue, era: era.slice(0, MAIOR_TEXTO) })),
  );
}

function perdidos(escrito: Escrito): Perdido {
  // Older apps send the number of a table as a text.
  const textos = (pedido: Stored<Pedido>) => escrito(pedido).flatMap((texto) => (texto ? String(texto) : []));
  return (before, after) => {
    const agora = textos(after);
    return textos(before).filter((texto) => !agora.includes(texto));
  };
}

/** Also where there was none: what guests without an account eat could bring anybody points. */
function outroCliente(before: Stored<Pedido>, after: Stored<Pedido>): string[] {
  const textos = perdidos(({ cliente }) => [cliente?.nome, cliente?.celular])(before, after);
  const conta = chaveDoCliente(after.cliente);
  const outraConta = conta && conta !== chaveDoCliente(before.cliente);
  return outraConta && !textos.length ? [''] : textos;
}

/**
 * Not where a bill has only grown since it was paid. Whoever brings the order has taken change along, and has it still where its
 * customer pays otherwise or needs none.
 */
function outroPagamento(before: Stored<Pedido>, after: Stored<Pedido>): string[] {
  const emDinheiro = ({ forma_pagamento, troco }: Stored<Pedido>) =>
    forma_pagamento === FormaPagamentoTipo.dinheiro ? numero(troco) : 0;
  const sobrouTroco = Boolean(before.data_entrega) && emDinheiro(after) < emDinheiro(before);
  return sobrouTroco || mudaPagamento(before, after) ? perdidos(comoPaga)(before, after) : [];
}

/** "Dinheiro, troco de R$ 165,00" */
function comoPaga(pedido: Stored<Pedido>): string[] {
  const partes = (pedido.formasPagamento ?? pedido.partesPagas ?? []).map(parteDoPagamento);
  const troco = trocoDoCliente(pedido);
  // Where nobody was charged in the app, it comes in like any other PIX.
  const { pix, pixOnline } = FormaPagamentoTipo;
  const forma = pedido.forma_pagamento === pixOnline && !pedido.pago ? pix : pedido.forma_pagamento;
  return [[...partes, forma, troco && `troco de ${dinheiro(troco)}`].filter(Boolean).join(', ')];
}
