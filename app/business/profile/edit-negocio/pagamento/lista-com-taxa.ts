/*
 * Edits a list of named entries as the value of a single form control. A value from outside comes
 * in through writeValue, and each change by the user goes out through mudar as a new array. One
 * small inner form serves both for a new entry and for changing an existing one; editada tells
 * which. Entries are matched by object identity within the component, so they are replaced and not
 * altered in place.
 */
import { booleanAttribute, Component, inject, input, signal } from '@angular/core';
import {
  FormControl,
  FormGroup,
  NgControl,
  ReactiveFormsModule,
  Validators,
  type ControlValueAccessor,
} from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { addOutline, checkmarkOutline, closeOutline, createOutline, trashOutline } from 'ionicons/icons';
import type { BandeiraCartao } from '../../../../core/business-document/local';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { MsgService } from '../../../../core/messages/msg.service';

// Runs when the module loads, so the icons are registered before the template asks for them by
// name.
addIcons({ addOutline, checkmarkOutline, closeOutline, createOutline, trashOutline });

const TAXA_ALTA = 'A taxa é de no máximo 100%.';
/**
 * The rates are percentages already, so the plain number style is used; the percent style would
 * multiply them by 100. 1.5 gives '1,50' and 2.125 gives '2,125'.
 */
const porcentagem = new Intl.NumberFormat('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 3 });

/** What is paid with, and the terms of each: PIX keys, brands of cards, payments in the app. */
@Component({
  selector: 'lista-com-taxa',
  imports: [Campo, IonButton, IonIcon, IonInput, Mascara, ReactiveFormsModule],
  templateUrl: './lista-com-taxa.html',
  styleUrl: './lista-com-taxa.scss',
})
export class ListaComTaxa implements ControlValueAccessor {
  /** Of the field for a new entry. Without it the entries are given, and only their terms change. */
  readonly adicionar = input<string>();
  /** Said when the new entry is empty. */
  readonly recusa = input('');
  /** The money comes some days later. */
  readonly comDias = input(false, { transform: booleanAttribute });

  private readonly msgService = inject(MsgService);

  protected readonly entradas = signal<BandeiraCartao[]>([]);
  /**
   * One of the objects in entradas, or undefined while the form is for a new entry.
   */
  protected readonly editada = signal<BandeiraCartao | undefined>(undefined);
  protected readonly form = new FormGroup({
    nome: new FormControl('', { nonNullable: true }),
    diasReceber: new FormControl<number | null>(null),
    taxa: new FormControl<number | null>(null, Validators.max(100)),
  });

  /**
   * Both callbacks do nothing until Angular registers the real ones.
   */
  private mudou: (entradas: BandeiraCartao[]) => void = () => undefined;
  private tocou: () => void = () => undefined;

  constructor() {
    // Registers the component as the accessor of the control bound to it, which replaces a
    // provider for it. The element therefore needs a form directive such as formControl, or the
    // injection fails.
    inject(NgControl).valueAccessor = this;
  }

  writeValue(entradas: BandeiraCartao[] | null): void {
    this.entradas.set(entradas ?? []);
    // A new value brings new objects, so the entry being edited is looked up again by nome.
    // Without this, guardar would find no identical entry to replace. If it is gone, what was
    // typed counts as a new entry.
    const nome = this.editada()?.nome;
    this.editada.set(entradas?.find((entrada) => entrada.nome === nome));
  }

  registerOnChange(mudou: (entradas: BandeiraCartao[]) => void): void {
    this.mudou = mudou;
  }

  registerOnTouched(tocou: () => void): void {
    this.tocou = tocou;
  }

  /** Whoever saves the screen means what he has typed here, too. False when it is wrong. */
  concluir(): boolean {
    // Stores what was typed only if something changed and there is a name. When guardar refuses,
    // for instance at a taxa of 120, the form stays invalid and the result is false; after a
    // success it has been reset and is valid.
    if (this.form.dirty && this.form.getRawValue().nome.trim()) this.guardar();
    return this.form.valid;
  }

  protected porcentagem(taxa: number): string {
    return `${porcentagem.format(taxa)}%`;
  }

  protected editar(entrada: BandeiraCartao): void {
    this.editada.set(entrada);
    // setValue needs exactly the three fields of the form and throws on others. It does not mark
    // the form dirty, so merely opening an entry gives concluir nothing to store.
    this.form.setValue(entrada);
  }

  protected excluir(excluida: BandeiraCartao): void {
    // Closes the form first; otherwise guardar would later try to replace an entry that is no
    // longer in the list.
    if (excluida === this.editada()) this.encerrar();
    this.mudar(this.entradas().filter((entrada) => entrada !== excluida));
  }

  protected guardar(): void {
    const { nome, diasReceber, taxa } = this.form.getRawValue();
    // Terms left empty count as 0.
    const nova = { nome: nome.trim(), diasReceber: diasReceber ?? 0, taxa: taxa ?? 0 };
    if (!nova.nome) return this.msgService.exibirToast(this.recusa());
    // The limit on taxa is the one validator of this form, so the message fits every invalid case.
    if (this.form.invalid) return this.msgService.exibirToast(TAXA_ALTA);
    const editada = this.editada();
    const entradas = this.entradas();
    // An edited entry keeps its place in the list; a new one goes to the end.
    this.mudar(editada ? entradas.map((entrada) => (entrada === editada ? nova : entrada)) : [...entradas, nova]);
    this.encerrar();
  }

  protected encerrar(): void {
    this.editada.set(undefined);
    this.form.reset();
  }

  private mudar(entradas: BandeiraCartao[]): void {
    this.entradas.set(entradas);
    // This call makes Angular mark the outer control as dirty, which is how the list comes to
    // count as edited.
    this.mudou(entradas);
    this.tocou();
  }
}
