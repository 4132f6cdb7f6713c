import type { Local } from '../../../../core/business-document/local';
import { distanciaLegivel } from '../../../../delivery/distancia-legivel';
import { numeroLegivel } from '../../../../core/numero-legivel';
import { rotuloDoLugar } from '../../../../delivery/endereco-retirar';
import { isDistanciaMaior, isSemBairro } from '../../../guardas-pedido';
import { StatusPedido, TipoPedido, type Pedido } from '../../../record/pedido';

interface QuemVe {
  equipe: boolean;
  /** A customer with an account. */
  cliente: boolean;
}

/** The status in the words of whoever reads it, and a remark on it. */
export function getStatus({ status, cliente_solicitou, pago }: Pedido, quem: QuemVe): [string, string?] {
  if (status !== StatusPedido.emCadastro) return [status ?? ''];
  if (quem.equipe) {
    return cliente_solicitou
      ? ['Em cadastro', '(o cliente não finalizou o pedido)']
      : ['Rascunho', '(termine de cadastrar o pedido)'];
  }
  return [quem.cliente && !pago ? 'Aguardando pagamento' : status];
}

/** What has to be settled about the delivery of a new order. */
export function avisoDaEntrega(pedido: Pedido, { equipe }: QuemVe, local: Local | undefined): string | undefined {
  const distante = isDistanciaMaior(pedido);
  if (!distante && !isSemBairro(pedido)) return undefined;
  if (!equipe) return distante ? 'Vamos confirmar a taxa do endereço !' : 'Vamos confirmar a taxa do bairro !';
  const { bairro, distancia } = pedido.endereco_entrega ?? {};
  if (!distante) return `O bairro ${bairro ?? ''} não está cadastrado !`;
  // Its fee is worth no more than what the customer's device has said.
  if (!distancia) return 'A distância não foi confirmada. Confira o endereço e a taxa !';
  const maximo = local?.taxaPorKm?.distanciaMax;
  return maximo
    ? `Distância de entrega maior que ${numeroLegivel(maximo)}km !`
    : `Distância de entrega deste pedido: ${distanciaLegivel(distancia)}km !`;
}

/** Where a pickup order waits for its customer, when the business has several places. */
export function localDaRetirada({ tipo, enderecoRetirar }: Pedido): string | undefined {
  return tipo === TipoPedido.levar && enderecoRetirar ? rotuloDoLugar(enderecoRetirar) : undefined;
}
