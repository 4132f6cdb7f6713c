import { mover, type Ponto } from './ponto';

/** One street inside one neighbourhood, which gives it a postal code of its own. */
export interface Trecho {
  logradouro: string;
  bairro: string;
  cidade: string;
  uf: string;
  /** Eight digits. */
  cep: string;
  inicio: Ponto;
  /** House numbers are metres from the start, going east or north. */
  metros: number;
  paraLeste: boolean;
}

interface Cidade {
  nome: string;
  uf: string;
  /** South-west corner of the streets. */
  canto: Ponto;
  /** Middle of each neighbourhood, and the first five digits of its postal codes. */
  bairros: { nome: string; cep: string; centro: Ponto }[];
  /** Streets going east, from south to north, and going north, from west to east. */
  paraLeste: string[];
  paraNorte: string[];
}

/** Distance between two parallel streets in metres. */
export const QUADRA = 200;

const FLORES = `das Acácias, dos Jasmins, das Hortênsias, das Camélias, dos Lírios, das Violetas, dos Cravos, das Azaleias,
  das Magnólias, do Bosque, das Margaridas, das Begônias, dos Manacás, das Orquídeas, das Flores, das Palmeiras,
  dos Cedros, das Imbuias, das Canelas, dos Jacarandás, dos Girassóis, das Mangueiras, das Pitangueiras,
  das Jabuticabeiras, das Laranjeiras, dos Limoeiros, das Figueiras, das Oliveiras, dos Plátanos, das Tulipas,
  dos Crisântemos, das Dálias, das Papoulas, dos Alecrins, das Lavandas, dos Coqueiros, dos Ipês, dos Pinheiros,
  das Araucárias, das Quaresmeiras, das Paineiras, dos Eucaliptos, dos Bambus, das Samambaias`;
const AVES = `dos Sabiás, das Gralhas, dos Canários, das Andorinhas, das Araras, dos Tucanos, das Corujas, dos Gaviões,
  das Garças, dos Pardais, dos Curiós, das Saíras, das Juritis, dos Colibris, das Cotovias, dos Rouxinóis,
  dos Pintassilgos, das Patativas, dos Cardeais, das Maritacas, dos Periquitos, das Seriemas, dos Tangarás,
  das Rolinhas, dos Falcões, dos Cisnes, das Pombas, dos Flamingos, dos Albatrozes, das Gaivotas, das Perdizes,
  das Codornas, dos Pavões, dos Faisões`;

const CIDADES: Cidade[] = [
  {
    nome: 'Curitiba',
    uf: 'PR',
    canto: { lat: -25.4585, lng: -49.2965 },
    bairros: [
      { nome: 'Centro', cep: '80010', centro: { lat: -25.4296, lng: -49.2719 } },
      { nome: 'São Francisco', cep: '80510', centro: { lat: -25.4215, lng: -49.2795 } },
      { nome: 'Batel', cep: '80420', centro: { lat: -25.4405, lng: -49.288 } },
      { nome: 'Água Verde', cep: '80620', centro: { lat: -25.4545, lng: -49.2815 } },
      { nome: 'Rebouças', cep: '80220', centro: { lat: -25.445, lng: -49.266 } },
      { nome: 'Jardim Botânico', cep: '80210', centro: { lat: -25.441, lng: -49.241 } },
      { nome: 'Alto da XV', cep: '80045', centro: { lat: -25.426, lng: -49.25 } },
      { nome: 'Juvevê', cep: '80030', centro: { lat: -25.413, lng: -49.2625 } },
      { nome: 'Cabral', cep: '80035', centro: { lat: -25.406, lng: -49.25 } },
      { nome: 'Ahú', cep: '80540', centro: { lat: -25.402, lng: -49.267 } },
      { nome: 'Bacacheri', cep: '82510', centro: { lat: -25.398, lng: -49.234 } },
      { nome: 'Boa Vista', cep: '82560', centro: { lat: -25.3872, lng: -49.2433 } },
      { nome: 'São Lourenço', cep: '82200', centro: { lat: -25.387, lng: -49.266 } },
    ],
    paraLeste: lista(FLORES),
    paraNorte: lista(AVES),
  },
  {
    nome: 'São José dos Pinhais',
    uf: 'PR',
    canto: { lat: -25.5435, lng: -49.219 },
    bairros: [
      { nome: 'Centro', cep: '83005', centro: { lat: -25.535, lng: -49.2065 } },
      { nome: 'Afonso Pena', cep: '83045', centro: { lat: -25.528, lng: -49.19 } },
    ],
    paraLeste: lista(FLORES).slice(8, 20),
    paraNorte: lista(AVES).slice(0, 18),
  },
];

/** Every street that the maps and the postal codes know. */
export const TRECHOS: Trecho[] = CIDADES.flatMap(abrirRuas);

export const BAIRROS = CIDADES.flatMap(({ nome: cidade, uf, bairros }) =>
  bairros.map(({ nome, centro }) => ({ nome, cidade, uf, centro })),
);

function abrirRuas(cidade: Cidade): Trecho[] {
  const { canto, paraLeste, paraNorte } = cidade;
  const ultimoCodigo = new Map<string, number>();
  const abrir = (nome: string, origem: Ponto, quadras: number, leste: boolean): Trecho[] => {
    const trechos: Trecho[] = [];
    for (let quadra = 0; quadra < quadras; quadra++) {
      const inicio = mover(origem, leste ? quadra * QUADRA : 0, leste ? 0 : quadra * QUADRA);
      const meio = mover(inicio, leste ? QUADRA / 2 : 0, leste ? 0 : QUADRA / 2);
      const bairro = bairroDe(meio, cidade);
      const atual = trechos.at(-1);
      if (atual?.bairro === bairro.nome) {
        atual.metros += QUADRA;
        continue;
      }
      const codigo = (ultimoCodigo.get(bairro.cep) ?? 0) + 10;
      ultimoCodigo.set(bairro.cep, codigo);
      trechos.push({
        logradouro: nomeCompleto(nome, bairro.nome),
        bairro: bairro.nome,
        cidade: cidade.nome,
        uf: cidade.uf,
        cep: bairro.cep + String(codigo).padStart(3, '0'),
        inicio,
        metros: QUADRA,
        paraLeste: leste,
      });
    }
    return trechos;
  };
  return [
    ...paraLeste.flatMap((nome, i) => abrir(nome, mover(canto, 0, i * QUADRA), paraNorte.length - 1, true)),
    ...paraNorte.flatMap((nome, i) => abrir(nome, mover(canto, i * QUADRA, 0), paraLeste.length - 1, false)),
  ];
}

function bairroDe({ lat, lng }: Ponto, { bairros }: Cidade): Cidade['bairros'][number] {
  const distancia = ({ centro }: Cidade['bairros'][number]) => Math.hypot(centro.lat - lat, centro.lng - lng);
  return bairros.toSorted((a, b) => distancia(a) - distancia(b))[0];
}

/** In the centre this street is the square on which the shop stands. */
function nomeCompleto(nome: string, bairro: string): string {
  return `${nome === 'das Palmeiras' && bairro === 'Centro' ? 'Praça' : 'Rua'} ${nome}`;
}

function lista(nomes: string): string[] {
  return nomes.split(',').map((nome) => nome.trim());
}
