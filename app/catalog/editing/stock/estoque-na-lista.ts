import { inject, signal } from '@angular/core';
import { addIcons } from 'ionicons';
import { cubeOutline, documentTextOutline, downloadOutline } from 'ionicons/icons';
import { salvarPlanilha } from '../../../core/export/exportar';
import type { EntradaDoMenu } from '../../../core/lists/menu-da-linha';
import { AcaoService } from '../../../core/messages/acao.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { EstoqueService } from '../../../stock/estoque.service';
import type { QuantidadeDisponivel } from '../../../stock/limites-de-estoque';
import type { FichaTecnica } from '../../../stock/ficha-tecnica';
import { lerConfiguracao } from '../../../stock/ler-do-estoque';
import { planilhaDaFichaTecnica, type CabecalhoDaFicha } from './planilha-da-ficha-tecnica';

addIcons({ cubeOutline, documentTextOutline, downloadOutline });

interface ComNome {
  id: string;
  nome: string;
}

/** How the stock knows the products, or the option items. */
interface Fonte<T> {
  quantidades: () => Promise<QuantidadeDisponivel[]>;
  /** The stock items of one of them. */
  insumos: (id: string) => Promise<unknown[]>;
  /** With which its stock screens are opened. */
  parametros: (id: string) => { produtoId: string } | { itemId: string };
  ficha: (id: string) => Promise<FichaTecnica>;
  cabecalho: (registro: T, ficha: FichaTecnica) => CabecalhoDaFicha;
  arquivo: string;
}

/** What the stock knows of the rows of a list. Made with the screen, which does without it while it does not answer. */
export class EstoqueNaLista<T extends ComNome> {
  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly acaoService = inject(AcaoService);

  private readonly configuracao = lerConfiguracao();
  private readonly quantidades = signal<ReadonlyMap<string | undefined, QuantidadeDisponivel>>(new Map());

  /** What was asked last. */
  private pergunta?: Promise<QuantidadeDisponivel[]>;

  constructor(private readonly fonte: Fonte<T>) {}

  async buscarQuantidadeDisponivelEstoque(): Promise<void> {
    const pergunta = (this.pergunta = this.fonte.quantidades());
    const lidas = await this.estoqueService.ouNada(pergunta);
    // Of several rows for one of them the first counts.
    if (lidas && pergunta === this.pergunta)
      this.quantidades.set(new Map(lidas.toReversed().map((lida) => [lida.produtoId ?? lida.itemId, lida])));
  }

  /** How much is left, or can be made; empty for what has no stock, or none left. */
  situacao({ id }: T): string {
    const { quantidade, vinculo } = this.quantidades().get(id) ?? {};
    if (!quantidade) return '';
    if (vinculo === 'Proprio') return `Quantidade disponível em estoque: ${quantidade}`;
    const exibe = this.configuracao()?.exibirQuantidadeFabricacao;
    return exibe ? `Quantidade disponível para produção: ${quantidade}` : '';
  }

  /** What can be done with the stock of a row. */
  async entradas(registro: T): Promise<EntradaDoMenu[]> {
    const { navegacao } = this;
    const parametros = this.fonte.parametros(registro.id);
    if (!this.configuracao()?.ativado) return [];
    const insumos = await this.estoqueService.ouNada(this.fonte.insumos(registro.id));
    if (!insumos) return [];
    return [
      insumos.length
        ? {
            texto: 'Exportar Ficha Técnica',
            icone: 'download-outline',
            abrir: () => this.exportarFichaTecnicaExcel(registro),
          }
        : {
            texto: 'Definir como insumo',
            icone: 'cube-outline',
            abrir: () => navegacao.abrir('EditInsumoPage', parametros),
          },
      {
        texto: 'Ficha Técnica',
        icone: 'document-text-outline',
        abrir: () => navegacao.abrir('FichaTecnicaPage', parametros),
      },
    ];
  }

  private async exportarFichaTecnicaExcel(registro: T): Promise<void> {
    await this.acaoService.executar(
      async () => {
        const ficha = await this.fonte.ficha(registro.id);
        const folha = planilhaDaFichaTecnica(this.fonte.cabecalho(registro, ficha), ficha);
        await salvarPlanilha(this.fonte.arquivo, { [registro.nome]: folha });
      },
      'Ocorreu um erro inesperado',
      'Tente novamente mais tarde ou contate o suporte',
    );
  }
}
