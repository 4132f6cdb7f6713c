import { Component, computed, input, output, signal } from '@angular/core';
import { dinheiro, numero } from '../../../core/dinheiro';
import { ContadorQnt } from '../../../core/forms/contador-qnt';
import type { Escolhas } from '../escolhas';
import {
  adicionaisOferecidos,
  mudarAdicional,
  mudarIngrediente,
  podeAdicionar,
  podeRepor,
  podeTirar,
} from '../ingredientes';

type Aba = 'ingredientes' | 'adicionais';

/** What a product is made of, to be left out, and the extras that may come with it. */
@Component({
  selector: 'ingredientes-do-produto',
  imports: [ContadorQnt],
  templateUrl: './ingredientes-do-produto.html',
  styleUrl: './ingredientes-do-produto.scss',
})
export class IngredientesDoProduto {
  readonly escolhas = input.required<Escolhas>();
  /** Most units of an extra; each has a limit of its own when this is missing. */
  readonly limite = input<number>();
  readonly mudar = output<Escolhas>();

  private readonly temAdicionais = computed(() => this.escolhas().adicionais.length > 0);
  protected readonly abas = computed(() => {
    const { ingredientes, adicionais } = this.escolhas();
    const abas: { aba: Aba; titulo: string; mostra: boolean }[] = [
      { aba: 'ingredientes', titulo: 'Ingredientes', mostra: ingredientes.length > 0 },
      { aba: 'adicionais', titulo: 'Adicionais', mostra: adicionais.length > 0 },
    ];
    return abas.filter(({ mostra }) => mostra);
  });
  /** What the customer is looking through. */
  protected readonly escolhida = signal<Aba | undefined>(undefined);
  /** Extras come first. Those that arrive late do not take the place of ingredients that are being changed. */
  protected readonly aba = computed<Aba>(() =>
    this.temAdicionais() ? (this.escolhida() ?? 'adicionais') : 'ingredientes',
  );
  protected readonly linhas = computed(() =>
    this.aba() === 'adicionais'
      ? adicionaisOferecidos(this.escolhas()).map((entrada) => ({
          ...entrada,
          preco: numero(entrada.ingrediente.preco) ? `+ ${dinheiro(entrada.ingrediente.preco)}` : undefined,
          podeTirar: entrada.qnt > 0,
          podeSomar: podeAdicionar(entrada, this.limite()),
        }))
      : this.escolhas().ingredientes.map((entrada) => ({
          ...entrada,
          preco: undefined,
          podeTirar: podeTirar(entrada),
          podeSomar: podeRepor(entrada),
        })),
  );

  protected contar(id: string, diferenca: 1 | -1): void {
    this.escolhida.set(this.aba());
    const contar = this.aba() === 'adicionais' ? mudarAdicional : mudarIngrediente;
    this.mudar.emit(contar(this.escolhas(), id, diferenca));
  }
}
