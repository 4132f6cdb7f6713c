import { inject, Injectable } from '@angular/core';
import { SenhaAdmService } from '../../../accounts/senha-adm.service';
import { vendidoPorPeso } from '../../../catalog/choices/valor-da-linha';
import { AcaoSenhaAdm } from '../../../core/business-document/local';
import { numero } from '../../../core/dinheiro';
import { MsgService } from '../../../core/messages/msg.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { gratisPeloTotal } from '../../../delivery/taxa-do-pedido';
import type { ParametrosDe } from '../../../telas';
import { somar, totalNegativo } from '../../record/conta-do-pedido';
import { TipoPedido, type Pedido } from '../../record/pedido';
import type { ProdutoPedido } from '../../record/produto-pedido';
import { tirouProduto } from '../../record/tirou-produto';
import type { EscolhaDeProduto } from '../escolha-produto/escolha-produto.page';
import { comMaisUnidades, comProduto, linhaDoBalcao, pesada } from '../../linha-do-balcao';
import { ehRascunho } from '../../movimentos';
import { ContaDaEdicao } from './conta-da-edicao';
import { EstoqueDoPedido } from './estoque-do-pedido';
import { PedidoEmEdicao } from './pedido-em-edicao';
import { TaxaDaEntrega } from './taxa-da-entrega';

/** What becomes of a line; without an answer it goes. */
type Mudanca = (atual: ProdutoPedido) => ProdutoPedido | undefined;

/** What the customer orders. Every change of a line moves the total by what that line then costs more or less. */
@Injectable()
export class LinhasDaEdicao {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly conta = inject(ContaDaEdicao);
  private readonly estoque = inject(EstoqueDoPedido);
  private readonly taxa = inject(TaxaDaEntrega);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  /** The editor was opened for a table. */
  isConsumo = false;
  /** The picker is open, or on its way. */
  private escolhendo = false;
  /** The order was large enough for a free delivery, until a line went. */
  private perdeuEntrega = false;

  async adicionarProduto(): Promise<void> {
    await this.escolher({
      consumo: this.consumo,
      aoEscolher: (escolhido: EscolhaDeProduto) => this.incluir(escolhido),
    });
  }

  /** Only what can be put together has something to change. */
  async editarProduto(linha: ProdutoPedido): Promise<void> {
    const { produto, opcoes, qnt } = linha;
    if (!produto.aceitaIngredientes && !produto.aceitaOpcoes) return;
    const opcoesProduto = opcoes?.length ? structuredClone(opcoes) : null;
    const escolhido = await this.escolher({ produto, opcoesProduto, qnt, consumo: this.consumo });
    if (!escolhido?.produto) return;
    const mudada = await this.trocarComSenha(linha, (atual) => comProduto(atual, escolhido));
    if (mudada) void this.estoque.atualizarEstoqueDisponivel(mudada);
  }

  adicionar(linha: ProdutoPedido): void {
    if (!this.estoque.permiteMais(linha, this.edicao.pedido()!.produtos)) return;
    this.trocar(linha, (atual) => comMaisUnidades(atual, 1, new Date()));
  }

  async remover(linha: ProdutoPedido): Promise<void> {
    const inteira = vendidoPorPeso(linha.produto) || (linha.qnt ?? 1) <= 1;
    if (inteira && !(await this.msgService.perguntar('Aviso', 'Remover o produto do pedido?'))) return;
    await this.trocarComSenha(linha, (atual) => (inteira ? undefined : comMaisUnidades(atual, -1, new Date())));
  }

  async definePeso(linha: ProdutoPedido): Promise<void> {
    const resposta = await this.navegacao.abrirModal<'EscolherPesoPage', { valor?: number }>('EscolherPesoPage', {
      produto: linha.produto,
      pesoAtual: numero(linha.peso) || 1,
    });
    const peso = resposta?.valor;
    if (peso) await this.trocarComSenha(linha, (atual) => pesada(atual, peso));
  }

  async observacaoProduto(linha: ProdutoPedido): Promise<void> {
    const observacoes = await this.msgService.pedirTexto({
      titulo: 'Observações',
      subtitulo: `Observações para o produto "${linha.produto.nome}":`,
      rotulo: 'Observações',
      valor: linha.observacoes ?? '',
      confirmar: 'Salvar',
      aceitar: () => true,
    });
    if (observacoes !== undefined) this.trocar(linha, (atual) => ({ ...atual, observacoes }));
  }

  alternarOpcoes(linha: ProdutoPedido): void {
    if (linha.opcoes?.length) this.trocar(linha, (atual) => ({ ...atual, exibirOpcoes: !atual.exibirOpcoes }));
  }

  /** False while the order has not arrived. */
  private incluir(escolhido: EscolhaDeProduto): boolean {
    if (!this.edicao.pedido()) return false;
    const linha = linhaDoBalcao(escolhido, new Date());
    this.mudarLinhas(linha.valor, (linhas) => [...linhas, linha]);
    void this.estoque.atualizarEstoqueDisponivel(linha);
    if (vendidoPorPeso(linha.produto)) void this.definePeso(linha);
    return true;
  }

  private async escolher(parametros: ParametrosDe<'EscolhaProdutoPage'>): Promise<EscolhaDeProduto | undefined> {
    if (this.escolhendo) return undefined;
    this.escolhendo = true;
    try {
      return await this.navegacao.abrirModal<'EscolhaProdutoPage', EscolhaDeProduto>('EscolhaProdutoPage', parametros, {
        imediato: true,
      });
    } finally {
      this.escolhendo = false;
    }
  }

  /** Taking out what the kitchen knows of may need the password. What was only typed goes without. */
  private async trocarComSenha(linha: ProdutoPedido, mudar: Mudanca): Promise<ProdutoPedido | undefined> {
    let mudada: ProdutoPedido | undefined;
    const trocar = () => void (mudada = this.trocar(linha, mudar));
    if (this.tiraDoGuardado(linha, mudar)) {
      await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.excluirProdutoPedido, trocar);
    } else trocar();
    return mudada;
  }

  private tiraDoGuardado(linha: ProdutoPedido, mudar: Mudanca): boolean {
    const pedido = this.edicao.pedido()!;
    if (!pedido.id || ehRascunho(pedido)) return false;
    const doProduto = (linhas: ProdutoPedido[] = []) => ({
      produtos: linhas.filter(({ produto }) => produto.id === linha.produto.id),
    });
    const depois = doProduto(trocada(pedido.produtos, this.achar(linha), mudar));
    return [pedido.produtos, this.edicao.leitura()?.produtos].every((antes) => tirouProduto(doProduto(antes), depois));
  }

  /** Changes the line that somebody acted on, wherever it stands now. One that is gone stays gone. */
  private trocar(linha: ProdutoPedido, mudar: Mudanca): ProdutoPedido | undefined {
    const atual = this.achar(linha);
    if (!atual) return undefined;
    const mudada = mudar(atual);
    this.mudarLinhas(numero(mudada?.valor) - numero(atual.valor), (linhas) => trocada(linhas, atual, () => mudada));
    return mudada;
  }

  /** Meanwhile the order may have been read anew; its lines are then other objects with the same ids. */
  private achar(linha: ProdutoPedido): ProdutoPedido | undefined {
    const linhas = this.edicao.pedido()?.produtos ?? [];
    return linhas.find((outra) => outra === linha || (Boolean(linha.id) && outra.id === linha.id));
  }

  private mudarLinhas(diferenca: number, mudar: (linhas: ProdutoPedido[]) => ProdutoPedido[]): void {
    const antes = this.edicao.pedido();
    this.conta.mudar(({ produtos, valor_total }) => {
      return { produtos: mudar(produtos), valor_total: somar(valor_total, diferenca) };
    });
    const pedido = this.edicao.pedido();
    if (pedido?.descontoEquipe && totalNegativo(pedido)) this.edicao.recusarDesconto();
    if (antes && pedido) this.cobrarEntrega(antes, pedido);
  }

  /** From an amount on delivery is free. Whoever exchanges a dish for another one has it free again. */
  private cobrarEntrega(antes: Pedido, depois: Pedido): void {
    const [era, ficou] = [antes, depois].map((pedido) => gratisPeloTotal(pedido, this.edicao.local() ?? {}));
    const perdeu = !ficou && this.taxa.isGratis() && !this.taxa.feitaGratis();
    if (era === ficou || !(perdeu || this.perdeuEntrega)) return;
    this.perdeuEntrega = perdeu;
    void this.taxa.buscarTaxaEntrega();
  }

  /** At a table, products have prices of their own. */
  private get consumo(): boolean {
    return this.isConsumo || this.edicao.pedido()?.tipo === TipoPedido.consumir;
  }
}

function trocada(linhas: ProdutoPedido[], linha: ProdutoPedido | undefined, mudar: Mudanca): ProdutoPedido[] {
  return linhas.flatMap((outra) => (outra === linha ? (mudar(outra) ?? []) : outra));
}
