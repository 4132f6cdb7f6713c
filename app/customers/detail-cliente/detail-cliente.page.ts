/*
 * Shows one customer on two tabs, his data and his orders. Both follow `id`: each new key makes
 * `switchMap` drop the earlier customer's stream and open the next. The data tab is computed from
 * three live sources, the customer, his orders and the business's own document, so a change in one
 * of them renews its lines.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { switchMap } from 'rxjs';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { dinheiro } from '../../core/dinheiro';
import { formatarCpfCnpj } from '../../core/forms/cpf-cnpj';
import { listaDe } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { quantos } from '../../core/quantos';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataLegivel } from '../../core/time/calendario';
import { dataHora } from '../../core/time/data-hora';
import { TimeService } from '../../core/time/time.service';
import { textoDoSaldo } from '../texto-do-saldo';
import { PedidoService } from '../../orders/pedido.service';
import { ClienteService } from '../cliente.service';
import { Ficha, type LinhaDaFicha } from '../ficha';

type Aba = 'dados' | 'pedidos';

/** What the business knows of a customer, and what he has ordered. */
@Component({
  selector: 'page-detail-cliente',
  imports: [EnderecoEscrito, Ficha, IonSegment, IonSegmentButton, PARTES_DA_LISTA],
  templateUrl: './detail-cliente.page.html',
  styleUrl: './detail-cliente.page.scss',
})
export class DetailClientePage {
  /** The key of the customer's document. */
  readonly id = input.required<string>();
  /** The staff entered him without an account, so his orders name him in another way. */
  readonly cadastroManual = input(false);

  private readonly clienteService = inject(ClienteService);
  private readonly pedidoService = inject(PedidoService);
  private readonly timeService = inject(TimeService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly opcao = signal<Aba>('dados');
  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * Undefined until the document arrives, which is why `titulo` and `dados` both allow for a
   * missing customer.
   */
  protected readonly cliente = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.clienteService.buscarPorId(id)),
      avisarFalha(),
    ),
  );
  /**
   * `cadastroManual` is read at the moment `id` emits. A change of it alone does not fetch the
   * orders again.
   */
  protected readonly pedidos = listaDe(
    toObservable(this.id).pipe(switchMap((id) => this.pedidoService.buscarTodosPorCliente(id, this.cadastroManual()))),
  );

  /**
   * Takes the first word of the name: "Ana Lima" gives "Cliente - Ana". Before the customer has
   * loaded, nothing follows the dash.
   */
  protected readonly titulo = computed(() => `Cliente - ${this.cliente()?.nome?.split(' ')[0] ?? ''}`);
  protected readonly dados = computed((): LinhaDaFicha[] => {
    // `conta` is whatever is left of the customer once the named fields are taken out, and
    // `textoDoSaldo` gets the balances from it. A balance field named in this list would no longer
    // reach it.
    const { celular, email, cpf, cnpj, inscricaoEstadual, dataNascimento, dataCadastro, qntPedidos, ...conta } =
      this.cliente() ?? {};
    const { on, tipo } = this.local()?.fidelidade ?? {};
    // Shown below as the last purchase, so it relies on `buscarTodosPorCliente` giving the newest
    // order first. While the orders load, or where there are none, `ultimo` is undefined and the
    // line says that he has ordered nothing.
    const [ultimo] = this.pedidos.encontrados() ?? [];
    return [
      ['Celular:', celular ?? ' '],
      ['E-mail:', email || 'Não informado'],
      ['CPF:', formatarCpfCnpj(cpf)],
      ['CNPJ:', formatarCpfCnpj(cnpj)],
      ['Inscrição Estadual:', inscricaoEstadual],
      ['Data de Nascimento:', dataLegivel(dataNascimento) || 'Não informada'],
      ['Data do Cadastro:', this.timeService.timestampToFormatted(dataCadastro, true)],
      ['Total de Pedidos:', quantos(qntPedidos ?? 0, 'pedido')],
      [
        'Data da Último Compra:',
        this.timeService.timestampToFormatted(ultimo?.data_insercao, true) ?? 'Não teve nenhum pedido',
      ],
      ['Fidelidade:', on ? textoDoSaldo(tipo, conta) : undefined],
    ];
  });

  protected readonly dinheiro = dinheiro;
  protected readonly dataHora = dataHora;

  /**
   * The cast checks nothing at run time, so the segment buttons in the template must carry exactly
   * the values of `Aba`.
   */
  protected escolherAba({ detail }: CustomEvent<{ value?: string | number }>): void {
    this.opcao.set(detail.value as Aba);
  }

  protected async abrirPedido(id: string): Promise<void> {
    await this.navegacao.abrirModal('DetailPedidoPage', { id });
  }
}
