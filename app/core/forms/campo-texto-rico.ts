/*
 * Puts a Tiptap editor behind Angular's form interface. The form writes through writeValue and
 * hears back through the two callbacks it registers; the editor calls them on changes of the text
 * and on blur. The editor arrives later than the form's first value, since its libraries load
 * after the first render, so that value waits in a field until the editor is built with it. Two
 * signals mirror the formatting at the cursor and drive the pressed state of the buttons.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  forwardRef,
  inject,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { NG_VALUE_ACCESSOR, type ControlValueAccessor } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { Editor } from '@tiptap/core';
import { addIcons } from 'ionicons';
import { listOutline } from 'ionicons/icons';

addIcons({ listOutline });

/** A field for a text with bold words and lists: `<campo-texto-rico rotulo="Detalhes" formControlName="detalhes" />`. */
@Component({
  selector: 'campo-texto-rico',
  imports: [IonIcon],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CampoTextoRico), multi: true }],
  template: `
    <div class="rotulo">{{ rotulo() }}</div>
    @if (dica()) {
      <p class="nota">{{ dica() }}</p>
    }
    <div class="quadro">
      <div class="botoes" role="toolbar" [attr.aria-label]="'Formato de ' + rotulo()">
        <button type="button" aria-label="Negrito" [attr.aria-pressed]="negrito()" (click)="alternarNegrito()">
          <b aria-hidden="true">N</b>
        </button>
        <button type="button" aria-label="Lista" [attr.aria-pressed]="emLista()" (click)="alternarLista()">
          <ion-icon aria-hidden="true" name="list-outline" />
        </button>
      </div>
      <div #texto class="formatado"></div>
    </div>
  `,
  styleUrl: './campo-texto-rico.scss',
  // The text itself is made by the library.
  encapsulation: ViewEncapsulation.None,
})
export class CampoTextoRico implements ControlValueAccessor {
  readonly rotulo = input.required<string>();
  readonly dica = input('');

  private readonly texto = viewChild.required<string, ElementRef<HTMLElement>>('texto', { read: ElementRef });
  private readonly destroyRef = inject(DestroyRef);
  protected readonly negrito = signal(false);
  protected readonly emLista = signal(false);

  /**
   * Undefined until the libraries have loaded, so whatever touches it from outside uses `?.` and
   * does nothing before then.
   */
  private editor?: Editor;
  /**
   * What the form wrote last, kept for an editor that does not exist yet. Typing does not change
   * it.
   */
  private valor: string | null = null;
  private mudou: (valor: string | null) => void = () => undefined;
  private tocou: () => void = () => undefined;

  constructor() {
    // The editor needs the `#texto` element, which exists only once the view has been rendered.
    afterNextRender(() => void this.abrir());
  }

  writeValue(valor: string | null): void {
    this.valor = valor;
    // Without `emitUpdate: false` a value set by the form would come back through onUpdate as if
    // the person had typed it.
    this.editor?.commands.setContent(valor, { emitUpdate: false });
  }

  registerOnChange(mudou: (valor: string | null) => void): void {
    this.mudou = mudou;
  }

  registerOnTouched(tocou: () => void): void {
    this.tocou = tocou;
  }

  protected alternarNegrito(): void {
    // A click moves the focus to the button; `focus()` gives it back to the text before the format
    // changes.
    this.editor?.chain().focus().toggleBold().run();
  }

  protected alternarLista(): void {
    this.editor?.chain().focus().toggleBulletList().run();
  }

  /** Few people ever write such a text, so what it takes is loaded with the field. */
  private async abrir(): Promise<void> {
    const [{ Editor }, { StarterKit }] = await Promise.all([import('@tiptap/core'), import('@tiptap/starter-kit')]);
    // The field may be gone by the time the libraries arrive. An editor made then would never be
    // destroyed, as its cleanup is registered further down.
    if (this.destroyRef.destroyed) return;
    this.editor = new Editor({
      element: this.texto().nativeElement,
      content: this.valor,
      extensions: [StarterKit.configure({ link: { openOnClick: false } })],
      injectCSS: false,
      editorProps: { attributes: { 'aria-label': this.rotulo(), 'aria-multiline': 'true', role: 'textbox' } },
      // An empty editor still has HTML, such as an empty paragraph. Null lets a required rule see
      // that nothing was written.
      onUpdate: ({ editor }) => this.mudou(editor.isEmpty ? null : editor.getHTML()),
      // Moving the cursor is a transaction too, so the buttons follow it even where the text stays
      // the same.
      onTransaction: ({ editor }) => {
        this.negrito.set(editor.isActive('bold'));
        this.emLista.set(editor.isActive('bulletList'));
      },
      onBlur: () => this.tocou(),
    });
    this.destroyRef.onDestroy(() => this.editor?.destroy());
  }
}
