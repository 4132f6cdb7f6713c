/*
 * Shows the live list of deliverers and leads from a row to what can be done with it. Changes need
 * no reloading here, because the list comes from the service's live query.
 */
import { Component, inject } from '@angular/core';
import { listaDe } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { Entregador } from '../entregador';
import { EntregadorService } from '../entregador.service';

@Component({
  selector: 'page-entregadores',
  imports: [PARTES_DA_LISTA],
  templateUrl: './entregadores.page.html',
})
export class EntregadoresPage {
  private readonly entregadorService = inject(EntregadorService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  protected readonly entregadores = listaDe(this.entregadorService.listar());

  /**
   * Without an id the editor opens for a new deliverer.
   */
  protected async abrir(id?: string): Promise<void> {
    await this.navegacao.abrirModal('EditEntregadorPage', { id });
  }

  /**
   * The menu gets functions, not results: editing or deleting starts when one of them is called,
   * with the id of this row.
   */
  protected async abrirMenu({ id, nome }: Entregador): Promise<void> {
    await this.menuDaLinha.abrir(
      editar(() => this.abrir(id)),
      excluir(() => this.entregadorService.excluir(id), 'Deseja realmente excluir?', nome),
    );
  }
}
