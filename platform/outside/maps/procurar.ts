import { saoParecidos, semelhanca } from '../../../app/core/lists/texto-de-busca';
import { nomeDeLugar } from '../../../app/delivery/nome-de-lugar';
import { lugarDoBairro, lugarNaRua, type Lugar } from './lugar';
import { medir, type Ponto } from './ponto';
import { BAIRROS, TRECHOS, type Trecho } from './ruas';

const MAXIMO = 5;
const CIDADES = [...new Set(TRECHOS.map(({ cidade }) => cidade))];

/**
 * The places that an address such as "Rua das Flores 45 - Centro, Curitiba - PR, 80010150, Brasil" may mean, the best
 * one first. A street that nobody knows is taken to lie in the middle of its neighbourhood.
 */
export function geocodificar(endereco: string): Lugar[] {
  const { rua, numero } = lerRua(endereco);
  const texto = nomeDeLugar(endereco);
  const cep = /\b\d{5}-?\d{3}\b/.exec(endereco)?.[0].replace('-', '');
  const citadas = new Set(CIDADES.filter((cidade) => texto.includes(nomeDeLugar(cidade))));
  const naCidade = TRECHOS.filter(({ cidade }) => !citadas.size || citadas.has(cidade));
  const noBairro = ({ bairro }: Trecho) => texto.includes(nomeDeLugar(bairro));
  const pontos = (trecho: Trecho) =>
    semelhanca(nomeDeLugar(trecho.logradouro), rua) + Number(trecho.cep === cep) + Number(noBairro(trecho)) / 2;
  // In its neighbourhood a street is known by its last word. A postal code speaks for one that nobody knows by its name.
  const conhecidas = naCidade.filter((trecho) => noBairro(trecho) && temNomeDe(rua, trecho.logradouro));
  const parecidas = ({ logradouro, cep: codigo }: Trecho) =>
    codigo === cep || saoParecidos(nomeDeLugar(logradouro), rua, 0.75);
  const ruas = (conhecidas.length ? conhecidas : naCidade.filter(parecidas)).toSorted((a, b) => pontos(b) - pontos(a));
  if (ruas.length) return ruas.slice(0, MAXIMO).map((trecho) => lugarNaRua(trecho, numero));
  return BAIRROS.filter(
    ({ nome, cidade }) => texto.includes(nomeDeLugar(nome)) && texto.includes(nomeDeLugar(cidade)),
  ).map(lugarDoBairro);
}

/** Streets whose name begins like the text, those near a point first. */
export function preverLugares(texto: string, perto?: Ponto): { description: string; place_id: string }[] {
  const { rua, numero } = lerRua(texto);
  const palavras = rua.split(' ').filter(Boolean);
  if (!palavras.length) return [];
  const resto = nomeDeLugar(texto);
  return TRECHOS.filter(({ logradouro }) => comecaPor(nomeDeLugar(logradouro), palavras))
    .toSorted(
      (a, b) =>
        Number(resto.includes(nomeDeLugar(b.bairro))) - Number(resto.includes(nomeDeLugar(a.bairro))) ||
        distancia(a, perto) - distancia(b, perto),
    )
    .slice(0, MAXIMO)
    .map((trecho) => {
      const { place_id, formatted_address } = lugarNaRua(trecho, numero);
      return { place_id, description: formatted_address.replace(/, \d{5}-\d{3}/, '') };
    });
}

export function lugarPorId(id: string): Lugar | null {
  const [cep, numero] = id.split('.');
  const trecho = TRECHOS.find((candidato) => candidato.cep === cep);
  return trecho ? lugarNaRua(trecho, Number(numero) || undefined) : null;
}

/** Lengths of the ways to drive, the quickest first and not always the shortest; none out of reach. */
export function medirRotas(origem: Ponto, destino: Ponto): number[] {
  const { leste, norte } = medir(origem, destino);
  const pelasRuas = Math.max(50, Math.abs(leste) + Math.abs(norte));
  if (pelasRuas > 80_000) return [];
  return [1.07, 1, 1.2].map((desvio) => Math.round(pelasRuas * desvio));
}

/** Street and house number, which stand before the first comma or hyphen, or with a comma between them. */
function lerRua(texto: string): { rua: string; numero?: number } {
  const [, rua, numero] = /^\s*([^,\d-]*)[,\s]*(\d{1,5}(?!\d))?/.exec(texto)!;
  return { rua: nomeDeLugar(rua), numero: Number(numero) || undefined };
}

/** Whether a text has the last word of a street's name, "flores": people shorten the others, and add some of their own. */
export function temNomeDe(texto: string, logradouro: string): boolean {
  const nome = nomeDeLugar(logradouro).split(' ').at(-1)!;
  return texto.split(' ').some((palavra) => saoParecidos(palavra, nome, 0.75));
}

/** Every typed word begins a word of the name, in the same order. */
function comecaPor(nome: string, palavras: string[]): boolean {
  const doNome = nome.split(' ');
  return palavras.every((palavra) => {
    const posicao = doNome.findIndex((candidata) => candidata.startsWith(palavra));
    if (posicao >= 0) doNome.splice(0, posicao + 1);
    return posicao >= 0;
  });
}

function distancia({ inicio }: Trecho, perto: Ponto | undefined): number {
  if (!perto) return 0;
  const { leste, norte } = medir(perto, inicio);
  return Math.hypot(leste, norte);
}
