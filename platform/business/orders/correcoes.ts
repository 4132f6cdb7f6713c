import type { ConfigLocal } from '../../../app/core/business-document/config-local';
import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { centavos, decimal, dinheiro, numero } from '../../../app/core/dinheiro';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { atualizarConta } from '../../../app/orders/record/conta-do-pedido';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import {
  nomesDosAtendentes,
  type CorrecaoDoPedido,
  type Pedido,
  type RetiradaDoPedido,
} from '../../../app/orders/record/pedido';
import { taxaDeConsumo } from '../../../app/orders/record/taxa-de-consumo';
import { parteDoPagamento } from '../../../app/orders/record/textos-do-pagamento';
import { retirada, tirouProduto } from '../../../app/orders/record/tirou-produto';
import type { Business } from '../business';
import { storedTime, type Stored } from '../frame/plain-values';
import { anotar } from './anotar';
import { aparece } from './com-a-loja';
import { pelaEquipe } from './pelo-cliente';

/** Whoever reads it knows what it was. */
const MAIOR_TEXTO = 300;

type Valores = Pick<RetiradaDoPedido, 'de' | 'para'>;
type Escrito = (string | number | false | null | undefined)[];
/** What a fee was, the bill tells. */
type Texto = Exclude<CorrecaoDoPedido['oQue'], 'taxa'>;

/** By these the kitchen cooks, a dish finds its way, and somebody pays. */
const ESCRITO: Record<Texto, (pedido: Stored<Pedido>) => Escrito> = {
  // Prices, fees and coupons of one kind are not those of another.
  tipo: ({ tipo }) => [tipo],
  mesa: ({ numero_mesa }) => [numero_mesa],
  cliente: ({ cliente }) => [[cliente?.nome, cliente?.celular].filter(Boolean).join(', ')],
  endereco: ({ endereco_entrega }) => [endereco_entrega && enderecoEmLinhas(endereco_entrega).join(', ')],
  entregador: ({ entregador }) => [entregador?.nome],
  pagamento: ({ forma_pagamento, formasPagamento, partesPagas, troco }) => {
    const partes = [...(partesPagas ?? []), ...(formasPagamento ?? [])].map(parteDoPagamento);
    if (formasPagamento?.length) return partes;
    // Whoever brings the order has taken the change along.
    const comTroco = forma_pagamento === FormaPagamentoTipo.dinheiro && numero(troco) > 0;
    return [...partes, forma_pagamento, comTroco && `troco para ${dinheiro(troco)}`];
  },
  observacao: ({ observacoes, produtos }) => [observacoes, ...lerLinhas(produtos).map((linha) => linha.observacoes)],
};

/**
 * What the staff changes in an order stays readable, with the name of whoever did so: guests may have paid for it, and others
 * have gone by it.
 */
export function correcoes({ documents, duties, equipe }: Business): void {
  duties.keep<Pedido>('pedidos', ['retiradas', 'correcoes']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, time, uid } = change;
    const visto = before && aparece(before);
    if (!(visto || aparece(after)) || !pelaEquipe(equipe, change)) return;
    const antes = visto ? before : semAjustes(after, documents.get<Local>(`locais/${local}`)?.config);
    const quem = { nome: equipe.nome(local, uid), data: storedTime(time) };
    const { retiradas = [], correcoes: corrigido = [] } = before ?? {};

    const valores = mudancasDaConta(antes, after, quem.nome).map((mudanca) => ({ ...quem, ...mudanca }));
    if (valores.length) change.set({ retiradas: anotar(retiradas, valores, sentido, somar) });

    const textos = textosMudados(antes, after).map((texto) => ({ ...quem, ...texto }));
    if (textos.length) change.set({ correcoes: anotar(corrigido, textos, ({ oQue }) => oQue) });
  });
}

/** Whoever begins an order with a discount, or a table without the service, takes that off no less than later on. */
function semAjustes(pedido: Stored<Pedido>, config: ConfigLocal | undefined): Stored<Pedido> {
  const valorAcrescimo = taxaDeConsumo(config);
  const comServico = { ...(pedido as Pedido), valorAcrescimo, acrescimoReais: false };
  const { acrescimo } = valorAcrescimo ? atualizarConta(comServico) : pedido;
  return { ...pedido, acrescimo, descontoEquipe: null };
}

/** What somebody has taken off the bill or given as a discount, and what he has put onto that of a colleague. */
function mudancasDaConta(before: Stored<Pedido>, after: Stored<Pedido>, nome: string): Valores[] {
  const tirado = retirada(before, after);
  // Whoever has begun the order would have to answer for it.
  const posto = nome !== nomesDosAtendentes(before)[0] && retirada(after, before);
  const maisDesconto = centavos(after.descontoEquipe) - centavos(before.descontoEquipe);
  const total = numero(after.valor_total);
  return [
    ...(tirado.para < tirado.de || tirouProduto(before, after) ? [tirado] : []),
    ...(posto && posto.para < posto.de ? [{ de: posto.para, para: posto.de }] : []),
    ...(maisDesconto > 0 ? [{ de: decimal(total + maisDesconto / 100), para: total }] : []),
  ];
}

/** Taking something off is told apart from putting something on. */
function sentido({ de, para }: Valores): number {
  return Math.sign(para - de);
}

function somar(uma: Valores, outra: Valores): Valores {
  return { de: decimal(uma.de + outra.de), para: decimal(uma.para + outra.para) };
}

function textosMudados(before: Stored<Pedido>, after: Stored<Pedido>): Pick<CorrecaoDoPedido, 'oQue' | 'era'>[] {
  const perdidos = (Object.keys(ESCRITO) as Texto[]).flatMap((oQue) => {
    const agora = ESCRITO[oQue](after);
    const textos = ESCRITO[oQue](before).filter((texto) => texto && !agora.includes(texto));
    return textos.map((texto) => ({ oQue, era: String(texto).slice(0, MAIOR_TEXTO) }));
  });
  // What guests without an account eat could bring anybody points.
  const conta = chaveDoCliente(after.cliente);
  const outra = conta && conta !== chaveDoCliente(before.cliente) && !perdidos.some(({ oQue }) => oQue === 'cliente');
  return outra ? [...perdidos, { oQue: 'cliente', era: '' }] : perdidos;
}
