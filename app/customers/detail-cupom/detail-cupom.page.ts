/*
 * Shows one coupon as a list of labelled lines and follows it live, so an edit made elsewhere
 * appears at once. `cupom` feeds both the title and the lines, and the page leaves by itself when
 * the coupon no longer exists. The small functions at the end put missing limits and yes-or-no
 * rules into words.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap, tap } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { numeroLegivel } from '../../core/numero-legivel';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { TipoCupom, type Cupom } from '../cupom';
import { DescontoService } from '../desconto.service';
import { Ficha, type LinhaDaFicha } from '../ficha';
import { nomeDoCupom, usoDoCupom, validadeDoCupom, valorDoCupom } from '../textos-do-cupom';

/** Every rule of a coupon. */
@Component({
  selector: 'page-detail-cupom',
  imports: [CabecalhoTela, Ficha, IonContent],
  template: `
    <cabecalho-tela [titulo]="titulo()" />
    <ion-content>
      @if (cupom(); as cupom) {
        <ficha-do-registro [titulo]="cupom.tipo" [linhas]="linhas(cupom)" />
      }
    </ion-content>
  `,
})
export class DetailCupomPage {
  readonly id = input.required<string>();

  private readonly descontoService = inject(DescontoService);
  /**
   * Obtained while the page is being built, because `inject` works only then; it is called later,
   * from the stream.
   */
  private readonly sair = inject(NavegacaoService).saidaDaTela();

  /**
   * The signal is also undefined while the coupon loads, but `tap` sees only what the stream
   * emits, so waiting does not close the page.
   */
  protected readonly cupom = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) => this.descontoService.buscarPorId(id)),
      // Somebody has deleted it.
      tap((cupom) => !cupom && void this.sair()),
      avisarFalha(),
    ),
  );
  protected readonly titulo = computed(() => {
    const cupom = this.cupom();
    if (!cupom) return 'Cupom';
    return `Cupom ${cupom.tipo === TipoCupom.auto ? 'sem Código' : nomeDoCupom(cupom)}`;
  });

  /**
   * For the two rules where missing means yes, `??` replaces only null and undefined, so a stored
   * false still reads "Não". The last line shows the coupon's own message or, where that is empty,
   * the example that `msgExemplo` builds.
   */
  protected linhas(cupom: Cupom): LinhaDaFicha[] {
    const { on, limiteUso, limiteUsoCliente, valorMinimo, incluiValorEntrega, aceitaPromocao } = cupom;
    const { primeiraCompra, notificacao, msgNotificacao } = cupom;
    return [
      ['Status:', on ? 'Ativo' : 'Desativado'],
      ['Valor do desconto no pedido:', valorDoCupom(cupom)],
      ['Validade:', validadeDoCupom(cupom)],
      ['Quantidade total:', quantos(limiteUso, 'pedido(s)')],
      ['Limite de uso por cliente:', quantos(limiteUsoCliente, 'pedido(s)')],
      ['Uso do cupom:', usoDoCupom(cupom)],
      ['Valor mínimo:', quantos(valorMinimo, 'reais')],
      ['Inclui valor de entrega?', simOuNao(incluiValorEntrega ?? true)],
      ['Aceita pedido com promoções?', simOuNao(aceitaPromocao ?? true)],
      ['Somente no primeiro pedido?', simOuNao(primeiraCompra)],
      [
        'Enviou notificação para os clientes?',
        notificacao ? msgNotificacao || this.descontoService.msgExemplo(cupom) : 'Não',
      ],
    ];
  }
}

/**
 * Null and 0 both read "não configurado", as 0 sets no limit on a coupon. A limit of 5 gives "5
 * pedido(s)".
 */
function quantos(valor: number | null, unidade: string): string {
  return valor ? `${numeroLegivel(valor)} ${unidade}` : 'não configurado';
}

function simOuNao(valor: boolean): string {
  return valor ? 'Sim' : 'Não';
}
