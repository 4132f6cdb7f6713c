import { Component, inject, signal } from '@angular/core';
import { LoadingService } from '../../core/messages/loading.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AreaArquivo } from '../area-arquivo';
import type { NotaDeCompra } from '../nota-de-compra';
import { lerNfe } from './ler-nfe';

/** Asks for the XML file of a purchase invoice, and hands back what was bought. */
@Component({
  selector: 'page-importar-xml',
  imports: [AreaArquivo, CabecalhoTela],
  template: `
    <cabecalho-tela titulo="Importa XML da Nota Fiscal" saida="fechar" />
    <area-arquivo accept=".xml" [erro]="!!mensagemErro()" (escolhido)="lerXml($event)">
      @if (mensagemErro()) {
        <strong>{{ mensagemErro() }}</strong>
      }
      <span>Clique aqui ou arraste um arquivo para cá</span>
      <small>É o arquivo XML que o fornecedor envia com a nota fiscal (NF-e).</small>
    </area-arquivo>
  `,
  styles: `
    :host {
      --ion-toolbar-background: var(--superficie);
    }

    area-arquivo {
      display: block;
      height: 260px;
      padding: 0 16px 16px;
    }
  `,
})
export class ImportarXmlPage {
  private readonly loadingService = inject(LoadingService);
  private readonly fechar = inject(NavegacaoService).saidaDaTela();
  protected readonly mensagemErro = signal('');

  protected async lerXml(arquivo: File): Promise<void> {
    await this.loadingService.durante(async () => {
      try {
        const xml = await arquivo.text();
        const nota: NotaDeCompra = { ...lerNfe(xml), arquivo: comoArquivo(xml, arquivo.name) };
        await this.fechar(nota);
      } catch (erro) {
        console.error(erro);
        this.exibirMensagemErro();
      }
    });
  }

  private exibirMensagemErro(): void {
    this.mensagemErro.set('Não foi possível ler o arquivo. Confirar o conteúdo do arquivo e tente novamente.');
  }
}

/** The one on the device may be gone when the invoice is saved, and many devices do not know what kind of file it is. */
function comoArquivo(xml: string, nome: string): File {
  return new File([xml], nome, { type: 'text/xml' });
}
