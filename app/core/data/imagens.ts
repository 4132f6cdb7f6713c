import { Injectable } from '@angular/core';
import { LocalService } from '../business-document/local.service';
import { Nuvem } from './nuvem';

type Colecao = 'produtos' | 'categorias' | 'itens_opcao' | 'mensagens_empresa';

/** The pictures of records, such as products. A new one never replaces the file of an earlier one, which others may still be showing. */
@Injectable({ providedIn: 'root' })
export class Imagens {
  constructor(
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
  ) {}

  /** Stores a picture given as data URL; answers its address and file name. */
  async salvar(colecao: Colecao, id: string, dataUrl: string): Promise<{ imagem: string; nomeImg: string }> {
    const nomeImg = `${Math.floor(Math.random() * Date.now())}.jpeg`;
    return { imagem: await this.nuvem.arquivos.salvar(this.caminho(colecao, id, nomeImg), dataUrl), nomeImg };
  }

  excluir(colecao: Colecao, id: string, nomeImg: string): Promise<void> {
    return this.nuvem.arquivos.excluir(this.caminho(colecao, id, nomeImg));
  }

  private caminho(colecao: Colecao, id: string, nomeImg: string): string {
    return `locais/${this.localService.local!.id}/${colecao}/${id}/${nomeImg}`;
  }
}
