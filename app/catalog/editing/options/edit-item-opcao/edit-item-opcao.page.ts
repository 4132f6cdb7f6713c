/*
 * Edits one option item: its name, details, photo, price and, if switched on, a different price at
 * the table. The editor fills the form through receber and stores it through cadastrar or
 * atualizar, depending on `id`. The groups that contain the item decide whether its own prices are
 * required, as an item used for flavours needs none. After a new item is stored, the user may go
 * on to put it into groups.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators, type AbstractControl } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { map } from 'rxjs';
import { LocalService } from '../../../../core/business-document/local.service';
import { avisarFalha } from '../../../../core/data/avisar-falha';
import { criarChave } from '../../../../core/forms/chave';
import { editar, esvaziar } from '../../../../core/forms/edicao';
import { Editor } from '../../../../core/forms/editor';
import { EscolhaFoto } from '../../../../core/forms/escolha-foto';
import { exigidoSe } from '../../../../core/forms/exigido-se';
import { PARTES_DO_EDITOR } from '../../../../core/forms/partes-do-editor';
import { valoresDe } from '../../../../core/forms/valores-do-form';
import { MsgService } from '../../../../core/messages/msg.service';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { AlteracoesDoRegistro } from '../../../../core/business-document/alteracoes-do-registro';
import { ItemOpcaoService } from '../../../item-opcao.service';
import { OpcoesProdutoService } from '../../../opcoes-produto.service';
import type { ItemOpcao } from '../../../produto';

/** Without a price at the table there is no promotion there either. */
const SEM_PROMOCAO_NO_CONSUMO = {
  precoOriginalConsumo: null,
  promocaoConsumo: false,
  dataTerminoPromocaoConsumo: null,
} satisfies Partial<ItemOpcao>;

/** An item for several option groups: a new one, or the stored one with that `id`. Groups keep the copy they have of it. */
@Component({
  selector: 'page-edit-item-opcao',
  imports: [AlteracoesDoRegistro, EscolhaFoto, IonButton, IonTextarea, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './edit-item-opcao.page.html',
})
export class EditItemOpcaoPage {
  readonly id = input<string>();

  private readonly itemOpcaoService = inject(ItemOpcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);

  private readonly opcoes = toSignal(inject(OpcoesProdutoService).buscarTodos().pipe(avisarFalha()));
  /**
   * Empty while the groups are still being read, so until then the item counts as used nowhere.
   */
  private readonly comItem = computed(() =>
    (this.opcoes() ?? []).filter(({ itens }) => itens?.some(({ id }) => id === this.id())),
  );
  /** Each group has a price of its own for the item. */
  protected readonly emOpcoes = computed(() => this.comItem().length > 0);
  /** Flavours have no other price. */
  protected readonly isUsadoEmSabor = computed(() => this.comItem().some(({ sabor }) => sabor));
  protected readonly consumir = toSignal(inject(LocalService).local$.pipe(map((local) => local?.config?.consumir)));

  /**
   * precoDiferente exists only here: receber derives it from the stored price at the table, and
   * both ways of storing leave it out.
   */
  protected readonly form = new FormGroup({
    /** The stored address, or the data URL of a new photo. */
    imagem: new FormControl<string | null>(null),
    nome: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(40)] }),
    preco: new FormControl<string | number>('', {
      nonNullable: true,
      validators: exigidoSe(() => !this.isUsadoEmSabor()),
    }),
    precoDiferente: criarChave(),
    precoConsumo: new FormControl<string | null>(null, (campo: AbstractControl) => this.exigirPrecoConsumo(campo)),
    detalhes: new FormControl<string | null>(null, Validators.maxLength(160)),
  });
  protected readonly valores = valoresDe(this.form);
  protected readonly editar = editar;

  /** Chosen beforehand: after a failure the same item is stored again, and not a second one. */
  private readonly novoId = this.itemOpcaoService.novoId();
  /**
   * The item as last read. The screen for prices in the groups gets this one, not what is typed in
   * the form.
   */
  private guardado?: ItemOpcao;
  /**
   * Set only by cadastrar, which is how salvar tells a new item from a changed one.
   */
  private salvo?: ItemOpcao;

  private readonly editor = new Editor(
    this.form,
    this.id,
    {
      buscarPorId: (id) => this.itemOpcaoService.buscarPorId(id).pipe(map((item) => item && this.receber(item))),
      // The item is stored first and its photo added afterwards, since salvarImagem takes the
      // stored item. If the photo fails, the next try uses the same id again.
      cadastrar: async ({ imagem, precoDiferente: _, ...novo }) => {
        this.salvo = await this.itemOpcaoService.cadastrar({ ...novo, id: this.novoId });
        if (imagem) this.salvo = await this.itemOpcaoService.salvarImagem(this.salvo, imagem);
      },
      atualizar: async ({ imagem, precoDiferente: _, ...mudanca }) => {
        // Only null counts as a removed price; undefined does not touch the promotion. Spreading
        // `false` adds no fields.
        const semPrecoConsumo = mudanca.precoConsumo === null && SEM_PROMOCAO_NO_CONSUMO;
        // A removed photo is null and is stored as a field, a new one goes through salvarImagem
        // after the update, and undefined does neither.
        const semImagem = imagem === null && { imagem };
        await this.itemOpcaoService.atualizar({ ...mudanca, ...semPrecoConsumo, ...semImagem });
        if (imagem) await this.itemOpcaoService.salvarImagem(mudanca, imagem);
      },
    },
    {
      incompleto: 'Verifique os campos e tente novamente.',
      falha: 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!',
    },
  );

  protected alterarPrecoDiferente(): void {
    const { precoDiferente, precoConsumo } = this.form.controls;
    // Switching the different price off also empties its field, so that a hidden price is not
    // stored. A field without a price is left alone.
    if (!precoDiferente.value && precoConsumo.value) esvaziar(precoConsumo);
  }

  protected async alterarPrecoItemProdutos(): Promise<void> {
    await this.navegacao.abrirModal('AlterarPrecoItemPage', { item: this.guardado });
  }

  protected async salvar(): Promise<void> {
    // Ends here after a failure, and also after an update, when `salvo` is still undefined.
    if (!(await this.editor.salvar()) || !this.salvo) return;
    if (!(await this.msgService.perguntar('Deseja adicionar este item em alguma opção?'))) return;
    await this.navegacao.abrirModal('AdicionarItemOpcoesPage', { itemOpcao: this.salvo });
  }

  private receber(item: ItemOpcao): typeof this.form.value {
    this.guardado = item;
    // A price of 0 is a price and switches the key on; null and undefined leave it off.
    return { ...item, precoDiferente: (item.precoConsumo ?? null) !== null };
  }

  /** Whoever switches it on and types nothing leaves the item without one. */
  private exigirPrecoConsumo(campo: AbstractControl) {
    // A control validates itself as soon as it is created, before it has a parent, hence the
    // optional access. Until somebody has edited the field, it is not required even with the key
    // on.
    const exigido = campo.dirty && campo.parent?.get('precoDiferente')?.value;
    return exigido && !this.isUsadoEmSabor() ? Validators.required(campo) : null;
  }
}
