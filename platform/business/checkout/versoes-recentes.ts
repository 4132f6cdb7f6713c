import { isDeepStrictEqual } from 'node:util';
import type { Business } from '../business';
import type { Data, Stored } from '../frame/plain-values';
import { ultimoTurno, type Turno } from '../hours/turno';

const LEMBRADAS_MS = 60 * 60 * 1000;
const MAXIMO = 10;

interface Versao {
  ate: string;
  dados: Data;
}

/** What decides the price of an order, and whether it can be had, in each collection. */
const PRECOS: Record<string, string> = {
  locais: 'taxaGratisPorValor valorTaxaQualquer taxaPorKm fidelidade endereco config',
  produtos:
    'on preco precoConsumo precoDiferenteConsumo vendaConsumo vendaDelivery isPromocao isPromocaoConsumo medida minPeso fidelidade aceitaOpcoes opcoes qntSabores somarPrecoSabores aceitaIngredientes aceitaAdicionais',
  ingredientes: 'preco permiteAdicional',
  taxas_entrega: 'valor bairro cidade',
  cupons_desconto: 'tipoValor valorDesconto valorMinimo validade incluiValorEntrega aceitaPromocao',
};

/** A neighbourhood without a fee: the business decides on the delivery. */
const ANTES_DE_EXISTIR: Record<string, Data | undefined> = { taxas_entrega: {} };

/** Nobody has seen a price that was not on offer. */
function estavaEscondido({ on, vendaInterna }: Data): boolean {
  return on === false || vendaInterna === true;
}

/** Reads a document as it is, or was at some moment; undefined when it is gone. */
export type Leitura = <Tipo>(path: string) => Stored<Tipo> | undefined;

/** What an order is put together from. */
export interface Catalogo {
  /** A document as it is, followed by what it was a moment ago; none when it is gone. */
  de<Tipo>(path: string): Stored<Tipo>[];
  /** These documents together as they are, and then as they were before each of their last changes. */
  momentos(paths: string[]): Iterable<Leitura>;
  turno(local: string): Turno | undefined;
}

/** Documents as they are and as they were within the last hour: whoever has ordered at an old price was still right. */
export class VersoesRecentes {
  constructor(private readonly business: Pick<Business, 'clock' | 'documents' | 'duties' | 'memory'>) {}

  lembrar(): void {
    const { duties, memory } = this.business;
    for (const [colecao, nomes] of Object.entries(PRECOS)) {
      const campos = nomes.split(' ');
      duties.follow<Data>(colecao, ({ before = ANTES_DE_EXISTIR[colecao], after, path, time }) => {
        if (!before || estavaEscondido(before)) return;
        if (campos.every((campo) => isDeepStrictEqual(before[campo], after?.[campo]))) return;
        const ate = new Date(time.getTime() + LEMBRADAS_MS).toISOString();
        const dados = Object.fromEntries(campos.map((campo) => [campo, before[campo] ?? null]));
        memory.set(chave(path), [{ ate, dados }, ...this.anteriores(path)].slice(0, MAXIMO));
      });
    }
  }

  /** For as long as nothing can change: everything is read once. */
  agora(): Catalogo {
    const { documents } = this.business;
    const anteriores = umaVez((path) => this.anteriores(path));
    const de = umaVez((path) => {
      const atual = documents.get(path);
      // What does not matter for a price is always as it is now.
      return atual ? [atual, ...anteriores(path).map(({ dados }) => ({ ...atual, ...dados }))] : [];
    });
    function* momentos(paths: string[]): Generator<Leitura> {
      yield ((path) => de(path)[0]) as Leitura;
      const mudancas = new Set(paths.flatMap((path) => anteriores(path).map(({ ate }) => ate)));
      for (const mudanca of [...mudancas].sort().reverse()) {
        yield ((path) => de(path)[anteriores(path).filter(({ ate }) => ate >= mudanca).length]) as Leitura;
      }
    }
    return {
      de: de as Catalogo['de'],
      momentos,
      turno: umaVez((local) => ultimoTurno(documents, local)),
    };
  }

  private anteriores(path: string): Versao[] {
    const agora = this.business.clock.now().toISOString();
    return (this.business.memory.get<Versao[]>(chave(path)) ?? []).filter(({ ate }) => ate > agora);
  }
}

function chave(path: string): string {
  return `versoes/${path}`;
}

function umaVez<Valor>(ler: (chave: string) => Valor): (chave: string) => Valor {
  const lidos = new Map<string, Valor>();
  return (chave) => {
    if (!lidos.has(chave)) lidos.set(chave, ler(chave));
    return lidos.get(chave)!;
  };
}
