/*
 * Derives from the order's state which form fields must be filled in. Each rule is a boolean under
 * its field's name, and the names whose rule holds make up the set; a field without a rule is
 * optional.
 */
import { TipoPedido, type Pedido } from '../../record/pedido';
import type { NomeDoCampo } from './formulario';

export interface SituacaoDoFormulario {
  pedido: Pedido;
  agendado: boolean;
  /** A registered customer was chosen; else the customer is typed in. */
  clienteEscolhido: boolean;
  taxaPorKm: boolean;
  exibeMesa: boolean;
  temLocaisParaRetirar: boolean;
}

/** The fields that must be filled in. */
export function obrigatorios(situacao: SituacaoDoFormulario): ReadonlySet<NomeDoCampo> {
  const { pedido, agendado, clienteEscolhido, taxaPorKm, exibeMesa, temLocaisParaRetirar } = situacao;
  const { tipo, pago, levarSimples } = pedido;
  const entregar = tipo === TipoPedido.entregar;
  const levar = tipo === TipoPedido.levar;
  const digitado = entregar && !clienteEscolhido;
  // An unscheduled delivery to a typed-in customer with taxaPorKm needs fp, nome and numero;
  // without taxaPorKm, logradouro and bairro join them. With a chosen customer it needs fp and
  // endereco instead.
  const regras: Partial<Record<NomeDoCampo, boolean>> = {
    fp: pago || entregar,
    mesa: tipo === TipoPedido.consumir && exibeMesa,
    horario: agendado && tipo !== TipoPedido.consumir,
    enderecoRetirar: levar && temLocaisParaRetirar,
    nome: digitado || Boolean(levar && levarSimples),
    endereco: entregar && clienteEscolhido,
    numero: digitado,
    logradouro: digitado && !taxaPorKm,
    bairro: digitado && !taxaPorKm,
  };
  return new Set(Object.entries(regras).flatMap(([nome, obrigatorio]) => (obrigatorio ? [nome as NomeDoCampo] : [])));
}
