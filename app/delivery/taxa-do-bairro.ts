import type { Endereco } from '../core/business-document/endereco';
import { nomeDeLugar } from './nome-de-lugar';
import type { TaxaEntrega } from './taxa-entrega';

/** The row of the fee table for an address. An address in another city finds only the rows of that city. */
export function taxaDoBairro(
  taxas: TaxaEntrega[],
  endereco: Endereco | null | undefined,
  cidadeDaEmpresa: string | null | undefined,
): TaxaEntrega | undefined {
  const bairro = nomeDeLugar(endereco?.bairro);
  if (!bairro) return undefined;
  const cidade = nomeDeLugar(endereco!.cidade);
  const daEmpresa = nomeDeLugar(cidadeDaEmpresa);
  const doBairro = taxas.filter((taxa) => nomeDeLugar(taxa.bairro) === bairro);
  if (cidade && daEmpresa && cidade !== daEmpresa) {
    return doBairro.find((taxa) => taxa.outraCidade && nomeDeLugar(taxa.cidade) === cidade);
  }
  // A neighbourhood of the same name in another city counts only when the own city has none.
  return doBairro.find((taxa) => !taxa.outraCidade) ?? doBairro[0];
}
