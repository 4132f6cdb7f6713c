import { PermissaoPedido } from '../../../app/accounts/usuario';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { comFechamento } from '../../../app/orders/closing/conta-fechada';
import { mudancasAoFechar } from '../../../app/orders/gravar-pedido';
import {
  efeitoDe,
  ehRascunho,
  encerrado,
  movimentos,
  permiteMover,
  type NomeMovimento,
} from '../../../app/orders/movimentos';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { chaveDeQuem } from '../../business/accounts/senha-adm';
import type { Data } from '../../business/frame/plain-values';
import { ultimoTurno } from '../../business/hours/turno';
import { Sorteio } from '../../demo/month/sorteio';
import { lineOf, openTomorrow, orderOf } from '../orders';
import type { TestPlatform } from '../test-platform';
import { Livro } from './livro';
import { abrirLoja, PESSOAS, PRATOS, TAMANHOS, TAXA } from './loja';

const { dinheiro, maquininha, pix, pixOnline, online, prazo } = FormaPagamentoTipo;
const NA_LOJA = [dinheiro, maquininha, pix];
const ENDERECO = { logradouro: 'Rua das Flores', numero: '7', bairro: 'Centro', cidade: 'Curitiba', uf: 'PR' };

/** Who may take back what was sold. */
const DA_GERENCIA: unknown[] = [PermissaoPedido.cancelar, PermissaoPedido.excluir];

type Guardado = Pedido & { id: string };

/**
 * Ana runs the business as she should. Lia waits at its tables, and Rui and Eva are its customers: besides their work they
 * write whatever they like past the app, and may be friends. Eva may buy on credit.
 */
export class Noite {
  readonly livro: Livro;
  private readonly local: string;
  private readonly daLoja: string;
  private readonly sorteio: Sorteio;
  private vagas: Data[] = [];
  /** Customers earn dishes, and not points. */
  private readonly premia: boolean;
  /** So many orders are open at once. */
  private readonly maximo: number;
  private emMaos = '';
  private readonly copias = new Map<string, Guardado>();
  private readonly habitos = new Map<string, number[]>();

  constructor(
    private readonly server: TestPlatform,
    semente: number,
  ) {
    const { clock, documents } = server.platform;
    // The last one would be looked after to the end.
    for (const { id } of documents.find('locais')) documents.remove(`locais/${id}`);
    // Each has days of its own, so that it can be played alone.
    clock.set(new Date(Date.UTC(2030, semente % 2000, 1, 12)));
    this.local = `l${semente}`;
    this.daLoja = `locais/${this.local}`;
    this.sorteio = new Sorteio(semente);
    this.premia = this.um([true, false]);
    this.maximo = this.um([1, 1, 3, 9]);
    abrirLoja(server, this.local, this.premia ? 'produto' : 'cashback');
    documents.update(this.daLoja, { 'config.permiteAcrescimoJuros': this.um([true, true, false]) });
    // Nor has she the same rights each evening.
    const pedidos = Object.values(PermissaoPedido).filter(
      (direito) => !DA_GERENCIA.includes(direito) && this.sorteio.acontece(0.8),
    );
    const tipo = this.um(['Garçom', 'Garçom', 'Atendimento', 'Produção', 'Entregador']);
    documents.update(`${this.daLoja}/usuarios/lia`, { tipo, 'permissoes.pedidos': pedidos });
    this.abrirAgenda();
    this.livro = new Livro(server.platform, this.local);
  }

  /** Answers who has done what, and with what success. */
  async passar(): Promise<{ quem: string; feito: string }> {
    const quem = this.um(PESSOAS);
    const todos = this.todos();
    const seu = this.algum(
      todos.filter(({ cliente, cliente_solicitou }) => cliente_solicitou && cliente?.uid === quem),
    );
    const visto = this.algum(todos.filter((pedido) => !(pedido.cliente_solicitou && ehRascunho(pedido))));
    const [autor, passo] = this.habito<[string, () => Promise<unknown>]>('passar', [
      [quem, () => this.pedir(quem, seu)],
      [quem, () => this.pedir(quem, seu)],
      [quem, () => this.pedir(quem, seu)],
      [quem, () => this.escrever(quem, seu)],
      [quem, () => this.pagar(quem, seu)],
      [quem, () => this.falsificar(quem)],
      ['lia', () => this.escrever('lia', visto)],
      ['lia', () => this.escrever('lia', visto)],
      ['lia', () => this.escrever('lia', visto)],
      ['lia', () => this.atender('lia', visto)],
      ['ana', () => this.atender('ana', visto)],
      ['ana', () => this.dirigir()],
      ['', () => this.esperar()],
    ]);
    const feito = JSON.stringify(await passo());
    // What is asked of the acquirer comes after the commit.
    await new Promise(setImmediate);
    return { quem: autor, feito };
  }

  /** All that is due is done. */
  acabar(): void {
    for (let vez = 0; vez < 20; vez++) this.server.platform.timetable.runAll();
  }

  private um<Valor>(valores: readonly Valor[]): Valor {
    return this.sorteio.um(valores);
  }

  /**
   * Each evening people have other habits: of all ideas they use a few again and again, which leads further than a bit of
   * each.
   */
  private habito<Ideia>(deQue: string, ideias: Ideia[]): Ideia {
    let habituais = this.habitos.get(deQue);
    if (!habituais) {
      habituais = [...ideias.keys()].filter(() => this.sorteio.acontece(0.3));
      if (!habituais.length) habituais = [...ideias.keys()];
      this.habitos.set(deQue, habituais);
    }
    return ideias[this.um(habituais)]!;
  }

  private todos(): Guardado[] {
    return this.server.platform.documents.find<Pedido>(`${this.daLoja}/pedidos`) as unknown as Guardado[];
  }

  /** As a rule the one that was in hand before; or none, for another to begin. One that has come to its end is left alone. */
  private algum(pedidos: Guardado[]): Guardado | undefined {
    const abertos = pedidos.filter((pedido) => !encerrado(pedido) || this.sorteio.acontece(0.1));
    if (abertos.length < this.maximo && this.sorteio.acontece(0.08)) return undefined;
    const emMaos = abertos.find(({ id }) => id === this.emMaos && this.sorteio.acontece(0.6));
    return emMaos ?? abertos.at(-this.sorteio.inteiro(1, Math.min(this.maximo, 3)));
  }

  private gravar(quem: string, pedido: Guardado | undefined, ...passos: object[]): Promise<unknown[]> {
    const caminho = (id: string) => `${this.daLoja}/pedidos/${id}`;
    const id = pedido?.id ?? `p${this.todos().length}`;
    this.emMaos = id;
    if (pedido && this.sorteio.acontece(0.3)) this.copias.set(id, pedido);
    // Older apps write an order whole.
    const inteiro = passos.length === 1 && 'data_insercao' in passos[0]! && this.sorteio.acontece(0.5);
    if (inteiro)
      return this.server.set(quem, caminho(id), passos[0] as Data).then((resposta) => [id, ...passos, resposta]);
    const feito = pedido
      ? this.server.update(quem, caminho(id), ...(passos as Data[]))
      : this.server.set(quem, caminho(id), orderOf(quem, 10, passos[0] as Data));
    return feito.then((resposta) => [id, ...passos, resposta]);
  }

  private linhas(): Data[] {
    return this.um([['prato'], ['prato'], ['sopa'], ['queijo'], ['prato', 'sopa']]).map((id) => {
      const [qnt, peso, tamanho] = [this.um([1, 2, 3]), this.um([0.5, 1, 2]), this.um(['pequena', 'grande'] as const)];
      const produto = { id, nome: id, preco: this.preco(), ...(id === 'queijo' && { medida: 'Kilograma' }) };
      if (id === 'queijo') return lineOf(1, { id, produto, qnt: null, peso, valor: peso * produto.preco });
      if (id === 'sopa') produto.preco += TAMANHOS[tamanho];
      const opcoes = id === 'sopa' ? [tamanhoDe(tamanho, TAMANHOS[tamanho])] : [];
      return lineOf(qnt, { id, produto, opcoes, valor: qnt * produto.preco });
    });
  }

  private preco(): number {
    return Number.parseFloat(
      this.server.platform.documents.get<Data>(`${this.daLoja}/produtos/prato`)!['preco'] as string,
    );
  }

  /** A customer orders in the app, or changes what he has ordered. */
  private pedir(quem: string, pedido: Guardado | undefined): Promise<unknown> {
    const status = this.um(['Em cadastro', 'Novo', 'Novo', 'Novo', 'Agendado', 'Aguardando pagamento', 'Cancelado']);
    if (pedido && this.sorteio.acontece(ehRascunho(pedido) ? 0.8 : 0.5)) {
      return this.gravar(quem, pedido, { status, ...this.um([{}, {}, this.horario()]) });
    }
    const [produtos, comCupom, desc] = [
      this.linhas(),
      this.um([false, false, true]),
      this.um([0, 0, this.premia ? 0 : 5]),
    ];
    const [primeira] = produtos as [Data];
    // One of them as a reward.
    if (this.premia && this.sorteio.acontece(0.3))
      produtos[0] = {
        ...primeira,
        qntResgatado: 1,
        valor: primeira['peso'] ? 0 : Number(primeira['valor']) - this.preco(),
      };
    const valor_entrega = this.um([0, 0, TAXA]);
    const total = somar(produtos) + valor_entrega - desc;
    const [cartaoPagamento] = this.server.platform.documents.find(`${this.daLoja}/usuarios/${quem}/cartoes`);
    return this.gravar(quem, pedido, {
      produtos,
      cupomId: comCupom ? 'metade' : null,
      desc: desc || null,
      valor_entrega,
      tipo: valor_entrega ? 'Entregar' : 'Levar',
      endereco_entrega: valor_entrega ? ENDERECO : null,
      valor_total: comCupom ? total / 2 : total,
      forma_pagamento: this.um([...NA_LOJA, ...NA_LOJA, online, pixOnline, prazo]),
      ...this.horario(),
      ...(pedido ? { status } : { cartaoPagamento }),
    });
  }

  private horario(): Data {
    return this.um([
      { agendado: false, agendamento: null },
      { agendado: true, agendamento: this.um(this.vagas) },
    ]);
  }

  /** Whatever somebody may think of, past the app. */
  private escrever(quem: string, pedido: Guardado | undefined): Promise<unknown> {
    const { valor_total: total = 10, produtos = [] } = pedido ?? {};
    const linhas = produtos as unknown as Data[];
    const comLinhas = (novas: Data[]) => ({ produtos: novas, valor_total: total + somar(novas) - somar(linhas) });
    const ideias: (() => object)[] = [
      () => ({ status: this.um([...Object.values(StatusPedido), null]) }),
      () => this.mover(pedido),
      () => this.mover(pedido),
      () => ({ tipo: this.um(['Consumir', 'Entregar', 'Levar']), numero_mesa: 7 }),
      () => comLinhas(this.um([this.linhas(), [...linhas, ...this.linhas()], linhas.slice(1)])),
      () => ({
        produtos: linhas.map((linha) => ({
          ...linha,
          ...this.um<Data>([
            { valor: 1 },
            { qnt: 1 },
            { peso: 0.1 },
            { statusProduto: 'Cancelado' },
            { qntResgatado: 1, valor: 0 },
            { opcoes: [tamanhoDe(this.um(['pequena', 'grande']), 0)] },
          ]),
        })),
      }),
      () => ({ valor_total: this.um([0, 1, total / 2, total - 4, total + 4, total - 0.01, somar(linhas)]) }),
      () => {
        const [antes, descontoEquipe] = [pedido?.descontoEquipe ?? 0, this.um([0, 4, total - 1])];
        return { descontoEquipe, valor_total: total + antes - descontoEquipe };
      },
      // One more of the same, at the price that it had.
      () => comLinhas(linhas.map((linha, i) => (i ? linha : maisUma(linha)))),
      () => ({ acrescimo: this.um([0, 6]), valor_total: this.um([total, total + 6]) }),
      () => ({ valor_entrega: this.um([0, 5]), valor_total: this.um([total, total - 5]) }),
      () => ({ forma_pagamento: this.um([...Object.values(FormaPagamentoTipo), null]) }),
      () => ({ formasPagamento: this.um([null, [0, 1].map(() => ({ fp: this.um(NA_LOJA), valor: total / 2 }))]) }),
      () => ({ pago: this.um([true, false]) }),
      () => ({ pago: true, forma_pagamento: this.um(NA_LOJA) }),
      () => ({
        cliente: this.um([null, ...PESSOAS.map((uid) => ({ uid, nome: uid }))]),
        cliente_solicitou: this.um([true, false]),
      }),
      () => ({ data_hora: new Date(0), atendente: { uid: 'ana', nome: 'Ana' }, fpDaDivida: this.um(NA_LOJA) }),
      () => this.horario(),
      // What somebody has read a while ago.
      () => this.copias.get(pedido?.id ?? '') ?? {},
    ];
    const escrita = () =>
      Object.assign(
        {},
        ...Array.from({ length: this.um([1, 1, 2, 3]) }, () => this.habito('escrever', ideias)()),
      ) as object;
    return this.gravar(quem, pedido, ...Array.from({ length: pedido && this.sorteio.acontece(0.05) ? 2 : 1 }, escrita));
  }

  /** The same with what stands beside the orders. */
  private async falsificar(quem: string): Promise<unknown> {
    const pessoa = `usuarios/${this.um(PESSOAS)}`;
    const pedido = this.algum(this.todos())?.id ?? 'p0';
    const [colecao, escrita] = this.um<[string, Data]>([
      [pessoa, { score: 99, scoreProdutos: 99 }],
      [pessoa, { permiteVendaPrazo: true }],
      [pessoa, { empresa: true, tipo: 'Gerência' }],
      ['produtos/prato', { preco: '1,00' }],
      ['cupons_desconto/metade', { valorDesconto: 99 }],
      ['clientes_prazo/eva', { valorPendenteTotal: 0 }],
      [`clientes_prazo/eva/vendas_prazo/${pedido}`, { status: 'PAGO', faturado: true, valorPedido: 0 }],
      [`pagamentos/${pedido}`, { pedido, valor: 10, status: 'CONFIRMADO' }],
      [`agendamentos/${pedido}`, { pedidoId: pedido, ...this.um(this.vagas) }],
    ]);
    return [colecao, escrita, await this.server.update(quem, `${this.daLoja}/${colecao}`, escrita)];
  }

  /** Where a step leads, whether it is allowed or not. */
  private mover(pedido: Guardado | undefined): object {
    return pedido ? efeitoDe(this.um(Object.keys(movimentos) as NomeMovimento[]), pedido) : {};
  }

  private async pagar(quem: string, pedido: Guardado | undefined): Promise<unknown> {
    if (!pedido) return undefined;
    const corpo = { localId: this.local, pedidoId: pedido.id, metodoPagamento: this.um(['pix', 'credito']) };
    const { answer } = await this.server.call('POST', '/api/pagamento-online/pagar', corpo, quem);
    const { adquirente } = this.server.platform;
    const aberta = adquirente
      .cobrancas()
      .find(({ local, situacao }) => local === this.local && situacao === 'pendente');
    if (aberta && this.sorteio.acontece(0.8)) {
      adquirente.pagarPix(aberta.id);
      await this.server.call('POST', `/api/pagamento-online/webhook/mp/${this.local}`, { id: aberta.id });
    }
    return [pedido.id, answer['pago'] ?? answer['msg'] ?? 'pix'];
  }

  /** As the screens let the staff. */
  private async atender(quem: string, pedido: Guardado | undefined): Promise<unknown> {
    if (!pedido) {
      const produtos = this.linhas();
      return this.gravar(quem, undefined, {
        status: this.um(['Novo', 'Confirmado', 'Em andamento']),
        tipo: this.um(['Levar', 'Consumir']),
        cliente: this.um([null, ...PESSOAS.map((uid) => ({ uid, nome: uid }))]),
        cliente_solicitou: false,
        produtos,
        valor_total: somar(produtos),
        forma_pagamento: this.um([null, ...NA_LOJA]),
        pago: this.um([true, false]),
      });
    }
    if (quem === 'ana') this.server.platform.memory.set(chaveDeQuem(this.local, 'ana'), Number.MAX_SAFE_INTEGER);
    const passos = (Object.keys(movimentos) as NomeMovimento[]).filter(
      (nome) => 'permissoes' in movimentos[nome] && permiteMover(pedido, nome),
    );
    if (!passos.length) return undefined;
    const passo = this.um(passos);
    if (pedido.status !== StatusPedido.novo && this.sorteio.acontece(0.3)) {
      const novas = this.linhas();
      const produtos = [...(pedido.produtos as unknown as Data[]), ...novas];
      return this.gravar(quem, pedido, { produtos, valor_total: pedido.valor_total + somar(novas) });
    }
    if (passo !== 'finalizar') return this.gravar(quem, pedido, efeitoDe(passo, pedido));
    const formas = pedido.cliente?.uid === 'eva' ? [...NA_LOJA, prazo] : NA_LOJA;
    const fechado = comFechamento(pedido, this.um([{}, { forma_pagamento: this.um(formas) }]));
    return this.gravar(quem, pedido, { ...mudancasAoFechar(pedido, fechado), ...efeitoDe(passo, pedido) });
  }

  /** What the management does besides. */
  private async dirigir(): Promise<unknown> {
    const { clock, documents } = this.server.platform;
    const [caixa] = documents.find(`${this.daLoja}/caixas_financeiro`, { where: { status: 'aberto' } });
    const turno = ultimoTurno(documents, this.local)!;
    return this.habito<() => unknown>('dirigir', [
      () => this.encarecer(),
      () => documents.update(`${this.daLoja}/produtos/sopa`, { on: this.um([true, true, false]) }),
      () => documents.update(this.daLoja, { 'fidelidade.qntProdutos': this.um([2, 5, 10]) }),
      () =>
        caixa
          ? documents.update(`${this.daLoja}/caixas_financeiro/${caixa.id}`, { status: 'fechado' })
          : documents.set(`${this.daLoja}/caixas_financeiro/${documents.newId()}`, {
              status: 'aberto',
              saldoInicial: 0,
            }),
      () =>
        turno.status === 'Aberto'
          ? this.server.update('ana', `${this.daLoja}/horarios_caixa/${turno.id}`, {
              status: 'Fechado',
              termino: clock.now(),
              finalizarPedidos: this.um([true, false]),
            })
          : this.server.set('ana', `${this.daLoja}/horarios_caixa/${documents.newId()}`, {
              inicio: null,
              manual: true,
            }),
    ])();
  }

  private encarecer(): string {
    const preco = `${this.preco() + 10},00`;
    for (const prato of PRATOS) {
      this.server.platform.documents.update(`${this.daLoja}/produtos/${prato}`, { preco });
    }
    this.livro.precoMudou();
    return preco;
  }

  private async esperar(): Promise<number> {
    const { clock, timetable } = this.server.platform;
    const minutos = this.um([1, 10, 20, 20, 20, 70, 26 * 60, 100 * 60]);
    // What is due within minutes does not wait for days.
    for (const logo of [Math.min(minutos, 3), Math.max(minutos - 3, 0)]) {
      clock.set(new Date(clock.now().getTime() + logo * 60_000));
      timetable.runAll();
    }
    this.abrirAgenda();
    // From one day to the next everything becomes dearer.
    if (minutos > 24 * 60) this.encarecer();
    return minutos;
  }

  /** For tomorrow, and for the same day of next week. */
  private abrirAgenda(): void {
    const amanha = openTomorrow(this.server, this.local);
    const dia = `${this.daLoja}/dias_funcionamento/amanha`;
    const { horariosDia } = this.server.platform.documents.get<{ horariosDia: Data[] }>(dia)!;
    const deUmaSemana = horariosDia.map((horario) => ({ ...horario, qtDiasAgendarPedido: 9 }));
    this.server.platform.documents.update(dia, { horariosDia: deUmaSemana });
    const depois = Object.entries(amanha).map(([nome, hora]) => [nome, new Date(Number(hora) + 7 * 24 * 60 * 60_000)]);
    this.vagas = [amanha, Object.fromEntries(depois) as Data];
  }
}

function maisUma({ qnt, peso, valor, ...linha }: Data): Data {
  const quanto = Number(peso ?? qnt);
  const mais = peso ? { peso: quanto + 1 } : { qnt: quanto + 1 };
  return { ...linha, ...mais, valor: (Number(valor) / quanto) * (quanto + 1) };
}

function tamanhoDe(id: string, preco: number): Data {
  return { id: 'tamanho', nome: 'Tamanho', qnt: 1, obrigatorio: true, item: { id, nome: id, preco: `${preco},00` } };
}

function somar(linhas: Data[]): number {
  return linhas.reduce((soma, { valor }) => soma + Number(valor), 0);
}
