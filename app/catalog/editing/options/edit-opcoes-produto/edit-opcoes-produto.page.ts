/*
 * Edits an option group together with its items in one form, as a new group, a copy of `duplicado`
 * or the stored group with `id`. receber turns a group into form values and remembers its items in
 * `lidos`; limites and paraDocumento turn the form back into what gravar stores. salvar checks the
 * items and the flavours, asks about the products that have the group, lets the editor store, and
 * then may offer the result to products. The offer comes last because it needs the group that
 * gravar leaves in `salva`.
 */
import { Component, computed, ElementRef, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { addOutline, listOutline, trashOutline } from 'ionicons/icons';
import { firstValueFrom, map } from 'rxjs';
import { LocalService } from '../../../../core/business-document/local.service';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { dinheiro } from '../../../../core/dinheiro';
import { CampoDeBusca } from '../../../../core/forms/campo-de-busca';
import { criarChave, exigir } from '../../../../core/forms/chave';
import { editar } from '../../../../core/forms/edicao';
import { Editor } from '../../../../core/forms/editor';
import { PARTES_DO_EDITOR } from '../../../../core/forms/partes-do-editor';
import { valoresDe } from '../../../../core/forms/valores-do-form';
import { normalizar } from '../../../../core/lists/texto-de-busca';
import { MsgService } from '../../../../core/messages/msg.service';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { AlteracoesDoRegistro } from '../../../../core/business-document/alteracoes-do-registro';
import { ItemOpcaoService } from '../../../item-opcao.service';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import { gruposDe, itensDo, novaOpcaoProduto, type ItemOpcao, type OpcaoProduto } from '../../../produto';
import { ProdutoService } from '../../../produto.service';
import { acompanharGrupo } from '../copia-do-grupo';
import { GravacaoDeOpcoes } from '../gravacao-de-opcoes.service';
import { PrecosDoItem } from '../precos/precos-do-item';
import { SaidaDoCardapio } from '../saida-do-cardapio.service';
import { emCampos, ItensDaOpcao, paraDocumento, type ItemDaOpcao } from './itens-da-opcao';

addIcons({ addOutline, listOutline, trashOutline });

/** So many can be seen at a glance. */
const ITENS_ABERTOS = 10;

/** A group of choices with its items: a new one, a copy of another, or the stored one with that `id`. Hands it back. */
@Component({
  selector: 'page-edit-opcoes-produto',
  imports: [AlteracoesDoRegistro, CampoDeBusca, IonButton, IonIcon, IonToggle, PARTES_DO_EDITOR, PrecosDoItem],
  templateUrl: './edit-opcoes-produto.page.html',
  styleUrl: './edit-opcoes-produto.page.scss',
})
export class EditOpcoesProdutoPage {
  readonly id = input<string>();
  readonly duplicado = input<OpcaoProduto>();
  /** Whoever has saved is asked whether products are to have the group, or its new items. */
  readonly adicionarProduto = input(false);

  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly itemOpcaoService = inject(ItemOpcaoService);
  private readonly produtoService = inject(ProdutoService);
  private readonly gravacao = inject(GravacaoDeOpcoes);
  private readonly saidaDoCardapio = inject(SaidaDoCardapio);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * The host element of this page, in which mostrarUltimo looks for the last section.
   */
  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly form = new FormGroup({
    nome: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(2), Validators.maxLength(80)],
    }),
    sabor: criarChave(),
    obrigatorio: criarChave(true),
    qnt: new FormControl<number | null>(null, [Validators.required, Validators.min(1), Validators.max(100)]),
    qntMin: new FormControl<number | null>(null, [Validators.required, Validators.min(1), Validators.max(100)]),
    permiteRepetirItem: criarChave(),
    itens: new ItensDaOpcao(),
  });
  protected readonly itens = this.form.controls.itens;
  protected readonly valores = valoresDe(this.form);
  /** A pizzeria has sixty flavours. Each shows its fields when it is tapped. */
  protected readonly dobra = computed(() => this.valores().itens.length > ITENS_ABERTOS);
  protected readonly busca = signal('');
  /**
   * Holds the controls themselves, so an item stays open whatever is typed into it.
   */
  private readonly abertos = signal<ReadonlySet<ItemDaOpcao>>(new Set());
  private readonly eventos = toSignal(this.form.events);

  protected readonly errosDoNome = {
    required: 'Digite o nome da opção',
    minlength: 'Digite no mínimo 2 caracteres',
    maxlength: 'Digite no máximo 80 caracteres',
  };
  protected readonly errosDaQuantidade = {
    required: 'Digite um valor',
    min: 'Precisa ser 1 ou mais',
    max: 'Limite inválido',
  };

  protected readonly config = toSignal(inject(LocalService).local$.pipe(map((local) => local?.config)));
  protected readonly titulo = computed(() => {
    if (this.id()) return 'Editar Opção';
    return this.duplicado() ? 'Duplicando Opção' : 'Cadastrar Opção';
  });

  private readonly globais = toSignal(this.itemOpcaoService.listar().pipe(avisarFalha()));
  /**
   * Items to choose from are those the group does not have yet, compared by the id of the stored
   * item and not by name, which may have been edited.
   */
  protected readonly disponiveis = computed(() => {
    const usados = new Set(this.valores().itens.map(({ guardado }) => guardado.id));
    return (this.globais() ?? []).filter(({ id }) => !usados.has(id));
  });

  /** Chosen beforehand: after a failure the same group is stored again, and not a second one. */
  private readonly novoId = this.itemOpcaoService.novoId();
  /** The items as they were when the person began to edit them. */
  private lidos: ItemOpcao[] = [];
  /**
   * Left by gravar for the offer to products that follows.
   */
  private salva?: OpcaoProduto;

  private readonly editor = new Editor(
    this.form,
    this.id,
    {
      // Values pass through receber on each answer, not just the first; an absent group is passed
      // on to the editor as it is.
      buscarPorId: (id) => this.opcoesProdutoService.buscarPorId(id).pipe(map((grupo) => grupo && this.receber(grupo))),
      // Later spreads win: the defaults, then all fields of the copied group, then an id of its
      // own. What the form holds is laid over this in gravar.
      cadastrar: () => this.gravar({ ...novaOpcaoProduto(), ...this.duplicado(), id: this.novoId, on: true }),
      // The items read go through the same conversion as those of the form, so that the two lists
      // can be compared without differences that come from the conversion alone.
      atualizar: ({ id }) => this.gravar({ id }, this.lidos.map(emCampos).map(paraDocumento)),
    },
    {
      incompleto: 'Não foi possível salvar. Verifique todos os campos!',
      feito: 'Salvo com sucesso!',
      falha: 'Ocorreu um erro inesperado. Tente novamente!',
    },
  );

  constructor() {
    const { sabor, obrigatorio, qnt, qntMin } = this.form.controls;
    // Which fields are asked for depends on the others, so this runs with each change. With
    // `sabor` on, neither `obrigatorio` nor `qnt` is asked for; `qntMin` is asked for only if a
    // choice is required and the limit is above 1.
    this.form.valueChanges.subscribe(() => {
      exigir(!sabor.value, [obrigatorio, qnt]);
      exigir(this.escolheQuantos(), [qntMin]);
    });
    // Inputs have no value yet in the constructor; the effect runs once they are set.
    effect(() => {
      const duplicado = this.duplicado();
      if (duplicado) this.form.reset(this.receber(duplicado));
    });
  }

  /** A product is divided among its flavours: of each part the customer chooses one. */
  protected alteraSabor(): void {
    const { sabor, obrigatorio, qnt } = this.form.controls;
    if (!sabor.value) return;
    // Together these make limites return a limit and a minimum of 1. Switching flavours off again
    // leaves both values as they are.
    editar(qnt, 1);
    editar(obrigatorio, true);
  }

  /** A minimum that the limit has overtaken begins anew at 1. */
  protected atualizaQntMin(): void {
    const { qnt, qntMin } = this.form.controls;
    // With a limit of 2, a minimum of 3 becomes 1. An empty minimum compares as 0 and stays empty,
    // for the validator to report.
    if (this.escolheQuantos() && qntMin.value! > qnt.value!) editar(qntMin, 1);
  }

  protected abrir(item: ItemDaOpcao): void {
    // A new set each time, because the signal would not notice an item added to the old one.
    // Nothing takes an item out again.
    this.abertos.update((abertos) => new Set([...abertos, item]));
  }

  protected aberto(item: ItemDaOpcao): boolean {
    return this.abertos().has(item) || item.controls.novo.value || this.errado(item);
  }

  protected procurado(item: ItemDaOpcao): boolean {
    // Without folding the text is empty, and since every string includes the empty one, all items
    // are shown, whatever is left in `busca`.
    const procurado = this.dobra() ? normalizar(this.busca().trim()) : '';
    // Whoever gives it another name has found it by the stored one.
    const { nome, guardado } = item.getRawValue();
    return [nome, guardado.nome].some((um) => normalizar(um ?? '').includes(procurado)) || this.errado(item);
  }

  /** What is wrong is neither folded away nor hidden by a search. */
  private errado(item: ItemDaOpcao): boolean {
    // Read for its side effect only: validity and touched are no signals, so the latest form event
    // makes whoever calls this from a computed or a template look again.
    this.eventos();
    return item.invalid && item.touched;
  }

  protected preco(item: ItemDaOpcao): string {
    // The price shown on an item is the promotional one while its delivery promotion is on.
    const { promocaoDelivery, precoPromocaoDelivery, preco } = item.controls.precos.getRawValue();
    return dinheiro(promocaoDelivery ? precoPromocaoDelivery : preco);
  }

  protected addNovoItem(): void {
    // The id is fixed before anything is stored, which lets temNovosItens recognise the item later
    // as one that was not among those read.
    const vazio = emCampos({ id: this.itemOpcaoService.novoId(), nome: '', preco: '' });
    // The price begins as null and not as the empty text given above, and `novo` makes aberto show
    // the fields at once.
    this.itens.adicionar({ ...vazio, precos: { ...vazio.precos, preco: null }, novo: true });
    this.mostrarUltimo();
  }

  protected async escolherItemBd(): Promise<void> {
    const itens = this.disponiveis();
    const escolhidos = await this.navegacao.abrirModal<'EscolherItensGlobaisPage', ItemOpcao[]>(
      'EscolherItensGlobaisPage',
      { itens },
    );
    // Closing the dialog without a choice leaves the group untouched.
    if (!escolhidos) return;
    // While the configuration is unknown, both promotions count as unavailable.
    const { promocaoItem, consumir } = this.config() ?? {};
    for (const item of escolhidos) {
      const emEdicao = emCampos(item);
      // Each group has promotions of its own, so the price of this one is asked for, where its field can be seen.
      const semPreco = { precoPromocaoDelivery: null, precoPromocaoConsumo: null };
      // A promotion at the table needs both settings, one for delivery only `promocaoItem`. What
      // is not available is switched off, as its missing price could not be entered.
      const semPromocao = {
        ...(!promocaoItem && { promocaoDelivery: false }),
        ...(!(promocaoItem && consumir) && { promocaoConsumo: false }),
      };
      // The order matters: the emptied promotional prices and the switched-off promotions have to
      // override those of the chosen item.
      this.itens.adicionar({ ...emEdicao, precos: { ...emEdicao.precos, ...semPreco, ...semPromocao } });
    }
    this.mostrarUltimo();
  }

  protected async salvar(): Promise<void> {
    // Comes before the checks, so that a minimum above the limit is neither judged nor stored.
    this.atualizaQntMin();
    // An invalid form gives `false` here, skips the next question as well and reaches the editor,
    // which has the message for it. The flavours are checked only if the items are in order,
    // because that reads the products.
    const problema = this.form.valid && (this.problemaDosItens() ?? (await this.problemaDosSabores()));
    if (problema) {
      this.msgService.exibirToast(problema);
      return;
    }
    // Refusing what would happen to the products ends the saving before anything is written.
    if (this.form.valid && !(await this.aceitarNosProdutos())) return;
    if ((await this.editor.salvar()) && this.adicionarProduto()) await this.oferecerAosProdutos(this.salva!);
  }

  private problemaDosItens(): string | undefined {
    const { qnt, permiteRepetirItem } = this.limites();
    if (!this.itens.length) return 'Não foi possível salvar. Adicione pelo menos um item!';
    // Two items with a limit of 3 are refused, unless the customer may take the same item again.
    // The value from limites is used because repeating counts only with a limit above 1 and
    // without flavours.
    if (qnt <= this.itens.length || permiteRepetirItem) return undefined;
    return 'Adicione mais itens ou diminua o limite que o cliente pode escolher!';
  }

  /** A product is divided among the flavours of one group. */
  private async problemaDosSabores(): Promise<string | undefined> {
    const id = this.id();
    const { sabor } = this.form.controls;
    // Only a stored group can already be in a product, and only one that has just been turned into
    // flavours can add a second such group to it.
    if (!id || !sabor.dirty || !sabor.value) return undefined;
    const produtos = await firstValueFrom(this.produtoService.buscarComOpcoes());
    const comDois = produtos.some((produto) => {
      const grupos = gruposDe(produto);
      // The other group is judged by its copy in the product; this one needs only to be present,
      // since its copy does not have the new `sabor` yet.
      return grupos.some((grupo) => grupo.id === id) && grupos.some((grupo) => grupo.sabor && grupo.id !== id);
    });
    return comDois ? 'Precisa ter somente uma opção para os sabores.' : undefined;
  }

  private async aceitarNosProdutos(): Promise<boolean> {
    const id = this.id();
    // No product has a group that is not stored yet.
    if (!id) return true;
    // The group as it would be stored, built from the form without writing it.
    const grupo = { ...this.limites(), id, itens: this.itens.getRawValue().map(paraDocumento) };
    const produtos = await firstValueFrom(this.produtoService.buscarComOpcoes());
    return this.saidaDoCardapio.aceitar(
      produtos.map((produto) => {
        // Each copy is taken to its future state, keeping its own selection of items; other groups
        // pass unchanged. The pairs of before and after let aceitar judge what the change does to
        // each product.
        const opcoes = gruposDe(produto).map((copia) => (copia.id === id ? acompanharGrupo(copia, grupo) : copia));
        return [produto, { ...produto, opcoes }];
      }),
    );
  }

  private receber(grupo: OpcaoProduto): typeof this.form.value {
    const itens = itensDo(grupo);
    // Once items have been edited, a further answer no longer replaces the starting point, because
    // gravar and temNovosItens compare with what the person began from.
    if (this.itens.pristine) this.lidos = itens;
    // Stored groups may lack these two fields, while the switches need true or false.
    return {
      ...grupo,
      sabor: Boolean(grupo.sabor),
      permiteRepetirItem: Boolean(grupo.permiteRepetirItem),
      itens: itens.map(emCampos),
    };
  }

  private async gravar(grupo: Partial<OpcaoProduto> & { id: string }, lidos?: ItemOpcao[]): Promise<OpcaoProduto> {
    const itens = this.itens.getRawValue().map(paraDocumento);
    // What limites returns overrides the fields of `grupo`, so a copied group gets the name and
    // limits from the form. A new group passes no `lidos`, as there is nothing stored to compare
    // with.
    this.salva = await this.gravacao.salvar({ ...grupo, ...this.limites(), itens }, this.itens.globais, lidos);
    return this.salva;
  }

  private limites() {
    // getRawValue also returns controls that are disabled, which `value` would leave out.
    const { nome, sabor, obrigatorio, permiteRepetirItem, ...valores } = this.form.getRawValue();
    const qnt = valores.qnt ?? 0;
    // A required choice with a limit of 3 takes the minimum that was typed, a required one with a
    // limit of 1 gets 1, and an optional one gets 0.
    const qntMin = this.escolheQuantos() ? valores.qntMin! : Number(obrigatorio);
    return { nome, sabor, obrigatorio, qnt, qntMin, permiteRepetirItem: permiteRepetirItem && qnt > 1 && !sabor };
  }

  /** Otherwise the minimum follows from the rest. */
  private escolheQuantos(): boolean {
    const { obrigatorio, qnt } = this.form.getRawValue();
    // An empty limit is null, which is not above 1, so no minimum is asked for.
    return obrigatorio && qnt! > 1;
  }

  private mostrarUltimo(): void {
    // A search still in force could hide the item just added.
    this.busca.set('');
    // The new section has to be rendered before it can be scrolled to, hence the delay.
    setTimeout(() => this.tela.querySelector('section:last-of-type')?.scrollIntoView({ behavior: 'smooth' }), 100);
  }

  /** Asked once the group is stored and its editor closed. */
  private async oferecerAosProdutos(opcao: OpcaoProduto): Promise<void> {
    // With an `id` the group was stored before, so only its new items are worth a question;
    // without one the whole group is offered.
    const novosItensOpcao = Boolean(this.id());
    if (novosItensOpcao && !(await this.temNovosItens(opcao))) return;
    const pergunta = novosItensOpcao
      ? 'Deseja adicionar os novos itens da opção nos produtos?'
      : 'Deseja adicionar está opção aos produtos agora?';
    if (!(await this.msgService.perguntar(pergunta))) return;
    await this.navegacao.abrirModal('AdicionarOpcaoProdutosPage', { opcao, novosItensOpcao });
  }

  private async temNovosItens({ id, itens }: OpcaoProduto): Promise<boolean> {
    // Compared by id, so a renamed item is not new. This comes first because it spares reading the
    // products when nothing was added.
    if (!itens?.some((item) => !this.lidos.some((lido) => lido.id === item.id))) return false;
    const produtos = await firstValueFrom(this.produtoService.buscarComOpcoes());
    // New items are offered only if at least one product has a copy of the group to receive them.
    return produtos.some(({ opcoes }) => opcoes?.some((copia) => copia.id === id));
  }
}
