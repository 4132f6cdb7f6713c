import { inject, Injectable, signal } from '@angular/core';
import type { Timestamp } from 'firebase/firestore';
import { AuthService } from '../../../accounts/auth.service';
import { temEndereco } from '../../../core/business-document/endereco';
import { FormaPagamentoTipo } from '../../../core/business-document/local';
import { LocalService } from '../../../core/business-document/local.service';
import { centavos, dinheiro } from '../../../core/dinheiro';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { CaixaFinanceiroService } from '../../../finance/caixa-financeiro.service';
import { CaixaService } from '../../../hours/caixa.service';
import { PrintService } from '../../../printing/print.service';
import { atualizarConta, totalNegativo } from '../../record/conta-do-pedido';
import { PedidoMudou } from '../../gravar-pedido';
import { NotaEmitida } from '../../closing/nota-emitida.service';
import { OutraForma } from '../../closing/outra-forma.service';
import { ehRascunho } from '../../movimentos';
import { NotificacaoService } from '../../notificacao.service';
import { StatusPedido, TipoPedido, type Pedido } from '../../record/pedido';
import { PedidoService } from '../../pedido.service';
import { ClienteDaEdicao } from './cliente-da-edicao';
import { EnderecoDaEntrega } from './endereco-da-entrega';
import { EstoqueDoPedido } from './estoque-do-pedido';
import { PedidoEmEdicao } from './pedido-em-edicao';
import { situacaoAoSalvar } from './situacao-ao-salvar';
import { oQueFalta, recusarPagamento } from './verificar-pedido';

/** Nobody has to come back for what he eats here. */
const SEM_HORARIO = { agendado: false, agendamento: null, previsao: null };

/** "Salvar": checks the order, asks how it goes on, stores it and tells the kitchen and the customer. */
@Injectable()
export class SalvarPedido {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly cliente = inject(ClienteDaEdicao);
  private readonly endereco = inject(EnderecoDaEntrega);
  private readonly estoque = inject(EstoqueDoPedido);
  private readonly pedidoService = inject(PedidoService);
  private readonly caixaService = inject(CaixaService);
  private readonly caixaFinanceiroService = inject(CaixaFinanceiroService);
  private readonly localService = inject(LocalService);
  private readonly authService = inject(AuthService);
  private readonly printService = inject(PrintService);
  private readonly notificacao = inject(NotificacaoService);
  private readonly notaEmitida = inject(NotaEmitida);
  private readonly outraForma = inject(OutraForma);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** The order stays as it is while it is being saved, whatever others do with it. */
  readonly salvando = signal(false);
  /** The last attempt failed because somebody else had changed the order, which was said. */
  mudou = false;
  /** Id of a new order from its first attempt on: pressed again after a failure, it is still the same order. */
  private idNovo?: string;

  /** True once the order is stored. */
  async finalizar(): Promise<boolean> {
    if (this.salvando()) return false;
    this.salvando.set(true);
    this.mudou = false;
    try {
      const taxaConhecida = await this.endereco.terminar();
      return taxaConhecida && this.verificar() && (await this.permitirConta()) && (await this.escolherConfirmar());
    } finally {
      this.salvando.set(false);
    }
  }

  /** Keeps an order that was begun and left. */
  async guardarRascunho(): Promise<void> {
    const pedido = this.edicao.pedido();
    const comecado = pedido?.status === StatusPedido.emCadastro && pedido.tipo !== TipoPedido.consumir;
    if (!comecado || !pedido.produtos.length) return;
    try {
      await this.gravar(pedido, StatusPedido.emCadastro);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  private verificar(): boolean {
    const pedido = atualizarConta(this.edicao.pedido()!);
    this.edicao.pedido.set(pedido);
    const recusa = recusarPagamento(pedido) ?? this.verificarCampos(pedido);
    if (recusa) {
      this.msgService.exibirToast(recusa);
      return false;
    }
    if (totalNegativo(pedido)) {
      this.edicao.recusarDesconto();
      return false;
    }
    return this.estoque.verificarEstoqueDisponivel(pedido.produtos);
  }

  private verificarCampos(pedido: Pedido): string | undefined {
    this.edicao.form.markAllAsTouched();
    const falta = oQueFalta(pedido, {
      invalidos: this.edicao.invalidos,
      taxaPorKm: this.edicao.taxaPorKm(),
      exibeMesa: this.edicao.exibeMesa(),
      podeConsumir: this.localService.podeConsumir(),
    });
    if (falta && !this.edicao.simples()) this.edicao.opcao.set(falta.onde);
    return falta?.aviso;
  }

  /** What the business has agreed on with the customer, or has told the tax office, is not changed by the way. */
  private async permitirConta(): Promise<boolean> {
    const [guardado, pedido] = [this.edicao.leitura(), this.edicao.pedido()!];
    const permitida = ehRascunho(pedido) || (await this.outraForma.permitir(guardado!, pedido));
    return permitida && this.notaEmitida.permitir(guardado, pedido);
  }

  /** What was ordered at a table needs no question. */
  private async escolherConfirmar(): Promise<boolean> {
    if (this.edicao.isConsumir()) return this.confirmar(false);
    const novo = !this.edicao.pedido()!.id;
    const resposta = await this.msgService.decidir(
      'Aviso',
      novo ? 'Iniciar o pedido agora?' : 'Confirmar alterações no pedido?',
      [
        { texto: 'Não', valor: false },
        { texto: 'Sim', valor: true },
      ],
    );
    if (resposta === undefined) return false;
    if (novo || resposta) return this.confirmar(novo && resposta);
    this.msgService.exibirToast('Pedido não está salvo.');
    return false;
  }

  private async confirmar(iniciar: boolean): Promise<boolean> {
    const { status, imprime, notifica, aviso } = situacaoAoSalvar(this.edicao.pedido()!, iniciar);
    let salvo: Pedido | undefined;
    await this.acaoService.executar(
      async () => {
        await this.cliente.salvarCliente();
        salvo = await this.gravarPedido(status);
      },
      'Falha ao salvar',
      'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!',
    );
    if (!salvo) return false;
    this.edicao.pedido.set(salvo);
    // The order is stored. Whatever happens to its ticket has its own messages.
    if (imprime) void this.imprimir(salvo);
    if (notifica) void this.notificacao.enviar('cliente', salvo);
    this.msgService.exibirToast(aviso);
    void this.conferirTotal(salvo);
    return true;
  }

  /** The menu may ask for more by now, or at a table. Its customer has been told what the screen said. */
  private async conferirTotal({ id, valor_total }: Pedido): Promise<void> {
    const guardado = await this.pedidoService.procurarAgora(id!).catch(() => undefined);
    if (!guardado || centavos(guardado.valor_total) === centavos(valor_total)) return;
    // Whoever has saved it may be at work on the next one.
    this.msgService.exibirAlert('Novo total', `O pedido ${guardado.numero} custa ${dinheiro(guardado.valor_total)}.`);
  }

  private async gravarPedido(status: Pedido['status']): Promise<Pedido | undefined> {
    try {
      const salvo = await this.gravar(this.edicao.pedido()!, status);
      if (!salvo) {
        this.msgService.exibirToast('Ocorreu um erro inesperado. Tente novamente ou contate o suporte!');
      }
      return salvo;
    } catch (erro) {
      this.mudou = erro instanceof PedidoMudou;
      if (!this.mudou) relatarAoBugsnag(erro, { pedido: resumo(this.edicao.pedido()!) });
      throw erro;
    }
  }

  /** Answers the order as it is stored then; undefined while the business has never opened. */
  private async gravar(pedido: Pedido, status: Pedido['status']): Promise<Pedido | undefined> {
    const data_hora = await this.inicioDoTurno();
    if (!data_hora) return undefined;
    const { uid, nome } = this.authService.usuario ?? {};
    const copia: Pedido = {
      ...pedido,
      status,
      data_hora,
      atendente: uid ? { uid, nome: nome ?? '' } : null,
      cliente: pedido.cliente?.nome ? pedido.cliente : null,
      endereco_entrega: temEndereco(pedido.endereco_entrega) ? pedido.endereco_entrega : null,
      enderecoRetirar: pedido.enderecoRetirar ?? null,
      ...(pedido.agendado && pedido.tipo === TipoPedido.consumir && SEM_HORARIO),
      pago: pedido.pago && pedido.forma_pagamento !== FormaPagamentoTipo.prazo,
    };
    if (copia.id) {
      await this.pedidoService.atualizar(copia, this.edicao.leitura());
    } else {
      copia.id = this.idNovo ??= this.pedidoService.novoId();
      await this.pedidoService.registrar(copia);
    }
    return copia;
  }

  /** Orders belong to the shift in which they were saved, or else to the last opening of the cash drawer. */
  private async inicioDoTurno(): Promise<Timestamp | undefined> {
    const { horario } = this.caixaService;
    if (horario?.inicio) return horario.inicio;
    return (await this.caixaFinanceiroService.buscarUltimoUmaVez())?.dataHora;
  }

  private async imprimir(pedido: Pedido): Promise<void> {
    const configurar = () => void this.navegacao.abrirModal('ImpressaoPage');
    try {
      await this.printService.imprimirAutomatico(pedido, configurar, pedido.tipo !== TipoPedido.consumir);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }
}

/** What helps to find a fault, and says nothing about the customer. */
function resumo({ id, status, tipo, valor_total, valor_entrega, produtos }: Pedido): string {
  const linhas = produtos.map(({ produto, qnt, peso, valor }) => ({ produto: produto.id, qnt, peso, valor }));
  return JSON.stringify({ id, status, tipo, valor_total, valor_entrega, linhas });
}
