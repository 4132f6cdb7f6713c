import { inject, Injectable } from '@angular/core';
import { LocalService } from '../../core/business-document/local.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { BairroEscolhido } from '../bairro-escolhido';
import { TaxaService } from '../taxa.service';
import { EnderecoEmEdicao } from './endereco-em-edicao';

/** Has the neighbourhood of the address on the screen chosen from the fee table. */
@Injectable()
export class BairroDaTabela {
  private readonly localService = inject(LocalService);
  private readonly taxaService = inject(TaxaService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly emEdicao = inject(EnderecoEmEdicao);

  async escolher(): Promise<void> {
    const escolhido = await this.navegacao.abrirModal<'BairrosPage', BairroEscolhido>('BairrosPage', {
      endereco: this.emEdicao.ler(),
    });
    if (!escolhido?.bairro) return;
    this.emEdicao.form.controls.bairro.setValue(escolhido.bairro);
    this.emEdicao.novoBairro.set(Boolean(escolhido.naoExiste));
    await this.completarCidade();
  }

  /** The row of a neighbourhood tells its city, unless the address has one already. */
  private async completarCidade(): Promise<void> {
    const endereco = this.emEdicao.ler();
    const taxa = endereco.cidade ? undefined : await this.taxaService.buscarTaxaPorBairro(endereco);
    const { cidade, uf } = this.localService.local?.endereco ?? {};
    if (taxa) this.emEdicao.completar(taxa.outraCidade ? { cidade: taxa.cidade } : { cidade, uf });
  }
}
