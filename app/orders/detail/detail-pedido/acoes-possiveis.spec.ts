/*
 * Checks which buttons the staff gets for an order, by comparing their texts in order of
 * appearance. A helper builds the situation from the few members that matter to a case, so the
 * expected lists show how status, type, delivery and permissions work together.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { PermissaoPedido, type Usuario } from '../../../accounts/usuario';
import { novoPedido, type Pedido } from '../../record/pedido';
import { menuDoPedido, rodapeDoPedido } from './acoes-possiveis';

const { confirmar, produzir } = PermissaoPedido;

/**
 * Stands for a staff member with all permissions unless a case narrows them. The given members
 * come last in the spread and so win over the defaults, such as tipo 'Entregar'.
 */
function situacao(pedido: Partial<Pedido>, permissoes = Object.values(PermissaoPedido)) {
  const usuario: Usuario = {
    uid: 'ana',
    empresa: true,
    tipo: 'Atendimento',
    permissoes: { menu: [], pedidos: permissoes },
  };
  return {
    pedido: { ...novoPedido(), id: 'p', tipo: 'Entregar' as const, cliente_solicitou: true, ...pedido },
    pessoa: { usuario },
    equipe: true,
    local: undefined,
  };
}

const textos = (botoes: { texto: string }[]) => botoes.map(({ texto }) => texto);

it('puts the next step of the order at the bottom of the screen', () => {
  // The third member holds the permissions. Whoever may only produce sees nothing for an order
  // with an undecided delivery, since deciding takes the right to confirm.
  const casos: [Partial<Pedido>, string[], PermissaoPedido[]?][] = [
    [{ status: 'Novo' }, ['Confirmar pedido']],
    [{ status: 'Novo', st_entrega: 'novoBairro' }, ['Definir Taxa', 'Entrega Grátis']],
    [{ status: 'Novo', st_entrega: 'novoBairro' }, [], [produzir]],
    [{ status: 'Novo', st_entrega: 'distanciaMaior' }, ['Aceitar pedido']],
    [{ status: 'Confirmado' }, ['Produzir', 'Entregar']],
    [{ status: 'Confirmado', tipo: 'Levar' }, ['Produzir', 'Retirar'], [confirmar, produzir]],
    [{ status: 'Em andamento', tipo: 'Levar' }, ['Retirar']],
    [{ status: 'Saiu para entrega' }, ['Finalizar']],
    [{ status: 'Finalizado' }, []],
  ];
  // A case without permissions passes undefined, which brings in the default of all of them.
  for (const [pedido, botoes, permissoes] of casos) {
    assert.deepEqual(textos(rodapeDoPedido(situacao(pedido, permissoes))), botoes, pedido.status!);
  }
});

it('has everything else in the menu', () => {
  const novo = situacao({ status: 'Novo' });
  assert.deepEqual(textos(menuDoPedido(novo)), ['Confirmar pedido', 'Alterar pedido', 'Rejeitar', 'Excluir']);
  // With the fee undecided, changing the order is not offered either.
  const semTaxa = situacao({ status: 'Novo', st_entrega: 'novoBairro' });
  assert.deepEqual(textos(menuDoPedido(semTaxa)), ['Definir Taxa', 'Entrega Grátis', 'Rejeitar', 'Excluir']);
  // A finished order bought on credit can still be paid, but not by somebody who may only produce.
  const fiado = { status: 'Finalizado', forma_pagamento: 'A prazo' } as const;
  assert.deepEqual(textos(menuDoPedido(situacao(fiado))), ['Pagar', 'Excluir']);
  assert.deepEqual(textos(menuDoPedido(situacao(fiado, [produzir]))), []);
  const saiu = situacao({ status: 'Saiu para entrega' });
  assert.deepEqual(textos(menuDoPedido(saiu)), ['Alterar pedido', 'Finalizar', 'Cancelar', 'Excluir']);
});
