/*
 * Offers one row for the month and one for the year, each with arrows. Both rows are worked out
 * from the current text, including the text each arrow leads to, so a press only has to store its
 * target in the model, and the rows are computed anew.
 */
import { Component, computed, model } from '@angular/core';
import { MESES } from '../time/meses';
import { EntreSetas } from './entre-setas';

/** Leafs through months and years: `<escolha-mes [(mes)]="mes" />`, which is "2024-03". */
@Component({
  selector: 'escolha-mes',
  imports: [EntreSetas],
  template: `
    @for (linha of linhas(); track linha.nome) {
      <entre-setas
        [class.mes]="linha.nome === 'Mês'"
        [anterior]="linha.nome + ' anterior'"
        [proximo]="linha.nome === 'Mês' ? 'Próximo mês' : 'Próximo ano'"
        [semAnterior]="!linha.antes"
        [semProximo]="!linha.depois"
        (passo)="mes.set($event < 0 ? linha.antes! : linha.depois!)"
      >
        {{ linha.texto }}
      </entre-setas>
    }
  `,
  styles: `
    :host {
      display: grid;
      max-width: 280px;
    }

    entre-setas {
      color: var(--texto-suave);
    }

    .mes {
      font-size: 1.125rem;
      font-weight: 700;
      color: var(--texto);
    }
  `,
})
export class EscolhaMes {
  readonly mes = model.required<string>();

  /** The year ends where it ends: nobody gets into another one by the month. */
  protected readonly linhas = computed(() => {
    // Months count from 1 in the text, but MESES is indexed from 0, hence the `mes - 1` below.
    const [ano, mes] = this.mes().split('-').map(Number) as [number, number];
    const escrever = (a: number, m: number) => `${a}-${String(m).padStart(2, '0')}`;
    // From "2024-01" the month row has no `antes`, which disables that arrow, and leads on to
    // "2024-02"; the year row leads to "2023-01" and "2025-01". The template's `!` relies on that
    // disabling.
    return [
      {
        nome: 'Mês',
        texto: MESES[mes - 1],
        antes: mes > 1 ? escrever(ano, mes - 1) : undefined,
        depois: mes < 12 ? escrever(ano, mes + 1) : undefined,
      },
      { nome: 'Ano', texto: String(ano), antes: escrever(ano - 1, mes), depois: escrever(ano + 1, mes) },
    ];
  });
}
