/*
 * Turns one cart line into the texts shown for it and reports what the customer wants through
 * outputs; it never changes the line itself, so a new amount shows only once the parent passes in
 * another `linha`.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { createOutline } from 'ionicons/icons';
import { vendidoPorPeso } from '../../catalog/choices/valor-da-linha';
import { ContadorQnt } from '../../core/forms/contador-qnt';
import { numeroLegivel } from '../../core/numero-legivel';
import { FotoAmpliavel } from '../../core/look/foto-ampliavel';
import type { ProdutoPedido } from '../../orders/record/produto-pedido';
import { exibeAdicionais, exibeIngredientes, exibeOpcao, exibeValor } from '../textos-da-linha';

addIcons({ createOutline });

/** One line of the cart. A tap on its text opens it again. */
@Component({
  selector: 'linha-do-carrinho',
  imports: [ContadorQnt, FotoAmpliavel, IonIcon],
  templateUrl: './linha-do-carrinho.html',
  styleUrl: './linha-do-carrinho.scss',
})
export class LinhaDoCarrinho {
  readonly linha = input.required<ProdutoPedido>();
  /** With everything that was chosen. */
  readonly detalhada = input(true);
  /** It counts towards a reward. */
  readonly acumula = input(false);
  readonly podeTirar = input(true);
  readonly editar = output();
  readonly escolherPeso = output();
  readonly contar = output<1 | -1>();

  protected readonly porPeso = computed(() => vendidoPorPeso(this.linha().produto));
  /**
   * A line without `peso` counts as 0 here, so the formatter gets a number.
   */
  protected readonly peso = computed(() => `${numeroLegivel(this.linha().peso ?? 0)}kg`);
  protected readonly valor = computed(() => exibeValor(this.linha()));
  /**
   * A missing `qnt` counts as one unit: 3 gives "Vai acumular 3 produtos", 1 or none gives "Vai
   * acumular 1 produto".
   */
  protected readonly vaiAcumular = computed(() => {
    const { qnt = 1 } = this.linha();
    return this.acumula() ? `Vai acumular ${qnt > 1 ? `${qnt} produtos` : '1 produto'}` : undefined;
  });
  /**
   * Options come first, then ingredients, extras and the remark. Options and extras are left out
   * when the line's product does not accept them, even if the line holds some.
   */
  protected readonly detalhes = computed(() => {
    const linha = this.linha();
    const { aceitaOpcoes, aceitaAdicionais } = linha.produto;
    if (!this.detalhada()) return [];
    const textos = [
      ...(aceitaOpcoes ? linha.opcoes.map((opcao) => exibeOpcao(opcao, linha)) : []),
      exibeIngredientes(linha),
      aceitaAdicionais ? exibeAdicionais(linha) : undefined,
      linha.observacoes,
    ];
    // Drops undefined and empty texts, such as a missing remark.
    return textos.filter(Boolean);
  });
}
