import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AuthService } from '../../accounts/auth.service';
import { copiarItem } from '../../catalog/choices/escolher-item';
import { TextoDoItem } from '../../catalog/choices/texto-do-item';
import type { ItemOpcao } from '../../catalog/produto';
import { CampoDeBusca } from '../../core/forms/campo-de-busca';
import { procurarPor } from '../../core/lists/procurar-por';
import { FotoAmpliavel } from '../../core/look/foto-ampliavel';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { OpcaoPedido } from '../../orders/record/produto-pedido';
import { FotoProduto } from '../foto-produto/foto-produto';

/** Fewer letters than this do not search. */
const MENOR_BUSCA = 3;

const procurar = procurarPor<ItemOpcao>(({ nome }) => [nome]);

/** Chooses the flavours, one after the other. A modal screen that tells each choice at once, so none is lost however one leaves. */
@Component({
  selector: 'page-escolher-sabor-produto',
  imports: [CabecalhoTela, CampoDeBusca, FotoAmpliavel, FotoProduto, IonContent, TextoDoItem],
  templateUrl: './escolher-sabor-produto.page.html',
  styleUrl: './escolher-sabor-produto.page.scss',
})
export class EscolherSaborProdutoPage {
  readonly sabores = input.required<OpcaoPedido[]>();
  /** The flavours on offer. */
  readonly itens = input.required<ItemOpcao[]>();
  readonly aoEscolher = input.required<(sabores: OpcaoPedido[]) => void>();

  private readonly sair = inject(NavegacaoService).saidaDaTela();
  /** The staff knows the pictures: a tap on one chooses, too. */
  protected readonly equipe = inject(AuthService).isEquipe();

  private readonly escolhidos = linkedSignal(() => this.sabores());
  /** The flavour that is being chosen. */
  protected readonly posicao = signal(0);
  protected readonly pesquisa = linkedSignal({ source: this.posicao, computation: () => '' });

  protected readonly titulo = computed(() =>
    this.sabores().length > 1 ? `Escolha o ${this.posicao() + 1}º sabor` : 'Escolha o sabor',
  );
  protected readonly linhas = computed(() => {
    const [itens, pesquisa] = [this.itens(), this.pesquisa()];
    const escolhido = this.escolhidos()[this.posicao()]?.item?.id;
    return (pesquisa.length < MENOR_BUSCA ? itens : procurar(itens, pesquisa)).map((item) => ({
      item,
      escolhido: item.id === escolhido,
    }));
  });

  private readonly lista = viewChild<string, ElementRef<HTMLElement>>('sabor', { read: ElementRef });

  constructor() {
    // The next flavour begins at the top of its list, also for whoever uses the keyboard.
    afterRenderEffect(() => {
      const lista = this.lista()?.nativeElement;
      if (!this.posicao()) return;
      lista?.scrollIntoView();
      lista?.focus({ preventScroll: true });
    });
  }

  protected async escolherSabor(posicao: number, item: ItemOpcao): Promise<void> {
    this.escolhidos.update((sabores) =>
      sabores.map((sabor, i) => (i === posicao ? { ...sabor, item: copiarItem(item) } : sabor)),
    );
    this.aoEscolher()(this.escolhidos());
    if (posicao + 1 < this.escolhidos().length) this.posicao.set(posicao + 1);
    else await this.sair();
  }
}
