/*
 * Supplies a title and a text for a choice of the editor, so that a message can go out without
 * being written. Most choices take theirs from a fixed table, while a message to everybody is
 * built around the name of a product. Callers must expect undefined, which means that there is no
 * ready text.
 */
import type { EscolhaDeEnvio } from './quando-enviar';

interface Textos {
  titulo: string;
  conteudo: string;
}

const CONVITE = 'Faça o seu pedido em nosso aplicativo e aproveite as vantagens!';

/**
 * Partial because 'umaVez' has no entry; looking it up gives undefined.
 */
const prontas: Partial<Record<EscolhaDeEnvio, Textos>> = {
  pedidoEmCadastro: {
    titulo: 'Olá, tudo bem? Notamos que não terminou seu pedido',
    conteudo: 'Caso precise de uma ajuda para fazer o pedido no aplicativo, pode contar conosco!',
  },
  aoAbrirCaixa: {
    titulo: 'Olá, tudo bem? Já estamos funcionando',
    conteudo: `${CONVITE} Estamos a disposição!`,
  },
  naoPediuRecente: {
    titulo: 'Olá, sentimos sua falta',
    conteudo: 'Notamos que faz um tempo que não pede no aplicativo. Aproveite que temos ofertas incríveis para você!',
  },
  nuncaPediu: {
    titulo: 'Olá, tudo bem? Notamos que você ainda não fez pedido',
    conteudo: `${CONVITE} Caso precise de ajuda, estamos a disposição!`,
  },
  niver: {
    titulo: 'Olá, tudo bem?',
    conteudo: 'Desejamos um dia repleto de alegrias em seu aniversário! Parabéns e muitas felicidades!',
  },
};

/** What the business can send without writing it; a message to everybody has a text only for a product on promotion. */
export function mensagemPronta(escolha: EscolhaDeEnvio, produto?: string): Textos | undefined {
  // A product name matters only for 'umaVez'; with 'niver', for example, it is ignored and the
  // birthday text comes back.
  if (escolha !== 'umaVez' || produto === undefined) return prontas[escolha];
  return {
    titulo: `Olá! ${produto} está em promoção`,
    conteudo: 'Acabamos de lançar esta incrível promoção no aplicativo. Aproveite e faça o seu pedido agora mesmo!',
  };
}
