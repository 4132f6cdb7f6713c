/*
 * Lists the suppliers with a search, and leads from a row to a menu for editing or deleting it.
 * The list comes from the service's listarTodos, and the template draws only what visiveis gives.
 * Adding and editing share one modal, told apart by whether an id is passed.
 */
import { Component, inject } from '@angular/core';
import { listaDe } from '../../core/lists/lista';
import { editar, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { procurarPor } from '../../core/lists/procurar-por';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { excluirDeVez } from '../excluir-de-vez';
import type { Fornecedor } from '../fornecedor';
import { FornecedorService } from '../fornecedor.service';

/** Whom the business pays. */
@Component({
  selector: 'page-fornecedores',
  imports: [PARTES_DA_LISTA],
  template: `
    <cabecalho-tela titulo="Fornecedores" />
    <ion-content>
      <linhas-da-lista semResultado="Nenhum fornecedor cadastrado" [lista]="fornecedores">
        @for (fornecedor of fornecedores.visiveis(); track fornecedor.id) {
          <ion-item button detail="false" (click)="abrirOpcoes(fornecedor)">
            <ion-label>
              <h2>{{ fornecedor.nome }}</h2>
              <p>{{ fornecedor.email }}</p>
              <p>{{ fornecedor.celular }}</p>
            </ion-label>
          </ion-item>
        }
        <div class="ajuda">
          <h2>Nenhum fornecedor cadastrado</h2>
          <p>Cadastre de quem a sua empresa compra, para escolher ao lançar uma despesa.</p>
        </div>
      </linhas-da-lista>
      <botao-cadastrar nome="fornecedor" (click)="abrirCadastro()" />
    </ion-content>
  `,
})
export class FornecedoresPage {
  private readonly fornecedorService = inject(FornecedorService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  /**
   * The search looks at five fields, including the phone and the document, which the row itself
   * doesn't show.
   */
  protected readonly fornecedores = listaDe(
    this.fornecedorService.listarTodos(),
    procurarPor(({ nome, email, celular, telefone, documento }) => [nome, email, celular, telefone, documento]),
  );

  /**
   * The button for a new supplier calls this without an id; the menu of a row passes the id of
   * that row.
   */
  protected async abrirCadastro(id?: string): Promise<void> {
    await this.navegacao.abrirModal('EditFornecedorPage', { id });
  }

  protected async abrirOpcoes({ id, nome }: Fornecedor): Promise<void> {
    // Both actions are handed over as functions that keep the id of the tapped row, so they don't
    // depend on the list staying as it is while the menu is open.
    await this.menuDaLinha.abrir(
      editar(() => this.abrirCadastro(id)),
      excluirDeVez(`o fornecedor ${nome}`, () => this.fornecedorService.excluir(id)),
    );
  }
}
