import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { Recusa } from '../../../app/core/recusa';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import type { CorrecaoDoPedido, Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { storedTime, type Stored } from '../frame/plain-values';
import { aparece } from './com-a-loja';
import { pelaEquipe } from './pelo-cliente';

/** More than any evening needs. */
const MAIS_CORRECOES = 100;
/** Whoever reads it knows what it was. */
const MAIOR_TEXTO = 300;

type Escrito = (string | number | null | undefined)[];

/** By these the kitchen cooks, a dish finds its way, and somebody pays. */
const ESCRITO: Record<CorrecaoDoPedido['oQue'], (pedido: Stored<Pedido>) => Escrito> = {
  mesa: ({ numero_mesa }) => [numero_mesa],
  cliente: ({ cliente }) => [[cliente?.nome, cliente?.celular].filter(Boolean).join(', ')],
  endereco: ({ endereco_entrega }) => [endereco_entrega && enderecoEmLinhas(endereco_entrega).join(', ')],
  entregador: ({ entregador }) => [entregador?.nome],
  pagamento: ({ forma_pagamento }) => [forma_pagamento],
  observacao: ({ observacoes, produtos }) => [observacoes, ...lerLinhas(produtos).map((linha) => linha.observacoes)],
};

/** What the staff writes over stays readable, with the name of whoever did so: it may have been followed by then. */
export function correcoes({ duties, equipe }: Business): void {
  duties.keep<Pedido>('pedidos', ['correcoes']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, time, uid } = change;
    if (!before || !aparece(before) || !pelaEquipe(equipe, change)) return;
    const quem = { nome: equipe.nome(local, uid), data: storedTime(time) };
    const novas = Object.entries(ESCRITO).flatMap(([oQue, ler]) => {
      const agora = ler(after);
      const perdidos = ler(before).filter((texto) => texto && !agora.includes(texto));
      return perdidos.map((texto) => ({
        ...quem,
        oQue: oQue as CorrecaoDoPedido['oQue'],
        era: String(texto).slice(0, MAIOR_TEXTO),
      }));
    });
    if (!novas.length) return;
    const todas = [...(before.correcoes ?? []), ...novas];
    // The newest must not push out the first.
    if (todas.length > MAIS_CORRECOES) throw new Recusa('Este pedido já foi corrigido muitas vezes. Abra outro.');
    change.set({ correcoes: todas });
  });
}
