import { Component, computed, effect, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { addOutline, trashOutline } from 'ionicons/icons';
import { filter, map } from 'rxjs';
import { LocalService } from '../../../core/business-document/local.service';
import type { Mudanca } from '../../../core/data/colecao';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { criarChave, exigir } from '../../../core/forms/chave';
import { editar } from '../../../core/forms/edicao';
import { Editor } from '../../../core/forms/editor';
import { EscolhaFoto } from '../../../core/forms/escolha-foto';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { valoresDe } from '../../../core/forms/valores-do-form';
import { unirListas } from '../../../core/lists/unir-listas';
import { MsgService } from '../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import {
  novaCategoria,
  StatusCategoria,
  type Categoria,
  type MotivoDesativado,
  type Subcategoria,
} from '../../categoria';
import { CategoriaService } from '../../categoria.service';
import { ListaDeSubcategorias } from './lista-de-subcategorias';

addIcons({ addOutline, trashOutline });

/** A section of the menu: a new one, or the stored one with that `id`. */
@Component({
  selector: 'page-edit-categoria',
  imports: [EscolhaFoto, IonButton, IonIcon, IonSelect, IonSelectOption, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './edit-categoria.page.html',
  styleUrl: './edit-categoria.page.scss',
})
export class EditCategoriaPage {
  readonly id = input<string>();

  private readonly categoriaService = inject(CategoriaService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly msgService = inject(MsgService);
  private readonly local = toSignal(inject(LocalService).local$.pipe(filter(Boolean), avisarFalha()));

  protected readonly form = new FormGroup({
    /** The stored address, or the data URL of a new photo. */
    imagem: new FormControl<string | null>(null),
    exibeImg: criarChave(true),
    descricao: new FormControl('', { nonNullable: true, validators: Validators.required }),
    status: new FormControl<StatusCategoria>(StatusCategoria.desativado, { nonNullable: true }),
    /** How its products go off with it. */
    desativado: new FormControl<MotivoDesativado>('permanente', { nonNullable: true }),
    aceitaIngredientes: criarChave(true),
    exibeSubcategorias: criarChave(),
    subcategorias: new ListaDeSubcategorias(),
  });
  protected readonly valores = valoresDe(this.form);
  protected readonly editar = editar;
  protected readonly situacoes = Object.values(StatusCategoria);

  protected readonly config = computed(() => this.local()?.config);
  /** This kind of menu shows neither pictures of categories nor subcategories. */
  protected readonly isLayout3 = computed(() => Number(this.config()?.layoutInicial) === 3);
  /** A new one is off until it has products. */
  protected readonly desativada = computed(
    () => Boolean(this.id()) && this.valores().status === StatusCategoria.desativado,
  );

  /** Chosen beforehand: after a failure the same category is stored again, and not a second one. */
  private readonly novoId = this.categoriaService.novoId();
  /** Old ones may lack something. */
  private guardada?: Mudanca<Categoria>;
  /** The subcategories as they were when the person began to edit them. */
  private lidas: Subcategoria[] = [];

  private readonly editor = new Editor(this.form, this.id, {
    buscarPorId: (id) => this.categoriaService.buscarPorId(id).pipe(map((categoria) => this.receber(categoria))),
    cadastrar: async (nova) => {
      const { desativado, ...campos } = nova;
      const id = this.novoId;
      await this.categoriaService.cadastrar({ ...novaCategoria(), ...campos, ...(await this.preparar(id, nova)), id });
    },
    atualizar: async ({ id, desativado, imagem, subcategorias, ...campos }) => {
      const { guardada } = this;
      const preparados = await this.preparar(id, { imagem, subcategorias });
      await this.categoriaService.atualizar({ ...campos, ...preparados, id }, desativado);
      if (imagem === null && guardada) void this.excluirImagem(guardada);
    },
  });

  constructor() {
    const { exibeSubcategorias, status, subcategorias } = this.form.controls;
    // A new category is shown once it has products.
    effect(() => exigir(Boolean(this.id()), [status]));
    exibeSubcategorias.valueChanges.subscribe((exibe) => exigir(exibe, [subcategorias]));
  }

  protected async finalizar(): Promise<void> {
    const { exibeSubcategorias, subcategorias } = this.form.controls;
    if (this.form.valid && !this.isLayout3() && exibeSubcategorias.value && !subcategorias.length) {
      this.msgService.exibirToast('Adicione pelo menos uma subcategoria.');
      return;
    }
    await this.editor.salvar();
  }

  private receber(categoria: Mudanca<Categoria> | undefined): typeof this.form.value | undefined {
    if (!categoria) return undefined;
    this.guardada = categoria;
    if (this.form.controls.subcategorias.pristine) this.lidas = categoria.subcategorias ?? [];
    return {
      ...categoria,
      exibeImg: Boolean(categoria.exibeImg),
      aceitaIngredientes: Boolean(categoria.aceitaIngredientes),
      desativado: categoria.desativado ?? 'permanente',
    };
  }

  /** What is stored otherwise than it is typed. */
  private async preparar(
    id: string,
    { imagem, subcategorias }: typeof this.form.value,
  ): Promise<Pick<Partial<Categoria>, 'imagem' | 'nomeImg' | 'subcategorias'>> {
    const digitadas = subcategorias?.filter((sub): sub is Subcategoria => Boolean(sub.nome));
    return {
      ...(digitadas && {
        subcategorias: unirListas(this.lidas, digitadas, this.guardada?.subcategorias ?? [], ({ id }) => id ?? ''),
      }),
      // Before the category, so that nobody sees it without its picture.
      ...(imagem?.startsWith('data:') && (await this.categoriaService.salvarImagem(id, imagem))),
      ...(imagem === null && { imagem: null, nomeImg: null }),
    };
  }

  /** The category is stored by now, and does without the file. */
  private async excluirImagem(categoria: Mudanca<Categoria>): Promise<void> {
    try {
      await this.categoriaService.excluirImagem(categoria);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }
}
