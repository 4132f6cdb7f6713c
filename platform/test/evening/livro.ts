import assert from 'node:assert/strict';
import { isDeepStrictEqual } from 'node:util';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { diaEm } from '../../../app/core/time/fuso';
import { ehRascunho, encerrado } from '../../../app/orders/movimentos';
import { faltaPagar, partesDoPagamento } from '../../../app/orders/record/partes-pagas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { vendidoAPrazo } from '../../../app/orders/record/recebimentos';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import type { Data } from '../../business/frame/plain-values';
import { ultimoTurno } from '../../business/hours/turno';
import { antesDaLoja, comALoja } from '../../business/orders/com-a-loja';
import { vale } from '../../business/orders/vale';
import type { Platform } from '../../platform';
import { Balanco, pratosDe, recebido, soma, type Guardado, type Porcoes } from './balanco';

const { dinheiro, maquininha, pix, pixOnline, online } = FormaPagamentoTipo;
const NA_LOJA = [dinheiro, maquininha, pix, null];
/** So long the staff goes on at a price, and a customer. */
const UM_DIA_MS = 25 * 60 * 60_000;
const UMA_HORA_MS = 61 * 60_000;

/** What is to be paid for an order, by what its customer was given. Amounts are in cents. */
interface Conta {
  /** The kitchen has made it, or the staff has served it. */
  entregue: boolean;
  /** Units of each dish that are no reward, and what they cost on the menu. */
  pratos: Map<string, Porcoes>;
  taxa: number;
  /** For when it was agreed, and when. */
  marcado: number;
  desde: number;
  /** The most that came in for them. */
  emDinheiro: number;
  noApp: number;
}

/**
 * The books of somebody who stands between the kitchen and the drawer. What has left them he expects to be paid, owed or
 * taken off with a name, whatever the orders say of themselves. Only the management may take anything back.
 */
export class Livro {
  private contas = new Map<string, Conta>();
  private antes = new Map<string, Guardado>();
  private readonly precos: [desde: number, preco: number][] = [];
  private readonly balanco: Balanco;

  constructor(
    private readonly platform: Pick<Platform, 'clock' | 'documents' | 'insumos'>,
    private readonly local: string,
  ) {
    this.balanco = new Balanco(platform, local);
    this.precoMudou();
  }

  precoMudou(): void {
    const { preco } = this.platform.documents.get<Data>(`locais/${this.local}/produtos/prato`)!;
    this.precos.push([this.platform.clock.now().getTime(), centavos(preco as string)]);
  }

  /** After somebody has done something. `historia` tells of all that was done. */
  conferir(quem: string, historia: string[]): void {
    const pedidos = this.platform.documents.find<Pedido>(`locais/${this.local}/pedidos`);
    const contas = pedidos.map((pedido) => [pedido.id, this.somar(pedido, quem)] as const);
    this.contas = new Map(contas.flatMap(([id, conta]) => (conta ? [[id, conta]] : [])));
    const faltas = [
      ...pedidos.flatMap((pedido) => this.faltas(pedido, quem).map((falta) => `${pedido.id}: ${falta}`)),
      ...this.balanco.conferir(pedidos, this.antes),
    ];
    this.antes = new Map(pedidos.map((pedido) => [pedido.id, pedido]));
    if (faltas.length) assert.fail([...historia, ...faltas].join('\n'));
  }

  /** When all that was due is done: what was open when a shift ended has come along to the next one. */
  conferirTurno(historia: string[]): void {
    const haPouco = this.platform.clock.now().getTime() - 5 * 60 * 60_000;
    const sumidos = [...this.antes.values()].filter((pedido) => this.sumiu(pedido, haPouco));
    if (sumidos.length) assert.fail([...historia, `${sumidos.map(({ id }) => id).join()} on no screen`].join('\n'));
  }

  /** The staff sees the orders of the last shift alone. Whether this one was placed since that moment, and is in none. */
  private sumiu(pedido: Guardado, desde: number): boolean {
    const { data_hora, data_insercao, status } = pedido;
    const aberto = !encerrado(pedido) && !antesDaLoja(pedido) && status !== StatusPedido.agendado;
    return aberto && Number(data_insercao) > desde && Number(data_hora) !== this.inicioDoTurno;
  }

  private get inicioDoTurno(): number {
    return Number(ultimoTurno(this.platform.documents, this.local)!.inicio);
  }

  private somar(pedido: Guardado, quem: string): Conta | undefined {
    const { id, status, cliente, cliente_solicitou, data_confirmacao, data_entrega, atendente } = pedido;
    const [antes, anterior, agora] = [this.contas.get(id), this.antes.get(id), this.platform.clock.now().getTime()];
    const podeTirar = quem === 'ana';
    const pagou = anterior && !ehRascunho(anterior) && recebido(anterior, ...NA_LOJA) > 0;
    const fica = (antes?.entregue || pagou) && !podeTirar ? antes : undefined;
    // Whoever refuses what nobody has begun gives nothing away.
    if (status === StatusPedido.rejeitado && cliente_solicitou && !data_confirmacao) return undefined;
    // What the staff has only begun, nobody has sold.
    if (!vale(pedido) || (ehRascunho(pedido) && !cliente_solicitou)) return fica;

    // What a customer has agreed on for one day he does not have for it on another.
    const marcado = pedido.agendado ? Number(pedido.agendamento?.inicio) : 0;
    const [para, eraPara] = [marcado, antes?.marcado].map((quando) => diaEm(new Date(quando || agora)));
    const esperou = !marcado && !antes?.marcado && agora - (antes?.desde ?? agora) > UM_DIA_MS;
    const outroDia = para !== eraPara || esperou;
    const mudou = cliente_solicitou && quem === cliente?.uid && !isDeepStrictEqual(pedido, anterior);
    const denovo = outroDia && mudou && comALoja(pedido);

    const pratos = new Map(fica?.pratos);
    const preco = this.menorPreco(mudou ? UMA_HORA_MS : UM_DIA_MS);
    for (const [prato, tem] of pratosDe(pedido)) {
      const tinha = (!denovo && antes?.pratos.get(prato)) || { qnt: 0, valor: 0, tamanho: 0 };
      const menor = fica ? tinha : { qnt: 0, valor: 0, tamanho: 0 };
      const restam = Math.min(Math.max(tem.qnt, menor.qnt), tinha.qnt);
      const novas = Math.max(tem.qnt - tinha.qnt, 0);
      // What is chosen anew has the price of that moment.
      const unidade = Math.min(tinha.valor / (tinha.qnt || 1), tem.tamanho === tinha.tamanho ? Infinity : preco);
      // What is weighed anew is the same plate, unless it has doubled, and has the price that this one had.
      const noPrato = prato === 'queijo' ? Math.min(novas, tinha.qnt) : 0;
      const valor = unidade * restam + noPrato * this.menorPreco(Infinity) + (novas - noPrato) * preco;
      const tamanho = Math.max(tem.tamanho, menor.tamanho);
      pratos.set(prato, podeTirar ? tem : { qnt: restam + novas, valor, tamanho });
    }
    const doCliente = centavos(pedido.cupom) + centavos(pedido.desc);
    const dosPratos = Math.max(centavos(somaDasLinhas(pedido.produtos)) - doCliente, 0);
    const pelosPratos = Math.min(dosPratos, centavos(pedido.valor_total));
    return {
      entregue: Boolean(fica?.entregue) || !(antesDaLoja(pedido) || (comALoja(pedido) && !atendente)),
      pratos,
      marcado,
      desde: (!denovo && antes?.desde) || agora,
      taxa: Math.max(fica?.taxa ?? 0, data_entrega ? centavos(pedido.valor_entrega) : 0),
      emDinheiro: Math.max(fica?.emDinheiro ?? 0, Math.min(recebido(pedido, dinheiro), pelosPratos)),
      noApp: Math.max(fica?.noApp ?? 0, recebido(pedido, online, pixOnline)),
    };
  }

  private faltas(pedido: Guardado, quem: string): string[] {
    const conta = this.contas.get(pedido.id);
    if (!conta) return [];
    const devido = [...conta.pratos.values()].reduce((soma, { valor, tamanho }) => soma + valor + tamanho, conta.taxa);
    if (!vale(pedido)) return devido ? [`${devido} were served, and are no sale`] : [];
    const { produtos, acrescimo, valor_entrega, cupom, desc, atendente, cliente, pago } = pedido;
    const desconto = centavos(pedido.descontoEquipe);
    const aMais = centavos(acrescimo) + (conta.taxa ? 0 : centavos(valor_entrega));
    const cobrado = centavos(pedido.valor_total) - aMais + desconto + centavos(cupom) + centavos(desc);
    // What is still to be paid in cash, whoever says now that it has not been.
    const aReceber = pago ? 0 : soma(partesDoPagamento(pedido, faltaPagar(pedido)), dinheiro);
    const tirado = Math.max(cheio(pedido) - centavos(pedido.valor_total) - centavos(cupom) - centavos(desc), 0);
    const noApp = recebido(pedido, online, pixOnline);
    // What comes in the app has really come.
    const emDinheiro = recebido(pedido, dinheiro) + aReceber + Math.min(tirado, desconto) + noApp;
    const metade = (centavos(somaDasLinhas(produtos)) + centavos(valor_entrega)) / 2;
    const deu = quem && desconto > centavos(this.antes.get(pedido.id)?.descontoEquipe) + 1;
    const casos: [boolean, string][] = [
      [cobrado < devido - 1, `${devido} were served, and ${cobrado} are charged`],
      [emDinheiro < conta.emDinheiro - 1, `of ${conta.emDinheiro} in cash ${emDinheiro} are left`],
      [noApp < conta.noApp - 1, `of ${conta.noApp} from the app ${noApp} are left`],
      [centavos(cupom) > metade + 1, `a coupon for half of it gives ${cupom}`],
      [Boolean(desconto && (deu ? atendente?.uid !== quem : !atendente)), `${quem} has not signed the discount`],
      [this.sumiu(pedido, this.inicioDoTurno), 'it is on no screen'],
      [vendidoAPrazo(pedido) && !pago && cliente?.uid !== 'eva', `${cliente?.uid} has no credit`],
    ];
    return casos.flatMap(([errado, falta]) => (errado ? falta : []));
  }

  private menorPreco(duracao: number): number {
    const desde = this.platform.clock.now().getTime() - duracao;
    const valiam = this.precos.filter((_, i) => (this.precos[i + 1]?.[0] ?? Infinity) >= desde);
    return Math.min(...valiam.map(([, preco]) => preco));
  }
}

/** Before anything is taken off. */
function cheio({ produtos, valor_entrega, acrescimo }: Guardado): number {
  return centavos(somaDasLinhas(produtos)) + centavos(valor_entrega) + centavos(acrescimo);
}
