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

/** What decides the price of an order, in each collection. */
const PRECOS: Record<string, string> = {
  locais: 'taxaGratisPorValor valorTaxaQualquer taxaPorKm fidelidade endereco config',
  produtos:
    'nome preco precoConsumo precoDiferenteConsumo vendaConsumo vendaDelivery medida minPeso fidelidade opcoes qntSabores somarPrecoSabores',
  ingredientes: 'nome preco',
  taxas_entrega: 'valor bairro cidade',
  cupons_desconto: 'tipoValor valorDesconto valorMinimo validade incluiValorEntrega aceitaPromocao',
};

/** A neighbourhood without a fee: the business decides on the delivery. */
const ANTES_DE_EXISTIR: Record<string, Data | undefined> = { taxas_entrega: {} };

/** What an order is judged by. */
export interface Catalogo {
  /** A document as it is, followed by what it was a moment ago; none when it is gone. */
  de<Tipo>(path: string): Stored<Tipo>[];
  turno(local: string): Turno | undefined;
}

/** Documents as they are and as they were within the last hour: whoever has ordered at an old price was still right. */
export class VersoesRecentes {
  constructor(private readonly business: Pick<Business, 'clock' | 'documents' | 'duties' | 'memory'>) {}

  lembrar(): void {
    const { clock, duties, memory } = this.business;
    for (const [colecao, nomes] of Object.entries(PRECOS)) {
      const campos = nomes.split(' ');
      duties.follow<Data>(colecao, ({ before = ANTES_DE_EXISTIR[colecao], after, path }) => {
        if (!before || campos.every((campo) => isDeepStrictEqual(before[campo], after?.[campo]))) return;
        const ate = new Date(clock.now().getTime() + LEMBRADAS_MS).toISOString();
        const dados = Object.fromEntries(campos.map((campo) => [campo, before[campo] ?? null]));
        memory.set(chave(path), [{ ate, dados }, ...this.anteriores(path)].slice(0, MAXIMO));
      });
    }
  }

  /** For as long as nothing can change: everything is read once. */
  agora(): Catalogo {
    return {
      de: umaVez((path) => this.de(path)) as Catalogo['de'],
      turno: umaVez((local) => ultimoTurno(this.business.documents, local)),
    };
  }

  /** The newest first; none when it is gone. What does not matter for a price is always as it is now. */
  private de<Tipo>(path: string): Stored<Tipo>[] {
    const atual = this.business.documents.get<Tipo>(path);
    if (!atual) return [];
    return [atual, ...this.anteriores(path).map(({ dados }) => ({ ...atual, ...(dados as Stored<Tipo>) }))];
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
