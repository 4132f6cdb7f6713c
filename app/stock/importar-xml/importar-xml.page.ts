import { Component, inject, signal } from '@angular/core';
import { IonTitle } from '@ionic/angular/ion-title';
import { LoadingService } from '../../core/messages/loading.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { AreaArquivo } from '../area-arquivo';
import type { NotaDeCompra } from '../nota-de-compra';
import { lerNfe } from './ler-nfe';

/** Asks for the XML file of a purchase invoice, and hands back what was bought. */
@Component({
  selector: 'page-importar-xml',
  imports: [AreaArquivo, IonTitle],
  template: `
    <!-- Only for screen readers: the frame says enough. -->
    <ion-title>Importa XML da Nota Fiscal</ion-title>
    <area-arquivo accept=".xml" [erro]="!!mensagemErro()" (escolhido)="lerXml($event)">
      {{ mensagemErro() || 'Clique aqui ou arraste um arquivo para cá' }}
    </area-arquivo>
  `,
  styles: `
    ion-title {
      display: none;
    }

    area-arquivo {
      display: block;
      height: 300px;
      padding: 12px;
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
