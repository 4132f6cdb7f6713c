import { Component, input, output } from '@angular/core';

/** A frame in which a file is chosen by a tap, or dropped. What stands inside says what it is for. */
@Component({
  selector: 'area-arquivo',
  template: `
    <label [class.erro]="erro()">
      <ng-content />
      <input #campo type="file" [accept]="accept()" (change)="escolher(campo)" />
    </label>
  `,
  styles: `
    label {
      position: relative;
      display: grid;
      gap: 8px;
      place-content: center;
      height: 100%;
      padding: 24px 16px;
      border: 2px dashed var(--linha);
      border-radius: var(--raio);
      text-align: center;
      background: var(--superficie);
    }

    label:focus-within {
      border-color: var(--custom-primary-text);
    }

    .erro {
      border-color: var(--ion-color-danger);
      color: var(--ion-color-danger);
      background: color-mix(in srgb, var(--ion-color-danger) 10%, var(--superficie));
    }

    /* It lies invisibly over its frame, so that a file can be dropped anywhere on it. */
    input {
      position: absolute;
      inset: 0;
      width: 100%;
      opacity: 0;
      cursor: pointer;
    }
  `,
})
export class AreaArquivo {
  /** The kinds that the person is offered. A dropped file can be any. */
  readonly accept = input.required<string>();
  /** The last file was not right. */
  readonly erro = input(false);
  readonly escolhido = output<File>();

  /** A choice that was given up leaves the earlier file. */
  protected escolher(campo: HTMLInputElement): void {
    const arquivo = campo.files?.[0];
    // The same file can be chosen once more when it has been mended.
    campo.value = '';
    if (arquivo) this.escolhido.emit(arquivo);
  }
}
