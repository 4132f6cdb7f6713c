import { Component, inject } from '@angular/core';
import { listaDe } from '../../core/lists/lista';
import { editar, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { GrupoDRE, type CategoriaDespesa } from '../categoria-despesa';
import { CategoriaDespesaService } from '../categoria-despesa.service';
import { excluirDeVez } from '../excluir-de-vez';

/** What expenses are for. */
@Component({
  selector: 'page-categorias-despesa',
  imports: [PARTES_DA_LISTA],
  template: `
    <cabecalho-tela titulo="Categorias de Despesa" />
    <ion-content>
      <linhas-da-lista [lista]="categorias">
        @for (categoria of categorias.visiveis(); track categoria.id) {
          <ion-item button detail="false" (click)="abrirOpcoes(categoria)">
            <ion-label>
              <h2>{{ categoria.descricao }}</h2>
              <p>{{ getGrupoDRE(categoria.grupoDRE) }}</p>
            </ion-label>
          </ion-item>
        }
        <div class="ajuda">
          <h2>Nenhuma categoria cadastrada</h2>
          <p>Com categorias, como Aluguel e Salários, os relatórios mostram para onde vai o dinheiro.</p>
        </div>
      </linhas-da-lista>
      <botao-cadastrar nome="categoria" (click)="abrirCadastro()" />
    </ion-content>
  `,
})
export class CategoriasDespesaPage {
  private readonly categoriaService = inject(CategoriaDespesaService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  protected readonly categorias = listaDe(this.categoriaService.listarTodos());

  protected getGrupoDRE(grupo: string | null | undefined): string | undefined {
    return GrupoDRE[grupo as keyof typeof GrupoDRE];
  }

  protected async abrirCadastro(id?: string): Promise<void> {
    await this.navegacao.abrirModal('EditCategoriaDespesaPage', { id });
  }

  protected async abrirOpcoes({ id, descricao }: CategoriaDespesa): Promise<void> {
    await this.menuDaLinha.abrir(
      editar(() => this.abrirCadastro(id)),
      {
        ...excluirDeVez(`a categoria ${descricao}`, () => this.categoriaService.excluir(id)),
        feito: 'Excluída com sucesso!',
      },
    );
  }
}
