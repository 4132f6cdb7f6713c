/*
 * Lets one stock item be picked out of those the opener passes in. The search compares names only,
 * and a tap on a row is the whole choice: it calls the exit function with that row's item, with no
 * confirming step.
 */
import { Component, inject, input } from '@angular/core';
import { Lista } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { procurarPor } from '../../core/lists/procurar-por';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { Insumo } from '../insumo';

/** Hands back one of these stock items. */
@Component({
  selector: 'page-escolher-insumo',
  imports: [PARTES_DA_LISTA],
  template: `
    <cabecalho-tela titulo="Selecione o insumo" />
    <ion-content>
      <linhas-da-lista
        convite="Pesquisar por nome"
        semResultado="Nenhum insumo correspondente a pesquisa"
        [lista]="lista"
      >
        @for (insumo of lista.visiveis(); track insumo.id) {
          <ion-item button detail="false" (click)="escolher(insumo)">
            <ion-label>{{ insumo.nome }}</ion-label>
          </ion-item>
        }
      </linhas-da-lista>
    </ion-content>
  `,
})
export class EscolherInsumoPage {
  readonly insumos = input.required<Insumo[]>();

  /**
   * inject() needs an injection context, so the exit function is fetched while the page is built
   * and merely called on a tap.
   */
  protected readonly escolher: (insumo: Insumo) => Promise<void> = inject(NavegacaoService).saidaDaTela();
  /**
   * Takes the signal, not its value, since a required input throws when read before Angular has
   * set it.
   */
  protected readonly lista = new Lista(
    this.insumos,
    procurarPor<Insumo>(({ nome }) => [nome]),
  );
}
