/*
 * Takes a cash register through opening, viewing and closing on one screen. The register read for
 * `id` yields its own id, which in turn selects the entries and orders for the table and the PDF.
 * `parte` derives the visible part from the stored status, from `aFechar`, set once closing is
 * confirmed and permitted, and from `parada`, which holds the part still during a write. So
 * `perguntarSeFecha` comes before `fechar`, and a closing made elsewhere is noticed by the effect.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { combineLatest, map, of, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { avisarFalha } from '../../core/data/avisar-falha';
import { dinheiro, numero } from '../../core/dinheiro';
import { salvarPdf } from '../../core/export/exportar';
import { tabela, type Coluna } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { PedidoService } from '../../orders/pedido.service';
import { StatusCaixa } from '../caixa-financeiro';
import { CaixaFinanceiroService } from '../caixa-financeiro.service';
import { ImpressaoDoCaixa } from '../impressao-do-caixa.service';
import { tirouDoCaixa } from '../lancamento';
import { movimentacoes, type MovimentacaoCaixa } from '../movimentacoes';
import { relatorioDeMovimentacoes } from '../relatorio-de-movimentacoes';
import { aberturaDoCaixa, resumoDoCaixa } from '../resumo-do-caixa';

const INESPERADO = 'Ocorreu um erro inesperado, feche a página e tente novamente!';

/**
 * Amounts that left the drawer get their sign turned here: 50 taken out shows as -50.
 */
const COLUNAS: Coluna<MovimentacaoCaixa>[] = [
  { titulo: 'Data / hora', valor: ({ dataHora }) => dataHora },
  { titulo: 'Observação', valor: ({ observacao }) => observacao },
  { titulo: 'Valor', valor: (linha) => (tirouDoCaixa(linha) ? -linha.valor : linha.valor), tipo: 'dinheiro' },
  { titulo: 'Forma de pagamento', valor: ({ formaPagamento }) => formaPagamento },
];

/** The cash drawer: opens it, shows what came in and went out, and closes it. */
@Component({
  selector: 'page-abrir-fechar-caixa',
  imports: [PARTES_DO_EDITOR, IonButton, IonFooter, IonSegment, IonSegmentButton, IonTextarea, TabelaNaTela],
  templateUrl: './abrir-fechar-caixa.page.html',
  styleUrl: './abrir-fechar-caixa.page.scss',
})
export class AbrirFecharCaixaPage {
  /** A register of the history; without it the current one. */
  readonly id = input<string>();

  private readonly caixaFinanceiroService = inject(CaixaFinanceiroService);
  private readonly pedidoService = inject(PedidoService);
  private readonly authService = inject(AuthService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly impressao = inject(ImpressaoDoCaixa);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  /**
   * The wrapping object tells "read, but there is no register" from "not read yet", which is
   * undefined. `parte` needs the difference to offer an opening only after the answer has come.
   */
  private readonly lido = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) =>
        id
          ? this.caixaFinanceiroService.buscarPorId(id)
          : this.caixaFinanceiroService.buscarUltimo().pipe(map(([ultimo]) => ultimo)),
      ),
      map((caixa) => ({ caixa })),
      avisarFalha(),
    ),
  );
  protected readonly caixaAtual = computed(() => this.lido()?.caixa);
  protected readonly aberto = computed(() => this.caixaAtual()?.status === StatusCaixa.aberto);
  /**
   * Kept apart from `caixaAtual` so that new totals or a new status of the same register do not
   * subscribe to its entries and orders again.
   */
  private readonly caixaId = computed(() => this.caixaAtual()?.id);

  /** Undefined until both entries and orders have arrived. */
  private readonly lancamentos = toSignal(
    toObservable(this.caixaId).pipe(
      switchMap((id) =>
        id
          ? combineLatest([
              this.caixaFinanceiroService.listarLancamentos(id),
              this.pedidoService.buscarPorCaixaFinanceiro(id),
            ]).pipe(map(([lancamentos, pedidos]) => movimentacoes(lancamentos, pedidos)))
          : of(undefined),
      ),
      avisarFalha(),
    ),
  );
  /**
   * Undefined while loading; an empty list still gives a table.
   */
  protected readonly tabela = computed(() => {
    const linhas = this.lancamentos();
    return linhas && tabela(linhas, COLUNAS);
  });

  /** The register whose closing is to be confirmed. */
  private readonly aFechar = signal<string | undefined>(undefined);
  /** What stays on the screen while the register is opened or closed here. */
  private readonly parada = signal<Parte | undefined>(undefined);
  /**
   * A held part wins, and nothing shows before the first read. An open register shows 'fechamento'
   * only if it is the very one confirmed, otherwise 'caixa'. A closed one shows 'caixa' when it
   * came by `id`; without `id`, a closed last register leads to 'abertura', as does having none.
   */
  protected readonly parte = computed<Parte | undefined>(() => {
    if (this.parada() || !this.lido()) return this.parada();
    if (this.aberto()) return this.aFechar() === this.caixaId() ? 'fechamento' : 'caixa';
    return this.id() && this.caixaAtual() ? 'caixa' : 'abertura';
  });

  protected readonly opcao = signal('dados');
  protected readonly resumo = computed(() => resumoDoCaixa(this.caixaAtual() ?? {}));
  protected readonly dinheiro = dinheiro;
  protected readonly aberturaDoCaixa = aberturaDoCaixa;

  protected readonly form = new FormGroup({
    saldo: new FormControl('0,00', { nonNullable: true, validators: Validators.required }),
    observacao: new FormControl('', { nonNullable: true }),
  });
  private readonly abertura = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos !',
    feito: 'Caixa aberto com sucesso!',
    tituloDaFalha: 'AVISO',
    falha: INESPERADO,
  });
  /**
   * Closing has no form to check, hence no text for incomplete fields.
   */
  private readonly fechamento = new Salvamento(undefined, {
    feito: 'Caixa fechado com sucesso!',
    tituloDaFalha: 'Atenção',
    falha: 'Ocorreu um erro inesperado, tente novamente!',
  });

  constructor() {
    effect(() => {
      // Closing was confirmed here, yet the register is no longer open and no write of this screen
      // is running: it was closed elsewhere. Clearing `aFechar` makes the next run stop at the
      // first check, so the message appears once.
      if (!this.aFechar() || this.aberto() || this.parada()) return;
      untracked(() => this.aFechar.set(undefined));
      this.msgService.exibirToast('O caixa já foi fechado.');
    });
  }

  /**
   * From the confirmation it goes back to the register; from the other parts it leaves the screen.
   */
  protected readonly voltar = async (): Promise<void> => {
    if (this.parte() === 'fechamento') this.aFechar.set(undefined);
    else await this.abertura.sair();
  };

  /**
   * The balance is text in the form and becomes a number here. The part is held because the new
   * register can arrive as open before `salvar` has finished, which would swap the form for the
   * register.
   */
  protected async abrir(): Promise<void> {
    const { uid, usuario, email } = this.authService;
    const { saldo, observacao } = this.form.getRawValue();
    await this.semMudarDeParte(() =>
      this.abertura.salvar(() =>
        this.caixaFinanceiroService.abrir({
          usuario: { uid, nome: usuario?.nome, email: email ?? null },
          saldoInicial: numero(saldo),
          observacao,
        }),
      ),
    );
  }

  protected async adicionar(): Promise<void> {
    await this.navegacao.abrirModal('LancamentoCaixaPage', { caixa: this.caixaAtual() });
  }

  protected async perguntarSeFecha(): Promise<void> {
    // Taken before the questions, so the consent belongs to the register shown then. If another
    // has become current meanwhile, the ids differ and `parte` does not show its closing.
    const id = this.caixaId();
    if (!(await this.msgService.perguntar('Aviso', 'Deseja realmente fechar o caixa?'))) return;
    // Nothing is stored yet; this just brings up the closing part.
    if (await this.senhaAdmService.aindaPermitir(AcaoSenhaAdm.abrirFecharCaixa)) this.aFechar.set(id);
  }

  protected async fechar(): Promise<boolean> {
    const caixa = this.caixaAtual()!;
    const fechou = await this.semMudarDeParte(() =>
      this.fechamento.salvar(() => this.caixaFinanceiroService.fechar(caixa)),
    );
    // After a failure the closing has to be confirmed anew. After a success `parada` stays set,
    // which keeps the effect from reporting this closing as someone else's.
    if (!fechou) this.aFechar.set(undefined);
    return fechou;
  }

  /**
   * The printer is chosen first, so giving up that choice leaves the register open. Printing
   * starts only once the closing is stored.
   */
  protected async fecharEImprimir(): Promise<void> {
    const impressora = await this.impressao.escolherImpressora();
    if (impressora && (await this.fechar())) this.impressao.imprimirFechamento(impressora);
  }

  protected imprimirResumo(): Promise<void> {
    return this.impressao.imprimirResumo(this.caixaId()!);
  }

  protected async imprimirLancamentos(): Promise<void> {
    const [caixa, linhas] = [this.caixaAtual()!, this.lancamentos()];
    // Covers both entries that have not arrived and a register without any.
    if (!linhas?.length) {
      this.msgService.exibirToast('Não tem lançamentos!');
      return;
    }
    const relatorio = relatorioDeMovimentacoes(caixa, linhas);
    await this.acaoService.executar(() => salvarPdf('Movimentações do Caixa.pdf', relatorio), 'ATENÇÃO', INESPERADO);
  }

  /** The stored register changes before the screen has been left. */
  private async semMudarDeParte(salvar: () => Promise<boolean>): Promise<boolean> {
    // Reads the part before the write starts. It is released only on failure; after a success the
    // changed status would otherwise switch the part while the screen is being left.
    this.parada.set(this.parte());
    const salvou = await salvar();
    if (!salvou) this.parada.set(undefined);
    return salvou;
  }
}

/**
 * Undefined in its place means that nothing has been read yet.
 */
type Parte = 'abertura' | 'caixa' | 'fechamento';
