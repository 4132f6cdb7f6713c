/*
 * Shows the customers who have used one coupon, whose key arrives in `id`. A change of `id` starts
 * two reads through `switchMap`: the coupon itself for the heading, and its customers for the
 * searchable list. The title joins both, since it needs the coupon's counter and the number of
 * visible rows.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { listaDe } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { dataHora } from '../../core/time/data-hora';
import type { UtilizacaoCupom } from '../cupom';
import { DescontoService } from '../desconto.service';
import { procurarPessoas } from '../procurar-pessoas';
import { nomeDoCupom } from '../textos-do-cupom';

/** Who has used a coupon, the latest first. */
@Component({
  selector: 'page-detail-utilizacao-cupom',
  imports: [PARTES_DA_LISTA],
  template: `
    <cabecalho-tela [titulo]="titulo()" />
    <ion-content>
      <h2>{{ nome() }}</h2>
      <linhas-da-lista
        convite="Nome, e-mail ou celular"
        semResultado="Nenhum cliente utilizou este cupom"
        [lista]="usos"
      >
        @for (uso of usos.visiveis(); track $index) {
          <ion-item>
            <ion-label>
              <h2>{{ uso.nome }}</h2>
              <p>{{ uso.email }}</p>
              <p>{{ uso.celular }}</p>
              <p>{{ uso.endereco }}</p>
              <p>
                <small>{{ dataHora(uso.uso) }}</small>
              </p>
            </ion-label>
          </ion-item>
        }
        <h2 class="ajuda">Nenhum cliente utilizou este cupom</h2>
      </linhas-da-lista>
    </ion-content>
  `,
  styles: `
    ion-content > h2 {
      max-width: 720px;
      margin: 8px auto 16px;
      padding-inline: 16px;
      font-size: 1.0625rem;
      font-weight: 650;
    }
  `,
})
export class DetailUtilizacaoCupomPage {
  readonly id = input.required<string>();

  private readonly descontoService = inject(DescontoService);
  protected readonly dataHora = dataHora;

  /**
   * Undefined until the first answer arrives, so what derives from it has to cope with a missing
   * coupon. When `id` changes during a read, `switchMap` drops the earlier answer.
   */
  private readonly cupom = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.descontoService.buscarPorId(id)),
      avisarFalha(),
    ),
  );
  protected readonly usos = listaDe<UtilizacaoCupom>(
    toObservable(this.id).pipe(switchMap((id) => this.descontoService.buscarClientesCupom(id))),
    procurarPessoas,
  );
  protected readonly nome = computed(() => this.cupom() && nomeDoCupom(this.cupom()!));
  /**
   * The number is that of the visible rows, not the coupon's own counter: with `qntUtilizado` at
   * 20 and 3 rows visible it reads "Uso do Cupom (3)". A counter of 0, or a coupon not yet read,
   * gives the plain title.
   */
  protected readonly titulo = computed(() =>
    this.cupom()?.qntUtilizado ? `Uso do Cupom (${this.usos.visiveis().length})` : 'Uso do Cupom',
  );
}
