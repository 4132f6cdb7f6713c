import { mover, type Ponto } from './ponto';
import { BAIRROS, QUADRA, TRECHOS, type Trecho } from './ruas';

const LADO = 256;

/** One picture of the map, in the usual numbering of map tiles. */
export function desenharLadrilho(z: number, x: number, y: number): string {
  const naTela = ({ lat, lng }: Ponto) => {
    const mundo = LADO * 2 ** z;
    const seno = Math.sin((lat * Math.PI) / 180);
    return {
      x: ((lng + 180) / 360) * mundo - x * LADO,
      y: (0.5 - Math.log((1 + seno) / (1 - seno)) / (4 * Math.PI)) * mundo - y * LADO,
    };
  };
  const perto = (ponto: Ponto, folga: number) => {
    const { x: px, y: py } = naTela(ponto);
    return px > -folga && px < LADO + folga && py > -folga && py < LADO + folga;
  };
  const quadra = naTela(mover({ lat: -25.43, lng: -49.27 }, QUADRA, 0)).x - naTela({ lat: -25.43, lng: -49.27 }).x;
  const quadras = TRECHOS.flatMap(emQuadras).filter(({ inicio }) => perto(inicio, quadra * 2));
  const largura = Math.max(1, quadra / 14);
  const letra = Math.min(14, Math.max(9, quadra / 14));

  const pracas = quadras
    .filter(({ paraLeste, i, j }) => paraLeste && (i * 7 + j * 13) % 19 === 0)
    .map(({ inicio }) => {
      const { x: px, y: py } = naTela(inicio);
      return `<rect class="verde" x="${px.toFixed(1)}" y="${(py - quadra).toFixed(1)}" width="${quadra.toFixed(1)}" height="${quadra.toFixed(1)}"/>`;
    });
  const ruas = quadras.map(({ inicio, fim }) => {
    const [de, ate] = [naTela(inicio), naTela(fim)];
    return `M${de.x.toFixed(1)} ${de.y.toFixed(1)}L${ate.x.toFixed(1)} ${ate.y.toFixed(1)}`;
  });
  // Too small to read when the whole town is shown.
  const nomes = quadra < 90 ? [] : quadras.filter(({ i, j }) => (i + j) % 2 === 0).map((rua) => nomeDaRua(rua, naTela));
  const bairros = BAIRROS.filter(({ centro }) => quadra >= 20 && perto(centro, LADO)).map(({ nome, centro }) => {
    const { x: px, y: py } = naTela(mover(centro, QUADRA / 3, QUADRA / 3));
    return `<text class="bairro" x="${px.toFixed(1)}" y="${py.toFixed(1)}">${nome.toUpperCase()}</text>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${LADO}" height="${LADO}" font-size="${letra.toFixed(0)}"><style>${ESTILO}</style>
<rect class="chao" width="${LADO}" height="${LADO}"/>${pracas.join('')}
<path class="rua" stroke-width="${largura.toFixed(1)}" d="${ruas.join('')}"/>${nomes.join('')}${bairros.join('')}</svg>`;
}

const ESTILO = `.chao{fill:#f0ebe5}.verde{fill:#d5e5cb}.rua{stroke:#fff;stroke-linecap:round;fill:none}
text{font-family:system-ui,sans-serif;font-weight:600;fill:#6a615b;text-anchor:middle;dominant-baseline:central}
.bairro{font-size:12px;letter-spacing:2px;fill:#a0958d}
@media(prefers-color-scheme:dark){.chao{fill:#231f1c}.verde{fill:#27331f}.rua{stroke:#403933}text{fill:#b3a9a2}
.bairro{fill:#7d736c}}`;

interface Quadra {
  nome: string;
  inicio: Ponto;
  fim: Ponto;
  paraLeste: boolean;
  /** Place in the street and of the street, so that names and squares do not stand side by side. */
  i: number;
  j: number;
}

function emQuadras({ logradouro, inicio, metros, paraLeste }: Trecho, j: number): Quadra[] {
  const ponto = (distancia: number) => mover(inicio, paraLeste ? distancia : 0, paraLeste ? 0 : distancia);
  return Array.from({ length: metros / QUADRA }, (_, i) => ({
    nome: logradouro,
    inicio: ponto(i * QUADRA),
    fim: ponto((i + 1) * QUADRA),
    paraLeste,
    i,
    j,
  }));
}

function nomeDaRua(
  { nome, inicio, fim, paraLeste }: Quadra,
  naTela: (ponto: Ponto) => { x: number; y: number },
): string {
  const [de, ate] = [naTela(inicio), naTela(fim)];
  const [x, y] = [((de.x + ate.x) / 2).toFixed(1), ((de.y + ate.y) / 2).toFixed(1)];
  return `<text x="${x}" y="${y}"${paraLeste ? '' : ` transform="rotate(-90 ${x} ${y})"`}>${nome}</text>`;
}
