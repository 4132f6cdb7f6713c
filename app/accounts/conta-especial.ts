import { ambiente } from '../core/ambiente';

/** Addresses of the two accounts of whoever runs the platform. A business's staff list does not show them. */
export const ContaEspecial = ambiente.contasDaPlataforma;
