/*
 * Plays random evenings in a shop against a running test platform, to show that staff who follow
 * the app's own rules are refused nothing. Each step picks a person, an open order and an action,
 * works out the change with the functions of the app and sends it as that person. Every write goes
 * through gravar, which demands the answer 'ok' and then compares the stored total and the sum of
 * the lines with those on the screen. The seed decides all draws, so a failed evening can be
 * played again from the seed at the head of its history.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TipoUsuario } from '../app/accounts/usuario';
import { permissoesDoPapel } from '../app/business/staff/permissoes';
import type { Produto } from '../app/catalog/produto';
import { AcaoSenhaAdm, FormaPagamentoTipo } from '../app/core/business-document/local';
import { centavos, numero } from '../app/core/dinheiro';
import { paraDocumento } from '../app/core/data/documento';
import { aDividir, comFechamento, type Fechamento } from '../app/orders/closing/conta-fechada';
import { iniciarPedido } from '../app/orders/counter/edit-pedido/abrir-pedido';
import { situacaoAoSalvar } from '../app/orders/counter/edit-pedido/situacao-ao-salvar';
import { mudancasAoFechar, mudancasAoSalvar, prepararPedido } from '../app/orders/gravar-pedido';
import { comMaisUnidades, linhaDoBalcao, pesada } from '../app/orders/linha-do-balcao';
import { efeitoDe, encerrado, podeMover } from '../app/orders/movimentos';
import { atualizarConta, comAcrescimo, comDesconto, comForma, somar } from '../app/orders/record/conta-do-pedido';
import { lerPedido } from '../app/orders/record/ler-pedido';
import { mudaPagamento } from '../app/orders/record/muda-pagamento';
import { TipoPedido, type Pedido } from '../app/orders/record/pedido';
import type { ProdutoPedido } from '../app/orders/record/produto-pedido';
import { somaDasLinhas } from '../app/orders/record/soma-das-linhas';
import { tirouProduto } from '../app/orders/record/tirou-produto';
import { chaveDeQuem } from './business/accounts/senha-adm';
import { Sorteio } from './demo/month/sorteio';
import { abrirLoja } from './test/evening/loja';
import { TestPlatform } from './test/test-platform';

/** Among these are some that go wrong where a safeguard stands in the way. NOITES=1000 SEMENTE=1 plays many others. */
const { NOITES = 6, SEMENTE = 150, PASSOS = 60 } = process.env;

const { dinheiro, maquininha, pix } = FormaPagamentoTipo;
const NA_LOJA = [dinheiro, maquininha, pix];
/**
 * The keys serve as user ids and names, the values as the roles from which the permissions are
 * taken.
 */
const EQUIPE = { lia: TipoUsuario.garcom, gil: TipoUsuario.atendimento, ana: TipoUsuario.gerencia };

type Guardado = Pedido & { id: string };

/**
 * The staff works by the rules of the app, and gives the password when the app asks for it. Then nothing stands in its way,
 * and an order costs what the screen has shown.
 */
class Noite {
  private readonly daLoja: string;
  private readonly sorteio: Sorteio;
  private readonly historia: string[];
  /**
   * One counter serves orders and lines alike, so p1 may be followed by l2; no number is given
   * twice in an evening.
   */
  private ids = 0;
  /**
   * When the price last changed, in milliseconds. With 0 the first change is free to happen at
   * once.
   */
  private precoDesde = 0;

  constructor(
    private readonly server: TestPlatform,
    semente: number,
  ) {
    const { clock, documents } = server.platform;
    // Each seed gets its own month, counted from January 2030, so evenings on the same server lie
    // apart: 150 months lead to 1 July 2042, at noon UTC.
    clock.set(new Date(Date.UTC(2030, semente % 2000, 1, 12)));
    this.daLoja = `locais/h${semente}`;
    this.sorteio = new Sorteio(semente);
    this.historia = [`SEMENTE=${semente}`];
    abrirLoja(server, `h${semente}`, 'cashback');
    for (const [uid, tipo] of Object.entries(EQUIPE)) {
      const permissoes = permissoesDoPapel(tipo);
      // The server is given the same permissions by role that mover uses to decide what a person
      // may do.
      documents.set(`${this.daLoja}/usuarios/${uid}`, { uid, nome: uid, empresa: true, tipo, permissoes });
    }
  }

  async passar(): Promise<void> {
    const { clock } = this.server.platform;
    clock.set(new Date(clock.now().getTime() + 60_000));
    const quem = this.um(Object.keys(EQUIPE));
    // With no open order this draw gives undefined, and the step registers a new one whatever the
    // action drawn next.
    const pedido = this.um(this.abertos());
    // Three of the seven entries are 'edita', so editing is the most frequent action.
    const acontece = this.um(['registra', 'edita', 'edita', 'edita', 'fecha', 'move', 'preço']);
    if (!pedido || acontece === 'registra') await this.registrar(quem);
    else if (acontece === 'edita') await this.editar(quem, pedido);
    else if (acontece === 'fecha') await this.fechar(quem, pedido);
    else if (acontece === 'move') await this.mover(quem, pedido);
    else this.mudarPreco();
  }

  /** One that is taken back within ten minutes was a mistake: who has read it reads a new total, and not what it said. */
  private mudarPreco(): void {
    const { clock, documents } = this.server.platform;
    // The price is drawn before the time is checked, so this step uses up one draw whether or not
    // the price changes.
    const [preco, agora] = [this.um(['8,90', '10,00', '12,50']), clock.now().getTime()];
    // After a change at 12:05, a step at 12:14 leaves the price alone and one at 12:15 may change
    // it again.
    if (agora - this.precoDesde < 10 * 60_000) return;
    this.precoDesde = agora;
    documents.update(`${this.daLoja}/produtos/prato`, { preco });
  }

  private um<Valor>(valores: readonly Valor[]): Valor {
    return this.sorteio.um(valores);
  }

  private abertos(): Guardado[] {
    const pedidos = this.server.platform.documents.find<Pedido>(`${this.daLoja}/pedidos`) as unknown as Guardado[];
    // lerPedido works on a clone, so nothing it does can reach the object that came from the
    // documents.
    return pedidos.filter((pedido) => !encerrado(pedido)).map((pedido) => lerPedido(structuredClone(pedido)));
  }

  private async registrar(quem: string): Promise<void> {
    const tipo = this.um([TipoPedido.consumir, TipoPedido.levar]);
    const novo = iniciarPedido({ tipo, numeroMesa: this.um([1, 2, 3]) }, undefined);
    const id = `p${++this.ids}`;
    // The first dish goes in before the random changes, because some of them pick a line and need
    // at least one. Leaving out the third argument marks the order as new.
    await this.salvar(quem, this.editado(this.maisUmPrato({ ...novo, id, cliente: { nome: 'Zeca' } })));
  }

  private editar(quem: string, lido: Guardado): Promise<void> {
    return this.salvar(quem, this.editado(lido), lido);
  }

  private async salvar(quem: string, tela: Pedido, lido?: Guardado): Promise<void> {
    const copia = { ...tela, status: situacaoAoSalvar(tela, false).status };
    // Its result is not used: what it prepares, it writes into copia. This has to come before the
    // comparisons and the write, which all use copia.
    prepararPedido(copia, () => `l${++this.ids}`);
    // Each check stands alone, so one save can need both passwords. They are given before the
    // write, because the server judges it at that moment.
    if (lido && mudaPagamento(lido, copia)) this.darSenha(quem, AcaoSenhaAdm.alterarFormaPagamentoPedido);
    if (lido && tirouProduto(lido, copia)) this.darSenha(quem, AcaoSenhaAdm.excluirProdutoPedido);
    // A new order is sent whole, a known one only with what differs from what was read.
    await this.gravar(quem, copia, lido ? mudancasAoSalvar(lido, copia, lido) : copia, !lido);
  }

  private async fechar(quem: string, lido: Guardado): Promise<void> {
    // The empty entry stands twice, so half of the closings have no adjustment.
    const ajuste = this.um<Fechamento>([{}, {}, { acrescimo: 4 }, { descontoEquipe: 2 }]);
    const aPagar = aDividir(comFechamento(lido, ajuste));
    // The amount is in centavos, and the split is as uneven as it can be: 5000 becomes 0.01 and
    // 49.99.
    const emDuas = [1, aPagar - 1].map((valor) => ({ fp: this.um(NA_LOJA), valor: centavos(valor) / 100 }));
    // A split needs more than one centavo, or the second part would be nothing. An empty entry
    // keeps the payment the order already has.
    const pagamento = this.um<Fechamento>([
      {},
      { forma_pagamento: this.um(NA_LOJA) },
      aPagar > 1 ? { forma_pagamento: null, formasPagamento: emDuas } : {},
    ]);
    const tela = comFechamento(lido, { ...ajuste, ...pagamento });
    // A negative total or a missing form of payment ends the step without a write, as such an
    // order cannot be closed.
    if (tela.valor_total < 0 || !(tela.forma_pagamento || tela.formasPagamento)) return;
    if (mudaPagamento(lido, tela)) this.darSenha(quem, AcaoSenhaAdm.alterarFormaPagamentoPedido);
    // The effect of 'finalizar' is spread last, so it wins where both change the same field.
    await this.gravar(quem, tela, { ...mudancasAoFechar(lido, tela), ...efeitoDe('finalizar', lido) });
  }

  private async mover(quem: string, lido: Guardado): Promise<void> {
    const usuario = { permissoes: permissoesDoPapel(EQUIPE[quem as keyof typeof EQUIPE]) };
    const nome = this.um(['produzir', 'retirar'] as const);
    // The app's rule decides first, and a person who may not make the move writes nothing. The
    // screen is the order as it was read, so the move must leave the total alone.
    if (podeMover(lido, nome, { usuario })) await this.gravar(quem, lido, efeitoDe(nome, lido));
  }

  private darSenha(quem: string, acao: AcaoSenhaAdm): void {
    const { clock, memory } = this.server.platform;
    // The time stored is one minute ahead, as far as the clock moves in one step, so each save
    // that needs a password enters it anew.
    memory.set(chaveDeQuem(this.daLoja.split('/')[1]!, quem, acao), clock.now().getTime() + 60_000);
  }

  /** With a few changes, as the sections of the counter's editor make them. */
  private editado(pedido: Pedido): Pedido {
    // Each idea returns the order it got when it does not apply. The last line is kept, so an
    // order does not become empty, and a discount or surcharge is left alone where closing has
    // already set one for the same side.
    const ideias: ((pedido: Pedido) => Pedido)[] = [
      (atual) => this.maisUmPrato(atual),
      (atual) =>
        this.comLinha(atual, (linha) => (linha.peso ? pesada(linha, 0.35) : comMaisUnidades(linha, 1, agora()))),
      (atual) => (atual.produtos.length > 1 ? this.comLinha(atual, () => undefined) : atual),
      (atual) => comForma(atual, this.um(NA_LOJA)),
      (atual) => (atual.forma_pagamento ? { ...atual, pago: !atual.pago } : atual),
      (atual) => (atual.acrescimo ? atual : (comDesconto(atual, this.um(['1,50', null])) ?? atual)),
      (atual) => (atual.descontoEquipe ? atual : comAcrescimo(atual, this.um(['1,50', null]))),
    ];
    // Declared after the ideas that use it, which works because they are only called in the reduce
    // below.
    const agora = () => this.server.platform.clock.now() as never;
    const vezes = this.sorteio.inteiro(1, 3);
    // One to three changes follow each other, each on the result of the one before, and the
    // account is brought up to date once at the end.
    return atualizarConta(Array.from({ length: vezes }).reduce<Pedido>((atual) => this.um(ideias)(atual), pedido));
  }

  private maisUmPrato(pedido: Pedido): Pedido {
    const { clock, documents } = this.server.platform;
    const prato = documents.get<Produto>(`${this.daLoja}/produtos/${this.um(['prato', 'queijo'])}`) as Produto;
    // The product is read anew each time, so a new line takes the price of this moment while older
    // lines keep theirs. Its text, such as '8,90', becomes a number.
    const produto = { ...prato, preco: numero(prato.preco) };
    const linha = linhaDoBalcao({ produto, opcoesDoProduto: [] }, clock.now() as never);
    return comLinhas(pedido, [...pedido.produtos, linha]);
  }

  private comLinha(pedido: Pedido, mudar: (linha: ProdutoPedido) => ProdutoPedido | undefined): Pedido {
    const escolhida = this.um(pedido.produtos);
    // The line is found by identity, so an equal one beside it stays untouched. When mudar returns
    // undefined, the empty list makes flatMap drop the line.
    return comLinhas(
      pedido,
      pedido.produtos.flatMap((linha) => (linha === escolhida ? (mudar(linha) ?? []) : linha)),
    );
  }

  private async gravar(quem: string, tela: Pedido, mudancas: Partial<Pedido>, novo = false): Promise<void> {
    const caminho = `${this.daLoja}/pedidos/${tela.id!}`;
    const campos = paraDocumento(mudancas);
    // Noted before the write, so that the message of a failure ends with the very change that was
    // refused.
    this.historia.push(`${quem} ${tela.id} ${JSON.stringify(mudancas)}`);
    const resposta = await (novo ? this.server.set(quem, caminho, campos) : this.server.update(quem, caminho, campos));
    assert.equal(resposta, 'ok', this.historia.join('\n'));
    const guardado = this.server.platform.documents.get<Pedido>(caminho)!;
    // Compared in centavos, so that tiny differences between decimal fractions do not count.
    const valores = ({ valor_total, produtos }: Pick<Pedido, 'valor_total' | 'produtos'>) =>
      [valor_total, somaDasLinhas(produtos)].map(centavos);
    assert.deepEqual(valores(guardado), valores(tela), this.historia.join('\n'));
  }
}

function comLinhas(pedido: Pedido, produtos: ProdutoPedido[]): Pedido {
  // Only the difference of the lines is added, so whatever else is in the total stays: lines going
  // from 20 to 28.90 turn a total of 18.50, reduced by 1.50, into 27.40.
  const diferenca = somaDasLinhas(produtos) - somaDasLinhas(pedido.produtos);
  return { ...pedido, produtos, valor_total: somar(pedido.valor_total, diferenca) };
}

test('whoever works as the app lets him is refused nothing, and an order costs what he has read', async (t) => {
  const server = await TestPlatform.start();
  t.after(() => server.stop());
  // Values from the environment are text, and without Number the plus would join them: '150' and
  // '6' would give '1506' instead of 156. By default the seeds 150 to 155 are played, one after
  // another on the same server.
  for (let semente = Number(SEMENTE); semente < Number(SEMENTE) + Number(NOITES); semente++) {
    await t.test(`SEMENTE=${semente}`, async () => {
      const noite = new Noite(server, semente);
      for (let passo = 0; passo < Number(PASSOS); passo++) await noite.passar();
    });
  }
});
