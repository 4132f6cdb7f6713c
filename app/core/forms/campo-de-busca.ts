import { Component, ElementRef, input, model, viewChild } from '@angular/core';
import { Icone } from '../look/icone';

/** A search box: `<campo-de-busca convite="Pesquisar por nome" [(texto)]="pesquisa" />`. */
@Component({
  selector: 'campo-de-busca',
  imports: [Icone],
  template: `
    <label>
      <icone-leve nome="buscar" />
      <input
        #campo
        type="search"
        [placeholder]="convite()"
        [attr.aria-label]="rotulo() || convite()"
        [value]="texto()"
        (input)="texto.set(campo.value)"
      />
    </label>
  `,
  styles: `
    :host {
      display: block;
    }

    label {
      display: flex;
      gap: 10px;
      align-items: center;
      box-sizing: border-box;
      height: 50px;
      padding: 0 16px;
      border: 1px solid var(--linha);
      border-radius: var(--raio);
      background: var(--superficie);
    }

    label:focus-within {
      border-color: var(--custom-primary-text);
      box-shadow: 0 0 0 3px var(--foco);
    }

    icone-leve {
      flex: none;
      font-size: 1.25rem;
      color: var(--texto-suave);
    }

    input {
      flex: 1;
      min-width: 0;
      height: 100%;
      border: 0;
      outline: 0;
      font: inherit;
      text-overflow: ellipsis;
      color: inherit;
      background: none;
    }

    /* The button that empties the field would take room from the invitation. */
    input:placeholder-shown::-webkit-search-cancel-button {
      display: none;
    }

    /* Beside other buttons the words are worth more than the sign. */
    @container (max-width: 140px) {
      label {
        padding: 0 10px;
      }

      icone-leve {
        display: none;
      }
    }

    input::placeholder {
      color: var(--texto-suave);
      opacity: 1;
    }
  `,
})
export class CampoDeBusca {
  readonly texto = model.required<string>();
  /** Shown while the field is empty. */
  readonly convite = input.required<string>();
  /** What screen readers say, where the invitation is too short for them. */
  readonly rotulo = input<string>();

  private readonly campo = viewChild.required<ElementRef<HTMLInputElement>>('campo');

  focar(): void {
    this.campo().nativeElement.focus();
  }

  /** For the next search. Whoever typed faster than the screen follows has a text here that no binding knows of yet. */
  esvaziar(): void {
    this.campo().nativeElement.value = '';
    this.texto.set('');
  }
}
