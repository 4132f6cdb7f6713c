/*
 * Sorts a text into at most one intention by trying the patterns from top to bottom and stopping
 * at the first that fits. Their order therefore decides the result as much as their words do. They
 * are written in lower case without accents, to fit the normalised text.
 */
import { normalizar } from '../../../../app/core/lists/texto-de-busca';

/** What a customer may want who writes to the business, the more particular wishes first. */
const intencoes = {
  cancelar: /cancel|desist/,
  atendente:
    /atendente|humano|falar com|pessoa|alguem|reclam|errad|falt(ou|ando)|dinheiro de volta|estorn|reserv|mudar o/,
  acompanhar:
    /(cade|onde (es)?ta) (o |a )?m(eu|inha)|do meu pedido|atras(ad|ou|o\b)|demora|ja saiu|(vai|nao|horas) cheg|ate agora|pedido foi|tempo/,
  cupom: /cupom|cupons/,
  fidelidade: /fidelidade|pontos|pontuacao/,
  promocao: /promoc|oferta|desconto/,
  horario: /horario|que horas|funcionamento|dias (voces )?(abrem|funcionam)/,
  aberto: /\b(abert|fechad|(?<!link nao )abre|fecha)|atendendo|funcionando/,
  pagamento: /pagamento|pagar|\bpix\b|cartao|dinheiro|troco|maquininha|vale.?refeicao/,
  entrega: /taxa|frete|entreg|bairro/,
  endereco: /endereco|onde (fica|voces)|localizacao|como chego|retirar/,
  telefone: /telefone|contato|\bliga/,
  android: /android|google play|play store/,
  iphone: /iphone|\bios\b|app store/,
  aplicativo: /aplicativo|\bapp\b/,
  cardapio: /cardapio|\bmenu\b|preco|valor|sabor|quanto (custa|fica|e)\b|\btem\b|\blink\b/,
  ajuda: /ajuda|nao sei|duvida|como (funciona|faco)/,
  pedir: /pedido|pedir|quero|gostaria|comprar|fome/,
  agradecer: /brigad|valeu|agradec|^(obg|vlw)/,
  despedir: /tchau|ate (mais|logo|breve)|adeus/,
  cumprimentar: /^(oi+e?|ola|opa|e ai|bom dia|boa tarde|boa noite|tudo bem)\b/,
} as const;
/**
 * A key added above compiles without an answer in the bot's partial table, and is then answered
 * with `SemEntender`.
 */
export type Intencao = keyof typeof intencoes;

/** Nothing for a text that nobody could answer without reading it. */
export function intencaoDe(texto: string): Intencao | undefined {
  // Trimmed so that the patterns anchored with `^` still fit after leading spaces.
  const lido = normalizar(texto.trim());
  // Keys come in the order written, so "Bom dia! Qual o horário?" stops at `horario` before
  // reaching `cumprimentar`.
  return (Object.keys(intencoes) as Intencao[]).find((intencao) => intencoes[intencao].test(lido));
}
