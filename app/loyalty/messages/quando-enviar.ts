/** When a message goes out, and to whom, as the editor offers it: each choice with its words. */
export const escolhas = {
  umaVez: 'Para todos os clientes - apenas uma vez',
  aoAbrirCaixa: 'Sempre que o caixa abrir',
  pedidoEmCadastro: 'Para clientes que abandonaram o carrinho',
  niver: 'No aniversário dos clientes',
  nuncaPediu: 'Para clientes que nunca pediram',
  naoPediuRecente: 'Para clientes que não pediram recentemente',
} as const;
export type EscolhaDeEnvio = keyof typeof escolhas;

interface TipoDeEnvio {
  /** Sent as soon as it is stored, at a chosen moment, or again and again. */
  grupo: 'imediato' | 'agendadas' | 'padrao';
  escolha: EscolhaDeEnvio;
  /** How it is sent, in the list. */
  configuracao: string;
  /** The same on the message itself, where the words differ. */
  noDetalhe?: string;
}

/** The same as it is stored. */
const tiposDeEnvio = {
  agora: {
    grupo: 'imediato',
    escolha: 'umaVez',
    configuracao: 'Enviada no cadastro para todos os clientes',
    noDetalhe: 'Enviada no cadastro',
  },
  nuncaPediu: { grupo: 'imediato', escolha: 'nuncaPediu', configuracao: 'Para clientes que nunca pediram' },
  naoPediuRecente: {
    grupo: 'imediato',
    escolha: 'naoPediuRecente',
    configuracao: 'Para clientes que não pediram recentemente',
  },
  agendado: {
    grupo: 'agendadas',
    escolha: 'umaVez',
    configuracao: 'Agendada para todos os clientes',
    noDetalhe: 'Agendada',
  },
  nuncaPediuAgendada: {
    grupo: 'agendadas',
    escolha: 'nuncaPediu',
    configuracao: 'Agendada para clientes que nunca pediram',
  },
  naoPediuRecenteAgendada: {
    grupo: 'agendadas',
    escolha: 'naoPediuRecente',
    configuracao: 'Agendada para clientes que não pediram recentemente',
  },
  aoAbrirCaixa: {
    grupo: 'padrao',
    escolha: 'aoAbrirCaixa',
    configuracao: 'Envio sempre que o caixa for aberto',
  },
  pedidoEmCadastro: {
    grupo: 'padrao',
    escolha: 'pedidoEmCadastro',
    configuracao: 'Para clientes que abandonaram o carrinho',
    noDetalhe: 'Para pedidos em cadastro',
  },
  niver: { grupo: 'padrao', escolha: 'niver', configuracao: 'No aniversário dos clientes' },
} satisfies Record<string, TipoDeEnvio>;
export type QuandoEnviar = keyof typeof tiposDeEnvio;

/** Nothing for a kind that the app does not know. */
export function tipoDeEnvio(quando: QuandoEnviar | undefined): TipoDeEnvio | undefined {
  return quando && tiposDeEnvio[quando];
}

/** Sent once, so it can wait for a moment of one's choice. */
export function podeAgendar(escolha: EscolhaDeEnvio): escolha is 'umaVez' | 'nuncaPediu' | 'naoPediuRecente' {
  return escolha === 'umaVez' || escolha === 'nuncaPediu' || escolha === 'naoPediuRecente';
}

/** What is stored for a choice of the editor. */
export function quandoEnviar(escolha: EscolhaDeEnvio, agendar: boolean): QuandoEnviar {
  if (!podeAgendar(escolha)) return escolha;
  if (escolha === 'umaVez') return agendar ? 'agendado' : 'agora';
  return agendar ? `${escolha}Agendada` : escolha;
}
