/*
 * Holds the actions that can be guarded, with their labels, and the selection that applies at
 * first. The security section filters ACOES for display and starts its form with
 * GUARDADAS_DE_INICIO. The types do not demand that either list be complete, so a new action has
 * to be added by hand. Opening the till, the three team actions, deleting customers and cancelling
 * receipts are offered but not selected at first.
 */
import { AcaoSenhaAdm } from '../../core/business-document/local';

/**
 * Stands for the enum's values only; types still need the full name.
 */
const A = AcaoSenhaAdm;

/** What the administrator password can guard, in words for people. */
export const ACOES: [AcaoSenhaAdm, string][] = [
  [A.configuracao, 'Acessar configurações da plataforma'],
  [A.exportarClientes, 'Exportar clientes'],
  [A.exportarCardapio, 'Exportar cardápio (Produtos, opções de produtos e itens)'],
  [A.exportarNotasFiscais, 'Exportar notas fiscais (PDF, Excel & XML)'],
  [A.alterarFormaPagamentoPedido, 'Alterar forma de pagamento do pedido'],
  [A.excluirPedido, 'Excluir pedido'],
  [A.excluirPedidoConsumo, 'Excluir pedido para consumo'],
  [A.excluirProdutoPedido, 'Excluir produto no pedido'],
  [A.relatorios, 'Acessar relatórios em gestão'],
  [A.graficos, 'Acessar gráficos do financeiro'],
  [A.fluxoCaixa, 'Acessar fluxo de caixa'],
  [A.dre, 'Acessar DRE'],
  [A.abrirFecharCaixa, 'Caixa'],
  [A.historicoCaixa, 'Histórico do Caixa'],
  [A.cadastrarEquipe, 'Cadastrar novos membros na equipe'],
  [A.editarEquipe, 'Editar membros na equipe'],
  [A.excluirEquipe, 'Excluir membros na equipe'],
  [A.excluirCliente, 'Excluir clientes'],
  [A.cancelarNotaFiscal, 'Cancelar Notas Fiscais'],
];

/** Guarded until the business chooses for itself. */
export const GUARDADAS_DE_INICIO: AcaoSenhaAdm[] = [
  A.configuracao,
  A.exportarClientes,
  A.exportarCardapio,
  A.exportarNotasFiscais,
  A.alterarFormaPagamentoPedido,
  A.excluirPedido,
  A.excluirPedidoConsumo,
  A.excluirProdutoPedido,
  A.relatorios,
  A.graficos,
  A.fluxoCaixa,
  A.dre,
  A.historicoCaixa,
];
