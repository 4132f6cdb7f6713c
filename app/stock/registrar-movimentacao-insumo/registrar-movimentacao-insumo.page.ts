/*
 * Records one movement of a single stock item. The item is read when the page starts, and the form
 * then collects the movement, its quantity and its price. What quantity is possible depends on the
 * item, the configuration and the chosen operation, so an effect validates it again when one of
 * them changes. Saving goes through Salvamento to registrar, which uploads the invoice of a
 * purchase before it sends the movement. The request key and the uploaded address stay with the
 * page, so another attempt uses them again.
 */
import { Component, computed, effect, inject, input, signal, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { chaveUnica } from '../../core/chave-unica';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { AreaArquivo } from '../area-arquivo';
import { CampoQuantidade } from '../campo-quantidade';
import { CamposMovimentacao } from '../campos-movimentacao';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import { FormMovimentacao } from '../form-movimentacao';
import type { Insumo } from '../insumo';
import { lerConfiguracao, lerInsumo } from '../ler-do-estoque';
import { OperacaoMovimentacao } from '../movimentacao';
import { lerQuantidade, quantidadeMinimaDe, textoQuantidade } from '../quantidade-estoque';

/** What came in or went out of one stock item. */
@Component({
  selector: 'page-registrar-movimentacao-insumo',
  imports: [AreaArquivo, CampoQuantidade, CamposMovimentacao, IonTextarea, PARTES_DO_EDITOR],
  templateUrl: './registrar-movimentacao-insumo.page.html',
})
export class RegistrarMovimentacaoInsumoPage implements OnInit {
  readonly insumoId = input<string>();

  private readonly estoqueService = inject(EstoqueService);

  private readonly leitura = lerInsumo(this.insumoId);
  protected readonly insumo = computed(() => this.leitura.dados() ?? undefined);
  private readonly configuracao = lerConfiguracao();
  protected readonly textoQuantidade = textoQuantidade;

  protected readonly movimentacao = new FormMovimentacao();
  protected readonly form = new FormGroup({
    movimentacao: this.movimentacao,
    quantidade: new FormControl<number | null>(null, Validators.required),
    precoCusto: new FormControl<number | null>(null),
  });
  protected readonly arquivo = signal<File | undefined>(undefined);
  private readonly mudou = toSignal(this.movimentacao.valueChanges);

  protected readonly title = computed(() => {
    const insumo = this.insumo();
    return insumo ? `Registrar Movimentação ${insumo.nome}` : 'Registrar Movimentação Insumo';
  });
  protected readonly errosDaQuantidade = computed(() => {
    const unidade = this.insumo()?.unidadeMedida;
    return {
      required: 'Obrigatório',
      min: `A quantidade mínima é ${textoQuantidade(quantidadeMinimaDe(unidade), unidade)}`,
      max: 'A quantidade da saída não pode ser maior que o estoque atual',
    };
  });
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos',
    feito: () => `${this.movimentacao.getRawValue().operacao} registrada com sucesso`,
    duracao: AVISO_DO_ESTOQUE_MS,
    tituloDaFalha: 'Ocorreu um erro inesperado',
    falha: 'Tente novamente mais tarde ou contate o suporte.',
  });
  /** What is sent again because no answer came counts once. */
  private readonly chave = chaveUnica();
  /**
   * Held together with its file, since the address is good only for that one.
   */
  private urlNotaFiscal?: { arquivo: File; url: string };

  constructor() {
    const { quantidade } = this.form.controls;
    // Joins the required rule that the control already has. Adding a validator does not run it;
    // the effect below does that for the first time.
    quantidade.addValidators(this.quantidadePossivel());
    // Only null leads away from the page. Undefined does not, although insumo() shows both as
    // undefined.
    effect(() => {
      if (this.leitura.dados() === null) void this.salvamento.sair();
    });
    // The validator reads a neighbouring control and two signals, and Angular does not run it
    // again by itself when those change. The three calls are there only to make the effect depend
    // on them. Without them, a quantity accepted for an entry would stay valid after a switch to
    // an exit.
    effect(() => {
      this.mudou();
      this.insumo();
      this.configuracao();
      quantidade.updateValueAndValidity();
    });
  }

  ngOnInit(): void {
    void this.leitura.ler();
  }

  protected async salvar(): Promise<void> {
    const insumo = this.insumo();
    if (insumo) await this.salvamento.salvar(() => this.registrar(insumo));
  }

  private async registrar({ id, unidadeMedida }: Insumo): Promise<void> {
    const { quantidade, precoCusto } = this.form.getRawValue();
    const { compra } = this.movimentacao;
    // The spread comes first, so that the fields below it win. A price typed before the movement
    // stopped being a purchase is dropped, and a price of 0 is sent as null. The quantity is
    // rounded to what its unit can count: 2.3456 kilos go out as 2.346.
    const movimentacao = {
      ...this.movimentacao.ler(),
      insumoId: id,
      quantidade: lerQuantidade(quantidade, unidadeMedida),
      precoCusto: (compra && precoCusto) || null,
      urlNotaFiscal: compra ? await this.guardarNotaFiscal() : null,
    };
    await this.estoqueService.registrarMovimentacao(movimentacao, this.chave);
  }

  /** Kept once, also when the movement has to be sent again. */
  private async guardarNotaFiscal(): Promise<string | null> {
    const arquivo = this.arquivo();
    if (!arquivo) return null;
    // Compares the file object itself, so choosing another file uploads again. The field is set
    // only once the upload has succeeded; after a failure the next attempt uploads anew.
    if (this.urlNotaFiscal?.arquivo !== arquivo) {
      this.urlNotaFiscal = { arquivo, url: await this.estoqueService.fazerUploadNotaFiscal(arquivo) };
    }
    return this.urlNotaFiscal.url;
  }

  private quantidadePossivel(): ValidatorFn {
    return (controle) => {
      const insumo = this.insumo();
      const configuracao = this.configuracao();
      const saida = this.movimentacao.controls.operacao.value === OperacaoMovimentacao.SAIDA;
      // The stock on hand is a limit only for an exit, and only once the item and a configuration
      // that forbids negative stock are there. Until then no maximum applies.
      const limitada = insumo && saida && configuracao && !configuracao.aceitarEstoqueNegativo;
      // The minimum is tested first and its error hides the maximum. With 5 units on hand, an exit
      // of 0 reports min, 6 reports max and 5 passes. An empty field passes both and is left to
      // the required rule.
      return (
        Validators.min(quantidadeMinimaDe(insumo?.unidadeMedida))(controle) ??
        (limitada ? Validators.max(insumo.quantidade)(controle) : null)
      );
    };
  }
}
