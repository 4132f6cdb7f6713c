import { ehEquipe, temAcessoMenu, temAcessoPedido } from '../accounts/acesso';
import { PermissaoMenu, PermissaoPedido, TipoUsuario } from '../accounts/usuario';
import { FormaPagamentoTipo, type Local } from '../core/business-document/local';
import { aindaDoCliente, ehCliente, ehRascunho, encerrado, podeMover, type Pessoa } from './movimentos';
import { pagoOnline } from './record/pago-online';
import { recebidoNoApp } from './record/recebimentos';
import { SEM_VENDA, StatusEntrega, StatusPedido, TipoPedido, type Pedido } from './record/pedido';

/** What can be done with an order besides moving it on; `movimentos.ts` has the moves. */

const { emCadastro, aguardandoPagamento, novo, finalizado, rejeitado, cancelado } = StatusPedido;

/** The delivery's neighbourhood has no fee yet: whoever accepts the order has to give one. */
export function isSemBairro(pedido: Pedido): boolean {
  return entregaNovaCom(pedido, StatusEntrega.novoBairro);
}

/** The delivery goes farther than the business usually does. */
export function isDistanciaMaior(pedido: Pedido): boolean {
  return entregaNovaCom(pedido, StatusEntrega.distanciaMaior);
}

/** Whether it can be confirmed without a decision about the delivery. */
export function exibeConfirmarFooter(pedido: Pedido, pessoa: Pessoa): boolean {
  return podeMover(pedido, 'confirmar', pessoa) && !isSemBairro(pedido) && !isDistanciaMaior(pedido);
}

export function exibeFinalizarFooter(pedido: Pedido, pessoa: Pessoa): boolean {
  const pronto = pedido.status === StatusPedido.prontoRetirar || pedido.status === StatusPedido.entregando;
  return pronto && podeMover(pedido, 'finalizar', pessoa);
}

/** Whoever carries it tells that it has arrived, also when its bill was closed before. */
export function exibeEntregue({ status, entregador, entregou }: Pedido, { usuario }: Pessoa): boolean {
  const levo = usuario?.tipo === TipoUsuario.entregador && entregador && entregador.id === usuario.entregador?.id;
  return Boolean(levo) && !entregou && (status === StatusPedido.entregando || status === finalizado);
}

/** A cancellation gives back what was paid in the app, be it only a part of the bill. */
export function exigeEstorno(pedido: Pedido): boolean {
  return recebidoNoApp(pedido) > 0;
}

/** The staff changes it in the counter editor. */
export function exibeEditar(pedido: Pedido, pessoa: Pessoa): boolean {
  const clienteMontando = pedido.status === emCadastro && pedido.cliente_solicitou;
  const aberto = Boolean(pedido.status) && !encerrado(pedido) && !clienteMontando;
  return aberto && !pagoOnline(pedido) && temAcessoPedido(pessoa.usuario, PermissaoPedido.cadastrar);
}

/** The customer changes what he has ordered himself in the cart, for as long as he may also call it off. */
export function exibeEditarCliente(pedido: Pedido, pessoa: Pessoa): boolean {
  const { cliente_solicitou, status, tipo } = pedido;
  // While it waits for its PIX, somebody may be paying for exactly this.
  const aberto = status === emCadastro || aindaDoCliente(pedido);
  const tipoDoApp = tipo === TipoPedido.entregar || tipo === TipoPedido.levar;
  return ehCliente(pessoa) && cliente_solicitou && aberto && tipoDoApp && !pagoOnline(pedido);
}

/** A finished order stays while the business has fiscal duties. */
export function exibeExcluir({ id, status }: Pedido, pessoa: Pessoa, local: Local | undefined): boolean {
  const guardar = status === finalizado && Boolean(local?.defNotaFiscal);
  return Boolean(id) && !guardar && temAcessoPedido(pessoa.usuario, PermissaoPedido.excluir);
}

/** The order was placed, and can be followed on its way. */
export function exibeStatus(pedido: Pedido): boolean {
  return !ehRascunho(pedido);
}

export function exibeRepetir(pedido: Pedido): boolean {
  return exibeStatus(pedido);
}

/** A credit sale that the customer comes to settle, with somebody who takes money. */
export function exibePagarPrazo({ forma_pagamento, pago, status }: Pedido, { usuario }: Pessoa): boolean {
  const recebe =
    temAcessoPedido(usuario, PermissaoPedido.finalizar) ||
    temAcessoPedido(usuario, PermissaoPedido.cadastrar) ||
    temAcessoMenu(usuario, PermissaoMenu.prazo);
  return recebe && forma_pagamento === FormaPagamentoTipo.prazo && !pago && status === finalizado;
}

export function exibeImprimir(pedido: Pedido, local: Local | undefined): boolean {
  return podeSerImpresso(pedido) && Boolean(local?.impressora?.on);
}

/** The kitchen makes whatever is printed, also what its customer has called off. */
export function podeSerImpresso(pedido: Pick<Pedido, 'status' | 'pago'>): boolean {
  return foiFeito(pedido) && !SEM_VENDA.includes(pedido.status);
}

/** Nobody has ordered what still waits for its PIX. */
export function foiFeito(pedido: Pick<Pedido, 'status' | 'pago'>): boolean {
  return !ehRascunho(pedido) && (pedido.status !== aguardandoPagamento || pedido.pago);
}

export function exibeEmitirNfce({ status, notaFiscal }: Pedido, local: Local | undefined): boolean {
  const vendido = status !== emCadastro && status !== rejeitado && status !== cancelado;
  return Boolean(local?.defNotaFiscal?.emiteNf) && vendido && !notaFiscal?.emitida;
}

export function exibeCancelarNfce({ notaFiscal }: Pedido, local: Local | undefined): boolean {
  return Boolean(local?.defNotaFiscal?.emiteNf && notaFiscal?.emitida);
}

/** Staff can write only to customers who have the app. */
export function exibeChat({ cliente }: Pedido, { usuario }: Pessoa, local: Local | undefined): boolean {
  return Boolean(local?.config?.aceitaMsgChat) && (!ehEquipe(usuario) || Boolean(cliente?.uid));
}

export function exibeAvaliar({ status }: Pedido, local: Local | undefined, jaAvaliado: boolean): boolean {
  return status === finalizado && Boolean(local?.config?.aceitaAvaliacoesDePedidos) && !jaAvaliado;
}

function entregaNovaCom({ status, tipo, st_entrega }: Pedido, estado: StatusEntrega): boolean {
  return status === novo && tipo === TipoPedido.entregar && st_entrega === estado;
}
