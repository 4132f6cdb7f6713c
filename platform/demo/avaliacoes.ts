/*
 * Gives a demo shop finished orders of the last days and the reviews that belong to them. Each
 * entry of the table becomes an order and a review under the same id, both dated back by its
 * number of days. The shop's products are looked up by name, so they have to be stored before.
 */
import type { Business } from '../business/business';
import { criarPedido, produtosPorNome, type Encomenda } from './pedidos';

const DIA_MS = 24 * 60 * 60 * 1000;

interface Avaliada extends Pick<Encomenda, 'cliente' | 'pratos'> {
  dias: number;
  estrelas: number;
  comentario: string | null;
  resposta?: string;
}

/** What customers have said in the last days. */
const AVALIADAS: Avaliada[] = [
  {
    cliente: 'Sofia Martins',
    dias: 5,
    pratos: [['Espaguete à bolonhesa', 1]],
    estrelas: 4,
    comentario: 'Muito bom, mas demorou um pouco.',
    resposta: 'Obrigado, Sofia! Na sexta a casa estava cheia.',
  },
  { cliente: 'Heitor Ramos', dias: 3, pratos: [['Tiramisù', 2]], estrelas: 5, comentario: null },
  {
    cliente: 'Clara Pires',
    dias: 2,
    pratos: [['Calzone de presunto e queijo', 1]],
    estrelas: 5,
    comentario: 'Chegou quentinho. O melhor calzone do bairro!',
  },
];

export function criarAvaliacoes({ clock, documents }: Business, local: string): void {
  const produtos = produtosPorNome(documents, local);
  AVALIADAS.forEach(({ cliente, pratos, dias, estrelas, comentario, resposta }, i) => {
    const id = documents.newId();
    // Counts back from the clock of the business, not from that of the machine, so a clock that
    // was set moves these dates along.
    const data = new Date(clock.now().getTime() - dias * DIA_MS);
    const pedido = `locais/${local}/pedidos/${id}`;
    const encomenda = { cliente, pratos, tipo: 'Levar', status: 'Finalizado', outros: { pago: true } } as const;
    // The numbers follow the table: its three entries become the orders 12, 13 and 14.
    documents.set(pedido, { ...criarPedido(encomenda, produtos), id, versao: 1, numero: 12 + i, data_hora: data });
    documents.update(pedido, { data_insercao: data, data_finalizado: data });

    const avaliacao = `locais/${local}/avaliacoes/${id}`;
    const usuario = { uid: `visitante-${i}`, nome: cliente };
    documents.set(avaliacao, { id, idDoPedido: id, estrelas, comentario, usuario });
    // Without an answer this is undefined, and spreading it below adds nothing: the review then
    // has no field resposta at all, as with Heitor Ramos.
    const dada = resposta && { uidEquipe: 'ana', nomeUsuario: 'Ana Ribeiro', descricao: resposta, dataResposta: data };
    documents.update(avaliacao, { data, ...(dada && { resposta: dada }) });
  });
}
