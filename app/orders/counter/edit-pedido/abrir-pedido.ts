import type { ConfigLocal } from '../../../core/business-document/config-local';
import { novoEndereco } from '../../../core/business-document/endereco';
import { numero } from '../../../core/dinheiro';
import { novoPedido, StatusPedido, TipoPedido, type Pedido } from '../../record/pedido';
import { taxaDeConsumo } from '../../record/taxa-de-consumo';

interface NovoPedido {
  tipo?: TipoPedido;
  levarSimples?: boolean;
  numeroMesa?: number | string;
}

/** An order that begins at the counter. */
export function iniciarPedido({ tipo, levarSimples, numeroMesa }: NovoPedido, config: ConfigLocal | undefined): Pedido {
  return {
    ...novoPedido(),
    tipo,
    status: StatusPedido.emCadastro,
    numero_mesa: numeroMesa ?? null,
    ...(tipo === TipoPedido.levar && { levarSimples: Boolean(levarSimples), cliente: {} }),
    ...(tipo === TipoPedido.entregar && { endereco_entrega: novoEndereco() }),
    // It counts as soon as the order is eaten here, which may be decided later.
    valorAcrescimo: taxaDeConsumo(config),
  };
}

/** A stored order as the editor needs it; a blank one when it was deleted. */
export function abrirPedido(guardado: Pedido | undefined, config: ConfigLocal | undefined): Pedido {
  // Once the business charges nothing for service any more, a table pays what was charged until then.
  const taxaDeAntes = !config?.permiteAcrescimoJuros && {
    acrescimoReais: true,
    valorAcrescimo: numero(guardado?.acrescimo),
  };
  const pedido = { ...novoPedido(), ...guardado, ...taxaDeAntes };
  const soNome = pedido.tipo === TipoPedido.levar && pedido.levarSimples;
  return soNome && !pedido.cliente ? { ...pedido, cliente: {} } : pedido;
}
