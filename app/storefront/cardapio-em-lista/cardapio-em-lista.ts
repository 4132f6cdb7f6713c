import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { Local } from '../../core/business-document/local';
import { Icone } from '../../core/look/icone';
import { MsgService } from '../../core/messages/msg.service';
import { quandoHouverTempo } from '../../core/quando-houver-tempo';
import { CartaoProduto } from '../cartao-produto/cartao-produto';
import { corDaFaixa } from '../cor-da-faixa';
import { ProdutosDestaquePage } from '../produtos-destaque/produtos-destaque.page';
import { DESTAQUES, emPartes, primeirosProdutos, type Secao } from './montar-cardapio';
import { secaoEmLeitura } from './secao-em-leitura';

/** Enough for the first screen. The rest is drawn in moments without work. */
const PRIMEIROS = 5;
const POR_VEZ = 10;
/** Laid out together when the reader comes near; an even number leaves no gap between two columns. */
const POR_PARTE = 6;
/** The title of the screen helps only in a menu longer than this. */
const LINHAS_PARA_FIXAR = 15;
/** In the strip, with its share of the space between the buttons. */
const LARGURA_DA_LETRA = 17.5;
/** From this width of the window on, products stand beside each other. */
const DUAS_COLUNAS = 740;
const ALTURA_DO_CARTAO = 140;
const ESPACO = 12;
const ALTURA_DO_TITULO = 54;
const ALTURA_DOS_DESTAQUES = 280;
const CORES_DO_TITULO = { fundo: 'var(--custom-secondary-color)', texto: 'var(--custom-secondary-contrast)' };
const ROLAGEM_MS = 200;
const ESPERA_MS = 100;

/** The whole menu as one list, with a strip of categories that follows the reader and takes him to each of them. */
@Component({
  selector: 'cardapio-em-lista',
  imports: [CartaoProduto, Icone, ProdutosDestaquePage],
  templateUrl: './cardapio-em-lista.html',
  styleUrl: './cardapio-em-lista.scss',
  host: { '(window:resize)': 'medirLargura()' },
})
export class CardapioEmLista {
  readonly secoes = input.required<Secao[]>();
  readonly local = input.required<Local>();
  /** Whether the reader is inside a long menu. */
  readonly fixado = output<boolean>();

  private readonly msgService = inject(MsgService);
  private readonly fim = inject(DestroyRef);
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly faixa = viewChild.required<ElementRef<HTMLElement>>('faixa');

  protected readonly destaques = DESTAQUES;
  private readonly escolhida = signal<string | undefined>(undefined);
  protected readonly categoriaId = computed(() => {
    const secoes = this.secoes();
    return (secoes.find(({ id }) => id === this.escolhida()) ?? secoes[0])?.id;
  });
  /** About as wide as its letters, the strip fits into the window. */
  protected readonly todasCabem = computed(() => {
    const letras = this.secoes().reduce((soma, { descricao }) => soma + descricao.length, 0);
    return letras < 30 || letras * LARGURA_DA_LETRA < this.largura();
  });
  /** A menu that fits into the window needs no way around in it. */
  protected readonly ocultarFaixa = computed(() => {
    const alturas = this.secoes().map(({ id, produtos }) =>
      id === DESTAQUES ? ALTURA_DOS_DESTAQUES : ALTURA_DO_TITULO + this.altura(produtos.length),
    );
    return alturas.reduce((soma, altura) => soma + altura, 0) <= innerHeight;
  });
  private readonly largura = signal(innerWidth);
  protected readonly faixaDoTitulo = computed(() => {
    const { corCategoriaHome: fundo, corTextoCategoriaHome: texto } = this.local().config ?? {};
    return corDaFaixa({ fundo, texto }, CORES_DO_TITULO);
  });

  private readonly total = computed(() => this.secoes().reduce((soma, { produtos }) => soma + produtos.length, 0));
  private readonly desenhados = signal(PRIMEIROS);
  protected readonly visiveis = computed(() =>
    primeirosProdutos(this.secoes(), this.desenhados()).map(({ id, descricao, produtos }) => {
      return { id, descricao, partes: emPartes(produtos, POR_PARTE) };
    }),
  );

  /** Off while the list moves by itself. */
  private acompanhando = true;
  private espera?: ReturnType<typeof setTimeout>;

  constructor() {
    afterRenderEffect(() => {
      if (this.desenhados() < this.total()) quandoHouverTempo(() => this.desenhados.update((n) => n + POR_VEZ));
    });
    afterRenderEffect(() => this.mostrarBotao(this.categoriaId()));
    afterNextRender(() => void this.seguirRolagem());
  }

  protected medirLargura(): void {
    this.largura.set(innerWidth);
  }

  /** Of so many products, in px, before the browser has laid them out. */
  protected altura(quantos: number): number {
    const linhas = Math.ceil(quantos / (this.largura() < DUAS_COLUNAS ? 1 : 2));
    return linhas * (ALTURA_DO_CARTAO + ESPACO) - ESPACO;
  }

  /** Takes the reader to a category. */
  protected async alterarCategoria(id: string): Promise<void> {
    if (id === this.categoriaId()) return;
    this.escolhida.set(id);
    this.desenhados.set(Infinity);
    this.acompanhando = false;
    await new Promise(requestAnimationFrame);
    const content = this.elemento.closest('ion-content')!;
    const rolagem = await content.getScrollElement();
    const falta = () => this.secao(id)!.getBoundingClientRect().top - this.linha;
    const calma = matchMedia('(prefers-reduced-motion: reduce)').matches;
    await content.scrollByPoint(0, falta(), calma ? 0 : ROLAGEM_MS);
    if (this.fim.destroyed) return;
    rolagem.scrollTop += falta();
    this.avisarSeFixou();
    const chegada = rolagem.scrollTop;
    setTimeout(() => {
      this.acompanhando = true;
      // The reader may have gone on at once.
      if (rolagem.scrollTop !== chegada) this.agendarLeitura(rolagem);
    }, ESPERA_MS);
  }

  /** All categories at a glance, where the strip cannot show them. */
  protected async escolherCategoria(): Promise<void> {
    const opcoes = this.secoes().map(({ id, descricao }) => ({ texto: descricao, valor: id }));
    const id = await this.msgService.escolher('Categoria', opcoes, 'Voltar');
    if (id) await this.alterarCategoria(id);
  }

  private async seguirRolagem(): Promise<void> {
    this.avisarSeFixou();
    const parada = new AbortController();
    this.fim.onDestroy(() => parada.abort());
    const rolagem = await this.elemento.closest('ion-content')?.getScrollElement();
    rolagem?.addEventListener('scroll', () => this.agendarLeitura(rolagem), { passive: true, signal: parada.signal });
  }

  private agendarLeitura(rolagem: HTMLElement): void {
    if (!this.acompanhando) return;
    clearTimeout(this.espera);
    this.espera = setTimeout(() => this.lerPosicao(rolagem), ESPERA_MS);
  }

  private lerPosicao({ scrollTop, clientHeight, scrollHeight }: HTMLElement): void {
    if (!this.acompanhando || this.fim.destroyed) return;
    const topos = this.secoes().flatMap(({ id }) => {
      const secao = this.secao(id);
      return secao ? [{ id, topo: secao.getBoundingClientRect().top }] : [];
    });
    const noFim = scrollTop + clientHeight >= scrollHeight - 1;
    this.escolhida.set(secaoEmLeitura(topos, this.linha, noFim));
    this.avisarSeFixou();
  }

  private avisarSeFixou(): void {
    if (this.fim.destroyed) return;
    const passouDoInicio =
      this.elemento.getBoundingClientRect().top < this.linha - this.faixa().nativeElement.offsetHeight;
    this.fixado.emit(passouDoInicio && this.total() + this.secoes().length > LINHAS_PARA_FIXAR);
  }

  /** Keeps the button of the current category in the middle of the strip. */
  private mostrarBotao(id: string | undefined): void {
    const faixa = this.faixa().nativeElement;
    const botao = faixa.querySelector<HTMLElement>(`[data-categoria="${id}"]`);
    if (!botao) return;
    faixa.scrollTo({ left: botao.offsetLeft - (faixa.clientWidth - botao.offsetWidth) / 2, behavior: 'smooth' });
  }

  private secao(id: string): HTMLElement | null {
    return document.getElementById(`scroll${id}`);
  }

  /** Where the reading begins: below the strip. */
  private get linha(): number {
    return this.faixa().nativeElement.getBoundingClientRect().bottom;
  }
}
