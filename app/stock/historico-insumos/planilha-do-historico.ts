import type { Folhas } from '../../core/export/planilha';
import { tabela, type Coluna } from '../../core/export/tabela';
import { UnidadeMedida } from '../insumo';
import { ROTULO_DA_OPERACAO, ROTULO_DO_TIPO, type HistoricoInsumo } from '../movimentacao';

const naUnidade = ({ unidadeMedida }: HistoricoInsumo) =>
  unidadeMedida === UnidadeMedida.UN ? 'numero' : 'quantidade';

const COLUNAS: Coluna<HistoricoInsumo>[] = [
  { titulo: 'Isumo', valor: ({ insumo }) => insumo.nome },
  { titulo: 'Código do Insumo', valor: ({ insumo }) => insumo.codigo },
  { titulo: 'Operação', valor: ({ operacao }) => ROTULO_DA_OPERACAO[operacao] },
  { titulo: 'Tipo', valor: ({ tipo }) => ROTULO_DO_TIPO[tipo] },
  { titulo: 'Data', valor: ({ data }) => new Date(data) },
  { titulo: 'Unidade de Medida', valor: ({ unidadeMedida }) => unidadeMedida },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade, tipo: naUnidade },
  { titulo: 'Quantidade Anterior', valor: ({ quantidadeAnterior }) => quantidadeAnterior, tipo: naUnidade },
  { titulo: 'Quantidade Final', valor: ({ quantidadeFinal }) => quantidadeFinal, tipo: naUnidade },
  { titulo: 'Preço Custo', valor: ({ precoCusto }) => precoCusto || null, tipo: 'dinheiro' },
  { titulo: 'Pedido ID', valor: ({ pedidoId }) => pedidoId },
  { titulo: 'Motivo da Correção', valor: ({ motivoCorrecao }) => motivoCorrecao },
  { titulo: 'Data Cadastro', valor: ({ dataCadastro }) => new Date(dataCadastro) },
];

export function planilhaDoHistorico(movimentos: HistoricoInsumo[]): Folhas {
  return { 'Históricos de Insumos': tabela(movimentos, COLUNAS) };
}
