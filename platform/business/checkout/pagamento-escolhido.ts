import { FormaPagamentoTipo, type Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { pagaPeloApp } from '../../../app/orders/record/pago-online';
import type { Pedido } from '../../../app/orders/record/pedido';
import { trocoInvalido, trocoSuperior } from '../../../app/orders/record/troco';
import { cartaoDoPedido, type Cartao } from '../../../app/payment/cartao';
import { cartoesDaMaquininha, chavesPix } from '../../../app/payment/formas-de-pagamento';
import type { Business } from '../business';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import type { Stored } from '../frame/plain-values';
import { comALoja } from '../orders/com-a-loja';
import { caminhoDoCartao } from '../payment/cartoes';
import type { Desejo } from './desejo';
import type { Catalogo } from './versoes-recentes';

type Guardado = Stored<Pedido>;

/** How a customer pays, as far as the business and his account know it. `guardado` is the order as it is stored. */
export class PagamentoEscolhido {
  private readonly empresa: Partial<Stored<Local>>;

  constructor(
    private readonly business: Pick<Business, 'documents'>,
    private readonly catalogo: Catalogo,
    private readonly guardado: Guardado | undefined,
  ) {
    this.empresa = catalogo.empresa() ?? {};
  }

  /** What belongs to his way to pay: card, key, cash. */
  montar(uid: string, desejo: Desejo, { forma_pagamento: forma, pago }: Pick<Pedido, 'forma_pagamento' | 'pago'>) {
    const { tipoCartao, chavePix, troco, cartaoPagamento } = desejo;
    // Whoever brings the order reads these as the words of the business.
    const umDos = (oferecidos: string[], dito = '') => (oferecidos.includes(dito) ? dito : null);
    return {
      tipoCartao: umDos(cartoesDaMaquininha(this.empresa), tipoCartao),
      chavePix: umDos(chavesPix(this.empresa), chavePix),
      // Whoever has nothing to pay gets no change.
      troco: (!pago && troco) || null,
      cartaoPagamento: cartaoPagamento ? this.cartao(uid, cartaoPagamento.id) : null,
      adquirentePix: forma === FormaPagamentoTipo.pixOnline ? (this.empresa.adquirentesAtivas?.pix ?? null) : null,
    };
  }

  /** Refuses what the business does not take. */
  exigirAceito(pedido: Guardado): void {
    if (!this.combinado(pedido) && !this.aceita(pedido)) throw new Recusa('Escolha outra forma de pagamento.');
    if (trocoInvalido(pedido)) throw new Recusa('Para fazer o pedido, informe o seu dinheiro e tente novamente.');
    const { trocoMaximo } = this.empresa;
    if (trocoSuperior(pedido, trocoMaximo)) {
      throw new Recusa(`Para fazer o pedido, informe no máximo ${trocoMaximo} de troco.`);
    }
  }

  private cartao(uid: string, id: string): Guardado['cartaoPagamento'] {
    const cartao = this.business.documents.get<Cartao>(caminhoDoCartao(this.catalogo.local, uid, id));
    const anterior = this.guardado?.cartaoPagamento;
    return cartao ? { ...cartaoDoPedido(cartao), erro: (anterior?.id === id && anterior.erro) || null } : null;
  }

  /** Whether the business has agreed to be paid so, and so much. */
  private combinado({ forma_pagamento, valor_total }: Guardado): boolean {
    const { guardado } = this;
    // Who has no credit any more may also have another name since.
    if (!guardado || !comALoja(guardado) || forma_pagamento === FormaPagamentoTipo.prazo) return false;
    return forma_pagamento === guardado.forma_pagamento && centavos(valor_total) <= centavos(guardado.valor_total);
  }

  /** The business says how it is paid, and to whom it gives credit. */
  private aceita({ forma_pagamento: forma, cliente, pago }: Guardado): boolean {
    const { adquirentesAtivas, config, fps } = this.empresa;
    if (forma === FormaPagamentoTipo.prazo) {
      const conta = clienteDoPedido(this.business.documents, this.catalogo.local, cliente);
      return Boolean(config?.vendaPrazo && conta?.permiteVendaPrazo);
    }
    if (pago || pagaPeloApp(forma)) return true;
    // Where PIX payments are confirmed by themselves, nobody looks whether one has come in by a key.
    if (forma === FormaPagamentoTipo.pix && adquirentesAtivas?.pix) return false;
    return !fps?.length || fps.includes(forma!);
  }
}
