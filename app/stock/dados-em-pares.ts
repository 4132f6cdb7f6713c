import { Component, input } from '@angular/core';

/** What is known of something that is only looked at, each with its name above it. */
@Component({
  selector: 'dados-em-pares',
  template: `
    <dl>
      @for (dado of dados(); track dado[0]) {
        <div>
          <dt>{{ dado[0] }}</dt>
          <dd>{{ dado[1] }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, max(8.5rem, 50% - 8px)), 1fr));
      gap: 16px;
      max-width: 640px;
      margin: 0 auto;
      padding: 16px;
    }
    dt {
      font-weight: 650;
    }
    dd {
      margin: 2px 0 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class DadosEmPares {
  readonly dados = input.required<[nome: string, valor: string | null | undefined][]>();
}
