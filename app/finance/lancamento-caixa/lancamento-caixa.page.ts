/*
 * Books an entry in the open cash register and, when it is an outgoing payment, registers a paid
 * expense as well. These are two separate writes: the entry comes first and is remembered, so that
 * a failed expense can be tried again without booking the cash twice. Saving goes through the
 * permission check and then through salvamento, which runs both writes as one task. The register
 * is followed live, with the one passed in as the fallback.
 */
import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { filter, switchMap } from 'rxjs';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { avisarFalha } from '../../core/data/avisar-falha';
import { numero } from '../../core/dinheiro';
import { mesmoId } from '../../core/forms/mesmo-id';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { MsgService } from '../../core/messages/msg.service';
import { Recusa } from '../../core/recusa';
import { relatar } from '../../core/reporting/crash-reporters';
import { TimeService } from '../../core/time/time.service';
import type { CaixaFinanceiro } from '../caixa-financeiro';
import { CaixaFinanceiroService } from '../caixa-financeiro.service';
import type { CategoriaDespesa } from '../categoria-despesa';
import { CategoriaDespesaService } from '../categoria-despesa.service';
import { FormaPagamentoFinanceiro, StatusFinanceiro } from '../despesa';
import { DespesaService } from '../despesa.service';
import type { Fornecedor } from '../fornecedor';
import { FornecedorService } from '../fornecedor.service';
import { TipoLancamento, type Lancamento } from '../lancamento';

const SEM_DESPESA = 'O lançamento já está no caixa, mas a despesa não foi registrada. Toque em Salvar outra vez.';

/** Puts cash into the open drawer or takes it out, also to pay an expense. */
@Component({
  selector: 'page-lancamento-caixa',
  imports: [PARTES_DO_EDITOR, IonRadio, IonRadioGroup, IonSelect, IonSelectOption],
  templateUrl: './lancamento-caixa.page.html',
  styleUrl: './lancamento-caixa.page.scss',
})
export class LancamentoCaixaPage {
  /**
   * Optional, so its absence is dealt with on entering the screen.
   */
  readonly caixa = input<CaixaFinanceiro>();

  private readonly caixaFinanceiroService = inject(CaixaFinanceiroService);
  private readonly despesaService = inject(DespesaService);
  private readonly timeService = inject(TimeService);
  private readonly msgService = inject(MsgService);
  private readonly senhaAdmService = inject(SenhaAdmService);

  /**
   * Undefined until the first list arrives; the same goes for the categories.
   */
  protected readonly fornecedores = toSignal(inject(FornecedorService).listarTodos().pipe(avisarFalha()));
  protected readonly categorias = toSignal(inject(CategoriaDespesaService).listarTodos().pipe(avisarFalha()));
  /** As it is stored now: somebody may close it meanwhile. */
  private readonly caixaAtual = toSignal(
    toObservable(this.caixa).pipe(
      filter((caixa) => Boolean(caixa?.id)),
      switchMap((caixa) => this.caixaFinanceiroService.buscarPorId(caixa!.id)),
      avisarFalha(),
    ),
  );

  /**
   * Two of the three take money out, but only the last one also leads to an expense in salvar.
   */
  protected readonly tipos = [
    { tipo: TipoLancamento.acrescimo, sinal: '+', texto: 'Acréscimo (Não registra no financeiro)' },
    { tipo: TipoLancamento.sangria, sinal: '-', texto: 'Sangria (Não registra no financeiro)' },
    { tipo: TipoLancamento.saida, sinal: '-', texto: 'Saída (Despesa)' },
  ];
  protected readonly saida = TipoLancamento.saida;
  protected readonly form = new FormGroup({
    tipo: new FormControl<TipoLancamento | null>(null, Validators.required),
    fornecedor: new FormControl<Fornecedor | null>(null),
    categoria: new FormControl<CategoriaDespesa | null>(null),
    valor: new FormControl('', { nonNullable: true, validators: Validators.required }),
    // Blanks will do: some have nothing to say about it.
    observacao: new FormControl('', {
      nonNullable: true,
      // Only the empty text is falsy, so a single blank passes.
      validators: ({ value }) => (value ? null : { required: true }),
    }),
  });
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos !',
    feito: 'Registrado com sucesso!',
    tituloDaFalha: 'Atenção',
    falha: 'Ocorreu um erro inesperado, feche a página e tente novamente!',
  });
  /** What is in the drawer's books already, while its expense is not. */
  private lancado?: Lancamento;

  protected readonly mesmo = mesmoId;

  ionViewWillEnter(): void {
    // Without an id there is nothing to book on, so the screen leaves at once. salvar relies on
    // this when it asserts that a register is there.
    if (this.caixa()?.id) return;
    this.msgService.exibirToast('Não foi possível localizar o caixa aberto !');
    void this.salvamento.sair();
  }

  protected async salvar(): Promise<void> {
    // The permission is asked only for a valid form. A disabled form is not valid in Angular, so a
    // second try after a failed expense doesn't ask again.
    if (this.form.valid && !(await this.senhaAdmService.aindaPermitir(AcaoSenhaAdm.abrirFecharCaixa))) return;
    await this.salvamento.salvar(async () => {
      // The stored register may not have arrived yet; until then the one handed to the screen
      // serves.
      const caixa = this.caixaAtual() ?? this.caixa()!;
      // The right side runs only while nothing is remembered. If booking fails, the field stays
      // empty and the next try books; if booking succeeds and the expense fails, the next try goes
      // straight on to the expense.
      this.lancado ??= await this.caixaFinanceiroService.salvarLancamento(caixa, this.digitado());
      if (this.lancado.tipo === TipoLancamento.saida) await this.cadastrarDespesaFinanceiro(this.lancado);
    });
  }

  /**
   * Expects a form that has passed its validators, since the kind is asserted. A category or
   * supplier that wasn't chosen is left out entirely instead of being stored as null.
   */
  private digitado(): Omit<Lancamento, 'id'> {
    const { tipo, valor, observacao, categoria, fornecedor } = this.form.getRawValue();
    return {
      tipo: tipo!,
      valor: numero(valor),
      observacao,
      ...(categoria && { categoria }),
      ...(fornecedor && { fornecedor }),
    };
  }

  private async cadastrarDespesaFinanceiro(lancado: Lancamento): Promise<void> {
    // The entry lacks the keys that digitado left out, and the expense gets null for them.
    const { observacao, valor, fornecedor = null, categoria = null } = lancado;
    try {
      // Asked for inside the try, so a failure to get the time ends like a failed write: the cash
      // is booked and the expense is still due. One value serves all three dates, which makes the
      // expense due and paid at the same moment.
      const agora = await this.timeService.getTimestamp();
      await this.despesaService.cadastrar({
        descricao: observacao,
        valor,
        fornecedor,
        categoria,
        formaPagamento: FormaPagamentoFinanceiro.dinheiro,
        status: StatusFinanceiro.pago,
        dataCompetencia: agora,
        dataVencimento: agora,
        dataPagamento: agora,
      });
    } catch (erro) {
      // What was typed is what the drawer has counted, so it can no longer change.
      this.form.disable();
      relatar(erro);
      // Thrown on purpose after the report, so that salvar doesn't end as a success while the
      // expense is missing.
      throw new Recusa(SEM_DESPESA);
    }
  }
}
