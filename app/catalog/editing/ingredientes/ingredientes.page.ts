/*
 * Lists the ingredients by name and opens a menu for each, with its sale status, editing and
 * deletion. Status and deletion go through IngredienteService, editing through the navigation.
 * Before a deletion, the products are loaded and searched, and one that uses the ingredient
 * prevents it.
 */
import { Component, inject } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { listaDe } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { porNome } from '../../../core/por-nome';
import { Recusa } from '../../../core/recusa';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { entradaDeVenda } from '../../entrada-de-venda';
import type { Ingrediente } from '../../ingrediente';
import { IngredienteService } from '../../ingrediente.service';
import { ProdutoService } from '../../produto.service';
import { usaIngrediente } from './usa-ingrediente';

/** What products are made of, by name. */
@Component({
  selector: 'page-ingredientes',
  imports: [PARTES_DA_LISTA],
  templateUrl: './ingredientes.page.html',
})
export class IngredientesPage {
  private readonly ingredienteService = inject(IngredienteService);
  private readonly produtoService = inject(ProdutoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  /**
   * Sorting makes a new array, so the one that the service emitted keeps its order.
   */
  protected readonly ingredientes = listaDe(
    this.ingredienteService.buscarTodos().pipe(map((ingredientes) => ingredientes.toSorted(porNome))),
  );

  protected async abrir(): Promise<void> {
    await this.navegacao.abrir('EditIngredientePage');
  }

  protected async abrirOpcoes({ id, nome, on }: Ingrediente): Promise<void> {
    await this.menuDaLinha.abrirCom(
      { subtitulo: nome },
      entradaDeVenda({
        nome,
        deQue: 'deste ingrediente',
        aVenda: Boolean(on),
        gravar: (aVenda) => this.ingredienteService.atualizarStatus(id, aVenda),
        feito: 'Ingrediente atualizado com sucesso.',
      }),
      editar(() => this.navegacao.abrir('EditIngredientePage', { id })),
      {
        ...excluir(() => this.excluir(id), 'Aviso', 'Deseja excluir o ingrediente?'),
        tituloDaFalha: { aviso: 'Ocorreu um erro inesperado. Tente novamente.' },
      },
    );
  }

  /**
   * Runs as the action of the menu's delete entry; the imported function of the same name only
   * builds that entry. The refusal is thrown, not returned, so it reaches whoever runs the action.
   */
  private async excluir(id: string): Promise<void> {
    // Takes the first list that arrives and ends the subscription. If loading fails, the await
    // throws and nothing is deleted.
    const produtos = await firstValueFrom(this.produtoService.buscarTodos());
    // A product that merely still lists the ingredient, with aceitaIngredientes off, does not
    // count as using it and does not prevent the deletion.
    if (produtos.some((produto) => usaIngrediente(produto, id))) {
      throw new Recusa('Não é possível excluir ingrediente em produto.');
    }
    await this.ingredienteService.excluir(id);
  }
}
