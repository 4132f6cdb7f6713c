import { isDeepStrictEqual } from 'node:util';
import type { Local } from '../../../app/core/business-document/local';
import type { Business } from '../business';
import type { Data, Stored } from '../frame/plain-values';
import { ultimoTurno, type Turno } from '../hours/turno';

const LEMBRADAS_MS = 60 * 60 * 1000;
const MAXIMO = 10;
const PASSAGEIRA_MS = 10 * 60 * 1000;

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

/** The business itself, among the documents of its catalog. */
export const EMPRESA = '';

/** Reads a document as it is, or was at some moment; undefined when it is gone. */
export type Leitura = <Tipo>(documento: string) => Stored<Tipo> | undefined;

/** What an order of one business is put together from. Its documents are named as "produtos/suco". */
export interface Catalogo {
  readonly local: string;
  /** The business as it is. */
  empresa(): Stored<Local> | undefined;
  turno(): Turno | undefined;
  /** A document as it is, followed by what it was a moment ago; none when it is gone. */
  de<Tipo>(documento: string): Stored<Tipo>[];
  /** These documents together as they are, and then as they were before each of their last changes. */
  momentos(documentos: string[]): Iterable<Leitura>;
}

/** Documents as they are and as they were within the last hour: whoever has ordered at an old price was still right. */
export class VersoesRecentes {
  constructor(private readonly business: Pick<Business, 'clock' | 'documents' | 'duties' | 'memory'>) {}

  lembrar(): void {
    const { duties, memory } = this.business;
    for (const [colecao, nomes] of Object.entries(PRECOS)) {
      const campos = nomes.split(' ');
      duties.follow<Data>(colecao, ({ before = ANTES_DE_EXISTIR[colecao], after, path, time }) => {
        const mudou = before && campos.some((campo) => !isDeepStrictEqual(before[campo], after?.[campo]));
        if (!mudou || !this.durou(path, time) || estavaEscondido(before)) return;
        const ate = new Date(time.getTime() + LEMBRADAS_MS).toISOString();
        const dados = Object.fromEntries(campos.map((campo) => [campo, before[campo] ?? null]));
        memory.set(chave(path), [{ ate, dados }, ...this.anteriores(path)].slice(0, MAXIMO));
      });
    }
  }

  /** Whether it has been as it is for long enough. Nobody makes something cheap for a minute, and has it so for an hour. */
  private durou(path: string, agora: Date): boolean {
    const { memory } = this.business;
    const desde = memory.get<string>(`versao-desde/${path}`);
    memory.set(`versao-desde/${path}`, agora.toISOString());
    return !desde || agora.getTime() - Date.parse(desde) >= PASSAGEIRA_MS;
  }

  /** For as long as nothing can change: everything is read once. */
  agora(local: string): Catalogo {
    const { documents } = this.business;
    const empresa = `locais/${local}`;
    const caminho = (documento: string) => (documento === EMPRESA ? empresa : `${empresa}/${documento}`);
    const anteriores = umaVez((documento) => this.anteriores(caminho(documento)));
    const de = umaVez((documento) => {
      const atual = documents.get(caminho(documento));
      // What does not matter for a price is always as it is now.
      return atual ? [atual, ...anteriores(documento).map(({ dados }) => ({ ...atual, ...dados }))] : [];
    }) as Catalogo['de'];
    function* momentos(documentos: string[]): Generator<Leitura> {
      yield ((documento) => de(documento)[0]) as Leitura;
      const mudancas = new Set(documentos.flatMap((documento) => anteriores(documento).map(({ ate }) => ate)));
      for (const mudanca of [...mudancas].sort().reverse()) {
        const vezes = (documento: string) => anteriores(documento).filter(({ ate }) => ate >= mudanca).length;
        yield ((documento) => de(documento)[vezes(documento)]) as Leitura;
      }
    }
    const turnos = umaVez((daEmpresa) => ultimoTurno(documents, daEmpresa));
    return { local, empresa: () => de<Local>(EMPRESA)[0], turno: () => turnos(local), de, momentos };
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
