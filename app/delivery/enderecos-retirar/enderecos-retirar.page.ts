/*
 * Lists the pickup places and offers a menu for each. Editing goes through the same method as
 * opening and hands the id to the editor screen, while deleting goes to the service.
 */
import { Component, inject } from '@angular/core';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import { listaDe } from '../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoRetirar } from '../endereco-retirar';
import { RetirarService } from '../retirar.service';

/** The places where customers fetch their orders. */
@Component({
  selector: 'page-enderecos-retirar',
  imports: [EnderecoEscrito, PARTES_DA_LISTA],
  templateUrl: './enderecos-retirar.page.html',
})
export class EnderecosRetirarPage {
  private readonly retirarService = inject(RetirarService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  /**
   * Fields are initialised in order, so `retirarService` has to stay above this one.
   */
  protected readonly lugares = listaDe(this.retirarService.listar());

  /**
   * Without an id, the editor screen is told of no place.
   */
  protected async abrir(id?: string): Promise<void> {
    await this.navegacao.abrir('EditEnderecoRetirarPage', { id });
  }

  protected async abrirMenu({ id }: EnderecoRetirar): Promise<void> {
    const aviso = 'Deseja realmente excluir? Esta ação é irreversível';
    // Both actions are passed as functions, so that building the menu neither opens nor deletes
    // anything.
    await this.menuDaLinha.abrir(
      editar(() => this.abrir(id)),
      excluir(() => this.retirarService.excluir(id), 'Muito cuidado', aviso),
    );
  }
}
