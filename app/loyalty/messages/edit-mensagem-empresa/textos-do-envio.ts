import { podeAgendar, type EscolhaDeEnvio } from '../quando-enviar';

export interface Envio {
  escolha: EscolhaDeEnvio;
  agendar: boolean;
  /** Tells of a product on promotion. */
  promocao?: boolean;
  /** The message is stored already. */
  editando?: boolean;
}

/** What the button that sends the message says. */
export function textoDoBotao({ escolha, agendar }: Envio): string {
  if (!podeAgendar(escolha)) return 'Salvar e programar envio';
  return agendar ? 'Salvar e agendar envio' : 'Enviar agora';
}

const quandoProgramada = {
  aoAbrirCaixa: 'sempre que o caixa for aberto',
  pedidoEmCadastro: 'para pedidos que estiverem em cadastro',
  niver: 'no dia do aniversário dos clientes',
};

const paraQuem = {
  umaVez: '',
  nuncaPediu: ' para os clientes que nunca fizeram pedido',
  naoPediuRecente: ' para os clientes que não fizeram pedido nos últimos 15 dias',
};

/** What the person reads once the message is stored. */
export function textoDoSucesso({ escolha, agendar, promocao, editando }: Envio): string {
  if (!podeAgendar(escolha)) {
    if (!editando) return `A mensagem será enviada ${quandoProgramada[escolha]}!`;
    const quando = escolha === 'niver' ? 'na data de aniversário dos clientes' : quandoProgramada[escolha];
    return `A mensagem foi editada e será enviada ${quando}!`;
  }
  const qual = promocao ? 'A mensagem sobre a promoção' : 'A mensagem';
  const quando = agendar ? 'na data e hora que você agendou' : 'agora mesmo';
  return `${qual} será enviada ${quando}${paraQuem[escolha]}!`;
}
