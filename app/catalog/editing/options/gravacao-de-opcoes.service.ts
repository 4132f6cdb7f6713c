import { Injectable } from '@angular/core';
import { LocalService } from '../../../core/business-document/local.service';
import { iguais } from '../../../core/data/mesmo-conteudo';
import { emTransacao, type Transacao } from '../../../core/data/transacao';
import { unirListas } from '../../../core/lists/unir-listas';
import { Recusa } from '../../../core/recusa';
import { gruposDe, itensDo, type ItemOpcao, type OpcaoProduto, type Produto } from '../../produto';
import { colocarGrupo, numerar } from './copia-do-grupo';
import { comItem } from './item-no-grupo';
import type { PrecosGuardados } from './precos/precos-digitados';

/** What a product offers of a group: the ids of the items, none if it is not to have the group. */
export interface EscolhaDoProduto {
  id: string;
  itens: string[];
  /** Place among the product's groups, from 1 on. Without it the group stays where it is, or comes last. */
  posicao?: number;
}

/** Which of the products that have the group offer the item in it, and which do not. */
export interface EscolhaDoGrupo {
  id: string;
  com: string[];
  sem: string[];
}

const GRUPOS = 'opcoes_produto';
const ITENS = 'itens_opcao';
const PRODUTOS = 'produtos';
/** Every product is written with all its groups, and a business may have hundreds of items in them. */
const PORCAO = 50;

/**
 * Changes option groups together with what belongs to them, starting from what is stored now: all of it or nothing, or, of
 * hundreds of products, so many at a time. It can be asked for again.
 * What changes in a group the back end carries into the products that have it.
 */
@Injectable({ providedIn: 'root' })
export class GravacaoDeOpcoes {
  constructor(private readonly localService: LocalService) {}

  /**
   * Stores a group, and the `globais` of its items for other groups, too. `lidos` are the items of a stored one as the
   * person began to edit them: what others have done to them meanwhile stays. Answers the group.
   */
  salvar(grupo: OpcaoProduto, globais: ItemOpcao[], lidos?: ItemOpcao[]): Promise<OpcaoProduto> {
    return this.emTransacao(async (transacao) => {
      const guardado = lidos && (await this.lerGrupo(transacao, grupo.id));
      const itens = lidos ? unirListas(lidos, grupo.itens ?? [], guardado?.itens ?? [], ({ id }) => id) : grupo.itens;
      const salvo = { ...guardado, ...grupo, itens: numerar(itens ?? []) };
      transacao.gravar(GRUPOS, salvo);
      for (const item of globais) transacao.gravar(ITENS, item);
      return salvo;
    });
  }

  /** Puts the items in the order of these ids. What somebody else has just added comes last. */
  ordenarItens(id: string, ordem: string[]): Promise<void> {
    const lugar = (item: ItemOpcao) => (ordem.includes(item.id) ? ordem.indexOf(item.id) : ordem.length);
    return this.emTransacao(async (transacao) => {
      const ordenados = itensDo(await this.lerGrupo(transacao, id)).toSorted((a, b) => lugar(a) - lugar(b));
      transacao.atualizar<OpcaoProduto>(GRUPOS, { id, itens: numerar(ordenados) });
    });
  }

  /** Puts a group into products, changes what they offer of it, or takes it out of them. */
  async associarProdutos(grupoId: string, escolhas: EscolhaDoProduto[]): Promise<void> {
    const { sabor } = await this.emTransacao((transacao) => this.lerGrupo(transacao, grupoId));
    if (sabor) {
      const comGrupo = escolhas.filter(({ itens }) => itens.length).map(({ id }) => id);
      await this.emPorcoes(comGrupo, (transacao, porcao) => this.exigirSemSabores(transacao, grupoId, porcao));
    }
    await this.emPorcoes(escolhas, async (transacao, porcao) => {
      const [grupo, produtos] = await Promise.all([
        this.lerGrupo(transacao, grupoId),
        this.lerProdutos(
          transacao,
          porcao.map(({ id }) => id),
        ),
      ]);
      for (const { id, itens, posicao } of porcao) {
        const produto = produtos.get(id);
        if (!produto) continue;
        const opcoes = gruposDe(produto);
        const novas = colocarGrupo(opcoes, grupo, itens, posicao);
        if (iguais(novas, opcoes) && (produto.aceitaOpcoes || !itens.length)) continue;
        transacao.atualizar<Produto>(PRODUTOS, { id, opcoes: novas, ...(itens.length && { aceitaOpcoes: true }) });
      }
    });
  }

  /** Puts an item into these groups and takes it out of the others; says which products offer it. */
  async associarItem(itemId: string, grupos: EscolhaDoGrupo[], semItem: string[]): Promise<void> {
    await this.emTransacao(async (transacao) => {
      const [item, comEle, semEle] = await Promise.all([
        transacao.ler<ItemOpcao>(ITENS, itemId),
        Promise.all(grupos.map(({ id }) => this.lerGrupo(transacao, id))),
        Promise.all(semItem.map((id) => this.lerGrupo(transacao, id))),
      ]);
      if (!item) throw new Recusa('Este item foi excluído.');
      const mudar = (grupo: OpcaoProduto, itens: ItemOpcao[]) => {
        if (!iguais(itens, itensDo(grupo))) transacao.atualizar<OpcaoProduto>(GRUPOS, { id: grupo.id, itens });
      };
      for (const grupo of semEle) mudar(grupo, semItemDe(grupo, itemId));
      for (const grupo of comEle) mudar(grupo, comItem(grupo, item));
    });
    const ids = [...new Set(grupos.flatMap(({ com, sem }) => [...com, ...sem]))];
    await this.emPorcoes(ids, async (transacao, porcao) => {
      const [comEle, produtos] = await Promise.all([
        Promise.all(grupos.map(({ id }) => this.lerGrupo(transacao, id))),
        this.lerProdutos(transacao, porcao),
      ]);
      for (const produto of produtos.values()) {
        const { id } = produto;
        const novas = gruposDe(produto).map((copia) => {
          const item = comEle.find((outro) => outro.id === copia.id)?.itens?.find((outro) => outro.id === itemId);
          const oferece = grupos.find((escolhido) => escolhido.id === copia.id)?.com.includes(id);
          if (!item || oferece === itensDo(copia).some((outro) => outro.id === itemId)) return copia;
          const outros = semItemDe(copia, itemId);
          return { ...copia, itens: oferece ? [...outros, item] : outros };
        });
        if (!iguais(novas, gruposDe(produto))) transacao.atualizar<Produto>(PRODUTOS, { id, opcoes: novas });
      }
    });
  }

  /** Gives the item new prices: in these groups, each by its id, and where it stands for all others. */
  mudarPrecos(itemId: string, nosGrupos: Map<string, PrecosGuardados>, geral?: PrecosGuardados): Promise<void> {
    return this.emTransacao(async (transacao) => {
      const lidos = await Promise.all([...nosGrupos.keys()].map((id) => transacao.ler<OpcaoProduto>(GRUPOS, id)));
      // One that somebody has deleted meanwhile needs no price.
      for (const grupo of lidos.filter((lido) => lido !== undefined)) {
        const { id } = grupo;
        const comPrecos = itensDo(grupo).map((item) => (item.id === itemId ? { ...item, ...nosGrupos.get(id) } : item));
        transacao.atualizar<OpcaoProduto>(GRUPOS, { id, itens: comPrecos });
      }
      if (geral) transacao.atualizar<ItemOpcao>(ITENS, { id: itemId, ...geral });
    });
  }

  /** So many that the database takes them in one go, together with the groups. */
  private async emPorcoes<T>(todos: T[], fazer: (transacao: Transacao, porcao: T[]) => Promise<void>): Promise<void> {
    for (let i = 0; i < todos.length; i += PORCAO) {
      const porcao = todos.slice(i, i + PORCAO);
      await this.emTransacao((transacao) => fazer(transacao, porcao));
    }
  }

  private emTransacao<R>(fazer: (transacao: Transacao) => Promise<R>): Promise<R> {
    return emTransacao(this.localService, fazer);
  }

  private async lerGrupo(transacao: Transacao, id: string): Promise<OpcaoProduto> {
    const grupo = await transacao.ler<OpcaoProduto>(GRUPOS, id);
    if (!grupo) throw new Recusa('Esta opção foi excluída.');
    return grupo;
  }

  /** A product is divided among the flavours of one group. Asked before the first of hundreds gets it. */
  private async exigirSemSabores(transacao: Transacao, grupoId: string, ids: string[]): Promise<void> {
    for (const produto of (await this.lerProdutos(transacao, ids)).values()) {
      if (gruposDe(produto).some(({ id, sabor }) => sabor && id !== grupoId)) {
        throw new Recusa('Precisa ter somente uma opção para os sabores.', produto.nome);
      }
    }
  }

  private async lerProdutos(transacao: Transacao, ids: string[]): Promise<Map<string, Produto>> {
    const lidos = await Promise.all(ids.map((id) => transacao.ler<Produto>(PRODUTOS, id)));
    return new Map(lidos.flatMap((produto) => (produto ? [[produto.id, produto]] : [])));
  }
}

function semItemDe(grupo: OpcaoProduto, itemId: string): ItemOpcao[] {
  return itensDo(grupo).filter(({ id }) => id !== itemId);
}
