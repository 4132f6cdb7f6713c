import type { Endereco } from '../../core/business-document/endereco';
import { semelhanca } from '../../core/lists/texto-de-busca';
import { nomeDeLugar } from '../nome-de-lugar';
import type { TaxaEntrega } from '../taxa-entrega';

/** The rows that a search may mean, typing errors included. */
export function procurarBairros(taxas: TaxaEntrega[], busca: string): TaxaEntrega[] {
  const procurado = nomeDeLugar(busca);
  return taxas.filter(({ bairro }) => {
    const nome = nomeDeLugar(bairro);
    // The first letters of a long name look little like it, so they count by themselves.
    return nome.includes(procurado) || semelhanca(nome, procurado) >= 0.4;
  });
}

/** Whether a row is for the city of the address. Without a city nothing speaks against it. */
export function ehDaCidade(
  taxa: TaxaEntrega,
  endereco: Endereco | undefined,
  cidadeDaEmpresa: string | null | undefined,
): boolean {
  const cidade = nomeDeLugar(endereco?.cidade);
  if (!cidade) return true;
  if (taxa.outraCidade) return !taxa.cidade || nomeDeLugar(taxa.cidade) === cidade;
  return !cidadeDaEmpresa || nomeDeLugar(cidadeDaEmpresa) === cidade;
}
