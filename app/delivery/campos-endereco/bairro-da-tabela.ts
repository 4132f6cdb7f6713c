import { inject, Injectable } from '@angular/core';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { BairroEscolhido } from '../bairro-escolhido';
import { nomeDeLugar } from '../nome-de-lugar';
import { EnderecoEmEdicao } from './endereco-em-edicao';

/** Has the neighbourhood of the address on the screen chosen from the fee table. It brings its city along. */
@Injectable()
export class BairroDaTabela {
  private readonly navegacao = inject(NavegacaoService);
  private readonly emEdicao = inject(EnderecoEmEdicao);

  async escolher(): Promise<void> {
    const antes = this.emEdicao.ler();
    const escolhido = await this.navegacao.abrirModal<'BairrosPage', BairroEscolhido>('BairrosPage', {
      endereco: { ...antes, cidade: this.emEdicao.cidadeCerta },
    });
    if (!escolhido?.bairro) return;
    const { bairro, cidade, uf, naoExiste } = escolhido;
    const mudou = Boolean(cidade && antes.cidade) && nomeDeLugar(cidade) !== nomeDeLugar(antes.cidade);
    // The postal code was that of the other city.
    this.emEdicao.form.patchValue({
      bairro,
      ...(cidade && { cidade }),
      ...(uf && { uf }),
      ...(mudou && { cep: null }),
    });
    this.emEdicao.novoBairro.set(Boolean(naoExiste));
  }
}
