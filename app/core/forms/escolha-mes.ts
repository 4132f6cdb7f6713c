import { Component, computed, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronBackOutline, chevronForwardOutline } from 'ionicons/icons';
import { MESES } from '../time/meses';

addIcons({ chevronBackOutline, chevronForwardOutline });

/** Leafs through months and years: `<escolha-mes [(mes)]="mes" />`, which is "2024-03". */
@Component({
  selector: 'escolha-mes',
  imports: [IonButton, IonIcon],
  template: `
    @for (linha of linhas(); track linha.nome) {
      <div>
        <ion-button
          fill="clear"
          [attr.aria-label]="linha.nome + ' anterior'"
          [disabled]="!linha.antes"
          (click)="mes.set(linha.antes!)"
        >
          <ion-icon aria-hidden="true" slot="icon-only" name="chevron-back-outline" />
        </ion-button>
        <span [class.mes]="linha.nome === 'Mês'" aria-live="polite">{{ linha.texto }}</span>
        <ion-button
          fill="clear"
          [attr.aria-label]="linha.nome === 'Mês' ? 'Próximo mês' : 'Próximo ano'"
          [disabled]="!linha.depois"
          (click)="mes.set(linha.depois!)"
        >
          <ion-icon aria-hidden="true" slot="icon-only" name="chevron-forward-outline" />
        </ion-button>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      max-width: 280px;
    }

    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }

    ion-button {
      min-width: 48px;
      min-height: 44px;
      margin: 0;
    }

    span {
      font-variant-numeric: tabular-nums;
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
    const [ano, mes] = this.mes().split('-').map(Number) as [number, number];
    const escrever = (a: number, m: number) => `${a}-${String(m).padStart(2, '0')}`;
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
