/*
 * Reduces a place from the maps to address fields by looking up each part through its type.
 */
import type { Endereco } from '../core/business-document/endereco';
import type { Lugar } from './maps/provedor-mapas';

/** What the parts of a place say about an address; members that the place does not name are missing. */
export function enderecoDoLugar({ address_components, geometry }: Lugar): Partial<Endereco> {
  const achar = (tipo: string, nome: 'long_name' | 'short_name' = 'long_name') =>
    address_components.find(({ types }) => types.includes(tipo))?.[nome].trim() || undefined;
  const { lat, lng } = geometry?.location ?? {};
  // Only digits survive in the number: "45 A" gives "45", and "s/n" gives nothing. A coordinate of
  // 0 leaves out both.
  const achados: Partial<Endereco> = {
    logradouro: achar('route'),
    numero: achar('street_number')?.replace(/\D/g, '') || undefined,
    bairro: achar('sublocality_level_1'),
    cidade: achar('administrative_area_level_2'),
    uf: achar('administrative_area_level_1', 'short_name'),
    cep: achar('postal_code')?.replace(/\D/g, '') || undefined,
    ...(lat && lng && { latitude: lat, longitude: lng }),
  };
  // Spread over an address, an undefined member would erase what stands there; a missing one does
  // not.
  return Object.fromEntries(Object.entries(achados).filter(([, valor]) => valor !== undefined));
}
