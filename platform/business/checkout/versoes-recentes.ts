import { isDeepStrictEqual } from 'node:util';
import type { Business } from '../business';
import type { Data, Stored } from '../frame/plain-values';

const LEMBRADAS_MS = 60 * 60 * 1000;
const MAXIMO = 10;

interface Versao {
  ate: string;
  dados: Data;
}

/** What decides the price of an order, in each collection. */
const PRECOS: Record<string, string> = {
  locais: 'taxaGratisPorValor valorTaxaQualquer taxaPorKm fidelidade endereco',
  produtos:
    'preco precoConsumo precoDiferenteConsumo vendaConsumo vendaDelivery medida fidelidade opcoes qntSabores somarPrecoSabores',
  ingredientes: 'preco on',
  taxas_entrega: 'valor bairro cidade',
  cupons_desconto:
    'on tipoValor valorDesconto valorMinimo validade incluiValorEntrega aceitaPromocao limiteUso limiteUsoCliente qntUtilizado primeiraCompra',
};

/** Delivery cost nothing where there was no fee yet. */
const ANTES_DE_EXISTIR: Record<string, Data | undefined> = { taxas_entrega: { valor: 0 } };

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
        const dados = Object.fromEntries(campos.map((campo) => [campo, before[campo]]));
        memory.set(chave(path), [{ ate, dados }, ...this.anteriores(path)].slice(0, MAXIMO));
      });
    }
  }

  /** The newest first. */
  de<Tipo>(path: string): Stored<Tipo>[] {
    const atual = this.business.documents.get<Tipo>(path);
    const anteriores = this.anteriores(path).map(({ dados }) => dados as Stored<Tipo>);
    return atual ? [atual, ...anteriores] : anteriores;
  }

  private anteriores(path: string): Versao[] {
    const agora = this.business.clock.now().toISOString();
    return (this.business.memory.get<Versao[]>(chave(path)) ?? []).filter(({ ate }) => ate > agora);
  }
}

function chave(path: string): string {
  return `versoes/${path}`;
}
