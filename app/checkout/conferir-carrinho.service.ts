import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { vendidoPorPeso } from '../catalog/choices/valor-da-linha';
import { MsgService } from '../core/messages/msg.service';
import { CaixaService } from '../hours/caixa.service';
import { recebePedidos } from '../hours/horario';
import type { ProdutoPedido } from '../orders/record/produto-pedido';
import { EstoqueService } from '../stock/estoque.service';
import { numeroLegivel } from '../core/numero-legivel';
import { demandaDoItem, itensDasLinhas } from '../stock/limites-de-estoque';
import { CarrinhoService } from './carrinho.service';

/** What has to be done after a look at the cart: order, stay in the cart, or leave it for the menu. */
export type Seguinte = 'pedir' | 'ficar' | 'cardapio';

const ATUALIZADO = 'O cardápio foi atualizado';

/** Makes sure that what is in the cart can be ordered now, and tells the customer what cannot. */
@Injectable({ providedIn: 'root' })
export class ConferirCarrinhoService {
  constructor(
    private readonly carrinhoService: CarrinhoService,
    private readonly caixaService: CaixaService,
    private readonly estoqueService: EstoqueService,
    private readonly msgService: MsgService,
  ) {}

  /** The business takes orders, or lets them be booked while it is closed. */
  async exigirLojaAberta(): Promise<boolean> {
    const [horario] = await firstValueFrom(this.caixaService.buscarUltimoHorarioCaixa());
    if (recebePedidos(horario) || (await this.caixaService.permiteAgendarCaixaFechado())) return true;
    this.msgService.exibirAlert(
      'Estamos fechados',
      'Infelizmente não estamos recebendo pedidos. Tente novamente em outro horário!',
    );
    return false;
  }

  /** Takes out what is no longer sold. The customer decides whether to order the rest. */
  async tirarIndisponiveis(fora: ProdutoPedido[], todas: ProdutoPedido[], edicao: boolean): Promise<Seguinte> {
    if (fora.length === todas.length) {
      const aviso = 'Não foi possivel fechar o pedido. Todos os produtos do carrinho estão indisponíveis no momento!';
      return this.descartar(aviso, edicao);
    }
    await this.tirar(fora, edicao);
    const nome = fora[0]!.produto.nome;
    const seguir =
      fora.length > 1
        ? await this.perguntar('Produtos indisponíveis', listar(fora))
        : await this.perguntar(
            'Produto indisponível',
            `O produto ${nome} não está disponivel para venda. Deseja continuar?`,
          );
    return seguir ? 'pedir' : 'ficar';
  }

  /** Takes out what can no longer be had as it was chosen. The customer can go and choose it again. */
  async tirarAlteradas(alteradas: ProdutoPedido[], todas: ProdutoPedido[], edicao: boolean): Promise<Seguinte> {
    if (alteradas.length === todas.length) {
      const aviso = 'Não foi possivel fechar o pedido. Os produtos tiveram alteração. Adicione ao carrinho novamente!';
      return this.descartar(aviso, edicao);
    }
    await this.tirar(alteradas, edicao);
    const nome = alteradas[0]!.produto.nome;
    const texto =
      alteradas.length > 1
        ? `Para fechar o pedido, adicione os produtos novamente ao carrinho\n\n${listar(alteradas)}`
        : `O produto ${nome} foi alterado. Você pode adicionar novamente ao carrinho. Deseja continuar?`;
    return (await this.perguntar(ATUALIZADO, texto)) ? 'pedir' : 'cardapio';
  }

  /** Whether there is enough of every product and option item, with what the order being changed holds already. */
  async temEstoque(linhas: ProdutoPedido[], pedidoId?: string): Promise<boolean> {
    const itens = itensDasLinhas(linhas);
    const limites = await this.estoqueService.buscarLimites(
      linhas.map(({ produto }) => produto.id),
      itens.map(({ id }) => id),
      pedidoId,
    );
    const produto = linhas.find(
      (linha) => quantidadeDe(linha) > (limites.produtos.get(linha.produto.id) ?? Infinity),
    )?.produto;
    const item = itens.find(({ id }) => demandaDoItem(linhas, id) > (limites.itens.get(id) ?? Infinity));
    if (produto) this.avisarFalta(produto.nome, limites.produtos.get(produto.id)!);
    if (item) this.avisarFalta(item.nome, limites.itens.get(item.id)!);
    return !produto && !item;
  }

  private async descartar(aviso: string, edicao: boolean): Promise<Seguinte> {
    this.msgService.exibirAlert(ATUALIZADO, aviso);
    await this.carrinhoService.excluirCarrinho(edicao);
    return 'cardapio';
  }

  private async tirar(linhas: ProdutoPedido[], edicao: boolean): Promise<void> {
    const produtos = new Set(linhas.map(({ produto }) => produto.id));
    await Promise.all([...produtos].map((id) => this.carrinhoService.removerProdutoPorId(id, edicao)));
  }

  private perguntar(titulo: string, texto: string): Promise<boolean> {
    return this.msgService.perguntar(titulo, texto, { nao: 'Voltar', sim: 'Fechar o pedido' });
  }

  private avisarFalta(nome: string, resta: number): void {
    this.msgService.exibirAlert(
      'Não foi possível finalizar pedido',
      `${nome} tem apenas ${numeroLegivel(resta)} disponível para venda. Por favor atualize o seu carrinho.`,
    );
  }
}

function listar(linhas: ProdutoPedido[]): string {
  return linhas.map(({ produto }) => `• ${produto.nome}`).join('\n');
}

function quantidadeDe({ produto, qnt, peso }: ProdutoPedido): number {
  return (vendidoPorPeso(produto) ? peso : qnt) ?? 1;
}
