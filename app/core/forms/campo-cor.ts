/*
 * Lets a form hold a colour or null through the browser's own colour input. What the form sets
 * arrives in `writeValue` and only changes the signal; what the person picks or removes goes
 * through `escolher`, which changes the signal and tells the form. The template follows the signal
 * alone. Since a colour input cannot be empty, null is drawn as white with the class `nenhuma`,
 * and the remove button is gone.
 */
import { Component, forwardRef, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR, type ControlValueAccessor } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';

// Has to run before the template asks for "close-outline", the name under which this icon is
// registered.
addIcons({ closeOutline });

/** A colour, "#a00611", or none: `<campo-cor formControlName="cor">Cor Principal</campo-cor>`. */
@Component({
  selector: 'campo-cor',
  imports: [IonButton, IonIcon],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CampoCor), multi: true }],
  template: `
    <label>
      <span><ng-content /></span>
      <input
        #campo
        type="color"
        [class.nenhuma]="!cor()"
        [value]="cor() ?? '#ffffff'"
        (input)="escolher(campo.value)"
        (blur)="aoSair?.()"
      />
    </label>
    @if (cor()) {
      <ion-button type="button" fill="clear" aria-label="Remover a cor" (click)="escolher(null)">
        <ion-icon aria-hidden="true" slot="icon-only" name="close-outline" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      align-items: center;
    }

    label {
      display: contents;
      cursor: pointer;
    }

    span {
      flex: 1;
    }

    ion-button {
      order: 1;
      margin: 0;
    }

    input {
      order: 2;
      width: 56px;
      height: 36px;
      padding: 0;
      overflow: hidden;
      border: 1px solid var(--linha);
      border-radius: var(--raio);
      cursor: pointer;
    }

    input::-webkit-color-swatch-wrapper {
      padding: 0;
    }

    input::-webkit-color-swatch {
      border: 0;
    }

    /* Crossed out: the app takes a colour of its own. */
    .nenhuma::-webkit-color-swatch {
      background: linear-gradient(
        to top right,
        var(--superficie-2) 48%,
        var(--texto-suave) 48% 52%,
        var(--superficie-2) 52%
      ) !important;
    }
  `,
})
export class CampoCor implements ControlValueAccessor {
  protected readonly cor = signal<string | null>(null);
  /**
   * Unset until the forms library registers it, hence the optional call.
   */
  private aoMudar?: (cor: string | null) => void;
  protected aoSair?: () => void;

  /**
   * Does not call `aoMudar`, or the form's own value would come back to it as a change made by the
   * person.
   */
  writeValue(cor: string | null): void {
    this.cor.set(cor);
  }

  registerOnChange(aoMudar: (cor: string | null) => void): void {
    this.aoMudar = aoMudar;
  }

  /**
   * Kept for the input's blur, by which the form learns that the field was touched.
   */
  registerOnTouched(aoSair: () => void): void {
    this.aoSair = aoSair;
  }

  /**
   * Picking "#a00611" passes that text on, the remove button passes null. The input event can fire
   * repeatedly while the picker is open, so the form may receive colours on the way to the final
   * one.
   */
  protected escolher(cor: string | null): void {
    this.cor.set(cor);
    this.aoMudar?.(cor);
  }
}
