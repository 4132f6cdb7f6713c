/*
 * Turns an order into the lines of its timeline, top to bottom. progressoDoPedido says which steps
 * were reached and when; etapasDoPedido puts names, times and messages to them, leaves out what no
 * longer applies or is kept from the customer, and adds a line for a cancellation or rejection.
 * The small helpers build one line each, so that reached, open and broken-off lines have the same
 * shape everywhere.
 */
import type { Timestamp } from 'firebase/firestore';
import type { ConfigLocal } from '../../../../core/business-document/config-local';
import { dataHora } from '../../../../core/time/data-hora';
import { StatusPedido, TipoPedido, type Pedido } from '../../../record/pedido';
import { progressoDoPedido, type Passo } from './progresso';

/** A line of the timeline. */
export interface Etapa {
  nome: string;
  /**
   * False for a step that is still open and for a cancellation or rejection alike; interrompeu
   * tells the two apart.
   */
  ok: boolean;
  /** The order ended here without being served. */
  interrompeu?: boolean;
  /**
   * Empty as long as a step has not been reached.
   */
  quando: string;
  mensagem?: string;
  /** Something may come after it. */
  continua?: boolean;
}

interface QuemVe {
  /** A customer with an account. The business may keep some steps from customers until they are reached. */
  cliente: boolean;
  config: Pick<ConfigLocal, 'ocultarStatusAndamento' | 'ocultarStatusEntrega'> | undefined;
}

/** The way of an order as a timeline: what has happened, and what is still to come. */
export function etapasDoPedido(pedido: Pedido, { cliente, config }: QuemVe): Etapa[] {
  const { status, tipo, cli_cancelou } = pedido;
  const { novo, confirmado, andamento, entrega, retirar, finalizado } = progressoDoPedido(pedido);
  const cancelado = status === StatusPedido.cancelado;
  const rejeitado = status === StatusPedido.rejeitado;
  const finalizou = status === StatusPedido.finalizado;
  const entregar = tipo === TipoPedido.entregar;

  // A reached step stays for good, an open one only while the order is alive. An order cancelled
  // after its confirmation thus shows 'Confirmado' and 'Cancelado', but no 'Em produção' in
  // between.
  const aindaVem = (passo: Passo | undefined) => Boolean(passo?.ok) || (!cancelado && !rejeitado);
  // Hides the step from customers only, and only until it is reached.
  const ocultaAndamento = cliente && Boolean(config?.ocultarStatusAndamento) && !andamento?.ok;
  const ocultaEntrega = cliente && Boolean(config?.ocultarStatusEntrega) && !entrega?.ok;
  // Whether a closing line follows the handing over, which sets continua on that step.
  const depoisDaSaida = finalizou || cancelado;

  const producao = `Já estamos preparando o seu pedido. ${entregar ? 'Em breve vamos levá-lo até você.' : 'Em breve você pode retirar.'}`;
  // The position here is the position on the timeline. A line that does not apply leaves false
  // behind, which the filter at the end takes out.
  const etapas: (Etapa | false)[] = [
    {
      ...etapa('Pedido realizado', novo, 'Já vamos confirmar o seu pedido. Acompanhe no nosso aplicativo!', true),
      quando: dataHora(novo?.data),
    },
    aindaVem(confirmado) &&
      etapa('Confirmado', confirmado, 'Confirmamos o seu pedido. Aguarde que já vamos prepará-lo.', true),
    !ocultaAndamento && aindaVem(andamento) && etapa('Em produção', andamento, producao, true),
    tipo === TipoPedido.levar &&
      aindaVem(retirar) &&
      etapa('Pronto para retirar', retirar, 'Já preparamos o seu pedido. Está disponível para retirar.', depoisDaSaida),
    entregar &&
      !ocultaEntrega &&
      aindaVem(entrega) &&
      etapa(
        'Saiu para entrega',
        entrega,
        'Aguarde que o seu pedido está indo até o seu endereço. Aproveite!',
        depoisDaSaida,
      ),
    cancelado && interrupcao('Cancelado', pedido.data_cancelado, porQueCancelou(cli_cancelou, cliente)),
    rejeitado &&
      interrupcao('Rejeitado', pedido.data_rejeitado, 'Infelizmente não conseguiremos entregá-lo em seu endereço!'),
    (finalizou || (ocultaAndamento && ocultaEntrega)) &&
      etapa('Finalizado', finalizado, 'O seu pedido foi finalizado, agradecemos a preferência!'),
  ];
  return etapas.filter((uma) => uma !== false);
}

function etapa(nome: string, passo: Passo | undefined, mensagem: string, continua = false): Etapa {
  // No message goes with an open step, since the texts speak of what has already been done.
  if (!passo?.ok) return { nome, ok: false, quando: '', continua };
  return { nome, ok: true, quando: dataHora(passo.data, false), mensagem, continua };
}

function interrupcao(nome: string, data: Timestamp | undefined, mensagem: string): Etapa {
  return { nome, ok: false, interrompeu: true, quando: dataHora(data, false), mensagem };
}

/**
 * A missing flag counts as a cancellation by the business, which then apologises.
 */
function porQueCancelou(peloCliente: boolean | undefined, cliente: boolean): string {
  if (!peloCliente) return 'Infelizmente tivemos um imprevisto. Pedimos desculpas pelo transtorno!';
  return `O pedido não foi realizado, pois ${cliente ? 'você' : 'o cliente'} cancelou!`;
}
