/*
 * Fills the shop's inbox: conversar replays a few chats with known customers, and
 * escreverAosClientes stores the messages meant for everybody. The chats move the business clock
 * into the past and leave it there, so the caller has to set it back to the present before
 * anything else is dated.
 */
import type { Cliente } from '../../../app/accounts/usuario';
import { mensagemPronta } from '../../../app/loyalty/messages/mensagem-pronta';
import type { Business } from '../../business/business';

const MINUTO_MS = 60_000;
const DIA_MS = 24 * 60 * MINUTO_MS;

/** The customer begins, and the staff answers in turn. */
const CONVERSAS: { cliente: string; minutosAtras: number; falas: string[] }[] = [
  {
    cliente: 'Danilo Freitas',
    minutosAtras: 9 * 24 * 60,
    falas: [
      'Boa noite! Vocês têm massa sem glúten?',
      'Boa noite! Temos o nhoque, feito só de batata e polvilho.',
      'Perfeito, vou pedir. Obrigado!',
    ],
  },
  {
    cliente: 'Elisa Monteiro',
    minutosAtras: 2 * 24 * 60,
    falas: ['Dá para reservar uma mesa para oito no sábado?', 'Dá sim! Às 20h fica bom?', 'Fica ótimo.', 'Reservado!'],
  },
  { cliente: 'Bento Queiroz', minutosAtras: 12, falas: ['Oi! Vocês aceitam vale-refeição na entrega?'] },
];

export function conversar({ clock, documents }: Business, local: string, clientes: Cliente[]): void {
  const agora = Date.now();
  for (const { cliente, minutosAtras, falas } of CONVERSAS) {
    // Each customer named in CONVERSAS has to be in the list passed in, or this throws.
    const { uid, nome } = clientes.find(({ nome }) => nome === cliente)!;
    const caminho = `locais/${local}/chats/${uid}`;
    // A chat with a single message still waits for an answer, and so it and its message are stored
    // as unread.
    const respondida = falas.length > 1;
    documents.set(caminho, { id: uid, clienteId: uid, nomeCliente: nome, lidoEmpresa: respondida });
    falas.forEach((conteudo, fala) => {
      // The message holds no time of its own, so the clock is set before it is stored. Lines
      // follow two minutes apart: a chat begun 12 minutes ago would go on at 10 and 8.
      clock.set(new Date(agora + (fala * 2 - minutosAtras) * MINUTO_MS));
      const id = documents.newId();
      documents.set(`${caminho}/mensagens/${id}`, { id, conteudo, isCliente: fala % 2 === 0, leu: respondida });
    });
  }
}

/** What the business has written for all its customers. */
export function escreverAosClientes({ clock, documents }: Business, local: string): void {
  // What stands in outros is spread last and adds to the common fields, such as the date of
  // sending for a scheduled message.
  const escrever = (quandoEnviar: string, textos: object | undefined, outros = {}) => {
    const id = documents.newId();
    const mensagem = { id, quandoEnviar, ...textos, dataCadastro: clock.now(), ...outros };
    documents.set(`locais/${local}/mensagens_empresa/${id}`, mensagem);
  };
  escrever('niver', mensagemPronta('niver'));
  escrever('pedidoEmCadastro', mensagemPronta('pedidoEmCadastro'));
  escrever('agora', {
    titulo: 'Tiramisù da casa',
    conteudo: 'Voltou o tiramisù da nonna. Peça o seu antes que acabe!',
  });
  const rodizio = { titulo: 'Rodízio de pizzas', conteudo: 'Toda quinta, à vontade, na mesa. Esperamos você!' };
  // Two days after the real present, whatever the business clock shows.
  escrever('agendado', rodizio, { dataEnvio: new Date(Date.now() + 2 * DIA_MS) });
}
