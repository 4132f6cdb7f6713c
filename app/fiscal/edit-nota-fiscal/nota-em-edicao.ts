/*
 * Holds the state of one receipt while it is edited: a reactive form for the typed fields, and
 * signals for the kind of receipt, the lines and the chosen customer. Computed signals derive from
 * these which fields are required and what the total is. The constructor links the fields, so that
 * a change revalidates the form and clears what no longer applies. A stored receipt comes in
 * through `reabrir`, a customer through `escolherCliente`, and `lerNota` puts the parts together
 * again as a draft. The section components inject this class and share its state, so it has to be
 * provided above them.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Usuario } from '../../accounts/usuario';
import { novoEndereco, type Endereco } from '../../core/business-document/endereco';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { formatarCpfCnpj } from '../../core/forms/cpf-cnpj';
import { exigidoSe } from '../../core/forms/exigido-se';
import { valoresDe } from '../../core/forms/valores-do-form';
import { MsgService } from '../../core/messages/msg.service';
import { mesmoLugar } from '../../delivery/mesmo-endereco';
import { CONTRIBUINTE, NAO_CONTRIBUINTE } from '../../customers/indicadores-estaduais';
import { StatusNotaFiscal, TipoNotaFiscal, type ItemNotaFiscal, type NotaFiscal } from '../nota-fiscal';
import { totalDaNota } from './linha-da-nota';

/** The receipt on the screen: its fields, its lines, and the customer of the register that was chosen for it. */
@Injectable()
export class NotaEmEdicao {
  private readonly msgService = inject(MsgService);

  /**
   * Not a control of the form, so a change of it sets off no `valueChanges`; go through `comecar`,
   * which revalidates.
   */
  readonly tipoNotaFiscal = signal<TipoNotaFiscal>(TipoNotaFiscal.nfce);
  readonly cliente = signal<Usuario | undefined>(undefined);
  /**
   * Put a new array here for a change: a signal tells its readers only of a new reference.
   */
  readonly linhas = signal<ItemNotaFiscal[]>([]);
  /** From then on, what is missing shows. */
  readonly tentouSalvar = signal(false);

  /**
   * The three fields that start at 1 mean, by the options in `SecaoDados`, an internal operation,
   * a normal issue and a final consumer. Their selects show only for an NF-e, so other kinds carry
   * these values along unseen.
   */
  readonly form = new FormGroup({
    tipo: new FormControl<'presencial' | 'entrega' | null>(null),
    localOperacao: numero(1),
    finalidadeEmissao: numero(1),
    consumidorFinal: numero(1),
    valorEntrega: new FormControl<number | null>(null),
    fp: new FormControl<FormaPagamentoTipo | null>(null, Validators.required),
    tipoCartao: texto(),
    desconto: new FormControl<number | null>(null),
    nome: texto(),
    cpfCnpj: texto(),
    celular: texto(),
    email: texto(),
    indicadorEstadual: numero(NAO_CONTRIBUINTE),
    inscricaoEstadual: texto(),
    logradouro: texto(),
    numero: texto(),
    bairro: texto(),
    cidade: texto(),
    uf: texto(),
  });
  /**
   * The computed signals below read the form through this. Field initializers run in order, so it
   * has to stay after `form`.
   */
  readonly valores = valoresDe(this.form);
  readonly local = toSignal(inject(LocalService).local$);

  readonly isNfe = computed(() => this.tipoNotaFiscal() === TipoNotaFiscal.nfe);
  readonly isEntrega = computed(() => this.valores().tipo === 'entrega');
  readonly isMaquininha = computed(() => this.valores().fp === FormaPagamentoTipo.maquininha);
  /** The tax office wants to know for whom it is, and where he lives. */
  readonly exigeDestinatario = computed(() => this.isNfe() || this.isEntrega());
  /**
   * A state registration is asked for only when both hold: an NFC-e never needs one, even for a
   * `CONTRIBUINTE`.
   */
  readonly exigeInscricao = computed(() => this.isNfe() && this.valores().indicadorEstadual === CONTRIBUINTE);
  /**
   * The fee goes in only for a delivery. The discount goes in as typed, and `conferirDesconto`
   * looks at the sign of the result.
   */
  readonly total = computed(() => {
    const { valorEntrega, desconto } = this.valores();
    return totalDaNota(this.linhas(), this.isEntrega() ? valorEntrega : null, desconto);
  });

  /** The last address that a search has found, with more than the fields show. */
  private achado = novoEndereco();

  constructor() {
    const { nome, cpfCnpj, logradouro, numero: porta, bairro, cidade, uf, inscricaoEstadual } = this.form.controls;
    const doDestinatario = [nome, cpfCnpj, logradouro, porta, bairro, cidade, uf];
    // The validators read a signal, but Angular forms do not rerun a validator when a signal
    // changes. That is why `conferirExigidos` has to run after whatever may change the answer.
    for (const campo of doDestinatario) campo.addValidators(exigidoSe(this.exigeDestinatario));
    inscricaoEstadual.addValidators(exigidoSe(this.exigeInscricao));
    this.form.valueChanges.subscribe(() => this.conferirExigidos());

    const { tipo, fp, valorEntrega, tipoCartao } = this.form.controls;
    // A control emits before its form does, so `isEntrega()` may still give the old answer here.
    // The handler therefore goes by the emitted value and does not ask `exigeDestinatario`.
    tipo.valueChanges.subscribe((escolhido) => {
      if (escolhido === 'entrega') this.usarEnderecoDoCliente();
      else valorEntrega.reset();
    });
    // A card belongs only to the card machine; with another form of payment the choice is dropped.
    fp.valueChanges.subscribe((escolhida) => {
      if (escolhida !== FormaPagamentoTipo.maquininha) tipoCartao.reset();
    });
  }

  comecar(tipo: TipoNotaFiscal): void {
    this.tipoNotaFiscal.set(tipo);
    this.conferirExigidos();
  }

  /** Goes on with a stored receipt. */
  reabrir({ tipoNotaFiscal, formaPagamento, produtos, cliente, endereco, numero: _, ...outros }: NotaFiscal): void {
    this.comecar(tipoNotaFiscal ?? TipoNotaFiscal.nfce);
    this.linhas.set(produtos);
    // `patchValue` skips keys without a control, so the rest of the receipt can be passed as it
    // is. Its own `numero` is taken out above, since it would land in the field for the house
    // number.
    this.form.patchValue({ fp: formaPagamento as FormaPagamentoTipo, ...cliente, ...outros });
    // Goes through `usarEndereco` rather than the patch above, so that stored coordinates are kept
    // as well.
    if (endereco) this.usarEndereco(endereco);
  }

  escolherCliente(cliente: Usuario): void {
    const {
      nome = null,
      celular = null,
      email = null,
      cpf,
      cnpj,
      indicadorEstadual,
      inscricaoEstadual = null,
    } = cliente;
    // Has to come before `usarEnderecoDoCliente` below, which reads the customer from this signal.
    this.cliente.set(cliente);
    // What the customer lacks becomes null, so nothing of an earlier one stays behind. A CPF goes
    // before a CNPJ, and only its digits are formatted: '123.456.789-09' is passed on as
    // '12345678909'.
    this.form.patchValue({
      nome,
      celular,
      email,
      cpfCnpj: formatarCpfCnpj((cpf || cnpj)?.replace(/\D/g, '')) || null,
      indicadorEstadual: indicadorEstadual ?? NAO_CONTRIBUINTE,
      inscricaoEstadual,
    });
    // When no recipient is required the address fields stay as they are. If delivery is picked
    // later, the subscription on `tipo` fetches the address then.
    if (this.exigeDestinatario()) this.usarEnderecoDoCliente();
  }

  /** His usual address, or else the first one. */
  usarEnderecoDoCliente(): void {
    const enderecos = this.cliente()?.enderecos;
    // Without a customer or an address this is undefined, and what was typed stays.
    const endereco = enderecos?.find(({ padrao }) => padrao) ?? enderecos?.[0];
    if (endereco) this.usarEndereco(endereco);
  }

  usarEndereco(endereco: Partial<Endereco>): void {
    const { logradouro = null, numero: porta = null, bairro = null, cidade = null, uf = null } = endereco;
    // The whole address is remembered, coordinates included, while the form takes only the five
    // parts it shows. A part that is missing clears its field.
    this.situar({ ...novoEndereco(), ...endereco });
    this.form.patchValue({ logradouro, numero: porta, bairro, cidade, uf });
  }

  /** Takes note of where an address lies, for as long as the fields say the same. */
  situar(endereco: Endereco): void {
    this.achado = endereco;
  }

  /** False, and the person knows it, when the discount is larger than what it is for. */
  conferirDesconto(): boolean {
    // Whoever fills in from the top comes to the products later.
    if (this.total() >= 0 || !this.linhas().length) return true;
    // Reached only with a total below zero; a discount that brings it to exactly 0 is accepted.
    this.form.controls.desconto.reset();
    this.msgService.exibirAlert('Desconto inválido', 'O desconto não pode ser maior que o valor total !');
    return false;
  }

  /** The draft that goes to the back end. */
  lerNota(id: string, atendente: NotaFiscal['atendente']): NotaFiscal & { id: string } {
    const { fp, tipoCartao, valorEntrega, desconto, tipo, nome, cpfCnpj, celular, email, ...outros } =
      this.form.getRawValue();
    const { localOperacao, finalidadeEmissao, consumidorFinal, indicadorEstadual, inscricaoEstadual } = outros;
    const { uid, id: idDoCliente } = this.cliente() ?? {};
    // One key at most is written, and `uid` wins: a customer with both is stored under `uid`
    // alone. Somebody who was only typed in gets none.
    const chave = uid ? { uid } : idDoCliente ? { id: idDoCliente } : {};
    // The result is a draft whatever the receipt was before. Card, fee and address are written
    // only while they apply, the fee as 0 otherwise. `produtos` is the array of the signal itself,
    // not a copy.
    return {
      id,
      status: StatusNotaFiscal.rascunho,
      tipoNotaFiscal: this.tipoNotaFiscal(),
      tipo,
      localOperacao,
      finalidadeEmissao,
      consumidorFinal,
      formaPagamento: fp,
      tipoCartao: this.isMaquininha() ? tipoCartao : null,
      valorEntrega: this.isEntrega() ? (valorEntrega ?? 0) : 0,
      desconto,
      total: this.total(),
      atendente,
      cliente: {
        ...chave,
        nome: nome?.trim() || null,
        cpfCnpj: cpfCnpj || null,
        celular,
        email,
        indicadorEstadual,
        inscricaoEstadual: inscricaoEstadual?.replace(/\D/g, '') || null,
      },
      endereco: this.exigeDestinatario() ? this.lerEndereco() : null,
      produtos: this.linhas(),
    };
  }

  /** Which fields have to be filled depends on others. */
  private conferirExigidos(): void {
    // Without `emitEvent: false` this would set off the form's `valueChanges`, whose subscriber
    // calls this method again, without end. The validity of the form as a whole is still brought
    // up to date.
    for (const campo of Object.values(this.form.controls)) campo.updateValueAndValidity({ emitEvent: false });
  }

  lerEndereco(): Endereco {
    const { logradouro, numero: porta, bairro, cidade, uf } = this.form.getRawValue();
    // What was typed lies over the remembered address, so the parts without a field survive. They
    // include the coordinates, which the next step keeps or clears.
    const digitado = { ...this.achado, logradouro, numero: porta, bairro, cidade, uf };
    // Another door lies elsewhere.
    return mesmoLugar(this.achado, digitado) ? digitado : { ...digitado, latitude: null, longitude: null };
  }
}

function texto(): FormControl<string | null> {
  return new FormControl<string | null>(null);
}

/**
 * Being non-nullable, such a control goes back to `inicial` on a reset, not to null.
 */
function numero(inicial: number): FormControl<number> {
  return new FormControl(inicial, { nonNullable: true });
}
