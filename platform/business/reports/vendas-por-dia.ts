import type { Local } from '../../../app/core/business-document/local';
import { diasEntre, somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { Periodo } from '../../../app/core/time/periodos';
import { linhasGuardadas } from '../../../app/orders/record/linhas-guardadas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { BalancoDoProduto } from '../../../app/reports/balanco-do-produto';
import { vendasDosInsumos, type VendasDosInsumos } from '../../stock/vendas-dos-insumos';
import { LIMITS } from '../../limits';
import type { Business } from '../business';
import { toFields, type Stored } from '../frame/plain-values';
import { fusoDoLocal } from '../hours/fuso-do-local';
import { nosDias } from '../hours/nos-dias';
import { balancoDosProdutos, semIntervalos } from './balanco-dos-produtos';
import { DAS_VENDAS, vendasDoDia, type VendasDoDia } from './vendas-do-dia';

/** Days that have to be added up, "vendas-a-somar/centro/2024-03-10", with a mark that changes; and those that are. */
const PENDENTE = 'vendas-a-somar/';
const SOMADO = 'vendas-do-dia/';
const PRODUTOS = 'produtos-vendidos/';
const INSUMOS = 'insumos-vendidos/';
const POR_VEZ = 10;
const NINGUEM_VENDIA = '2000-01-01';
const UM_DIA_MS = 24 * 60 * 60 * 1000;
/** Orders whose single sales a document holds, as a rule. */
const POR_PARTE = 250;
const MAIOR_PARTE = 0.9 * LIMITS.document;
const LIDOS = ['data_insercao', ...DAS_VENDAS];

type ProdutosDoDia = Record<string, BalancoDoProduto>;

interface Alcance {
  from?: Date;
  until?: Date;
  limit?: number;
  only: string[];
}

/** All single sales of a day, or as many as a document holds: then others of the same day follow it. */
interface Balancos {
  dia: Date;
  produtos: ProdutosDoDia;
}

/**
 * Keeps what was sold on each day, and of each product. A day is added up anew from its orders soon after one of them has
 * changed, so corrections are in it, and nobody who finishes an order waits for it. Whoever asks for a period has its
 * days added up first. A day has hundreds of orders, and others get their turn while they are read.
 */
export class VendasPorDia {
  /** One day after the other, so that none is stored as it was before. */
  private ultimo = Promise.resolve();

  constructor(
    private readonly business: Pick<Business, 'clock' | 'documents' | 'memory' | 'movimentos' | 'vinculos'>,
  ) {}

  acompanhar({ duties, timetable }: Pick<Business, 'duties' | 'timetable'>): void {
    const { documents, memory } = this.business;
    duties.follow<Pedido>('pedidos', ({ before, after, local }) => {
      for (const pedido of [before, after]) {
        if (pedido?.status !== StatusPedido.finalizado || !pedido.data_hora) continue;
        this.marcar(local, diaEm(pedido.data_hora, fusoDoLocal(documents, local)));
      }
    });
    duties.follow<Local>('locais', ({ before, after, local }) => {
      if (before && after && before.timezone !== after.timezone) this.somarTodos(local);
    });
    // Orders that were stored before the days were added up are in none of them.
    if (memory.once('vendas-somadas-por-sabor')) {
      for (const { id } of documents.find('locais', { only: [] })) this.somarTodos(id);
    }
    let ocupado = false;
    timetable.every(1, () => {
      if (ocupado) return;
      for (const chave of memory.keys(PENDENTE, `${PENDENTE}~`, POR_VEZ)) void this.somar(chave);
      ocupado = true;
      void this.ultimo.then(() => (ocupado = false));
    });
  }

  /** Waits for what is being added up. */
  async parar(): Promise<void> {
    await this.ultimo;
  }

  /** The days of a period that had sales, in their order. Others get their turn after each of them. */
  async *ler(local: string, periodo: Periodo): AsyncGenerator<VendasDoDia & { dia: string }> {
    for await (const [dia, vendas] of this.somas<VendasDoDia>(SOMADO, local, periodo)) yield { dia, ...vendas };
  }

  /** The same by product, without the single sales. */
  async *lerProdutos(local: string, periodo: Periodo): AsyncGenerator<ProdutosDoDia> {
    for await (const [, produtos] of this.somas<ProdutosDoDia>(PRODUTOS, local, periodo)) yield produtos;
  }

  /** And with them. */
  async *lerIntervalos(local: string, periodo: Periodo): AsyncGenerator<ProdutosDoDia> {
    for await (const [dia] of this.somas(PRODUTOS, local, periodo)) {
      // Not while they are being stored, one after the other.
      await this.ultimo;
      for (let i = 0, parte; (parte = this.lerParte(local, dia, i)); i++) yield parte.produtos;
    }
  }

  /** What came in for each stock item. */
  async *lerInsumos(local: string, periodo: Periodo): AsyncGenerator<VendasDosInsumos> {
    for await (const [, insumos] of this.somas<VendasDosInsumos>(INSUMOS, local, periodo)) yield insumos;
  }

  private async *somas<Soma>(
    prefixo: string,
    local: string,
    { inicio, termino }: Periodo,
  ): AsyncGenerator<[dia: string, soma: Soma]> {
    const { memory } = this.business;
    const chaves = (prefixo: string) => memory.keys(`${prefixo}${local}/${inicio}`, `${prefixo}${local}/${termino}~`);
    for (const chave of chaves(PENDENTE)) await this.somar(chave);
    for (const chave of chaves(prefixo)) {
      const soma = memory.get<Soma>(chave);
      // The only sale of a day may be deleted while the days before it are read.
      if (soma) yield [chave.slice(-inicio.length), soma];
      await new Promise(setImmediate);
    }
  }

  private lerParte(local: string, dia: string, parte: number): Stored<Balancos> | undefined {
    return this.business.documents.get<Balancos>(caminhoDaParte(local, dia, parte));
  }

  private somarTodos(local: string): void {
    const { clock, documents } = this.business;
    // An order may bear the date of a year to come, and nobody waits for all the days until then.
    const until = new Date(clock.now().getTime() + UM_DIA_MS);
    const ultimos = [true, false].flatMap((pago) =>
      documents.find<Pedido>(`locais/${local}/pedidos`, finalizados(pago, { until, limit: 1, only: ['data_hora'] })),
    );
    const ultimo = ultimos
      .map(({ data_hora }) => diaEm(data_hora!))
      .sort()
      .at(-1);
    if (!ultimo) return;
    // In another time zone the first and the last shift may lie on the days beside.
    const fim = somarDias(ultimo, 1);
    for (let dia = somarDias(this.primeiroDia(local, ultimo), -1); dia <= fim; dia = somarDias(dia, 1)) {
      this.marcar(local, dia);
    }
  }

  /** Found by halves: an index in the other direction would slow down every order. */
  private primeiroDia(local: string, ultimo: string): string {
    const { documents } = this.business;
    const pedidos = `locais/${local}/pedidos`;
    let [de, ate] = [NINGUEM_VENDIA, ultimo];
    while (de < ate) {
      const meio = somarDias(de, Math.floor(diasEntre(de, ate) / 2));
      const alcance = { until: momentoDe(somarDias(meio, 1)), limit: 1, only: [] };
      const vendeu = [true, false].some((pago) => documents.find(pedidos, finalizados(pago, alcance)).length);
      if (vendeu) ate = meio;
      else de = somarDias(meio, 1);
    }
    return de;
  }

  private marcar(local: string, dia: string): void {
    this.business.memory.set(`${PENDENTE}${local}/${dia}`, crypto.randomUUID());
  }

  private somar(chave: string): Promise<void> {
    this.ultimo = this.ultimo.then(() => this.somarPendente(chave)).catch(console.error);
    return this.ultimo;
  }

  private async somarPendente(chave: string): Promise<void> {
    const { memory } = this.business;
    const marca = memory.get(chave);
    // Somebody else has asked for it meanwhile.
    if (!marca) return;
    try {
      const [local, dia] = chave.slice(PENDENTE.length).split('/') as [string, string];
      await this.somarDia(local, dia);
    } finally {
      // A day that cannot be added up holds up no other. One that has changed meanwhile is added up once more.
      if (memory.get(chave) === marca) memory.remove(chave);
    }
  }

  private async somarDia(local: string, dia: string): Promise<void> {
    const { documents } = this.business;
    const { config } = documents.get<Local>(`locais/${local}`) ?? {};
    const doDia = { ...nosDias({ inicio: dia, termino: dia }, fusoDoLocal(documents, local)), only: LIDOS };
    // Both begin at the same moment, so that an order that is being paid is in one of them.
    const [pagos, outros] = await Promise.all([this.lerDia(local, true, doDia), this.lerDia(local, false, doDia)]);
    const finalizados = [...pagos, ...outros];
    // What was sold on credit has left the stock, too.
    const linhas = finalizados.flatMap(({ produtos }) => produtos);
    this.guardar(`${SOMADO}${local}/${dia}`, finalizados.length ? vendasDoDia(finalizados) : undefined);
    this.guardar(
      `${INSUMOS}${local}/${dia}`,
      linhas.length ? vendasDosInsumos(this.business, local, linhas) : undefined,
    );
    const balanco = balancoDosProdutos(pagos, config);
    this.guardar(`${PRODUTOS}${local}/${dia}`, pagos.length ? semIntervalos(balanco) : undefined);
    let parte = 0;
    for (const produtos of pagos.length ? emPartes(pagos, config, balanco) : []) {
      // Whoever reads them page by page goes on after the moment of the last one.
      const quando = new Date(doDia.from.getTime() + parte);
      documents.set(caminhoDaParte(local, dia, parte++), { dia: quando, produtos });
      await new Promise(setImmediate);
    }
    documents.together(() => {
      for (; this.lerParte(local, dia, parte); parte++) documents.remove(caminhoDaParte(local, dia, parte));
    });
  }

  private guardar(chave: string, soma: object | undefined): void {
    if (soma) this.business.memory.set(chave, soma);
    else this.business.memory.remove(chave);
  }

  private async lerDia(local: string, pago: boolean, doDia: Alcance): Promise<Stored<Pedido>[]> {
    const { documents } = this.business;
    const pedidos: Stored<Pedido>[] = [];
    for await (const fatia of documents.findInSlices<Pedido>(`locais/${local}/pedidos`, finalizados(pago, doDia))) {
      pedidos.push(...fatia.map((pedido) => ({ ...pedido, produtos: linhasGuardadas(pedido.produtos) })));
    }
    return pedidos;
  }
}

function caminhoDaParte(local: string, dia: string, parte: number): string {
  return `locais/${local}/balancos_produtos/${dia}${parte ? `-${parte + 1}` : ''}`;
}

/**
 * What these orders hold of each product, in documents that can be stored. The newest orders come first, and go last.
 * `soma` is that of all of them.
 */
function* emPartes(pedidos: Stored<Pedido>[], config: Local['config'], soma?: ProdutosDoDia): Generator<ProdutosDoDia> {
  if (pedidos.length <= POR_PARTE) {
    const produtos = soma ?? balancoDosProdutos(pedidos, config);
    if (pedidos.length < 2 || JSON.stringify(toFields(produtos)).length < MAIOR_PARTE) return yield produtos;
  }
  const meio = Math.floor(pedidos.length / 2);
  yield* emPartes(pedidos.slice(meio), config);
  yield* emPartes(pedidos.slice(0, meio), config);
}

/** The newest first, as the app looks for them, whose index serves here, too. */
function finalizados(pago: boolean, alcance: Alcance) {
  return {
    where: { status: StatusPedido.finalizado, pago },
    orderBy: 'data_hora',
    descending: true,
    // Nobody knows when the others were sold.
    from: new Date(0),
    ...alcance,
  };
}
