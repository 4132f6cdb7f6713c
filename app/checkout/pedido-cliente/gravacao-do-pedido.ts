import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { Subscription } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { lerDispositivo } from '../../accounts/dispositivo';
import { FormaPagamentoTipo } from '../../core/business-document/local';
import { insistir } from '../../core/data/insistir';
import { iguais } from '../../core/data/mesmo-conteudo';
import { comPrazo } from '../../core/data/prazo';
import { Aparelho } from '../../core/device/aparelho';
import { aparelhoDoNavegador, type AparelhoDoCliente } from '../../core/device/aparelho-do-navegador';
import { TokenService } from '../../core/device/token.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { StatusPedido, type Pedido } from '../../orders/record/pedido';
import { PedidoService } from '../../orders/pedido.service';
import { clienteDoPedido } from '../cliente-do-pedido';
import { PedidoEmMontagem } from './pedido-em-montagem';

/** The customer decides about these on this screen, whatever is stored. */
const DA_TELA: readonly string[] = [
  'forma_pagamento',
  'endereco_entrega',
  'enderecoRetirar',
  'troco',
  'tipoCartao',
  'chavePix',
  'cartaoPagamento',
  'agendado',
  'tipo',
  'numero_mesa',
  'valor_total',
  'desc',
  'cupom',
  'cupomId',
] satisfies (keyof Pedido)[];

/** Stores the order that is being built, and hears what becomes of it meanwhile. */
@Injectable()
export class GravacaoDoPedido {
  private readonly montagem = inject(PedidoEmMontagem);
  private readonly pedidoService = inject(PedidoService);
  private readonly authService = inject(AuthService);
  private readonly aparelho = inject(Aparelho);
  private readonly tokenService = inject(TokenService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** The order as it is stored; null once it is gone, undefined before it was stored at all. */
  readonly guardado = signal<Pedido | null | undefined>(undefined);

  /** What was stored when it was last heard of, and what this screen has sent last. */
  private lido?: Pedido;
  private enviado?: Pedido;
  private ultima: Promise<unknown> = Promise.resolve();
  private seguindo?: Subscription;
  private device?: AparelhoDoCliente;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.seguindo?.unsubscribe());
  }

  /** Goes on with an order that is stored already. */
  retomar(pedido: Pedido): void {
    this.lido = pedido;
    this.seguir(pedido.id!);
  }

  /** Stores the order with these changes, one save after the other. Fails when it has gone another way meanwhile. */
  salvar(mudancas: Partial<Pedido> = {}): Promise<void> {
    // An app that is being closed has no time for more.
    this.salvarAnonimo();
    const vez = this.ultima.then(() => this.gravar(mudancas));
    this.ultima = vez.catch(() => undefined);
    return vez;
  }

  /** A draft that is left is there again the next time. */
  salvarRascunho(): void {
    if (!this.montagem.pedidoEmCadastro()) return;
    this.salvar().catch((erro: unknown) => this.errorHandlerService.registrarErro(erro));
  }

  /** Rebuilds what the order says about its customer. */
  definirClienteNoPedido(): void {
    const { authService, montagem } = this;
    const cliente = clienteDoPedido(authService.uid!, montagem.usuario() ?? {}, montagem.pedido().cliente);
    const anonimo = { anonimo: true, tokenNotificacao: this.tokenService.obterTokenStorage() };
    const { device } = this;
    montagem.mudar({ cliente: { ...cliente, ...(montagem.anonimo && anonimo), ...(device && { device }) } });
  }

  /** Keeps on the device what a customer without an account has typed, for his next order. */
  salvarAnonimo(): void {
    if (!this.montagem.anonimo) return;
    try {
      const { nome, celular, enderecos } = this.montagem.usuario() ?? {};
      this.authService.salvarAnonimoLocalStorage({ ...this.authService.getDadosAnonimo(), nome, celular, enderecos });
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  /** What the customer orders with. The order does not depend on it. */
  private async adicionarDeviceAoPedido(): Promise<void> {
    if (this.device) return;
    try {
      if (!this.aparelho.instalado) {
        this.device = aparelhoDoNavegador(navigator.userAgent);
        return;
      }
      const { platform, marca, model, versionOS, versionApp } = await lerDispositivo(true);
      this.device = { isApp: true, platform, marca, model, versionOS, versionApp } as AparelhoDoCliente;
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  private async gravar(mudancas: Partial<Pedido>): Promise<void> {
    const { montagem, pedidoService } = this;
    await this.adicionarDeviceAoPedido();
    this.definirClienteNoPedido();

    const pedido = comEsperaDoPix({ ...montagem.pedido(), ...mudancas });
    const novo = !pedido.id;
    if (novo) await this.cadastrar(pedido);
    if (!novo || pedido.status !== StatusPedido.emCadastro) {
      this.enviado = { ...pedido };
      if (pedido.status === StatusPedido.agendado) await pedidoService.agendar(pedido, pedido.agendamento, this.lido);
      else await pedidoService.continuar(pedido, this.lido!);
      this.lido = { ...this.lido, ...pedido };
    }
    // Only what was decided here: the customer may have gone on choosing meanwhile.
    montagem.mudar({ ...mudancas, status: pedido.status });
  }

  /** Every order begins as a draft. */
  private async cadastrar(pedido: Pedido): Promise<void> {
    const rascunho = { ...pedido, status: StatusPedido.emCadastro };
    // Without a connection the database client would wait for ever.
    await comPrazo(this.pedidoService.cadastrar(rascunho));
    pedido.id = rascunho.id;
    this.montagem.mudar({ id: rascunho.id });
    this.enviado = rascunho;
    this.lido = rascunho;
    this.seguir(rascunho.id!);
  }

  private seguir(id: string): void {
    this.seguindo?.unsubscribe();
    this.seguindo = this.pedidoService
      .buscarPorId(id)
      .pipe(insistir())
      .subscribe((guardado) => this.receber(guardado));
  }

  /** Takes over what others have changed: the back end, or the staff. */
  private receber(guardado: Pedido | undefined): void {
    if (guardado) {
      const deOutros = Object.entries(guardado).filter(([nome, valor]) => {
        const campo = nome as keyof Pedido;
        return !daTela(campo, guardado) && !iguais(valor, this.lido?.[campo]) && !iguais(valor, this.enviado?.[campo]);
      });
      this.lido = guardado;
      if (deOutros.length) this.montagem.mudar(Object.fromEntries(deOutros));
    }
    this.guardado.set(guardado ?? null);
  }
}

/** The lines of a draft are those of this device's cart, also when another device has the same draft open. */
function daTela(campo: keyof Pedido, { status }: Pedido): boolean {
  return DA_TELA.includes(campo) || (campo === 'produtos' && status === StatusPedido.emCadastro);
}

/** With an automatic PIX the order waits outside the kitchen until it is paid, also one that was there already. */
function comEsperaDoPix(pedido: Pedido): Pedido {
  const { forma_pagamento, pendenteNovo, pendenteAgendamento, pago } = pedido;
  if (pago || forma_pagamento !== FormaPagamentoTipo.pixOnline) return pedido;
  if (pendenteNovo) return { ...pedido, status: StatusPedido.aguardandoPagamento };
  return pendenteAgendamento ? { ...pedido, status: StatusPedido.emCadastro } : pedido;
}
