import { normalizar } from '../../../../app/core/lists/texto-de-busca';

/** What a customer may want who writes to the business, the more particular wishes first. */
const intencoes = {
  cancelar: /cancel|desist/,
  acompanhar:
    /(cade|onde (es)?ta) (o |a )?(meu|minha)|acompanhar|status|atras(ad|ou|o\b)|demora|ja saiu|(vai|nao|que horas) cheg/,
  cupom: /cupom|cupons/,
  fidelidade: /fidelidade|pontos|pontuacao/,
  promocao: /promoc|oferta|desconto/,
  horario: /horario|que horas|funcionamento|dias (voces )?(abrem|funcionam)/,
  aberto: /\b(abert|fechad|abre|fecha)|atendendo|funcionando/,
  pagamento: /pagamento|pagar|\bpix\b|cartao|dinheiro|maquininha|vale.?refeicao/,
  entrega: /taxa|frete|entregam|entrega (em|no|na|ai)|valor da entrega|bairro/,
  endereco: /endereco|onde (fica|voces)|localizacao|como chego/,
  atendente: /atendente|humano|falar com|uma pessoa/,
  telefone: /telefone|contato|ligar/,
  android: /android|google play|play store/,
  iphone: /iphone|\bios\b|app store/,
  aplicativo: /aplicativo|\bapp\b/,
  cardapio: /cardapio|\bmenu\b|preco|quanto custa|\blink\b/,
  ajuda: /ajuda|nao sei|duvida|como (funciona|faco)/,
  pedir: /pedido|pedir|quero|gostaria|comprar|fome/,
  agradecer: /obrigad|valeu|agradec/,
  despedir: /tchau|ate (mais|logo|breve)|adeus/,
  cumprimentar: /^(oi+|ola|opa|e ai|bom dia|boa tarde|boa noite|tudo bem)\b/,
} as const;
export type Intencao = keyof typeof intencoes;

/** Nothing for a text that nobody could answer without reading it. */
export function intencaoDe(texto: string): Intencao | undefined {
  const lido = normalizar(texto.trim());
  return (Object.keys(intencoes) as Intencao[]).find((intencao) => intencoes[intencao].test(lido));
}
