/*
 * Plays the orders of a demo shop day by day, setting the clock of the business to the time of
 * each order and of each step. atender draws the times of a day, then creates each order, has it
 * paid online where that was chosen, and leads it to its end. Orders on credit from one customer
 * are noted under a later day, and receberDividas settles them when it is called with that day.
 * The caller has to do so for each day, or the debts due on it stay open.
 */
import type { Cliente } from '../../../app/accounts/usuario';
import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { diaDaSemana, somarDias } from '../../../app/core/time/calendario';
import { momentoDe } from '../../../app/core/time/fuso';
import { vendidoAPrazo } from '../../../app/orders/record/recebimentos';
import type { Entregador } from '../../../app/orders/deliverers/entregador';
import { efeitoDe, permiteMover, type NomeMovimento } from '../../../app/orders/movimentos';
import type { Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../../business/business';
import { Cobrancas } from '../../business/payment/cobrancas';
import { NovosPedidos } from './novos-pedidos';
import type { Sorteio } from './sorteio';

const MINUTO_MS = 60_000;

/** From Sunday to Saturday. */
const PEDIDOS_DO_DIA = [8, 4, 4, 5, 6, 10, 11];
/**
 * Each is the start of a span: up to about half an hour is added to it by lot.
 */
const HORAS = ['11:40', '12:15', '12:50', '18:40', '19:15', '19:50', '20:20', '20:55', '21:30'];

/** The steps after an order was accepted, with the minutes since it was placed. */
const PASSOS: Record<string, [minutos: number, passo: NomeMovimento][]> = {
  Entregar: [
    [29, 'entregar'],
    [48, 'finalizar'],
  ],
  Levar: [
    [21, 'retirar'],
    [27, 'finalizar'],
  ],
  Consumir: [[75, 'finalizar']],
};

/** Of the customers who buy on credit, this one pays so many days later. The other one lets everybody wait. */
const BOM_PAGADOR = { nome: 'Estúdio Araucária', dias: 7 };

const DESISTENCIAS: NomeMovimento[] = ['desistir', 'rejeitar'];

/** An order that has come to its end. */
export interface Atendido {
  id: string;
  /**
   * As it stands after its last step, put together here and not read back from the documents.
   */
  pedido: Pedido;
}

/** The customers' orders, each taken through its steps at the times when they were due. */
export class Atendimento {
  private readonly cobrancas: Cobrancas;
  private readonly novos: NovosPedidos;
  private readonly entregadores: Entregador[];
  /** Orders by the day on which they are paid. */
  private readonly dividas = new Map<string, string[]>();

  constructor(
    private readonly business: Business,
    private readonly local: string,
    clientes: Cliente[],
    private readonly sorteio: Sorteio,
  ) {
    this.cobrancas = new Cobrancas(business);
    this.novos = new NovosPedidos(business, local, clientes, sorteio);
    // Read once, so the deliverers have to be stored before this object is made.
    this.entregadores = business.documents.find<Entregador>(`locais/${local}/entregadores`);
  }

  /** What was bought on credit is paid for. */
  receberDividas(dia: string): void {
    const { documents } = this.business;
    // A day without debts changes nothing. The clock is not moved here and shows whatever time it
    // was left at.
    for (const id of this.dividas.get(dia) ?? [])
      documents.update(`locais/${this.local}/pedidos/${id}`, { pago: true, fpDaDivida: FormaPagamentoTipo.pix });
  }

  atender(dia: string): Atendido[] {
    // Weekdays count from 1 for Sunday, hence the 1 taken off: a Sunday gets 8 orders, a Saturday
    // 11.
    const quantos = PEDIDOS_DO_DIA[diaDaSemana(dia) - 1]!;
    const horas = Array.from({ length: quantos }, () => {
      return momentoDe(dia, this.sorteio.um(HORAS)).getTime() + this.sorteio.inteiro(0, 30) * MINUTO_MS;
    });
    // Orders are created in the order of their times. The clock still goes back between them: a
    // delivery placed at 19:35 is finished at 20:23, before one placed at 19:40 begins.
    const atendidos = horas.sort((a, b) => a - b).map((hora) => this.atenderUm(hora));
    for (const atendido of atendidos) this.anotarDivida(atendido, dia);
    return atendidos;
  }

  /**
   * Notes when an order will be paid, if it was sold on credit to the good payer: one of the 2nd
   * falls due on the 9th. Debts of others are not noted and stay open.
   */
  private anotarDivida({ id, pedido }: Atendido, dia: string): void {
    const { nome, dias } = BOM_PAGADOR;
    if (pedido.cliente?.nome !== nome || !vendidoAPrazo(pedido)) return;
    const quando = somarDias(dia, dias);
    // Several orders may fall due on one day, so the id is added to those already there.
    this.dividas.set(quando, [...(this.dividas.get(quando) ?? []), id]);
  }

  private atenderUm(hora: number): Atendido {
    const { clock, documents } = this.business;
    // Set before anything is created, since the clock still shows the last step of the order
    // before.
    clock.set(new Date(hora));
    const id = documents.newId();
    const caminho = `locais/${this.local}/pedidos/${id}`;
    let pedido = this.novos.criar();
    documents.set(caminho, { ...pedido, id });
    // Paid at the minute of the order, before the first step is worked out.
    if (pedido.forma_pagamento === FormaPagamentoTipo.pixOnline) this.pagarNoCelular(id, pedido);
    for (const [minutos, passo] of this.passos(pedido)) {
      clock.set(new Date(hora + minutos * MINUTO_MS));
      // Only the step 'entregar' names a deliverer. For the others this is false, and spreading it
      // adds nothing.
      const quem = passo === 'entregar' && { entregador: this.sorteio.um(this.entregadores) };
      const efeito = { ...efeitoDe(passo, pedido), ...quem };
      documents.update(caminho, efeito);
      // The next step is worked out from this copy, so it has to keep up with what was just
      // written.
      pedido = { ...pedido, ...efeito };
    }
    return { id, pedido };
  }

  /**
   * Chooses the steps with their minutes. A delivery that still needs a yes gets it at minute 3,
   * leaves at 29 and is finished at 48; one that needs none starts with minute 29.
   */
  private passos(pedido: Pedido): [number, NomeMovimento][] {
    // Only orders that customers placed themselves can be given up, about 8 in 100. Such an order
    // has a single step, at minute 4.
    const desiste = pedido.cliente_solicitou && this.sorteio.acontece(0.08);
    if (desiste) return [[4, this.sorteio.um(DESISTENCIAS)]];
    // The type has to be a key of PASSOS; with another one there would be no steps to go through.
    const passos = PASSOS[pedido.tipo!]!;
    return permiteMover(pedido, 'confirmar') ? [[3, 'confirmar'], ...passos] : passos;
  }

  /**
   * Goes the whole way of an online payment: the charge is opened, created at the acquirer under
   * the same id, paid there, and only then reported back. The amount is the one that the opened
   * charge gives, and the order must have a customer, whose name goes into the description.
   */
  private pagarNoCelular(id: string, { valor_total, cliente }: Pedido): void {
    const { adquirente } = this.business;
    const { cobranca, valor } = this.cobrancas.abrir(this.local, { id, valor_total }, FormaPagamentoTipo.pixOnline);
    adquirente.criarPix({ id: cobranca, local: this.local, valor, descricao: `Pedido de ${cliente!.nome}` });
    adquirente.pagarPix(cobranca);
    this.cobrancas.avisar(this.local, cobranca);
  }
}
