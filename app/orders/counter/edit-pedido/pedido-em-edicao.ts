import { computed, effect, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Validators, type FormControl } from '@angular/forms';
import type { Usuario } from '../../../accounts/usuario';
import { novoEndereco, type Endereco } from '../../../core/business-document/endereco';
import { LocalService } from '../../../core/business-document/local.service';
import { numero } from '../../../core/dinheiro';
import { MsgService } from '../../../core/messages/msg.service';
import type { EnderecoRetirar } from '../../../delivery/endereco-retirar';
import { temTaxaUnica } from '../../../delivery/taxa-unica';
import type { HorarioAgendamento } from '../../../hours/horario-agendamento';
import { atualizarConta, comForma, semDesconto } from '../../record/conta-do-pedido';
import { novoPedido, TipoPedido, type ClientePedido, type Pedido } from '../../record/pedido';
import { obrigatorios } from './campos-obrigatorios';
import { camposDoEndereco, criarFormulario, emCampos, type NomeDoCampo, type ValoresDoFormulario } from './formulario';
import { enderecoInvalido } from './verificar-pedido';

/** The part of the editor that is shown, where not all of it fits on one page. */
export type Segmento = 'produtos' | 'cliente' | 'dados';

/** For whom the order is: chosen from the register, typed in, or about to be chosen. */
export type VistaDoCliente = 'lista' | 'formulario' | 'resumo';

/** The order on the screen. Its sections share it, and the form in which it is shown. */
@Injectable()
export class PedidoEmEdicao {
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);

  /** Replaced at every change, never changed in place. */
  readonly pedido = signal<Pedido | undefined>(undefined);
  /** The order as it was opened, or last read anew. */
  readonly leitura = signal<Pedido | undefined>(undefined);
  readonly form = criarFormulario();

  readonly opcao = signal<Segmento>('produtos');
  readonly vista = signal<VistaDoCliente>('lista');
  /** What the register knows of the customer. */
  readonly cliente = signal<Usuario | null>(null);
  readonly ocultaMesa = signal(false);
  readonly agendado = signal(false);
  /** Times for which the order can be planned. */
  readonly horarios = signal<HorarioAgendamento[]>([]);
  /** The slot that its customer has chosen outside the running shift: it stays until another one is chosen. */
  readonly vagaDeOutroDia = computed(() => {
    const { agendamento } = this.pedido() ?? {};
    return agendamento && !agendamento.id ? agendamento : undefined;
  });
  /** Places where orders can be fetched; undefined while the business has only its own. */
  readonly enderecosRetirar = signal<EnderecoRetirar[] | undefined>(undefined);

  readonly local = toSignal(this.localService.local$);
  readonly config = computed(() => this.local()?.config);
  /** Delivery is priced by distance. */
  readonly taxaPorKm = computed(() => Boolean(this.local()?.taxaPorKm?.isTaxaPorKm));
  /** It costs the same wherever it goes. */
  readonly taxaUnica = computed(() => temTaxaUnica(this.local()));
  readonly permiteObservacoes = computed(() => Boolean(this.config()?.observacoesPedido));
  readonly exibeMesa = computed(() => Boolean(this.config()?.exibeMesaPedido) && !this.ocultaMesa());

  readonly isConsumir = computed(() => this.pedido()?.tipo === TipoPedido.consumir);
  readonly isLevar = computed(() => this.pedido()?.tipo === TipoPedido.levar);
  readonly isEntregar = computed(() => this.pedido()?.tipo === TipoPedido.entregar);
  readonly isLevarSimples = computed(() => this.isLevar() && Boolean(this.pedido()?.levarSimples));
  /** Everything stands on one page: there is neither a registered customer nor a delivery. */
  readonly simples = computed(() => this.isConsumir() || this.isLevarSimples());

  /** The fields are being filled in by the app, not by a person. */
  private escrevendo = false;

  constructor() {
    this.seguirFormulario();
    effect(() => this.atualizarRegras());
  }

  /** Shows an order from now on. `leitura` is how it is stored, where it holds edits already. */
  abrir(pedido: Pedido, leitura = pedido): void {
    this.pedido.set(pedido);
    this.leitura.set(leitura);
    this.agendado.set(pedido.agendado && Boolean(pedido.agendamento));
    const { addAcrescimo } = this.form.getRawValue();
    this.escrever(() =>
      this.form.reset({
        ...emCampos(pedido),
        agendado: this.agendado(),
        addAcrescimo: pedido.acrescimo ? true : !pedido.descontoEquipe && addAcrescimo,
      }),
    );
    if (pedido !== leitura) this.form.markAsDirty();
  }

  /** Somebody has changed something that is not stored yet. */
  editado(): boolean {
    return this.form.dirty || this.pedido()?.produtos !== this.leitura()?.produtos;
  }

  mudar(mudancas: Partial<Pedido>): void {
    this.pedido.update((pedido) => pedido && { ...pedido, ...mudancas });
  }

  /** Puts values into fields without taking them for something that was typed. */
  preencher(valores: ValoresDoFormulario): void {
    this.escrever(() => this.form.patchValue(valores));
  }

  /** Takes back a discount that is larger than what there is to pay. */
  recusarDesconto(): void {
    this.pedido.update((pedido) => pedido && semDesconto(pedido));
    this.preencher({ descontoEquipe: null });
    this.msgService.exibirAlert('Desconto inválido', 'O desconto não pode ser maior que o valor total.');
  }

  mudarCliente(cliente: ClientePedido | null): void {
    this.mudar({ cliente });
    this.preencher({ nome: cliente?.nome ?? null, celular: cliente?.celular ?? null });
  }

  mudarEndereco(endereco_entrega: Endereco | null): void {
    this.mudar({ endereco_entrega });
    this.preencher(camposDoEndereco(endereco_entrega));
  }

  /** The order is nobody's again. */
  semCliente(): void {
    this.cliente.set(null);
    this.mudarCliente(null);
    this.mudarEndereco(null);
    this.vista.set('lista');
  }

  /** The fields in which something is wrong. Only who types a customer's number can mend it. */
  get invalidos(): ReadonlySet<NomeDoCampo> {
    this.atualizarRegras();
    const digitado = this.vista() === 'formulario';
    const controles = Object.entries(this.form.controls).filter(([nome]) => nome !== 'celular' || digitado);
    return new Set(controles.flatMap(([nome, controle]) => (controle.invalid ? [nome as NomeDoCampo] : [])));
  }

  enderecoInvalido(): boolean {
    const formulario = { invalidos: this.invalidos, taxaPorKm: this.taxaPorKm() };
    return enderecoInvalido(this.pedido() ?? novoPedido(), formulario);
  }

  /** What a person types goes into the order. */
  private seguirFormulario(): void {
    const { controls } = this.form;
    this.seguir(controls.fp, (forma) => this.mudarForma(forma));
    this.seguir(controls.tipoCartao, (tipoCartao) => this.mudar({ tipoCartao }));
    this.seguir(controls.chavePix, (chavePix) => this.mudar({ chavePix }));
    this.seguir(controls.pago, (pago) => this.mudar({ pago }));
    this.seguir(controls.troco, (troco) => this.mudar({ troco }));
    this.seguir(controls.valorAcrescimo, (digitado) => {
      this.pedido.set(atualizarConta({ ...this.pedido()!, valorAcrescimo: numero(digitado) }));
    });
    this.seguir(controls.observacoes, (observacoes) => this.mudar({ observacoes }));
    this.seguir(controls.enderecoRetirar, (enderecoRetirar) => this.mudar({ enderecoRetirar }));
    this.seguir(controls.mesa, (numero_mesa) => this.mudar({ numero_mesa }));
    this.seguir(controls.entregador, (entregador) => this.mudar({ entregador }));
    for (const membro of ['nome', 'celular'] as const) {
      this.seguir(controls[membro], (valor) => this.mudar({ cliente: { ...this.pedido()?.cliente, [membro]: valor } }));
    }
    for (const membro of ['logradouro', 'numero', 'complemento', 'bairro', 'referencia'] as const) {
      this.seguir(controls[membro], (valor) => {
        const endereco = this.pedido()?.endereco_entrega ?? novoEndereco();
        this.mudar({ endereco_entrega: { ...endereco, [membro]: valor } });
      });
    }
  }

  private mudarForma(forma: Pedido['forma_pagamento']): void {
    const pedido = comForma(this.pedido()!, forma);
    this.pedido.set(pedido);
    const { tipoCartao, chavePix, troco } = emCampos(pedido);
    this.preencher({ tipoCartao, chavePix, troco });
  }

  private seguir<T>(controle: FormControl<T>, mudar: (valor: T) => void): void {
    controle.valueChanges.subscribe((valor) => {
      if (!this.escrevendo && this.pedido()) mudar(valor);
    });
  }

  /** Which fields must be filled in follows from the order. */
  private atualizarRegras(): void {
    const pedido = this.pedido();
    if (!pedido) return;
    const exigidos = obrigatorios({
      pedido,
      agendado: this.agendado() && this.horarios().length > 0 && !this.vagaDeOutroDia(),
      clienteEscolhido: this.vista() === 'resumo',
      taxaPorKm: this.taxaPorKm(),
      exibeMesa: this.exibeMesa(),
      temLocaisParaRetirar: Boolean(this.enderecosRetirar()?.length),
    });
    this.escrever(() => {
      for (const [nome, controle] of Object.entries(this.form.controls)) {
        const exigido = exigidos.has(nome as NomeDoCampo);
        if (exigido === controle.hasValidator(Validators.required)) continue;
        if (exigido) controle.addValidators(Validators.required);
        else controle.removeValidators(Validators.required);
        controle.updateValueAndValidity();
      }
    });
  }

  private escrever(fazer: () => void): void {
    const antes = this.escrevendo;
    this.escrevendo = true;
    try {
      fazer();
    } finally {
      this.escrevendo = antes;
    }
  }
}
