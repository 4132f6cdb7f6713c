/*
 * Checks the fixed entries of the side menu for seven kinds of person. Each case overrides a few
 * fields of a visitor for whom everything is switched on, and the titles are compared as one
 * joined text, so their order counts as well.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import type { Usuario } from '../accounts/usuario';
import { novaConfigLocal } from '../core/business-document/config-local';
import { FormaPagamentoTipo, novoLocal } from '../core/business-document/local';
import { entradasFixas, type Situacao } from './menu-do-cliente';

/**
 * Online payment is what lets customers see Meus Cartões; the two flags open Enviar Mensagem and
 * Avaliar Aplicativo.
 */
const local = {
  ...novoLocal(),
  fps: [FormaPagamentoTipo.online],
  config: { ...novaConfigLocal(), aceitaMsgChat: true, aceitaAvaliacoesDoApp: true },
};
local.fidelidade.on = true;

/** A visitor on the web, with every setting on and the shop open. */
const visitante: Situacao = {
  usuario: null,
  contaComDono: false,
  uid: null,
  anonimo: false,
  local,
  temCadastro: true,
  variasUnidades: true,
  recebePedidos: true,
  temPromocoes: true,
  repetePedido: true,
  instalado: false,
  temLoja: true,
};
/**
 * The type brings the customer's entries, while contaComDono brings Sair.
 */
const cliente: Partial<Situacao> = { usuario: { uid: 'maria', tipo: 'Cliente' }, uid: 'maria', contaComDono: true };
/**
 * The number of units matters: a member sees Alterar Unidade only with more than one, so 'centro'
 * alone hides it.
 */
const membro = (tipo: Usuario['tipo'], ...locais: string[]): Partial<Situacao> => ({
  usuario: { uid: 'ana', empresa: true, tipo, locais },
  uid: 'ana',
  contaComDono: true,
});

it('offers each kind of person what that person can use', () => {
  const casos: [quem: Partial<Situacao>, entradas: string][] = [
    [
      {},
      'Cardápio, Promoções, Fidelidade, Enviar Mensagem, Informações, Alterar Unidade, Baixe nosso Aplicativo, Entrar, Criar Conta',
    ],
    [{ temCadastro: false, temLoja: false, variasUnidades: false }, 'Cardápio, Promoções, Informações'],
    [
      { uid: 'mesa', anonimo: true },
      'Cardápio, Promoções, Meus Pedidos, Fidelidade, Enviar Mensagem, Informações, Alterar Unidade, Baixe nosso Aplicativo, Entrar, Criar Conta',
    ],
    [
      { uid: 'novo', contaComDono: true },
      'Finalizar Cadastro, Cardápio, Promoções, Fidelidade, Enviar Mensagem, Informações, Alterar Unidade, Baixe nosso Aplicativo, Sair',
    ],
    [
      { ...cliente, instalado: true },
      'Cardápio, Promoções, Repetir Pedido, Meus Pedidos, Meus Cartões, Minhas Avaliações, Fidelidade, Enviar Mensagem, Informações, Alterar Unidade, Avaliar Aplicativo, Sair',
    ],
    [membro('Gerência', 'centro', 'norte'), 'Alterar Unidade, Trocar Usuário, Sair'],
    [membro('Garçom', 'centro'), 'Sair'],
  ];
  // In the second case, temCadastro false removes Fidelidade, Enviar Mensagem, Entrar and Criar
  // Conta, temLoja false removes the download, and variasUnidades false the change of unit. Three
  // entries remain.
  for (const [quem, entradas] of casos) {
    assert.equal(
      entradasFixas({ ...visitante, ...quem })
        .map(({ titulo }) => titulo)
        .join(', '),
      entradas,
    );
  }
});
