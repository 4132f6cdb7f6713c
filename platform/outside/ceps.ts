import { Hono } from 'hono';
import { nomeDeLugar } from '../../app/delivery/nome-de-lugar';
import { TRECHOS, type Trecho } from './maps/ruas';

/** Stands in for the postal-code service; it knows the streets of the stand-in map. */
export function ceps(): Hono {
  return new Hono()
    .get('/:cep/json/', (c) => {
      const cep = c.req.param('cep');
      if (!/^\d{8}$/.test(cep)) return c.text('CEP inválido.', 400);
      const trecho = TRECHOS.find((candidato) => candidato.cep === cep);
      return c.json(trecho ? emPostal(trecho) : { erro: 'true' });
    })
    .get('/:uf/:cidade/:rua/json/', (c) => {
      const { uf } = c.req.param();
      const [cidade, rua] = [c.req.param('cidade'), c.req.param('rua')].map(nomeDeLugar);
      // Part of a street name is enough here, but the city has to match whole.
      const daRua = TRECHOS.filter(
        (trecho) =>
          trecho.uf === uf.toUpperCase() &&
          nomeDeLugar(trecho.cidade) === cidade &&
          nomeDeLugar(trecho.logradouro).includes(rua),
      );
      return c.json(daRua.map(emPostal));
    });
}

function emPostal({ cep, logradouro, bairro, cidade, uf }: Trecho) {
  // Puts the hyphen back after the fifth digit: 12345678 becomes 12345-678.
  return { cep: `${cep.slice(0, 5)}-${cep.slice(5)}`, logradouro, complemento: '', bairro, localidade: cidade, uf };
}
