/*
 * Edits a stock item, or creates one in one of three ways: on its own, from a product, or from an
 * option item. The inputs choose the way, and the title, the question about consumption, the
 * request and the closing message follow from them. What is read, such as categories, existing
 * codes and the product or item, only fills fields the person has not touched. Editor runs the
 * form and calls cadastrar or atualizar, which turn its values into a request.
 */
import { Component, computed, effect, inject, input, type OnInit } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { from, of, switchMap } from 'rxjs';
import { ItemOpcaoService } from '../../catalog/item-opcao.service';
import { ProdutoService } from '../../catalog/produto.service';
import { chaveUnica } from '../../core/chave-unica';
import { avisarFalha } from '../../core/data/avisar-falha';
import { atualizarNaoEditados } from '../../core/forms/edicao';
import { Editor } from '../../core/forms/editor';
import { exigidoSe } from '../../core/forms/exigido-se';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Recusa } from '../../core/recusa';
import { CampoQuantidade } from '../campo-quantidade';
import { CamposDoInsumo, criarCamposDoInsumo, lerCamposDoInsumo, sugerirCategoria } from '../campos-do-insumo';
import { proximoCodigo } from '../codigo-insumo';
import { paraOEstoque } from '../data-do-estoque';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import type { DadosDoInsumo, NovoInsumo } from '../insumo';
import { lerCategorias } from '../ler-do-estoque';
import { lerQuantidade, quantidadeMinimaDe, textoQuantidade } from '../quantidade-estoque';
import { intitularRecusa } from '../recusa-do-estoque';
import { unidadeDeVenda } from '../unidade-de-venda';
import { perguntaDoConsumo } from '../pergunta-do-consumo';

/**
 * A stock item: the stored one with that `id`, or a new one. With `produtoId` or `itemId` it is a product or option item
 * that is bought and sold as it is.
 */
@Component({
  selector: 'page-edit-insumo',
  imports: [CampoQuantidade, CamposDoInsumo, IonTextarea, PARTES_DO_EDITOR],
  templateUrl: './edit-insumo.page.html',
})
export class EditInsumoPage implements OnInit {
  readonly id = input<string>();
  readonly produtoId = input<string>();
  readonly itemId = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly produtoService = inject(ProdutoService);
  private readonly itemOpcaoService = inject(ItemOpcaoService);

  /**
   * Started by ngOnInit; the effect in the constructor makes use of the categories once they are
   * there.
   */
  protected readonly lidas = lerCategorias();
  protected readonly categorias = this.lidas.dados;

  protected readonly form = new FormGroup({
    ...criarCamposDoInsumo(),
    quantidadeConsumo: new FormControl<number | null>(null),
    quantidade: new FormControl<number | null>(null),
    descricao: new FormControl<string | null>(null),
  });
  /**
   * Turns the field's changes into a signal, so that the question, the error text and the minimum
   * can depend on the unit. It is null until the field first reports a value.
   */
  protected readonly unidade = toSignal(this.form.controls.unidadeMedida.valueChanges, { initialValue: null });

  /**
   * When the id changes, switchMap drops the lookup for the old one, so a late answer cannot
   * replace the newer product. Without an id the value is undefined and nothing is looked up.
   */
  private readonly produto = toSignal(
    toObservable(this.produtoId).pipe(
      switchMap((id) => (id ? this.produtoService.buscarPorId(id) : of(undefined))),
      avisarFalha(),
    ),
  );
  private readonly item = toSignal(
    toObservable(this.itemId).pipe(
      switchMap((id) => (id ? this.itemOpcaoService.buscarPorId(id) : of(undefined))),
      avisarFalha(),
    ),
  );
  /** In which the product or option item is sold. */
  private readonly vendidoEm = computed(() => unidadeDeVenda(this.produto()));
  /** Asks how much of the stock item is sold with one; undefined where that is clear. */
  protected readonly labelQuantidade = computed(() => {
    // A plain stock item is not sold through a product or option item, so there is nothing to ask.
    if (!this.produtoId() && !this.itemId()) return undefined;
    return perguntaDoConsumo(this.itemId() ? 'item' : 'produto', this.vendidoEm(), this.unidade());
  });
  protected readonly title = computed(() => {
    if (this.id()) return 'Editar Insumo';
    if (this.produtoId()) return 'Definir produto como insumo';
    return this.itemId() ? 'Definir item como insumo' : 'Cadastrar Insumo';
  });

  /**
   * Names the minimum in the chosen unit, taken from the same quantidadeMinimaDe that the
   * validator uses, so text and rule agree.
   */
  protected readonly errosDoConsumo = computed(() => {
    const unidade = this.unidade();
    return {
      required: 'Obrigatório',
      min: `A quantidade mínima é ${textoQuantidade(quantidadeMinimaDe(unidade), unidade)}`,
    };
  });

  /**
   * The arrow functions delay everything that depends on the inputs, which are not set yet while
   * this field is initialised.
   */
  protected readonly editor = new Editor(
    this.form,
    this.id,
    {
      buscarPorId: (id) => from(this.estoqueService.buscarInsumo(id)),
      cadastrar: () => intitularRecusa('Falha ao salvar', this.cadastrar()),
      atualizar: ({ id }) => intitularRecusa('Falha ao salvar', this.atualizar(id)),
    },
    {
      incompleto: 'Verifique todos os campos',
      excluido: 'Este insumo foi removido',
      feito: () => this.feito(),
      duracao: AVISO_DO_ESTOQUE_MS,
      tituloDaFalha: 'Ocorreu um erro inesperado',
      falha: 'Tente novamente mais tarde ou contate o suporte',
    },
  );

  /** What is sent again because no answer came is there once. */
  private readonly chave = chaveUnica();
  /**
   * Set by the first attempt to create an item with a quantity, and reused by later attempts from
   * this screen.
   */
  private data?: string;

  constructor() {
    const { quantidadeConsumo } = this.form.controls;
    // Both validators look up the question anew whenever they run. The field is therefore required
    // and has a minimum only while the question is asked.
    quantidadeConsumo.addValidators([exigidoSe(() => Boolean(this.labelQuantidade())), this.minimoDaUnidade()]);
    effect(() => sugerirCategoria(this.form.controls.categoriaId, this.categorias()));
    effect(() => this.preencherDoCardapio());
    effect(() => {
      // Read just to make the effect depend on it. Angular validates a control when its own value
      // changes, so without this the field would keep an outdated verdict when the question
      // appears or goes away.
      this.labelQuantidade();
      quantidadeConsumo.updateValueAndValidity();
    });
  }

  ngOnInit(): void {
    void this.lidas.ler();
    // A stored item already has its code, so a suggestion is made for new ones only.
    if (!this.id()) void this.sugerirCodigo();
  }

  private async sugerirCodigo(): Promise<void> {
    const insumos = await this.estoqueService.ouNada(this.estoqueService.buscarInsumos());
    // Looked at after the wait, so a code typed in the meantime stays. Setting a value from code
    // leaves the control pristine. With no stock items yet the suggestion is 00001, and if the
    // codes could not be read there is none.
    const { codigo } = this.form.controls;
    if (insumos && codigo.pristine) codigo.setValue(proximoCodigo(insumos.map((insumo) => insumo.codigo)));
  }

  /** What the person has changed already stays. */
  private preencherDoCardapio(): void {
    // The effect that calls this runs first without a record and again when the product or the
    // item arrives.
    const registro = this.produto() ?? this.item();
    const { nome, unidadeMedida } = this.form.controls;
    if (!registro) return;
    if (nome.pristine) nome.setValue(registro.nome);
    if (unidadeMedida.pristine) unidadeMedida.setValue(this.vendidoEm());
  }

  private minimoDaUnidade(): ValidatorFn {
    // The minimum is worked out on each run and not fixed when the validator is added, because it
    // changes with the unit.
    return (controle) => (this.labelQuantidade() ? Validators.min(quantidadeMinimaDe(this.unidade()))(controle) : null);
  }

  private lerDados(): DadosDoInsumo {
    const valores = this.form.getRawValue();
    // An empty description is sent as null, like one never filled in.
    return { ...lerCamposDoInsumo(valores), descricao: valores.descricao || null };
  }

  /** What a colleague has changed since it was opened stays. */
  private async atualizar(id: string): Promise<void> {
    // Read again right before sending: fields the person left alone take the stored values first,
    // and only then does lerDados collect the form. The other way round, the values from opening
    // time would overwrite newer ones. If nothing is found, the form is sent as it stands.
    const atual = await this.estoqueService.buscarInsumo(id);
    if (atual) atualizarNaoEditados(this.form, atual);
    await this.estoqueService.atualizarInsumo({ ...this.lerDados(), id });
  }

  private cadastrar(): Promise<unknown> {
    const { quantidade, quantidadeConsumo, unidadeMedida } = this.form.getRawValue();
    // A quantity of zero or none becomes null, which further down also means that no date is sent.
    const novo: NovoInsumo = { ...this.lerDados(), quantidade: lerQuantidade(quantidade, unidadeMedida) || null };
    // Where no question is asked, one unit of stock goes with one sold. The number reaches the two
    // requests for a product or an option item; a plain stock item is sent without it.
    const consumo = { quantidadeConsumo: this.labelQuantidade() ? lerQuantidade(quantidadeConsumo, unidadeMedida) : 1 };
    const [produto, item] = [this.produto(), this.item()];
    if (produto) {
      const vendido = { id: produto.id, unidadeMedida: this.vendidoEm() };
      return this.estoqueService.cadastrarInsumoProduto({ ...novo, ...consumo, produto: vendido }, this.chave);
    }
    if (item) {
      return this.estoqueService.cadastrarItemComoInsumo({ ...novo, ...consumo, item: { id: item.id } }, this.chave);
    }
    // Reached when an id was given but its product or item has not arrived. Going on would create
    // a plain stock item without a link to the menu.
    if (this.produtoId() || this.itemId()) throw new Recusa('O cardápio ainda não foi lido. Tente novamente.');
    // The time of the first attempt is kept. If that was 08:15 and the person tries again at
    // 08:17, the request repeats 08:15 along with the same key.
    const data = novo.quantidade ? (this.data ??= paraOEstoque(new Date())) : null;
    return this.estoqueService.cadastrarInsumo({ ...novo, data }, this.chave);
  }

  private feito(): string {
    // The inputs are tested in the same order as in title, so the message matches the heading.
    if (this.id()) return 'Insumo atualizado com sucesso';
    if (this.produtoId()) return 'O produto foi definido como insumo com sucesso';
    return this.itemId() ? 'O item foi definido como insumo com sucesso' : 'Insumo cadastrado com sucesso';
  }
}
