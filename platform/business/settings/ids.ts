import type { Business } from '../business';

const COM_ID = [
  'adquirentes',
  'avaliacoes',
  'caixas_financeiro',
  'caixas_financeiro/lancamentos',
  'categorias',
  'categorias_despesa',
  'chats',
  'chats/mensagens',
  'cupons_desconto',
  'despesas',
  'enderecos_retirar',
  'entregadores',
  'fornecedores',
  'impressoes',
  'impressoras',
  'ingredientes',
  'itens_opcao',
  'mensagens_empresa',
  'mesas',
  'notas_fiscais',
  'opcoes_produto',
  'pedidos',
  'produtos',
  'receitas',
  'taxas_entrega',
];

/** Screens find these documents again by the id that stands in them. With another one, nobody could change them or delete them. */
export function ids({ duties }: Business): void {
  for (const colecao of COM_ID) duties.complete(colecao, (change) => change.set({ id: change.id }));
}
