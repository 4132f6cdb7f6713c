/*
 * Opens the address editor as a modal, for a new address or for one to be corrected, and writes
 * the answer into the order. Both ways go through one private method, which keeps `digitando`
 * raised while the modal is open. For an anonymous customer the editor is asked just to return the
 * address, and his list is updated here, right before the order.
 */
import { inject, Injectable } from '@angular/core';
import type { Endereco } from '../../core/business-document/endereco';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoEditado } from '../../delivery/endereco-editado';
import { mesmoEndereco } from '../../delivery/mesmo-endereco';
import type { ParametrosDe } from '../../telas';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** An address that the customer types in during the checkout. It goes into his list, and into the order. */
@Injectable()
export class EnderecoDigitado {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly navegacao = inject(NavegacaoService);

  /** The customer's list may have it before the order does. */
  digitando = false;

  async cadastrar(): Promise<EnderecoEditado | undefined> {
    const { anonimo } = this.montagem;
    const usuario = this.montagem.usuario();
    const editado = await this.digitar({ usuario, setarEnderecoParaEntrega: true, apenasRetornar: anonimo });
    if (!editado?.endereco) return undefined;
    const { endereco } = editado;
    if (anonimo) this.montagem.mudarAnonimo({ enderecos: [...(usuario?.enderecos ?? []), endereco] });
    this.montagem.mudar({ endereco_entrega: endereco });
    return editado;
  }

  /** Answers the address as it is afterwards, if he has not given up. */
  async corrigir(endereco: Endereco): Promise<Endereco | undefined> {
    const { anonimo } = this.montagem;
    const usuario = this.montagem.usuario();
    const enderecos = usuario?.enderecos ?? [];
    // The position is found by content. An address that the order has and the list lacks gives -1,
    // which goes to the editor as no index at all.
    const posicao = enderecos.findIndex((outro) => mesmoEndereco(outro, endereco));
    const editado = await this.digitar({
      usuario,
      isSalvarCliente: true,
      endereco: { ...endereco },
      index: posicao < 0 ? undefined : posicao,
      apenasRetornar: anonimo,
    });
    if (!editado?.endereco) return undefined;
    const corrigido = editado.endereco;
    if (anonimo) {
      // With position 1 of three addresses, the second is replaced and the others stay. With -1
      // nothing matches, so the correction reaches the order alone.
      this.montagem.mudarAnonimo({ enderecos: enderecos.map((outro, i) => (i === posicao ? corrigido : outro)) });
    }
    this.montagem.mudar({ endereco_entrega: corrigido });
    return corrigido;
  }

  private async digitar(parametros: ParametrosDe<'EditEnderecoPage'>): Promise<EnderecoEditado | undefined> {
    // While this is true, EntregaDoPedido does not check whether the order's address has vanished
    // from the list. A correction saved by the editor would otherwise look like a loss.
    this.digitando = true;
    try {
      return await this.navegacao.abrirModal<'EditEnderecoPage', EnderecoEditado>('EditEnderecoPage', parametros);
    } finally {
      // Lowered even when the modal fails, or `cadastrarEndereco` would return at once from then
      // on.
      this.digitando = false;
    }
  }
}
