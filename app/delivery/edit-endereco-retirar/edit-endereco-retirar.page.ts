/*
 * Creates or edits one pick-up place, held in a form of a name and a single address value. The
 * address is never typed here: abrirEndereco fetches it from a modal and writes it into its
 * control, from which the signals derive whether it is complete or missing. The editor works on
 * that nested form, while the service takes and gives flat records, so its three callbacks convert
 * between the two shapes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { map } from 'rxjs';
import { novoEndereco, type Endereco } from '../../core/business-document/endereco';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import { Editor } from '../../core/forms/editor';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoRetirar } from '../endereco-retirar';
import { RetirarService } from '../retirar.service';

type EnderecoDoLugar = Omit<EnderecoRetirar, 'id' | 'nome'>;

/** One place where customers fetch their orders. */
@Component({
  selector: 'page-edit-endereco-retirar',
  imports: [EnderecoEscrito, PARTES_DO_EDITOR, IonItem, IonLabel, IonList],
  templateUrl: './edit-endereco-retirar.page.html',
  styleUrl: './edit-endereco-retirar.page.scss',
})
export class EditEnderecoRetirarPage {
  /** The place to edit; without it a new one is created. */
  readonly id = input<string>();

  private readonly retirarService = inject(RetirarService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly form = new FormGroup({
    nome: new FormControl<string | undefined>('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(2), Validators.maxLength(30)],
    }),
    endereco: new FormControl<EnderecoDoLugar | null>(null, Validators.required),
  });
  /**
   * Read only for its side effect in faltaEndereco: invalid and touched are plain properties, so
   * without this signal the computed value would never be refreshed.
   */
  private readonly eventos = toSignal(this.form.events);
  /**
   * Undefined until the control first emits, hence the empty object in completo, which is then
   * false.
   */
  protected readonly endereco = toSignal(this.form.controls.endereco.valueChanges);
  protected readonly completo = computed(() => {
    const { bairro, logradouro, numero } = this.endereco() ?? {};
    return Boolean(bairro && logradouro && numero);
  });
  protected readonly faltaEndereco = computed(() => {
    this.eventos();
    const { invalid, touched } = this.form.controls.endereco;
    return invalid && touched;
  });

  protected readonly editor = new Editor(
    this.form,
    this.id,
    {
      // A missing place passes through unchanged instead of being taken apart.
      buscarPorId: (id) => this.retirarService.buscarPorId(id).pipe(map((lugar) => lugar && emCampos(lugar))),
      cadastrar: ({ nome, endereco }) => this.retirarService.cadastrar({ nome, ...endereco }),
      atualizar: ({ endereco, ...lugar }) => this.retirarService.atualizar({ ...lugar, ...endereco }),
    },
    {
      incompleto: 'Verifique todos os campos e tente novamente.',
      falha: 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!',
    },
  );

  protected async abrirEndereco(): Promise<void> {
    // The control holds only part of an address, so novoEndereco supplies the other members.
    const atual: Endereco = { ...novoEndereco(), ...this.form.controls.endereco.value };
    const escolhido = await this.navegacao.abrirModal<'EditEnderecoPage', Endereco>('EditEnderecoPage', {
      apenasRetornar: true,
      isLocalEditando: true,
      isEnderecoLocal: true,
      ...(this.completo() && { endereco: atual }),
    });
    // Leaving the modal without a choice keeps the present address.
    if (!escolhido) return;
    const { bairro, cidade, complemento, logradouro, numero, uf } = escolhido;
    // Only these six members are kept; a postal code or position from the modal does not reach the
    // pick-up record.
    this.form.controls.endereco.setValue({ bairro, cidade, complemento, logradouro, numero, uf });
    // setValue leaves a control pristine, so the change has to be marked by hand.
    this.form.controls.endereco.markAsDirty();
  }
}

/**
 * Splits a flat record into the values of the two controls. The id is dropped, as the form has no
 * control for it.
 */
function emCampos({ id, nome, ...endereco }: EnderecoRetirar) {
  return { nome, endereco };
}
