/*
 * Lists the categories of stock items and leads to creating, renaming and deleting them. The rows
 * come from one reading, leitura, which is started again on entering the screen and after a
 * deletion, so no row is added or removed by hand. A tap on a row opens its menu, and both the
 * menu's edit choice and the button for a new category go through the same method to the editor.
 */
import { Component, inject } from '@angular/core';
import { Lista } from '../../core/lists/lista';
import { editar, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { EstoqueService } from '../estoque.service';
import { excluirDoEstoque } from '../excluir-do-estoque';
import type { CategoriaInsumo } from '../insumo';
import { lerCategorias } from '../ler-do-estoque';

/** The groups of stock items. */
@Component({
  selector: 'page-categorias-insumo',
  imports: [PARTES_DA_LISTA],
  template: `
    <cabecalho-tela titulo="Categorias de Insumo" />
    <ion-content>
      <linhas-da-lista [lista]="categorias">
        @for (categoria of categorias.visiveis(); track categoria.id) {
          <ion-item button detail="false" (click)="abrirOpcoes(categoria)">
            <ion-label>
              <h2>{{ categoria.nome }}</h2>
              @if (categoria.quantidadeInsumos) {
                <p>Quantidade de insumos: {{ categoria.quantidadeInsumos }}</p>
              }
            </ion-label>
          </ion-item>
        }
        <div class="ajuda">
          <h2>Nenhuma categoria cadastrada</h2>
          <p>Com categorias, como Frios e Embalagens, você encontra os insumos mais depressa.</p>
        </div>
      </linhas-da-lista>
      <botao-cadastrar nome="categoria" (click)="abrirEditCategoriaInsumo()" />
    </ion-content>
  `,
})
export class CategoriasInsumoPage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  /**
   * The signal behind this reading feeds categorias, so calling ler() again is enough to renew
   * what is shown.
   */
  private readonly leitura = lerCategorias();
  protected readonly categorias = new Lista(this.leitura.dados, undefined, this.leitura);

  /** Also when an editor above it has been left. */
  ionViewWillEnter(): void {
    void this.leitura.ler();
  }

  protected async abrirEditCategoriaInsumo(categoria?: CategoriaInsumo): Promise<void> {
    // Without a category both values are undefined, and the editor then starts a new one. It needs
    // id and nome together to rename.
    await this.navegacao.abrir('EditCategoriaInsumoPage', { id: categoria?.id, nome: categoria?.nome });
  }

  protected async abrirOpcoes(categoria: CategoriaInsumo): Promise<void> {
    const { id, nome } = categoria;
    await this.menuDaLinha.abrir(
      editar(() => this.abrirEditCategoriaInsumo(categoria)),
      excluirDoEstoque({
        pergunta: { titulo: `Realmente deseja excluír a categoria "${nome}"?` },
        // The list is read again only after the service has accepted the deletion; a refusal
        // throws before that and leaves the rows alone. The reading is not awaited, so the
        // deletion counts as done without waiting for it.
        gravar: async () => {
          await this.estoqueService.excluirCategoriaInsumo(id);
          void this.leitura.ler();
        },
        feito: `A categoria "${nome}" foi excluída com sucesso!`,
        tituloDaFalha: 'Não foi possível excluir a categoria',
      }),
    );
  }
}
