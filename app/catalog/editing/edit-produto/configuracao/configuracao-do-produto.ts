/*
 * Holds the switches and fields that decide how a product is sold, and puts the parts for opening
 * periods, recipe, options and promotions on the same screen. Values live in the form of the
 * injected EdicaoDoProduto, not here. The two handlers run after a control has changed and bring
 * the controls that depend on it into line.
 */
import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { numero } from '../../../../core/dinheiro';
import { Campo } from '../../../../core/forms/campo';
import { editar, esvaziar } from '../../../../core/forms/edicao';
import { Mascara } from '../../../../core/forms/mascara';
import { Medida } from '../../../produto';
import { EdicaoDoProduto } from '../edicao-do-produto';
import { HorariosDoProduto } from './horarios-do-produto';
import { IngredientesDaReceita } from './ingredientes-da-receita';
import { OpcoesDoProduto } from './opcoes-do-produto';
import { PromocoesDoProduto } from './promocoes-do-produto';

/** How the product is sold, and what customers can choose in it. */
@Component({
  selector: 'configuracao-do-produto',
  imports: [
    Campo,
    HorariosDoProduto,
    IngredientesDaReceita,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToggle,
    Mascara,
    OpcoesDoProduto,
    PromocoesDoProduto,
    ReactiveFormsModule,
  ],
  templateUrl: './configuracao-do-produto.html',
})
export class ConfiguracaoDoProduto {
  protected readonly edicao = inject(EdicaoDoProduto);
  protected readonly medidas = Object.values(Medida);
  /**
   * Strictly above zero, so a price of 0 counts as no price.
   */
  protected readonly temPreco = computed(() => numero(this.edicao.valores().preco) > 0);

  protected readonly errosDoMinimo = {
    required: 'Defina o mínimo para venda',
    min: 'Defina o mínimo acima de 0.01',
    max: 'Defina o mínimo até 100',
  };
  protected readonly errosDoLimite = {
    required: 'Defina o limite na venda',
    min: 'Defina o limite acima de 0.05',
    max: 'Defina o limite até 10000',
  };
  protected readonly errosDosSabores = {
    required: 'Campo obrigatório',
    min: 'Permitido entre 1 e 10',
    max: 'Permitido entre 1 e 10',
  };

  protected alterarMedida(): void {
    const { medida, minPeso, maxPeso } = this.edicao.form.controls;
    // A product sold by the unit has no weight range, so both limits go to esvaziar; with another
    // measure they are left as typed.
    if (medida.value === Medida.unidade) esvaziar(minPeso, maxPeso);
  }

  /** Flavours are an option group. */
  protected alterarSabores(): void {
    const { possuiSabores, qntSabores, qntMinSabores, aceitaOpcoes, opcoes } = this.edicao.form.controls;
    if (!possuiSabores.value) esvaziar(qntSabores, qntMinSabores);
    // Turning flavours on forces options on. Turning them off keeps options on only if they were
    // on and at least one group is left: with two groups they stay on, with an empty list they go
    // off.
    editar(aceitaOpcoes, possuiSabores.value || (aceitaOpcoes.value && opcoes.value.length > 0));
  }
}
