import { novoEndereco, temEndereco, type Endereco } from '../../../app/core/business-document/endereco';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, numero } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { nomeDeLugar } from '../../../app/delivery/nome-de-lugar';
import { taxaDoBairro } from '../../../app/delivery/taxa-do-bairro';
import { longeDemais, taxaPelaDistancia, taxaPeloBairro } from '../../../app/delivery/taxa-do-pedido';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import { temTaxaUnica } from '../../../app/delivery/taxa-unica';
import { totalSemTaxa, trocarTaxa, type TaxaDoPedido } from '../../../app/delivery/trocar-taxa';
import { StatusEntrega, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { temNomeDe } from '../../outside/maps/procurar';
import { distanciaAte, lugarNoMapa } from './distancia-da-entrega';
import type { Desejo } from './desejo';
import { EMPRESA, type Catalogo } from './versoes-recentes';

type Distancia = ReturnType<typeof distanciaAte>;
/** The total and the fee in it, as the customer has seen them. */
type Vista = Pick<Desejo, 'valor_entrega' | 'valor_total'>;
type Entrega = Pick<Pedido, 'valor_entrega' | 'st_entrega' | 'endereco_entrega'>;

const SEM_ENTREGA: Entrega = { valor_entrega: 0, st_entrega: null, endereco_entrega: null };

/** The fee of an order's delivery, worked out from its address. It may be that of the last hour. */
export class TaxaDeEntrega {
  constructor(
    private readonly business: Pick<Business, 'documents'>,
    private readonly catalogo: Catalogo,
  ) {}

  /** What the order says of its delivery. */
  montar(desejo: Pick<Desejo, 'tipo' | 'agendado' | 'endereco_entrega'> & Vista): Entrega {
    const { tipo, agendado, endereco_entrega } = desejo;
    const { config, endereco: daEmpresa } = this.catalogo.empresa() ?? {};
    const retira = config?.retirar !== false;
    // Where nothing is fetched otherwise, it still is at a time that the business gives for it.
    if (tipo === TipoPedido.levar && (agendado || retira)) return SEM_ENTREGA;
    if (tipo !== TipoPedido.entregar) throw new Recusa('Escolha a opção para entregar ou retirar.');
    const endereco = { ...novoEndereco(), ...endereco_entrega } as Endereco;
    if (!temEndereco(endereco)) throw new Recusa('Escolha o endereço de entrega.');
    // Its fee is that of the business's own town, which its ticket names then: no other line is read as the town.
    const { cidade, uf } = endereco.cidade ? endereco : { ...endereco, ...daEmpresa };
    return this.entregar({ ...endereco, cidade, uf }, desejo);
  }

  /** At the fee that the customer has seen, if it is one of those that hold. */
  private entregar(endereco: Endereco, { valor_entrega = 0, valor_total }: Vista): Entrega {
    const medida = distanciaAte(endereco);
    // Where nobody knows what the way costs, the business decides.
    const decide = this.semDistancia(medida);
    const distancia = decide ? () => endereco.distancia ?? undefined : medida;
    const taxasAte = (lugar: Endereco) => this.taxas(lugar, distancia, totalSemTaxa({ valor_total, valor_entrega }));
    const taxas = taxasAte(endereco);
    if (!taxas.length && !(decide && this.aceitaTodos)) {
      throw new Recusa('Infelizmente não fazemos entrega no seu endereço.');
    }
    const vista = taxas.find((taxa) => centavos(taxa.valor_entrega) === centavos(valor_entrega));
    // Whoever decides would take it for measured.
    const semMedida = { ...endereco, distancia: null };
    if (decide) {
      const taxa = (vista ?? taxas[0])?.valor_entrega ?? 0;
      // There may be one to accept. Otherwise it has to name one, as for a new neighbourhood.
      const st_entrega = taxa ? StatusEntrega.distanciaMaior : StatusEntrega.novoBairro;
      return { valor_entrega: taxa, st_entrega, endereco_entrega: semMedida };
    }
    if (!vista) throw new Recusa('A taxa de entrega mudou. Escolha o endereço novamente.');
    const { valor_entrega: taxa, st_entrega } = vista;
    return this.ficaMaisCaro(endereco, taxa, taxasAte)
      ? { valor_entrega: taxa, st_entrega: StatusEntrega.distanciaMaior, endereco_entrega: semMedida }
      : { valor_entrega: taxa, st_entrega, endereco_entrega: endereco };
  }

  /** Whether its street lies in a dearer neighbourhood. People do not always know where theirs ends, so the business decides. */
  private ficaMaisCaro(endereco: Endereco, taxa: number, taxasAte: (lugar: Endereco) => TaxaDoPedido[]): boolean {
    const { logradouro, bairro } = lugarNoMapa(endereco) ?? {};
    if (!bairro || !logradouro || !temNomeDe(nomeDeLugar(endereco.logradouro), logradouro)) return false;
    const doMapa = taxasAte({ ...endereco, bairro });
    return doMapa.length > 0 && doMapa.every(({ valor_entrega }) => valor_entrega > taxa);
  }

  /** None where the business does not go. */
  private taxas(endereco: Endereco, distancia: Distancia, total: number): TaxaDoPedido[] {
    // From an amount on delivery is free. Whoever has reached that just now has read the fee, and pays it.
    const semTaxa = [total, 0].map((valor_total): TaxaDoPedido => ({
      valor_total,
      valor_entrega: 0,
      st_entrega: null,
    }));
    return this.catalogo.de<Local>(EMPRESA).flatMap((versao) => {
      if (temTaxaUnica(versao)) return trocarTaxa(semTaxa[0]!, numero(versao.valorTaxaQualquer), null);
      if (versao.taxaPorKm?.isTaxaPorKm) {
        const km = distancia(versao);
        const atende = km && (this.aceitaTodos || !longeDemais(km, versao.taxaPorKm));
        return atende ? semTaxa.map((pedido) => taxaPelaDistancia(pedido, km, versao)) : [];
      }
      const doBairro = this.taxasDoBairro(endereco, versao).filter((taxa) => taxa || this.aceitaTodos);
      return doBairro.flatMap((taxa) => semTaxa.map((pedido) => taxaPeloBairro(pedido, taxa, versao)));
    });
  }

  /** Undefined stands for a neighbourhood without a fee. */
  private taxasDoBairro(endereco: Endereco, { endereco: daEmpresa }: Local): (TaxaEntrega | undefined)[] {
    const tabela = this.business.documents.find<TaxaEntrega>(`locais/${this.catalogo.local}/taxas_entrega`);
    const taxa = taxaDoBairro(tabela, endereco, daEmpresa?.cidade);
    if (!taxa) return [undefined];
    const versoes = this.catalogo.de<TaxaEntrega>(`taxas_entrega/${taxa.id}`);
    return versoes.map((versao) => (versao.bairro ? versao : undefined));
  }

  /** Also those without a fee, or too far away: then it decides. */
  private get aceitaTodos(): boolean {
    return Boolean(this.catalogo.empresa()?.config?.permitePedidoSemBairroOuKm);
  }

  private semDistancia(distancia: Distancia): boolean {
    const atual = this.catalogo.empresa();
    return Boolean(atual?.taxaPorKm?.isTaxaPorKm) && !temTaxaUnica(atual) && !distancia(atual!);
  }
}
