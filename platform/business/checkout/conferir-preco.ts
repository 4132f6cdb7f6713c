/*
 * Works through an order in a fixed sequence and answers with the first objection it meets:
 * malformed amounts, product lines, delivery fee, points discount, then the total with the coupon
 * taken off. Each price check runs over the versions that `versoes` gives for a document and is
 * content if one of them bears the customer's figure out. What was already accepted gets more
 * leniency still. Nothing is written here; documents and loyalty accounts are only read.
 */
import type { Ingrediente } from '../../../app/catalog/ingrediente';
import type { Produto } from '../../../app/catalog/produto';
import type { Local } from '../../../app/core/business-document/local';
import { numero } from '../../../app/core/dinheiro';
import { diaEm } from '../../../app/core/time/fuso';
import type { Cupom } from '../../../app/customers/cupom';
import {
  abaixoDoMinimo,
  descontarCupom,
  expirou,
  limiteAlcancado,
  recusaPromocao,
} from '../../../app/customers/regras-do-cupom';
import { taxaDoBairro } from '../../../app/delivery/taxa-do-bairro';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import { foraDoPrograma, pontosGanhos } from '../../../app/loyalty/pontos';
import { StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/pedido';
import type { ProdutoPedido } from '../../../app/orders/produto-pedido';
import type { Business } from '../business';
import { ContasFidelidade } from '../loyalty/conta-do-cliente';
import { menorValor, temQuantidadeNegativa } from './menor-valor';
import type { VersoesRecentes } from './versoes-recentes';

/** Amounts are rounded in more than one place on the way. */
const FOLGA = 0.05;

/**
 * Works an order out again, since its prices, discounts and total come from the customer's device. It only finds what is
 * plainly too cheap: whoever has ordered at a price of the last hour, with a coupon, points or free delivery, is right.
 */
export class ConferirPreco {
  /**
   * Read twice per order at most points of doubt: for redeemed lines and for the points discount.
   */
  private readonly contas: ContasFidelidade;

  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents'>,
    private readonly versoes: VersoesRecentes,
  ) {
    this.contas = new ContasFidelidade(business.documents);
  }

  /** What is wrong, for the customer; undefined when nothing is. `aceito` is the order as it was last accepted. */
  recusar(local: string, pedido: Pedido & { id: string }, aceito?: Pedido): string | undefined {
    // This has to come first. With NaN, the later comparisons would be false and let the order
    // through, and a negative line would pull the sum down. A missing total is refused here too,
    // while a missing fee, discount or coupon counts as 0.
    const { valor_total, valor_entrega, desc, cupom } = pedido;
    const produtos = pedido.produtos ?? [];
    const valores = [valor_total, valor_entrega ?? 0, desc ?? 0, cupom ?? 0, ...produtos.map(({ valor }) => valor)];
    if (!valores.every((valor) => Number.isFinite(valor) && valor >= 0)) return 'O valor do pedido está incorreto.';
    // Lines that match an accepted one skip the price check, but they still count in the sum
    // below.
    const linhas = produtos.filter((linha) => !aceito?.produtos?.some((antiga) => mesmaLinha(antiga, linha)));
    if (linhas.some((linha) => this.barata(local, linha, pedido))) {
      return 'O preço de um produto mudou. Atualize o seu carrinho e tente novamente.';
    }
    // Includes the delivery fee, so `taxaBaixa` has to subtract it again to get at the products
    // alone.
    const semDescontos = produtos.reduce((soma, { valor }) => soma + valor, 0) + (valor_entrega ?? 0);
    if (this.taxaBaixa(local, pedido, semDescontos) && !mesmaEntrega(pedido, aceito)) {
      return 'A taxa de entrega mudou. Escolha o endereço novamente.';
    }
    const desconto = this.descontoFidelidade(local, pedido, semDescontos);
    // A discount equal to the accepted one stands, even if the programme or the account has
    // changed since.
    if ((desc ?? 0) > desconto + FOLGA && desc !== aceito?.desc) return 'O desconto da fidelidade mudou.';
    const reducao = pedido.cupomId ? this.reducaoDoCupom(local, pedido, semDescontos, aceito) : 0;
    // Taken from the accepted order, never from the one sent, so a customer cannot grant himself a
    // staff discount.
    const daEquipe = (aceito?.descontoEquipe ?? 0) - (aceito?.acrescimo ?? 0);
    // Lines of 40 and a fee of 6 make 46; less 4 for points, 5 for the coupon and 3 from the
    // staff, the least is 34. A total of 33.96 passes, 33.90 does not. One that is too high is not
    // refused.
    const minimo = semDescontos - (desc ?? 0) - reducao - daEquipe;
    return valor_total < minimo - FOLGA ? 'O total do pedido mudou. Confira o pedido e tente novamente.' : undefined;
  }

  /**
   * A line is cheap when no version of its product allows its value. A product without versions
   * therefore counts as cheap as well.
   */
  private barata(local: string, linha: ProdutoPedido, { cliente }: Pedido): boolean {
    if (temQuantidadeNegativa(linha)) return true;
    const produtos = this.versoes.de<Produto>(`locais/${local}/produtos/${linha.produto.id}`);
    const { config } = this.business.documents.get<Local>(`locais/${local}`) ?? {};
    const adicionais = (linha.produto.adicionais ?? []).map(({ ingrediente }) => ingrediente.id);
    const ingredientes = adicionais.map((id) => [id, this.maisBarato(local, id)] as const);
    const atuais = new Map(ingredientes.filter((par): par is [string, Ingrediente] => !!par[1]));
    return !produtos.some((produto) => {
      // Redeemed units count only if this version can be exchanged and the customer has an
      // account. Otherwise the line is priced as if none were redeemed.
      const premio = linha.qntResgatado && produto.fidelidade?.trocar && this.contas.ler(local, cliente);
      const cobrada = premio ? linha : { ...linha, qntResgatado: 0 };
      return linha.valor >= menorValor(cobrada, produto, atuais, config) - FOLGA;
    });
  }

  /**
   * `toSorted` leaves the list from `versoes` in its order. Without versions the answer is
   * undefined, and the caller drops that ingredient from its map.
   */
  private maisBarato(local: string, id: string): Ingrediente | undefined {
    const versoes = this.versoes.de<Ingrediente>(`locais/${local}/ingredientes/${id}`);
    return versoes.toSorted((a, b) => numero(a.preco) - numero(b.preco))[0];
  }

  /** Only where the fee follows from the address. That of a distance depends on a route, which may not be known. */
  private taxaBaixa(local: string, pedido: Pedido, semDescontos: number): boolean {
    const { tipo, endereco_entrega: endereco, valor_entrega } = pedido;
    if (tipo !== TipoPedido.entregar) return false;
    const { documents } = this.business;
    const taxas = documents.find<TaxaEntrega>(`locais/${local}/taxas_entrega`);
    return !this.versoes.de<Local>(`locais/${local}`).some((versao) => {
      const { taxaGratisPorValor, taxaPorKm, valorTaxaQualquer } = versao;
      // Compared with null because a flat fee of 0 is a real fee and goes before the other rules.
      if ((valorTaxaQualquer ?? null) !== null) return valor_entrega >= numero(valorTaxaQualquer) - FOLGA;
      const gratis = numero(taxaGratisPorValor);
      // With free delivery from 50, a sum of 56 including a fee of 6 leaves 50, so whatever fee
      // was sent will do.
      if (taxaPorKm?.isTaxaPorKm || (gratis && semDescontos - valor_entrega >= gratis - FOLGA)) return true;
      // The address picks the fee from the current list; only its amount is then looked up among
      // the versions. An address that matches none is not objected to here.
      const taxa = taxaDoBairro(taxas, endereco, versao.endereco?.cidade);
      if (!taxa) return true;
      const valores = this.versoes.de<TaxaEntrega>(`locais/${local}/taxas_entrega/${taxa.id}`);
      return valores.some(({ valor }) => valor_entrega >= numero(valor) - FOLGA);
    });
  }

  /** The most that points can take off; whether the customer has them is seen to when they are booked. */
  private descontoFidelidade(local: string, pedido: Pedido, semDescontos: number): number {
    const usuario = this.contas.ler(local, pedido.cliente);
    if (!pedido.desc || !usuario) return 0;
    const descontos = this.versoes.de<Local>(`locais/${local}`).map(({ fidelidade }) => {
      if (!fidelidade?.on || fidelidade.tipo === 'produto' || foraDoPrograma(fidelidade, usuario)) return 0;
      const ganhos = pontosGanhos(fidelidade, { ...pedido, valor_total: semDescontos });
      // With `limDes` 100, 30 points earned and `descPt` 0.10, the larger count gives 10. The best
      // version wins.
      return Math.max(Number(fidelidade.limDes ?? 0), ganhos) * numero(fidelidade.descPt);
    });
    return Math.max(...descontos);
  }

  /** What the coupon takes off at most; nothing when it cannot be used. */
  private reducaoDoCupom(local: string, pedido: Pedido & { id: string }, valor_total: number, aceito?: Pedido): number {
    const { cliente, cupomId, valor_entrega } = pedido;
    const caminho = `locais/${local}/cupons_desconto/${cupomId}`;
    const base = { ...pedido, valor_total, valor_entrega };
    const reducoes = this.versoes.de<Cupom>(caminho).map((cupom) => descontarCupom(base, cupom)?.reducao ?? 0);
    // A coupon the order already had is not tested again, but its reduction is worked out on the
    // new contents.
    if (aceito?.cupomId === cupomId) return Math.max(0, ...reducoes);
    const { documents, clock } = this.business;
    const { timezone } = documents.get<Local>(`locais/${local}`) ?? {};
    // The day as it was an hour ago in the business's time zone: at 00:30 it is still the day
    // before, so a coupon that ended at midnight is accepted a little longer.
    const ontem = diaEm(new Date(clock.now().getTime() - 60 * 60 * 1000), timezone);
    const uid = cliente?.uid;
    const usos = uid ? documents.find(`${caminho}/clientes`, { where: { uid } }).length : 0;
    // `reducoes` is matched by index, so both reads must give the versions in the same order. The
    // search for earlier orders stands last and runs only for a first-purchase coupon that passed
    // everything else.
    const validos = this.versoes.de<Cupom>(caminho).map((cupom, i) => {
      const recusado =
        !cupom.on ||
        expirou(cupom, ontem) ||
        limiteAlcancado(cupom, usos) ||
        abaixoDoMinimo(base, cupom) ||
        recusaPromocao({ produtos: pedido.produtos ?? [] }, cupom) ||
        (cupom.primeiraCompra && this.jaComprou(local, pedido));
      return recusado ? 0 : reducoes[i]!;
    });
    return Math.max(0, ...validos);
  }

  /**
   * The order itself is left out, or changing it would count as an earlier purchase. Orders still
   * being put together do not count either.
   */
  private jaComprou(local: string, { id, cliente }: Pedido): boolean {
    const where = { 'cliente.uid': cliente?.uid ?? null };
    const pedidos = this.business.documents.find<Pedido>(`locais/${local}/pedidos`, { where });
    return pedidos.some((outro) => outro.id !== id && outro.status !== StatusPedido.emCadastro);
  }
}

/**
 * `a` is the accepted line, and swapping the two reverses the test. If 2 units were accepted for
 * 20, then 1 for 20 is the same line, but 3 for 20 is checked afresh.
 */
function mesmaLinha(a: ProdutoPedido, b: ProdutoPedido): boolean {
  const iguais = a.id === b.id && a.produto.id === b.produto.id && a.qntResgatado === b.qntResgatado;
  return iguais && a.valor <= b.valor && (a.qnt ?? 1) >= (b.qnt ?? 1) && (a.peso ?? 0) >= (b.peso ?? 0);
}

/**
 * Only neighbourhood and city are compared, so a new street within them keeps the accepted fee,
 * provided the fee has not gone down.
 */
function mesmaEntrega(pedido: Pedido, aceito: Pedido | undefined): boolean {
  const lugar = ({ endereco_entrega: e }: Pedido) => [e?.bairro, e?.cidade].join();
  return !!aceito && lugar(pedido) === lugar(aceito) && pedido.valor_entrega >= aceito.valor_entrega;
}
