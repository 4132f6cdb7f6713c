import type { CategoriaDespesa } from './categoria-despesa';

const BASE: [descricao: string, grupoDRE: string][] = [
  ['Aluguel', 'financeiro'],
  ['Taxas Bancárias', 'operacional'],
  ['Taxa de Cartão', 'operacional'],
  ['Marketing', 'comercial'],
  ['iFood', 'operacional'],
  ['Taxa de App', 'operacional'],
  ['Contabilidade', 'financeiro'],
  ['Contas básicas', 'financeiro'],
  ['Insumos', 'operacional'],
  ['Empréstimo', 'financeiro'],
  ['Empréstimo de Sócio', 'financeiro'],
  ['Estrutura', 'operacional'],
  ['Alimentação', 'operacional'],
  ['Limpeza', 'operacional'],
  ['Equipamentos', 'operacional'],
  ['Tecnologia', 'operacional'],
  ['Departamento Pessoal', 'pessoal'],
  ['Freelancer', 'pessoal'],
  ['Terceirizado', 'pessoal'],
  ['Entregador', 'pessoal'],
  ['Salários', 'pessoal'],
  ['FGTS', 'pessoal'],
  ['INSS', 'pessoal'],
  ['Impostos', 'impostos'],
  ['Distribuição de Lucro', 'financeiro'],
  ['Investimento', 'financeiro'],
  ['Transporte', 'pessoal'],
  ['Outros', 'outro'],
];

/** What a business begins with. Their ids are the same on every device, and the access rules know them. */
export const CATEGORIAS_BASE: CategoriaDespesa[] = BASE.map(([descricao, grupoDRE], i) => {
  return { id: `base-${grupoDRE}-${i + 1}`, descricao, grupoDRE };
});
