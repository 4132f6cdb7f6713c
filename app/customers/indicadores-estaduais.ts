/** Pays ICMS, and so has to name his number there. */
export const CONTRIBUINTE = 1;
export const NAO_CONTRIBUINTE = 9;

/** How the receiver of a receipt stands to the ICMS (`indicadorEstadual`). */
export const INDICADORES_ESTADUAIS: [number, string][] = [
  [CONTRIBUINTE, 'Contribuinte ICMS'],
  [2, 'Contribuinte isento de Inscrição no cadastro de Contribuintes do ICMS'],
  [
    NAO_CONTRIBUINTE,
    'Não Contribuinte, que pode ou não possuir Inscrição Estadual no Cadastro de Contribuintes do ICMS',
  ],
];
