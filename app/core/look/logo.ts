import { computed, Directive, input, signal } from '@angular/core';

/** The business's own picture, or the app's where there is none or it cannot be loaded. */
@Directive({
  selector: 'img[logo]',
  host: { '[src]': 'endereco()', '(error)': 'falhou.set(logo())' },
})
export class Logo {
  readonly logo = input.required<string | null | undefined>();

  protected readonly falhou = signal<string | null | undefined>(undefined);
  protected readonly endereco = computed(() => {
    const logo = this.logo();
    return logo && logo !== this.falhou() ? logo : 'assets/imgs/logo.png';
  });
}
