/*
 * Lets the prices of one option item be edited on cards and stores them together. The first list
 * of groups that arrives decides which cards there are, and groups without the item play no part.
 * The controls of each card also go into one form array, which the saving helper holds. On saving,
 * the cards are split again into prices by flavour group and one general set, and both go to
 * `GravacaoDeOpcoes`.
 */
import { Component, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Salvamento } from '../../../core/forms/salvamento';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { OpcoesProdutoService } from '../../opcoes-produto.service';
import type { ItemOpcao, OpcaoProduto } from '../../produto';
import { GravacaoDeOpcoes } from '../gravacao-de-opcoes.service';
import { criarCamposDePreco, type CamposDePreco } from '../precos/campos-de-preco';
import { precosParaDocumento, precosParaForm } from '../precos/precos-digitados';
import { PrecosDoItem } from '../precos/precos-do-item';

addIcons({ checkmarkOutline });

interface Cartao {
  titulo: string;
  /**
   * The same controls that sit in `form`, so what is typed on a card is what gets saved.
   */
  precos: CamposDePreco;
  /** Id of a flavour group, which has prices of its own; without it they are those of the item itself. */
  grupo?: string;
}

/** The prices of an option item: one for all ordinary groups, and one for each group of flavours, such as each size. */
@Component({
  selector: 'page-alterar-preco-item',
  imports: [CabecalhoTela, IonButton, IonContent, IonIcon, PrecosDoItem],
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
  /**
   * Undefined until the first list arrives, which is what the effect in the constructor waits for.
   */
  private readonly opcoes = toSignal(inject(OpcoesProdutoService).buscarTodos().pipe(avisarFalha()));
  private readonly form = new FormArray<CamposDePreco>([]);
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos',
    feito: 'Preços atualizado com sucesso',
    falha: 'Ocorreu um erro inesperado. Tente novamente mais tarde',
  });
  /** As the prices were when the screen was opened. */
  protected readonly cartoes = signal<Cartao[] | undefined>(undefined);

  constructor() {
    // Effects run after construction, so by then the required `item` can be read and `comecar` is
    // assigned.
    const comecar = effect(() => {
      const opcoes = this.opcoes();
      if (!opcoes) return;
      // Once only: a later list would build new cards over what has been typed and push a second
      // set of controls into the form.
      comecar.destroy();
      const cartoes = this.criarCartoes(opcoes.filter((opcao) => this.entradaEm(opcao)));
      for (const { precos } of cartoes) this.form.push(precos);
      this.cartoes.set(cartoes);
    });
  }

  protected async salvar(): Promise<void> {
    const cartoes = (this.cartoes() ?? []).map(({ grupo, precos }) => ({
      grupo,
      precos: precosParaDocumento(precos.getRawValue()),
    }));
    // A card without `grupo` yields no entry here, as its prices travel separately in `geral`.
    const nosGrupos = new Map(cartoes.flatMap(({ grupo, precos }) => (grupo ? [[grupo, precos]] : [])));
    // Undefined when the item is found in flavour groups only, since there is no general card
    // then.
    const geral = cartoes.find(({ grupo }) => !grupo)?.precos;
    await this.salvamento.salvar(() => this.gravacao.mudarPrecos(this.item().id, nosGrupos, geral));
  }

  private criarCartoes(opcoes: OpcaoProduto[]): Cartao[] {
    // Ordinary groups "Bordas" and "Extras" share one card titled "Opções: Bordas, Extras";
    // without any, that card is left out.
    const comuns = opcoes.filter(({ sabor }) => !sabor).map(({ nome }) => nome);
    const geral = { titulo: `Opções: ${comuns.join(', ')}`, precos: this.camposDe(this.item()) };
    // The `!` holds because the constructor passes on only groups in which `entradaEm` finds the
    // item.
    const sabores = opcoes
      .filter(({ sabor }) => sabor)
      .map((opcao) => ({ titulo: opcao.nome, precos: this.camposDe(this.entradaEm(opcao)!), grupo: opcao.id }));
    return comuns.length ? [geral, ...sabores] : sabores;
  }

  private camposDe(item: ItemOpcao): CamposDePreco {
    return criarCamposDePreco(precosParaForm(item), Validators.required);
  }

  /**
   * Groups hold copies of the item under the same id, and each copy may carry other prices.
   */
  private entradaEm({ itens }: OpcaoProduto): ItemOpcao | undefined {
    return itens?.find(({ id }) => id === this.item().id);
  }
}
