import type { Local } from '../../../core/business-document/local';
import { fazEntregas } from '../../../delivery/faz-entregas';
import type { TaxaEntrega } from '../../../delivery/taxa-entrega';
import type { DiaFuncionamento } from '../../../hours/dia-funcionamento';

/** One that is on is for sale once its category is on, too. */
export type Produtos = 'nenhum' | 'desativados' | 'à venda';

export interface Passo {
  texto: string;
  tela: 'CategoriasPage' | 'ProdutosPage' | 'EditFuncionamentoPage' | 'TaxasPage';
}

interface Negocio {
  local: Pick<Local, 'config' | 'taxaPorKm' | 'valorTaxaQualquer'>;
  produtos: Produtos;
  dias: Pick<DiaFuncionamento, 'aberto' | 'horariosDia'>[];
  taxas: TaxaEntrega[];
}

/** What keeps customers from ordering, in the order in which it is set up best. */
export function oQueFalta({ local, produtos, dias, taxas }: Negocio): Passo[] {
  const abre = dias.some(({ aberto, horariosDia }) => aberto && horariosDia.some((horario) => horario.aberto));
  const passos: [falta: boolean, passo: Passo][] = [
    [produtos === 'nenhum', { texto: 'Cadastre os produtos do cardápio', tela: 'ProdutosPage' }],
    [produtos === 'desativados', { texto: 'Ative uma categoria com os produtos dela', tela: 'CategoriasPage' }],
    [!abre, { texto: 'Defina os horários em que a loja abre', tela: 'EditFuncionamentoPage' }],
    [!fazEntregas(local, taxas.length), { texto: 'Defina as taxas, se você faz entregas', tela: 'TaxasPage' }],
  ];
  return passos.filter(([falta]) => falta).map(([, passo]) => passo);
}
