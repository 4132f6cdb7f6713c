/*
 * Shows an address line by line as `enderecoEmLinhas` gives it, with the postcode last. Whichever
 * line comes first is the emphasised one.
 */
import { Component, computed, input } from '@angular/core';
import type { Endereco } from './endereco';
import { enderecoEmLinhas } from './endereco-em-linhas';

/** An address as it is written everywhere, its street first: `<endereco-escrito [endereco]="endereco" />`. */
@Component({
  selector: 'endereco-escrito',
  template: `
    @for (linha of linhas(); track $index) {
      <span>{{ linha }}</span>
    }
  `,
  styles: `
    :host,
    span {
      display: block;
    }

    span:first-child {
      font-weight: 650;
      color: var(--texto);
    }

    span {
      margin: 0;
      font-size: 1rem;
      color: var(--texto-suave);
    }
  `,
})
export class EnderecoEscrito {
  readonly endereco = input.required<Partial<Endereco>>();

  protected readonly linhas = computed(() => {
    const { cep } = this.endereco();
    // Exactly eight digits get a hyphen, 80000123 becoming 80000-123; a CEP in another shape is
    // shown unchanged, and an empty one adds no line.
    return [...enderecoEmLinhas(this.endereco()), ...(cep ? [`CEP ${cep.replace(/^(\d{5})(\d{3})$/, '$1-$2')}`] : [])];
  });
}
