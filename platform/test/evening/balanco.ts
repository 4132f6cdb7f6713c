/*
 * Works out from the orders what the shop's own totals ought to say, and returns a sentence for
 * each disagreement, or an empty list when they agree. `Livro` calls `conferir` after each step
 * with the orders of now and of the step before. Between calls this class remembers, per order,
 * what came in and what its rewards cost, as neither can be told from the present orders alone.
 * Registers are held against a range, the other sums against an exact figure, and loyalty accounts
 * against an upper limit. The functions at the end reduce order lines and receipts to sums in
 * cents, which `Livro` uses too.
 */
import type { Usuario } from '../../../app/accounts/usuario';
import type { Local } from '../../../app/core/business-document/local';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import type { Cupom } from '../../../app/customers/cupom';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import { unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { encerrado } from '../../../app/orders/movimentos';
import { lerLinhas } from '../../../app/orders/record/ler-pedido';
import { faltaPagar } from '../../../app/orders/record/partes-pagas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { recebimentos, vendidoAPrazo, type Recebimento } from '../../../app/orders/record/recebimentos';
import { StatusProduto } from '../../../app/orders/record/produto-pedido';
import type { Stored } from '../../business/frame/plain-values';
import { antesDaLoja } from '../../business/orders/com-a-loja';
import { vale } from '../../business/orders/vale';
import type { Platform } from '../../platform';
import { MASSA, PESSOAS, PONTOS, TAMANHOS } from './loja';

const { dinheiro, maquininha, pix, pixOnline, online } = FormaPagamentoTipo;
/**
 * The position in this list is the index into `Gaveta.formas`, so the order must stay the same
 * between calls. Null stands here for receipts without a form, which count as money too.
 */
const FORMAS = [null, dinheiro, maquininha, pix, pixOnline, online];

export type Guardado = Stored<Pedido> & { id: string };

/** What an order has brought in each way, in cents, and how much the registers can say: some came or went while none was open. */
interface Gaveta {
  formas: number[];
  /**
   * Grows with each rise of a single form and never shrinks. 2000 that move from cash to pix make
   * it 4000, though the order still has only 2000.
   */
  entrou: number;
  minimo: number;
  maximo: number;
}

/** Registers, debts, days, charges, stock and loyalty accounts say the same as the orders. */
export class Balanco {
  /**
   * By the order's id. An entry stays when its order is no longer among those passed in, so it
   * goes on counting in the range for the registers.
   */
  private readonly gavetas = new Map<string, Gaveta>();
  /** Rewards, and what they cost when they were taken. */
  private readonly premios = new Map<string, { unidades: number; custo: number }>();

  constructor(
    private readonly platform: Pick<Platform, 'documents' | 'insumos'>,
    private readonly local: string,
  ) {}

  /**
   * Needs a call after each step: what changes between two calls is seen only as the difference,
   * and is judged by whether a register is open now.
   */
  conferir(pedidos: Guardado[], antes: Map<string, Guardado>): string[] {
    const caixas = this.listar<CaixaFinanceiro>('caixas_financeiro');
    const { qntProdutos } = this.platform.documents.get<Local>(`locais/${this.local}`)!.fidelidade!;
    for (const pedido of pedidos) {
      const aberto = caixas.some(({ status }) => status === 'aberto');
      // An order seen for the first time in an ended state counts as just ended, because it has no
      // earlier status.
      this.guardar(pedido, aberto, encerrado(pedido) && antes.get(pedido.id)?.status !== pedido.status);
      const unidades = vale(pedido) ? unidadesResgatadas(lerLinhas(pedido.produtos)) : 0;
      // The cost is set only when the number of units changes, so a later change of `qntProdutos`
      // does not reprice rewards already taken. At 5 products each, 2 units cost 10; an order that
      // no longer counts falls back to 0.
      if (unidades === (this.premios.get(pedido.id)?.unidades ?? 0)) continue;
      this.premios.set(pedido.id, { unidades, custo: unidades * qntProdutos });
    }
    const gavetas = [...this.gavetas.values()];
    const nosCaixas = somar(caixas, ({ saldoFinal }) => centavos(saldoFinal));
    const minimo = somar(gavetas, (gaveta) => gaveta.minimo);
    const maximo = somar(gavetas, (gaveta) => gaveta.maximo);
    const fora = nosCaixas < minimo || nosCaixas > maximo;
    return [
      ...(fora ? [`The registers hold ${nosCaixas}, and not from ${minimo} to ${maximo}`] : []),
      ...this.conferirSomas(pedidos),
      ...PESSOAS.flatMap((uid) => this.conferirPontos(uid, pedidos)),
    ];
  }

  /**
   * Narrows or widens what the registers may hold for one order. If 2000 come in while none is
   * open, the range becomes 0 to 2000; 500 more with one open make it 0 to 2500. If the order then
   * ends with a register open, it is exactly 2500.
   */
  private guardar(pedido: Guardado, caixaAberto: boolean, terminou: boolean): void {
    const formas = FORMAS.map((forma) => recebido(pedido, forma));
    const antes = this.gavetas.get(pedido.id) ?? { formas: FORMAS.map(() => 0), entrou: 0, minimo: 0, maximo: 0 };
    const mudancas = formas.map((valor, i) => valor - antes.formas[i]!);
    const entrou = antes.entrou + somar(mudancas, (mudanca) => Math.max(mudanca, 0));
    // A range that is a single figure remains one while a register is open or nothing moves. Once
    // it is wider, later steps with an open register do not settle it, except the one that ends
    // the order.
    const exato = antes.minimo === antes.maximo && (caixaAberto || !mudancas.some(Boolean));
    // When it comes to its end, they hear of everything.
    const certo = exato || (caixaAberto && terminou);
    const tem = somar(formas, (valor) => valor);
    // The lower end keeps the smallest total so far, in case the registers missed a later receipt.
    // The upper end is all that ever came in, in case they missed what was taken back.
    const [minimo, maximo] = certo ? [tem, tem] : [Math.min(antes.minimo, tem), entrou];
    this.gavetas.set(pedido.id, { formas, entrou, minimo, maximo });
  }

  private conferirSomas(pedidos: Guardado[]): string[] {
    const devidos = pedidos.filter((pedido) => vendidoAPrazo(pedido) && !pedido.pago);
    const finalizados = pedidos.filter(({ status }) => status === StatusPedido.finalizado);
    // Money for a draft that has changed since goes back a little later.
    const naLoja = new Map(pedidos.filter((pedido) => !antesDaLoja(pedido)).map((pedido) => [pedido.id, pedido]));
    const pagamentos = this.listar<{ valor: number; pedido: string; status: string }>('pagamentos');
    const cobrados = pagamentos.filter(({ pedido, status }) => status === 'CONFIRMADO' && naLoja.has(pedido));
    const linhas = pedidos.filter(vale).flatMap(({ produtos }) => lerLinhas(produtos));
    // Only `prato` draws on this stock, as `abrirLoja` ties it to that dish alone. Lines of 2
    // units and of no stated quantity leave 1000 - 3 = 997.
    const feitas = linhas.filter(
      (linha) => linha.produto.id === 'prato' && linha.statusProduto !== StatusProduto.cancelado,
    );
    const massa = this.platform.insumos.buscar(this.local, `massa-${this.local}`)!;
    const caixas = this.listar<CaixaFinanceiro>('caixas_financeiro');
    const { qntUtilizado } = this.platform.documents.get<Cupom>(`locais/${this.local}/cupons_desconto/metade`)!;
    const somas: [oQue: string, tem: number, devia: number][] = [
      ['uses of the coupon', qntUtilizado, pedidos.filter((pedido) => vale(pedido) && pedido.cupomId).length],
      [
        'cash',
        somar(caixas, ({ recebimentosDinheiro }) => centavos(recebimentosDinheiro)),
        somar(pedidos, (pedido) => recebido(pedido, dinheiro)),
      ],
      ['stock', massa.quantidade, MASSA - somar(feitas, ({ qnt = 1 }) => qnt)],
      [
        'debts',
        somar(this.listar<{ valorPendenteTotal: number }>('clientes_prazo'), (um) => centavos(um.valorPendenteTotal)),
        somar(devidos, (pedido) => centavos(faltaPagar(pedido))),
      ],
      [
        'sales of all days',
        somar(this.listar<{ totalPedidos: number }>('balancos_diario'), (dia) => centavos(dia.totalPedidos)),
        somar(finalizados, ({ valor_total }) => centavos(valor_total)),
      ],
      [
        'charges',
        somar(cobrados, ({ valor }) => centavos(valor)),
        somar([...naLoja.values()], (pedido) => recebido(pedido, online, pixOnline)),
      ],
    ];
    // The comparison is strict, without any tolerance for rounding, so both sides must be in the
    // same unit: cents for money, plain counts for coupon and stock.
    return somas.flatMap(([oQue, tem, devia]) => (tem === devia ? [] : `${oQue}: ${tem}, and not ${devia}`));
  }

  /** Nobody has more than he was given in the beginning and has paid for since. */
  private conferirPontos(uid: string, pedidos: Guardado[]): string[] {
    const { score, scoreProdutos } = this.platform.documents.get<Usuario>(`locais/${this.local}/usuarios/${uid}`)!;
    // Points and rewards are added back for each order that counts, but earned only on finished
    // ones. An order still under way thus explains what was spent and gives nothing yet.
    const seus = pedidos.filter((pedido) => pedido.cliente?.uid === uid && vale(pedido));
    const pagos = seus.filter(({ status }) => status === StatusPedido.finalizado);
    const pontos = score! + somar(seus, ({ desc }) => desc ?? 0);
    const produtos = scoreProdutos! + somar(seus, ({ id }) => this.premios.get(id)?.custo ?? 0);
    // What is weighed counts as one.
    const comprados = pagos.flatMap((pedido) => lerLinhas(pedido.produtos));
    // Both figures are surpluses. Starting with 5 points, a finished order of 47 earns 4, so score
    // and discounts together may reach 9. Of 3 units with 1 redeemed, 2 count as bought.
    const demais = [
      pontos - PONTOS - somar(pagos, ({ valor_total }) => Math.floor(valor_total / 10)),
      produtos -
        PONTOS -
        somar(comprados, ({ qnt, peso, qntResgatado }) => (peso ? 1 : (qnt ?? 1)) - (qntResgatado ?? 0)),
    ];
    // Having too little is not reported. When one figure is above zero the message shows both, so
    // the other may be negative.
    return demais.some((sobra) => sobra > 0) ? [`${uid} has ${demais.join(' points and ')} products too many`] : [];
  }

  private listar<Tipo>(colecao: string): Stored<Tipo>[] {
    return this.platform.documents.find<Tipo>(`locais/${this.local}/${colecao}`);
  }
}

function somar<Item>(itens: Item[], parcela: (item: Item) => number): number {
  return itens.reduce((soma, item) => soma + parcela(item), 0);
}

/** Units of a dish that are no reward, and their price: of the dish itself, and of its size. */
export interface Porcoes {
  qnt: number;
  valor: number;
  tamanho: number;
}

/**
 * Lines of the same dish are added up under its id. The surcharge for size is kept apart from
 * `valor`, which lets `Livro` notice a changed size.
 */
export function pratosDe({ produtos }: Guardado): Map<string, Porcoes> {
  const somas = new Map<string, Porcoes>();
  for (const { produto, opcoes, qnt, peso, qntResgatado, valor } of lerLinhas(produtos)) {
    const soma = somas.get(produto.id) ?? { qnt: 0, valor: 0, tamanho: 0 };
    // A weighed line counts by its weight, or not at all once anything of it is redeemed.
    const pagas = peso ? peso * Number(!qntResgatado) : (qnt ?? 1) - (qntResgatado ?? 0);
    // For 3 large soups with 1 redeemed, 100 * 10 * 2 = 2000 cents are for the size; of a line
    // worth 6000, 4000 remain for the dish.
    const aMais = opcoes?.some(({ item }) => item?.id === 'grande') ? 100 * TAMANHOS.grande * pagas : 0;
    const tamanho = soma.tamanho + aMais;
    somas.set(produto.id, { qnt: soma.qnt + pagas, valor: soma.valor + centavos(valor) - aMais, tamanho });
  }
  return somas;
}

export function recebido(pedido: Guardado, ...formas: unknown[]): number {
  return soma(recebimentos(pedido), ...formas);
}

/**
 * Null has to be passed explicitly to count receipts without a form; with no forms given, the sum
 * is 0.
 */
export function soma(partes: Pick<Recebimento, 'fp' | 'valor'>[], ...formas: unknown[]): number {
  return partes.reduce((total, { fp, valor }) => total + (formas.includes(fp) ? centavos(valor) : 0), 0);
}
