import { temEndereco, type Endereco } from '../../../app/core/business-document/endereco';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { taxaDoBairro } from '../../../app/delivery/taxa-do-bairro';
import { taxaPelaDistancia, taxaPeloBairro } from '../../../app/delivery/taxa-do-pedido';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import { trocarTaxa, type TaxaDoPedido } from '../../../app/delivery/trocar-taxa';
import { StatusEntrega, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { distanciaAte } from './distancia-da-entrega';
import type { Catalogo } from './versoes-recentes';

type Distancia = ReturnType<typeof distanciaAte>;

const SEM_ENTREGA = { valor_entrega: 0, st_entrega: null, endereco_entrega: null };

/** The fee of an order's delivery, worked out from its address. It may be that of the last hour. */
export class TaxaDeEntrega {
  constructor(
    private readonly business: Pick<Business, 'documents'>,
    private readonly catalogo: Catalogo,
  ) {}

  /** What the order says of its delivery. `linhas` is what its products cost. */
  conferir(
    local: string,
    pedido: Pedido,
    linhas: number,
  ): Pick<Pedido, 'valor_entrega' | 'st_entrega' | 'endereco_entrega'> {
    const { tipo, endereco_entrega } = pedido;
    if (tipo === TipoPedido.levar) return SEM_ENTREGA;
    if (tipo !== TipoPedido.entregar) throw new Recusa('Escolha a opção para entregar ou retirar.');
    if (!temEndereco(endereco_entrega)) throw new Recusa('Escolha o endereço de entrega.');
    const valor_entrega = numero(pedido.valor_entrega);
    const { config } = this.local(local) ?? {};
    const distancia = distanciaAte(endereco_entrega);
    const semDistancia = this.semDistancia(local, distancia);
    const taxas = this.taxas(local, endereco_entrega, distancia, linhas).filter((taxa) => {
      return config?.permitePedidoSemBairroOuKm || !aConfirmar(taxa);
    });
    const taxa = taxas.find((devida) => centavos(devida.valor_entrega) === centavos(valor_entrega));
    if (!taxas.length && !semDistancia) throw new Recusa('Infelizmente não fazemos entrega no seu endereço.');
    if (!taxa && !semDistancia) throw new Recusa('A taxa de entrega mudou. Escolha o endereço novamente.');
    // Where nobody knows what the way costs, the business decides.
    const st_entrega = taxa ? taxa.st_entrega : StatusEntrega.distanciaMaior;
    return { valor_entrega, st_entrega, endereco_entrega };
  }

  private taxas(local: string, endereco: Endereco, distancia: Distancia, linhas: number): TaxaDoPedido[] {
    // Whether delivery is free from an amount on is told by a total that may have a discount: then the fee is right, too.
    const semTaxa = [linhas, 0].map((valor_total): TaxaDoPedido => ({
      valor_total,
      valor_entrega: 0,
      st_entrega: null,
    }));
    return this.catalogo.de<Local>(`locais/${local}`).flatMap((versao) => {
      if (temTaxaUnica(versao)) return trocarTaxa(semTaxa[0]!, numero(versao.valorTaxaQualquer), null);
      if (versao.taxaPorKm?.isTaxaPorKm) {
        const km = distancia(versao);
        return km ? semTaxa.map((pedido) => taxaPelaDistancia(pedido, km, versao)) : [];
      }
      return this.taxasDoBairro(local, endereco, versao).flatMap((taxa) =>
        semTaxa.map((pedido) => taxaPeloBairro(pedido, taxa, versao)),
      );
    });
  }

  /** Undefined stands for a neighbourhood without a fee. */
  private taxasDoBairro(
    local: string,
    endereco: Endereco,
    { endereco: daEmpresa }: Local,
  ): (TaxaEntrega | undefined)[] {
    const tabela = this.business.documents.find<TaxaEntrega>(`locais/${local}/taxas_entrega`);
    const taxa = taxaDoBairro(tabela, endereco, daEmpresa?.cidade);
    if (!taxa) return [undefined];
    const versoes = this.catalogo.de<TaxaEntrega>(`locais/${local}/taxas_entrega/${taxa.id}`);
    return versoes.map((versao) => (versao.bairro ? versao : undefined));
  }

  private semDistancia(local: string, distancia: Distancia): boolean {
    const atual = this.local(local);
    return Boolean(atual?.taxaPorKm?.isTaxaPorKm) && !temTaxaUnica(atual!) && !distancia(atual!);
  }

  private local(id: string): Local | undefined {
    return this.catalogo.de<Local>(`locais/${id}`)[0];
  }
}

function aConfirmar({ st_entrega }: TaxaDoPedido): boolean {
  return st_entrega === StatusEntrega.novoBairro || st_entrega === StatusEntrega.distanciaMaior;
}

function temTaxaUnica({ valorTaxaQualquer }: Local): boolean {
  return (valorTaxaQualquer ?? null) !== null;
}
