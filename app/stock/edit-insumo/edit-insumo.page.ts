import { Component, computed, effect, inject, input, type OnInit } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { from, of, switchMap } from 'rxjs';
import { ItemOpcaoService } from '../../catalog/item-opcao.service';
import { Medida } from '../../catalog/produto';
import { ProdutoService } from '../../catalog/produto.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { mensagemDaRecusa } from '../../core/data/http';
import { Editor } from '../../core/forms/editor';
import { exigidoSe } from '../../core/forms/exigido-se';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { diaEm, horaEm } from '../../core/time/fuso';
import { Recusa } from '../../core/recusa';
import { CampoQuantidade } from '../campo-quantidade';
import { formatoDoCodigo, proximoCodigo } from '../codigo-insumo';
import { EstoqueService } from '../estoque.service';
import { UnidadeMedida, type DadosDoInsumo, type NovoInsumo } from '../insumo';
import { Leitura } from '../leitura';
import { lerQuantidade, quantidadeMinimaDe, textoQuantidade } from '../quantidade-estoque';
import { ERROS_DO_NOME, regrasDoNome } from '../regras-do-nome';
import { perguntaDoConsumo } from './pergunta-do-consumo';

/**
 * A stock item: the stored one with that `id`, or a new one. With `produtoId` or `itemId` it is a product or option item
 * that is bought and sold as it is.
 */
@Component({
  selector: 'page-edit-insumo',
  imports: [CampoQuantidade, IonButton, IonSelect, IonSelectOption, IonTextarea, PARTES_DO_EDITOR],
  templateUrl: './edit-insumo.page.html',
})
export class EditInsumoPage implements OnInit {
  readonly id = input<string>();
  readonly produtoId = input<string>();
  readonly itemId = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly produtoService = inject(ProdutoService);
  private readonly itemOpcaoService = inject(ItemOpcaoService);

  private readonly lidas = new Leitura(() => this.estoqueService.buscarCategoriasInsumo());
  protected readonly categorias = this.lidas.valor;

  protected readonly form = new FormGroup({
    categoriaId: new FormControl('', { nonNullable: true, validators: Validators.required }),
    codigo: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/[1-9]/)] }),
    nome: new FormControl('', { nonNullable: true, validators: regrasDoNome }),
    unidadeMedida: new FormControl<UnidadeMedida | null>(null, Validators.required),
    quantidadeConsumo: new FormControl<number | null>(null),
    quantidade: new FormControl<number | null>(null),
    quantidadeMinima: new FormControl<number | null>(null, Validators.required),
    descricao: new FormControl<string | null>(null),
  });
  protected readonly unidade = toSignal(this.form.controls.unidadeMedida.valueChanges, { initialValue: null });
  protected readonly unidades = Object.values(UnidadeMedida);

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
  private readonly vendidoEm = computed(() =>
    this.produto()?.medida === Medida.kilograma ? UnidadeMedida.KG : UnidadeMedida.UN,
  );
  /** Asks how much of the stock item is sold with one; undefined where that is clear. */
  protected readonly labelQuantidade = computed(() => {
    if (!this.produtoId() && !this.itemId()) return undefined;
    return perguntaDoConsumo(this.itemId() ? 'item' : 'produto', this.vendidoEm(), this.unidade());
  });
  protected readonly title = computed(() => {
    if (this.id()) return 'Editar Insumo';
    if (this.produtoId()) return 'Definir produto como insumo';
    return this.itemId() ? 'Definir item como insumo' : 'Cadastrar Insumo';
  });

  protected readonly formatoDoCodigo = formatoDoCodigo;
  protected readonly errosDoNome = ERROS_DO_NOME;
  protected readonly errosDoConsumo = computed(() => {
    const unidade = this.unidade();
    return {
      required: 'Obrigatório',
      min: `A quantidade mínima é ${textoQuantidade(quantidadeMinimaDe(unidade), unidade)}`,
    };
  });

  protected readonly editor = new Editor(
    this.form,
    this.id,
    {
      buscarPorId: (id) => from(this.estoqueService.buscarInsumo(id)),
      cadastrar: () => this.contarRecusa(this.cadastrar()),
      atualizar: ({ id }) => this.contarRecusa(this.estoqueService.atualizarInsumo({ ...this.lerDados(), id })),
    },
    {
      incompleto: 'Verifique todos os campos',
      excluido: 'Este insumo foi removido',
      feito: () => this.feito(),
      tituloDaFalha: 'Ocorreu um erro inesperado',
      falha: 'Tente novamente mais tarde ou contate o suporte',
    },
  );

  constructor() {
    const { quantidadeConsumo } = this.form.controls;
    quantidadeConsumo.addValidators([exigidoSe(() => Boolean(this.labelQuantidade())), this.minimoDaUnidade()]);
    effect(() => this.sugerirCategoria());
    effect(() => this.preencherDoCardapio());
    effect(() => {
      this.labelQuantidade();
      quantidadeConsumo.updateValueAndValidity();
    });
  }

  ngOnInit(): void {
    this.lidas.reler();
    if (!this.id()) void this.sugerirCodigo();
  }

  protected async abrirCadastroCategoria(): Promise<void> {
    await this.navegacao.abrirModal('EditCategoriaInsumoPage');
    this.lidas.reler();
  }

  private sugerirCategoria(): void {
    const [unica, ...outras] = this.categorias() ?? [];
    const { categoriaId } = this.form.controls;
    if (unica && !outras.length && !categoriaId.value) categoriaId.setValue(unica.id);
  }

  private async sugerirCodigo(): Promise<void> {
    const insumos = await this.estoqueService.ouNada(this.estoqueService.buscarInsumos());
    const { codigo } = this.form.controls;
    if (insumos && codigo.pristine) codigo.setValue(proximoCodigo(insumos.map((insumo) => insumo.codigo)));
  }

  /** What the person has changed already stays. */
  private preencherDoCardapio(): void {
    const registro = this.produto() ?? this.item();
    const { nome, unidadeMedida } = this.form.controls;
    if (!registro) return;
    if (nome.pristine) nome.setValue(registro.nome);
    if (unidadeMedida.pristine) unidadeMedida.setValue(this.vendidoEm());
  }

  private minimoDaUnidade(): ValidatorFn {
    return (controle) => (this.labelQuantidade() ? Validators.min(quantidadeMinimaDe(this.unidade()))(controle) : null);
  }

  private lerDados(): DadosDoInsumo {
    const { categoriaId, codigo, nome, unidadeMedida, quantidadeMinima, descricao } = this.form.getRawValue();
    return {
      categoriaId,
      codigo,
      nome,
      unidadeMedida: unidadeMedida!,
      quantidadeMinima: lerQuantidade(quantidadeMinima, unidadeMedida),
      descricao: descricao || null,
    };
  }

  private cadastrar(): Promise<unknown> {
    const { quantidade, quantidadeConsumo, unidadeMedida } = this.form.getRawValue();
    const novo: NovoInsumo = { ...this.lerDados(), quantidade: lerQuantidade(quantidade, unidadeMedida) || null };
    const consumo = { quantidadeConsumo: this.labelQuantidade() ? lerQuantidade(quantidadeConsumo, unidadeMedida) : 1 };
    const [produto, item] = [this.produto(), this.item()];
    if (produto) {
      const vendido = { id: produto.id, unidadeMedida: this.vendidoEm() };
      return this.estoqueService.cadastrarInsumoProduto({ ...novo, ...consumo, produto: vendido });
    }
    if (item) return this.estoqueService.cadastrarItemComoInsumo({ ...novo, ...consumo, item: { id: item.id } });
    if (this.produtoId() || this.itemId()) throw new Recusa('O cardápio ainda não foi lido. Tente novamente.');
    const agora = new Date();
    const data = novo.quantidade ? `${diaEm(agora)} ${horaEm(agora)}` : null;
    return this.estoqueService.cadastrarInsumo({ ...novo, data });
  }

  private feito(): string {
    if (this.id()) return 'Insumo atualizado com sucesso';
    if (this.produtoId()) return 'O produto foi definido como insumo com sucesso';
    return this.itemId() ? 'O item foi definido como insumo com sucesso' : 'Insumo cadastrado com sucesso';
  }

  /** What the stock refuses has a title of its own. */
  private async contarRecusa(gravacao: Promise<unknown>): Promise<void> {
    try {
      await gravacao;
    } catch (erro) {
      const recusa = mensagemDaRecusa(erro);
      throw recusa ? new Recusa(recusa, 'Falha ao salvar') : erro;
    }
  }
}
