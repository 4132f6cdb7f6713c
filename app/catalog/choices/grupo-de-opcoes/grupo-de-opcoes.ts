import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { decimal } from '../../../core/dinheiro';
import { ContadorQnt } from '../../../core/forms/contador-qnt';
import { FotoAmpliavel } from '../../../core/look/foto-ampliavel';
import type { OpcaoPedido } from '../../../orders/record/produto-pedido';
import type { ItemOpcao } from '../../produto';
import { alternarItem, contaItens, estaCheia, itemEscolhido, mudarQntDoItem, qntEscolhida } from '../escolher-item';
import { instrucao, pendencia } from '../pendencias';
import { TextoDoItem } from '../texto-do-item';

addIcons({ checkmarkOutline });

/** One option group of a product, with the items to choose from. */
@Component({
  selector: 'grupo-de-opcoes',
  imports: [ContadorQnt, FotoAmpliavel, IonIcon, TextoDoItem],
  templateUrl: './grupo-de-opcoes.html',
  styleUrl: './grupo-de-opcoes.scss',
})
export class GrupoDeOpcoes {
  /** The answer so far. */
  readonly opcao = input.required<OpcaoPedido>();
  /** The items on offer. */
  readonly itens = input.required<ItemOpcao[]>();
  /** Units of the product: the counts show what all of them take. */
  readonly unidades = input(1);
  /** Somebody has tried to go on, so what is missing stands out. */
  readonly tentativa = input(false);
  /** Off, an answer may have fewer items than the group's minimum. */
  readonly exigeMinimo = input(true);
  /** The new answer. */
  readonly mudar = output<OpcaoPedido>();

  protected readonly idDoTitulo = computed(() => `grupo-${this.opcao().id}`);

  protected readonly instrucao = computed(() => instrucao(this.opcao()));
  protected readonly conta = computed(() => contaItens(this.opcao()));
  protected readonly cheia = computed(() => estaCheia(this.opcao()));
  protected readonly pendencia = computed(() => {
    const falta = pendencia(this.opcao());
    return falta === 'minimo' && !this.exigeMinimo() ? undefined : falta;
  });
  /** "2 de 3", once something is chosen in a group of several. */
  protected readonly progresso = computed(() => {
    const quantos = qntEscolhida(this.opcao());
    return this.opcao().itens && quantos ? `${quantos} de ${this.opcao().qnt}` : undefined;
  });
  protected readonly respondida = computed(() => !this.pendencia() && qntEscolhida(this.opcao()) > 0);
  protected readonly linhas = computed(() =>
    this.itens().map((item) => {
      const escolhido = itemEscolhido(this.opcao(), item.id);
      return {
        item,
        escolhido: escolhido !== undefined,
        qnt: escolhido ? decimal((escolhido.qnt ?? 1) * this.unidades()) : 0,
      };
    }),
  );

  protected alternar(item: ItemOpcao): void {
    this.mudar.emit(alternarItem(this.opcao(), item));
  }

  protected contar(item: ItemOpcao, diferenca: 1 | -1): void {
    this.mudar.emit(mudarQntDoItem(this.opcao(), item, diferenca));
  }
}
