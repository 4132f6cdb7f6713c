/*
 * Looks up the values for the placeholders of one message, in the form that preencher takes. A
 * table holds a function for each known word; the message is searched for words, and the functions
 * of those found are called. They draw on the shop's document, read once at the start, on its
 * other collections, on the contact and on the order, if there is one.
 */
import { enderecoEmLinhas } from '../../../../app/core/business-document/endereco-em-linhas';
import type { Local } from '../../../../app/core/business-document/local';
import { dinheiro, numero } from '../../../../app/core/dinheiro';
import { horaEm } from '../../../../app/core/time/fuso';
import { proximaAbertura } from '../../../../app/hours/proxima-abertura';
import type { Pedido } from '../../../../app/orders/record/pedido';
import { criarLinkDoCardapio } from '../../accounts/link-do-whatsapp';
import type { Business } from '../../business';
import type { Stored } from '../../frame/plain-values';
import { lerSemana } from '../../hours/semana';
import { clienteDe, type Contato } from './contato';
import { horariosPorExtenso } from './horarios-por-extenso';
import { primeiroNome, saudacao, type Valores } from './preencher';

/** What the bot puts in the place of the words in double braces that a text has. */
export function valoresPara(business: Business, mensagem: string, contato: Contato, pedido?: Stored<Pedido>): Valores {
  const { clock, documents } = business;
  const local = documents.get<Local>(`locais/${contato.local}`);
  const { endereco, fidelidade, timezone } = local ?? {};
  // Functions rather than values, so that a text without {{linkCardapio}} makes no link, and one
  // without {{bairros}} does not query the delivery fees.
  const valores: Record<string, () => string | number | null | undefined> = {
    saudacao: () => saudacao(horaEm(clock.now(), timezone)),
    // With || an empty stored name also gives way to the one that came with the contact.
    nome: () => primeiroNome(clienteDe(documents, contato)?.nome || contato.nome),
    linkCardapio: () => criarLinkDoCardapio(business, contato.local, contato.wpp, contato.nome),
    numeroPedido: () => pedido?.numero,
    resumoPedido: () => pedido && resumo(pedido),
    linkAndroid: () => local?.linkAndroid,
    linkIos: () => local?.linkIos,
    proximoCaixa: () => proximaAbertura(lerSemana(documents, contato.local), clock.now(), timezone) ?? 'em breve',
    horarios: () => horariosPorExtenso(lerSemana(documents, contato.local)) || 'consulte em nosso cardápio',
    minPontos: () => fidelidade?.minPto,
    descontoFidelidade: () => dinheiro((fidelidade?.minPto ?? 0) * numero(fidelidade?.descPt)),
    telefone1: () => local?.telefone1 || local?.whatsapp,
    telefone2: () => local?.telefone2,
    bairros: () =>
      documents
        .find<{ bairro: string; valor: string }>(`locais/${contato.local}/taxas_entrega`, { orderBy: 'bairro' })
        .map(({ bairro, valor }) => `${bairro}: ${dinheiro(valor)}`)
        .join('\n'),
    enderecoEmpresa: () => endereco && enderecoEmLinhas(endereco).join('\n'),
    linkGoogleMaps: () => {
      const lugar = [endereco?.latitude, endereco?.longitude].join(',');
      return `https://www.google.com/maps/search/?api=1&query=${lugar}`;
    },
  };
  const tags = Array.from(mensagem.matchAll(/\{\{(\w+)\}\}/g), ([, tag]) => tag);
  // The Set has a word that stands twice in the text worked out once. A word without an entry
  // becomes null, which preencher turns into nothing.
  return Object.fromEntries([...new Set(tags)].map((tag) => [tag, valores[tag]?.() ?? null]));
}

function resumo({ numero: doPedido, produtos, valor_total }: Stored<Pedido>): string {
  // A line without a quantity, as when a dish is sold by weight, is listed as 1x.
  const linhas = produtos.map(({ qnt, produto }) => `${qnt ?? 1}x ${produto.nome}`);
  return [`*Pedido ${doPedido ?? ''}*`, ...linhas, `Total: ${dinheiro(valor_total)}`].join('\n');
}
