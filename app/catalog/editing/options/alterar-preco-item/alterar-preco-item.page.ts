import { Component, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { agrupar } from '../../../../core/agrupar';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { Salvamento } from '../../../../core/forms/salvamento';
import { BotaoSalvar } from '../../../../core/forms/botao-salvar';
import { CabecalhoTela } from '../../../../core/screens/cabecalho-tela';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import type { ItemOpcao, OpcaoProduto } from '../../../produto';
import { GravacaoDeOpcoes } from '../gravacao-de-opcoes.service';
import { criarCamposDePreco, type CamposDePreco } from '../precos/campos-de-preco';
import { precosParaDocumento, precosParaForm } from '../precos/precos-digitados';
import { PrecosDoItem } from '../precos/precos-do-item';

interface Cartao {
  titulo: string;
  precos: CamposDePreco;
  /** Where these are the prices of the item. */
  grupos: string[];
  /** They are also those of the item itself, for groups to come. */
  geral: boolean;
}

/** The prices of an option item: one for all ordinary groups where it costs the same, and one for each group of flavours. */
@Component({
  selector: 'page-alterar-preco-item',
  imports: [BotaoSalvar, CabecalhoTela, IonContent, PrecosDoItem],
  templateUrl: './alterar-preco-item.page.html',
  styles: `
    section {
      padding: 16px;
      border-radius: var(--raio-cartao);
      background: var(--superficie);
      box-shadow: var(--sombra);
    }
    h2 {
      margin: 0 0 16px;
      font-size: 1.0625rem;
      font-weight: 700;
    }
  `,
})
export class AlterarPrecoItemPage {
  readonly item = input.required<ItemOpcao>();

  private readonly gravacao = inject(GravacaoDeOpcoes);
  private readonly opcoes = toSignal(inject(OpcoesProdutoService).buscarTodos().pipe(avisarFalha()));
  private readonly form = new FormArray<CamposDePreco>([]);
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos',
    feito: 'Preços atualizado com sucesso',
    duracao: 5000,
    tituloDaFalha: { aviso: 'Ocorreu um erro inesperado. Tente novamente mais tarde' },
  });
  /** As the prices were when the screen was opened. */
  protected readonly cartoes = signal<Cartao[] | undefined>(undefined);

  constructor() {
    const comecar = effect(() => {
      const opcoes = this.opcoes();
      if (!opcoes) return;
      comecar.destroy();
      const cartoes = this.criarCartoes(opcoes.filter((opcao) => this.entradaEm(opcao)));
      for (const { precos } of cartoes) this.form.push(precos);
      this.cartoes.set(cartoes);
    });
  }

  /** What nobody has changed here stays as it is, even if a group has another price meanwhile. */
  protected async salvar(): Promise<void> {
    const mudados = (this.cartoes() ?? [])
      .filter(({ precos }) => precos.dirty)
      .map((cartao) => ({ ...cartao, precos: precosParaDocumento(cartao.precos.getRawValue()) }));
    const nosGrupos = new Map(mudados.flatMap(({ grupos, precos }) => grupos.map((id) => [id, precos])));
    const geral = mudados.find((cartao) => cartao.geral)?.precos;
    await this.salvamento.salvar(() => this.gravacao.mudarPrecos(this.item().id, nosGrupos, geral));
  }

  private criarCartoes(opcoes: OpcaoProduto[]): Cartao[] {
    const comuns = opcoes.filter(({ sabor }) => !sabor);
    const sabores = opcoes.filter(({ sabor }) => sabor).map((opcao) => this.criarCartao(opcao.nome, [opcao]));
    const precoDe = (item: ItemOpcao) => JSON.stringify(precosParaForm(item));
    const porPreco = agrupar(comuns, (opcao) => precoDe(this.entradaEm(opcao)!));
    const cartoes = [...porPreco].map(([preco, iguais]) => ({
      ...this.criarCartao(`Opções: ${iguais.map(({ nome }) => nome).join(', ')}`, iguais),
      // What groups to come will charge changes with those that charge the same.
      geral: porPreco.size === 1 || preco === precoDe(this.item()),
    }));
    return [...cartoes, ...sabores];
  }

  /** It begins with what customers pay now. */
  private criarCartao(titulo: string, opcoes: OpcaoProduto[]): Cartao {
    const precos = criarCamposDePreco(precosParaForm(this.entradaEm(opcoes[0]!)!), Validators.required);
    return { titulo, precos, grupos: opcoes.map(({ id }) => id), geral: false };
  }

  private entradaEm({ itens }: OpcaoProduto): ItemOpcao | undefined {
    return itens?.find(({ id }) => id === this.item().id);
  }
}
