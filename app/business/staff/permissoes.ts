/*
 * Holds what a role may do by default and translates between the stored access to kinds of order
 * and a plain list of chosen kinds. `acessoAosModos` writes the form that `modosEscolhidos` reads
 * back. Both take their kinds from `ModoPedido`, so a kind added there reaches both.
 */
import { ModoPedido, PermissaoMenu, PermissaoPedido, TipoUsuario, type Permissoes } from '../../accounts/usuario';

/** The roles that a member of the staff can have. */
export const PAPEIS = Object.values(TipoUsuario).filter((tipo) => tipo !== TipoUsuario.cliente);

/**
 * The `Record` type makes the compiler demand a label for an action that is added to
 * `PermissaoPedido`.
 */
export const NOMES_DAS_ACOES: Record<PermissaoPedido, string> = {
  Cadastrar: 'Cadastrar ou alterar',
  Confirmar: 'Confirmar pedido',
  Produzir: 'Iniciar produção do pedido',
  Entregar: 'Saiu para entrega',
  Finalizar: 'Finalizar pedido',
  Rejeitar: 'Rejeitar pedido',
  Cancelar: 'Cancelar pedido',
  Excluir: 'Excluir pedido',
  Filtrar: 'Filtrar pedidos',
};

const M = PermissaoMenu;
const P = PermissaoPedido;

/**
 * No entry sets `tiposPedidos`, so `modosEscolhidos` gives these defaults all kinds of order.
 * Roles missing here end up with no permissions.
 */
const DO_PAPEL: Partial<Record<TipoUsuario, Permissoes>> = {
  Gerência: {
    menu: [
      M.pedidos,
      M.prazo,
      M.categorias,
      M.clientes,
      M.ingredientes,
      M.produtos,
      M.opcoes,
      M.funciona,
      M.dadosEmpresa,
      M.pagamentoOnline,
      M.taxas,
      M.equipe,
      M.fidelidade,
      M.relatorios,
      M.descontos,
      M.avaliacoes,
      M.mensagens,
      M.entregadores,
      M.fornecedores,
      M.receitas,
      M.despesas,
      M.categoriasDespesa,
      M.meuNegocio,
      M.fluxoCaixa,
      M.dre,
    ],
    pedidos: [
      P.cadastrar,
      P.cancelar,
      P.confirmar,
      P.entregar,
      P.finalizar,
      P.produzir,
      P.rejeitar,
      P.filtrar,
      P.excluir,
    ],
  },
  Atendimento: {
    menu: [
      M.pedidos,
      M.categorias,
      M.clientes,
      M.ingredientes,
      M.opcoes,
      M.produtos,
      M.funciona,
      M.dadosEmpresa,
      M.taxas,
      M.descontos,
    ],
    pedidos: [P.cadastrar, P.cancelar, P.confirmar, P.entregar, P.finalizar, P.produzir, P.rejeitar, P.filtrar],
  },
  Garçom: { menu: [M.pedidos], pedidos: [P.cadastrar, P.confirmar, P.entregar, P.finalizar, P.produzir] },
  Entregador: { menu: [M.pedidos], pedidos: [P.entregar, P.finalizar] },
  Produção: { menu: [M.pedidos], pedidos: [P.produzir] },
};

/** What a member of that role may do until somebody decides otherwise. */
export function permissoesDoPapel(papel: TipoUsuario | null | undefined): Permissoes {
  // Answers the shared object of the table itself, not a copy: changing its lists in place would
  // change the defaults for later callers too.
  return (papel && DO_PAPEL[papel]) ?? { menu: [], pedidos: [] };
}

/** The kinds of order that were chosen for a member; all, while nobody has chosen. */
export function modosEscolhidos(tiposPedidos: Permissoes['tiposPedidos'] | null): ModoPedido[] {
  // An empty array is truthy and passes this check, so "none chosen" stays distinct from "nobody
  // has chosen".
  if (!tiposPedidos) return Object.values(ModoPedido);
  return tiposPedidos.filter(({ acesso }) => acesso).map(({ tipo }) => tipo);
}

/**
 * Lists the refused kinds too, with `acesso: false`: for `['Consumo']` it gives Delivery false and
 * Consumo true.
 */
export function acessoAosModos(escolhidos: ModoPedido[]): NonNullable<Permissoes['tiposPedidos']> {
  return Object.values(ModoPedido).map((tipo) => ({ tipo, acesso: escolhidos.includes(tipo) }));
}
