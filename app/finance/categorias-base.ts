import type { CategoriaDespesa } from './categoria-despesa';

const DO_GRUPO = {
  financeiro: [
    'Aluguel',
    'Contabilidade',
    'Contas básicas',
    'Empréstimo',
    'Empréstimo de Sócio',
    'Distribuição de Lucro',
    'Investimento',
  ],
  operacional: [
    'Taxas Bancárias',
    'Taxa de Cartão',
    'iFood',
    'Taxa de App',
    'Insumos',
    'Estrutura',
    'Alimentação',
    'Limpeza',
    'Equipamentos',
    'Tecnologia',
  ],
  comercial: ['Marketing'],
  pessoal: [
    'Departamento Pessoal',
    'Freelancer',
    'Terceirizado',
    'Entregador',
    'Salários',
    'FGTS',
    'INSS',
    'Transporte',
  ],
  impostos: ['Impostos'],
  outro: ['Outros'],
};

/** What a business begins with. Their ids are the same on every device. */
export const CATEGORIAS_BASE: CategoriaDespesa[] = Object.entries(DO_GRUPO).flatMap(([grupoDRE, descricoes]) =>
  descricoes.map((descricao, i) => ({ id: `base-${grupoDRE}-${i + 1}`, descricao, grupoDRE })),
);
