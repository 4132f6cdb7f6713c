/*
 * Gathers the facts around the open order that its lines do not tell: receipt, customer history,
 * loyalty, staff and printing. The order and the viewer come from PedidoAberto and the receipt
 * from NotaDoPedido, while the customer's record and the printers are fetched here. The computeds
 * combine these and give undefined, or an empty list, where there is nothing to show. Much depends
 * on whether staff or a customer is looking.
 */
import { Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, of, switchMap } from 'rxjs';
import { insistir } from '../../../../core/data/insistir';
import { abrirLinkExterno } from '../../../../core/device/link-externo';
import { dataHora } from '../../../../core/time/data-hora';
import { ClienteService } from '../../../../customers/cliente.service';
import { FidelidadeService } from '../../../../loyalty/fidelidade.service';
import { PrintService } from '../../../../printing/print.service';
import { encerrado } from '../../../movimentos';
import { nomesDosAtendentes, StatusPedido } from '../../../record/pedido';
import { NotaDoPedido } from '../nota-do-pedido';
import { PedidoAberto } from '../pedido-aberto';
import { CupomNoEndereco } from './cupom-no-endereco';
import { getStatusNfce, notasDoPedido, pontosDoPedido, produtosDoPedido } from './textos-do-registro';

/** What else is known of the order: its receipt, what it earns the customer, when it came in and by whom. */
@Component({
  selector: 'registro-do-pedido',
  imports: [CupomNoEndereco],
  templateUrl: './registro-do-pedido.html',
  styleUrl: './registro-do-pedido.scss',
})
export class RegistroDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly clienteService = inject(ClienteService);
  private readonly fidelidadeService = inject(FidelidadeService);
  private readonly nota = inject(NotaDoPedido);
  private readonly printService = inject(PrintService);

  protected readonly pedido = computed(() => this.aberto.pedido()!);
  protected readonly equipe = this.aberto.equipe;
  /**
   * Plain functions are held as fields because a template can only call members of its class.
   */
  protected readonly dataHora = dataHora;
  protected readonly getStatusNfce = getStatusNfce;

  /** Customers hear of their receipt once it is one. */
  protected readonly notaFiscal = computed(() => {
    // Staff see the receipt in whatever status it has; a customer sees it only as autorizado or
    // cancelado.
    const nota = this.nota.documento();
    const valeu = nota?.status === 'autorizado' || nota?.status === 'cancelado';
    return nota && (this.equipe() || valeu) ? nota : undefined;
  });

  /**
   * With || an empty uid falls back to the id, too.
   */
  private readonly idDoCliente = computed(() => this.pedido().cliente?.uid || this.pedido().cliente?.id);
  /**
   * The catchError sits inside switchMap, so a failed read gives undefined for this customer and
   * the next id is still looked up.
   */
  private readonly cliente = toSignal(
    toObservable(this.idDoCliente).pipe(
      switchMap((id) =>
        (id ? this.clienteService.buscarPorId(id) : of(undefined)).pipe(catchError(() => of(undefined))),
      ),
    ),
  );
  /** Whoever earns by the order may have called himself otherwise when it was made. */
  protected readonly outroNome = computed(() => {
    // Shown to staff only, and only if the names differ: a record under "Ana" and an order under
    // "Bia" give "Ana". A record with no name gives "Sem nome".
    const cliente = this.equipe() && this.cliente();
    const nome = cliente && (cliente.nome || 'Sem nome');
    return nome && nome !== this.pedido().cliente?.nome ? nome : undefined;
  });
  /** An order that is still open counts as one more. */
  private readonly qntPedidos = computed(() => {
    const guardados = this.cliente()?.qntPedidos;
    // Zero stands for an unknown count and hides the history.
    if (typeof guardados !== 'number') return 0;
    const aberto = !encerrado(this.pedido()) && this.pedido().status !== StatusPedido.emCadastro;
    // With 4 stored orders, an open one makes 5, while a closed one, or one still in emCadastro,
    // leaves 4.
    return guardados + (aberto ? 1 : 0);
  });
  protected readonly historico = computed(() => {
    const pedidos = this.qntPedidos();
    if (this.equipe() && pedidos) {
      return pedidos > 1 ? `O cliente já fez ${pedidos} pedidos` : 'Primeiro pedido do cliente';
    }
    // The customer is greeted at a count of exactly 1, as with 0 stored and this one open.
    return this.aberto.cliente() && pedidos === 1 ? 'O seu primeiro pedido ! Muito obrigado !' : undefined;
  });

  protected readonly pontos = computed(() => pontosDoPedido(this.pedido()));
  protected readonly produtos = computed(() => {
    const pedido = this.pedido();
    const resgatados = this.fidelidadeService.getQntProdutosResgatados(pedido.produtos);
    // Redeemed products win: if there are any, those that would accumulate are not mentioned, and
    // the loyalty rules are not consulted.
    if (resgatados) return produtosDoPedido(pedido, resgatados, 'resgat');
    const acumulados = this.fidelidadeService.getQntProdutosAcumulando(pedido.produtos);
    return acumulados && this.fidelidadeValida() ? produtosDoPedido(pedido, acumulados, 'acumul') : undefined;
  });
  /** Also who has taken on what a customer has ordered, has taken something off it, or has called it off. */
  protected readonly atendentes = computed(() => (this.equipe() ? nomesDosAtendentes(this.pedido()) : []));
  /**
   * The condition is a boolean, so a further printing does not start the query again. Customers,
   * and orders never printed, get an empty list without a query.
   */
  private readonly impressoras = toSignal(
    toObservable(computed(() => this.equipe() && Boolean(this.pedido().impressoes?.length))).pipe(
      switchMap((imprimiu) => (imprimiu ? this.printService.listarImpressoras() : of([]))),
      insistir(),
    ),
  );
  /**
   * Until the printers arrive, the notes appear without printer names.
   */
  protected readonly notas = computed(() => (this.equipe() ? notasDoPedido(this.pedido(), this.impressoras()) : []));

  /**
   * Declared after produtos, which works because a computed runs only when it is read.
   */
  private readonly fidelidadeValida = computed(() => {
    const fidelidade = this.aberto.local()?.fidelidade;
    const { cupom } = this.pedido();
    const cliente = this.cliente();
    const semConta = !this.idDoCliente() || this.pedido().cliente?.anonimo;
    // Left out are orders without an account, customers with a CNPJ where the business has turned
    // those off, and blocked customers. Until the customer's record arrives, only the first can
    // apply.
    const excluido = semConta || (cliente?.cnpj && fidelidade?.desativarCnpj) || cliente?.fidelidadeBloqueada;
    // A coupon rules out loyalty unless onCupom is set; an order without one passes either way.
    const aceitaCupom = !cupom || Boolean(fidelidade?.onCupom);
    return Boolean(fidelidade?.on) && aceitaCupom && !excluido && this.fidelidadeService.isValorMinimo(this.pedido());
  });

  protected abrirDanfe(endereco: string): void {
    abrirLinkExterno(endereco);
  }
}
