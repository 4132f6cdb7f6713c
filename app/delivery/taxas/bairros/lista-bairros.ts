/*
 * Shows the fee table as a searchable list, with a menu on each row to edit or delete it. The rows
 * come live from TaxaService, so a change made elsewhere appears without reloading.
 */
import { Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { map } from 'rxjs';
import { dinheiro, numero } from '../../../core/dinheiro';
import { LinhasDaLista } from '../../../core/lists/linhas-da-lista';
import { listaDe } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { procurarPor } from '../../../core/lists/procurar-por';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { porBairro } from '../../por-bairro';
import type { TaxaEntrega } from '../../taxa-entrega';
import { TaxaService } from '../../taxa.service';

/** The fee of each neighbourhood. */
@Component({
  selector: 'lista-bairros',
  imports: [IonItem, IonLabel, LinhasDaLista],
  templateUrl: './lista-bairros.html',
})
export class ListaBairros {
  private readonly taxaService = inject(TaxaService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  /**
   * Typed text is matched against the neighbourhood alone, not against the city or the amount.
   */
  protected readonly taxas = listaDe(
    this.taxaService.buscarTodos().pipe(map(porBairro)),
    procurarPor(({ bairro }) => [bairro]),
  );

  /**
   * An amount that is missing or 0 is shown as free delivery, as taxaPeloBairro charges it.
   */
  protected preco({ valor }: TaxaEntrega): string {
    return numero(valor) > 0 ? `Valor: ${dinheiro(valor)}` : 'Entrega grátis';
  }

  /**
   * Only the id goes to the edit page. Deleting passes through a question first, and the live list
   * then drops the row.
   */
  protected async abrirMenu({ id }: TaxaEntrega): Promise<void> {
    await this.menuDaLinha.abrir(
      editar(() => this.navegacao.abrir('EditTaxasEntregaPage', { id })),
      excluir(() => this.taxaService.excluir(id!), 'Aviso', 'Deseja excluir a taxa?'),
    );
  }
}
