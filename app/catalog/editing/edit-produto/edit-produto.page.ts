/*
 * Runs the screen on which one product is created, copied or changed. It provides EdicaoDoProduto
 * and GravarProduto itself, so the page and the parts inside it share one form and one state. An
 * `id` makes the editor follow the stored product, `produtoDuplicado` is copied from the
 * constructor, and with neither the form begins with a blank product in ngOnInit. Saving passes
 * through the Editor to gravar(), and the offers that follow depend on its success.
 */
import { ChangeDetectorRef, Component, computed, ElementRef, inject, input, signal, type OnInit } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { SegmentCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { filter, switchMap } from 'rxjs';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { Editor } from '../../../core/forms/editor';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { AlteracoesDoRegistro } from '../../../core/business-document/alteracoes-do-registro';
import { novoProduto, type Produto } from '../../produto';
import { ConfiguracaoDoProduto } from './configuracao/configuracao-do-produto';
import { DadosDoProduto } from './dados/dados-do-produto';
import { EdicaoDoProduto } from './edicao-do-produto';
import { CodigosDoProduto } from './fiscal/codigos-do-produto';
import { GravarProduto } from './gravar-produto';

type Segmento = 'dados' | 'config' | 'fiscal';

/** One product of the menu: a new one, a copy, or the stored one with that `id`. */
@Component({
  selector: 'page-edit-produto',
  imports: [
    AlteracoesDoRegistro,
    BotaoSalvar,
    CabecalhoTela,
    CodigosDoProduto,
    ConfiguracaoDoProduto,
    DadosDoProduto,
    IonContent,
    IonSegment,
    IonSegmentButton,
  ],
  providers: [EdicaoDoProduto, GravarProduto],
  templateUrl: './edit-produto.page.html',
  styleUrl: './edit-produto.page.scss',
})
export class EditProdutoPage implements OnInit {
  readonly id = input<string>();
  /** A new product begins as a copy of this one. */
  readonly produtoDuplicado = input<Produto>();

  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetectorRef = inject(ChangeDetectorRef);
  private readonly gravacao = inject(GravarProduto);
  protected readonly edicao = inject(EdicaoDoProduto);

  protected readonly opcao = signal<Segmento>('dados');
  protected readonly title = computed(() => {
    if (this.id()) return 'Editar Produto';
    return this.produtoDuplicado() ? 'Duplicar Produto' : 'Cadastrar Produto';
  });

  /**
   * Both ways of storing lead to gravar(), which tells a new product from a stored one by
   * `guardado`. Changes are judged by mudou() and not by the dirty state of the form, since a code
   * that was filled in automatically does not count.
   */
  private readonly editor = new Editor(
    this.edicao.form,
    this.id,
    {
      buscarPorId: (id) => this.edicao.seguir(id),
      cadastrar: () => this.gravacao.gravar(),
      atualizar: () => this.gravacao.gravar(),
    },
    { feito: () => `${this.edicao.valores().nome} salvo com sucesso!` },
    () => this.edicao.mudou(),
  );

  constructor() {
    // The input has no value yet in the constructor, but toObservable reads it in an effect, which
    // runs later. Both it and takeUntilDestroyed() need the injection context that the constructor
    // gives.
    toObservable(this.produtoDuplicado)
      .pipe(
        filter(Boolean),
        switchMap((produto) => this.edicao.copiar(produto)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  ngOnInit(): void {
    // Inputs are set by now. The other two beginnings are handled by the editor and the
    // constructor, so this must not overwrite their fields.
    if (!this.id() && !this.produtoDuplicado()) this.edicao.comecar(novoProduto());
  }

  protected escolherSegmento({ detail }: SegmentCustomEvent): void {
    this.opcao.set(detail.value as Segmento);
  }

  protected async salvar(): Promise<void> {
    this.abrirOndeFalta();
    // Without a successful save nothing is offered. The notification comes last because it may
    // lead to another page.
    if (!(await this.editor.salvar())) return;
    await this.gravacao.oferecerCategoria();
    await this.gravacao.oferecerNotificacao();
  }

  /** What is missing may be in a part that is not open. */
  private abrirOndeFalta(): void {
    const invalidos = [...this.tela.querySelectorAll('[formControlName].ng-invalid')];
    // The nearest element with an id, counting the field itself, must be the part, and its id one
    // of the Segmento values. A field with an id of its own would break this.
    const partes = invalidos.map((campo) => campo.closest('[id]')!.id as Segmento);
    // An open part with an invalid field stays open. With 'dados' open and invalid fields in
    // 'config' and 'fiscal', 'config' opens if it comes first in the page.
    if (!partes.length || partes.includes(this.opcao())) return;
    this.opcao.set(partes[0]!);
    this.changeDetectorRef.detectChanges();
  }
}
