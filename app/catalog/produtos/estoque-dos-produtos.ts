/*
 * Gives a product list its stock texts and the stock entries of its row menu. The configuration is
 * requested on construction, the quantities only when `buscarQuantidadeDisponivelEstoque` is
 * called. Both land in signals, which `situacao` and `entradas` read, so an answer that is still
 * due just means an empty text or no entries. What a product is made of is asked for afresh
 * whenever its menu entries are built.
 */
import { inject, Injectable, signal } from '@angular/core';
import { addIcons } from 'ionicons';
import { cubeOutline, documentTextOutline, downloadOutline } from 'ionicons/icons';
import { salvarPlanilha } from '../../core/export/exportar';
import type { EntradaDoMenu } from '../../core/lists/menu-da-linha';
import { AcaoService } from '../../core/messages/acao.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { EstoqueService, type ConfiguracaoEstoque } from '../../stock/estoque.service';
import type { QuantidadeDisponivel } from '../../stock/limites-de-estoque';
import type { Produto } from '../produto';
import { planilhaDaFichaTecnica } from './planilha-da-ficha-tecnica';

addIcons({ cubeOutline, documentTextOutline, downloadOutline });

/** What the stock knows of the products in the list. Without its answer the list does without it. */
@Injectable()
export class EstoqueDosProdutos {
  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly acaoService = inject(AcaoService);

  /**
   * Undefined until the stock answers, which counts as switched off in `entradas`.
   */
  private readonly configuracao = signal<ConfiguracaoEstoque | undefined>(undefined);
  /**
   * By product id. The map is replaced as a whole, which is what makes the signal tell its
   * readers.
   */
  private readonly quantidades = signal<ReadonlyMap<string | undefined, QuantidadeDisponivel>>(new Map());

  constructor() {
    void this.estoqueService
      .ouNada(this.estoqueService.buscarConfiguracao())
      .then((lida) => this.configuracao.set(lida));
  }

  /**
   * When the answer is missing, the quantities read earlier stay in place.
   */
  async buscarQuantidadeDisponivelEstoque(): Promise<void> {
    const lidas = await this.estoqueService.ouNada(this.estoqueService.buscarQuantidadeDisponivelProdutos());
    // Of several rows for a product the first one counts.
    if (lidas) this.quantidades.set(new Map(lidas.toReversed().map((lida) => [lida.produtoId, lida])));
  }

  /** How much is left, or can be made; empty for what has no stock, or none left. */
  situacao({ id }: Produto): string {
    // A product without a row falls back to an empty object, so it ends in the same empty text as
    // a quantity of 0.
    const { quantidade, vinculo } = this.quantidades().get(id) ?? {};
    if (!quantidade) return '';
    if (vinculo === 'Proprio') return `Quantidade disponível em estoque: ${quantidade}`;
    // Quantities not marked 'Proprio' are shown only if the configuration asks for it. With 5
    // left, 'Proprio' gives "Quantidade disponível em estoque: 5", while other rows give the
    // production text or nothing.
    const exibe = this.configuracao()?.exibirQuantidadeFabricacao;
    return exibe ? `Quantidade disponível para produção: ${quantidade}` : '';
  }

  /** What can be done with the stock of a product, once the app has the screens for it. */
  async entradas(produto: Produto): Promise<EntradaDoMenu[]> {
    const { navegacao } = this;
    const parametros = { produtoId: produto.id };
    // Checked before the request below, so a business without active stock costs no query per
    // menu.
    if (!this.configuracao()?.ativado || !navegacao.existe('FichaTecnicaPage')) return [];
    const insumos = await this.estoqueService.ouNada(this.estoqueService.buscarInsumoProdutos(produto.id));
    // No answer and an empty list differ: the first gives no entries, the second offers to define
    // the product as an input.
    if (!insumos) return [];
    return [
      insumos.length
        ? {
            texto: 'Exportar Ficha Técnica',
            icone: 'download-outline',
            // Runs only on a tap; the technical sheet itself is not read while the menu is being
            // built.
            abrir: () => this.exportarFichaTecnicaExcel(produto),
          }
        : {
            texto: 'Definir como insumo',
            icone: 'cube-outline',
            abrir: () => navegacao.abrirSeExiste('EditInsumoPage', parametros),
          },
      {
        texto: 'Ficha Técnica',
        icone: 'document-text-outline',
        abrir: () => navegacao.abrirSeExiste('FichaTecnicaPage', parametros),
      },
    ];
  }

  private async exportarFichaTecnicaExcel(produto: Produto): Promise<void> {
    await this.acaoService.executar(
      async () => {
        // Reading and building happen inside the action, so a failure in either falls under the
        // same error message as saving.
        const ficha = await this.estoqueService.buscarFichaTecnicaProduto(produto.id);
        const folha = planilhaDaFichaTecnica(produto, ficha);
        // The key names the worksheet, so the sheet bears the name of the product.
        await salvarPlanilha('Ficha-Tecnica-Produto-Varu.xlsx', { [produto.nome]: folha });
      },
      'Ocorreu um erro inesperado',
      'Tente novamente mais tarde ou contate o suporte',
    );
  }
}
