/*
 * Lets a person pick stock items, type one quantity for each and send them all as a single change.
 * A `Lote` computed from the form and the stock configuration tells each row whether it is moved
 * or counted, and effects pass it on so that the rules of the fields follow. The rows live both in
 * the form, which checks them, and in a signal, which feeds the list and the effects. On saving,
 * the same `Lote` decides what is read from each row.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { chaveUnica } from '../../core/chave-unica';
import { exigir } from '../../core/forms/chave';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { valoresDe } from '../../core/forms/valores-do-form';
import { Lista } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { procurarPor } from '../../core/lists/procurar-por';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CampoQuantidade } from '../campo-quantidade';
import { CamposMovimentacao } from '../campos-movimentacao';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import { FormMovimentacao } from '../form-movimentacao';
import type { Insumo } from '../insumo';
import { lerConfiguracao } from '../ler-do-estoque';
import { quantidadeMinimaDe, textoQuantidade } from '../quantidade-estoque';
import { intitularRecusa } from '../recusa-do-estoque';
import { LinhaDaAlteracao, type Lote } from './linha-da-alteracao';

/** Moves several stock items at once, or stores what was counted of them. */
@Component({
  selector: 'page-alteracao-insumos-lote',
  imports: [
    CampoQuantidade,
    CamposMovimentacao,
    IonSelect,
    IonSelectOption,
    IonTextarea,
    PARTES_DA_LISTA,
    PARTES_DO_EDITOR,
  ],
  templateUrl: './alteracao-insumos-lote.page.html',
  styleUrl: './alteracao-insumos-lote.page.scss',
})
export class AlteracaoInsumosLotePage {
  private readonly estoqueService = inject(EstoqueService);
  private readonly navegacao = inject(NavegacaoService);

  private readonly configuracao = lerConfiguracao();
  protected readonly movimentacao = new FormMovimentacao();
  protected readonly form = new FormGroup({
    tipoAlteracao: new FormControl<'quantidade' | 'quantidadeFinal'>('quantidade', { nonNullable: true }),
    movimentacao: this.movimentacao,
    linhas: new FormArray<LinhaDaAlteracao>([]),
  });
  /**
   * The same row objects as in the form's `linhas`. A row has to be added to both: missing here,
   * it would be neither shown nor sent; missing there, its errors would not make the form invalid.
   */
  private readonly linhas = signal<LinhaDaAlteracao[]>([]);
  protected readonly insumos = new Lista(
    this.linhas,
    procurarPor<LinhaDaAlteracao>(({ insumo }) => [insumo.nome]),
  );

  private readonly escolhas = valoresDe(this.movimentacao);
  /**
   * It is undefined until the first change, which `lote` treats as not counted. That agrees with
   * the form's first value, `quantidade`.
   */
  private readonly tipoAlteracao = toSignal(this.form.controls.tipoAlteracao.valueChanges);
  /**
   * While the configuration has not been read, `limitado` is false and the rows set no upper
   * limit; it is worked out again when the configuration arrives. An empty remark becomes null.
   */
  protected readonly lote = computed<Lote>(() => {
    const { operacao, observacao } = this.escolhas();
    const configuracao = this.configuracao();
    return {
      contado: this.tipoAlteracao() === 'quantidadeFinal',
      operacao,
      compra: this.movimentacao.compra,
      limitado: Boolean(configuracao && !configuracao.aceitarEstoqueNegativo),
      observacao: observacao || null,
    };
  });
  protected readonly textoQuantidade = textoQuantidade;

  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos',
    feito: 'Alteração em lote realizada com sucesso',
    duracao: AVISO_DO_ESTOQUE_MS,
    tituloDaFalha: 'Ocorreu um erro inesperado',
    falha: 'Tente novamente mais tarde ou contate o suporte.',
  });
  /** What is sent again because no answer came counts once. */
  private readonly chave = chaveUnica();

  constructor() {
    // A count has no direction, kind or reason, so these three are required only when something is
    // moved.
    effect(() => {
      const { operacao, tipo, motivoCorrecao } = this.movimentacao.controls;
      exigir(!this.lote().contado, [operacao, tipo, motivoCorrecao]);
    });
    // Runs when rows are added and when the `Lote` changes; new rows have no validators until
    // then. With 5 on hand, a limited stock and an outgoing operation, a row accepts 5 but not 6.
    // Switching to an incoming operation takes that maximum away.
    effect(() => {
      for (const linha of this.linhas()) linha.seguir(this.lote());
    });
  }

  protected errosDaQuantidade({ insumo }: LinhaDaAlteracao, minima: string): Record<string, string> {
    const { unidadeMedida } = insumo;
    // The keys are those of the validators that `seguir` sets in the row. `minima` is the wording
    // that comes before the smallest quantity of the item's unit.
    return {
      required: 'Obrigatório',
      min: `${minima} ${textoQuantidade(quantidadeMinimaDe(unidadeMedida), unidadeMedida)}`,
      max: 'A quantidade da saída não pode ser maior que o estoque atual',
    };
  }

  /** What is there already stays, also when it is no longer ticked. */
  protected async escolherInsumos(): Promise<void> {
    const insumosAtivos = this.linhas().map(({ insumo }) => insumo.id);
    const escolhidos = await this.navegacao.abrirModal<'EscolherInsumosPage', Insumo[]>('EscolherInsumosPage', {
      insumosAtivos,
    });
    // A dialog closed without a choice gives nothing to add. With items 1 and 2 in the list and 2
    // and 3 chosen, only 3 gets a new row, so what was typed for 2 is kept.
    const novas = (escolhidos ?? [])
      .filter(({ id }) => !insumosAtivos.includes(id))
      .map((insumo) => new LinhaDaAlteracao(insumo));
    for (const linha of novas) this.form.controls.linhas.push(linha);
    // A new array is needed for the signal to notice the change; pushing into the old one would
    // leave the list and the effects as they were.
    this.linhas.update((linhas) => [...linhas, ...novas]);
  }

  protected async salvar(): Promise<void> {
    // Gives the list a test for the rows with an error, so that they can be found among many.
    // Saving is called either way, as `Salvamento` has the notice for an incomplete form.
    if (this.form.controls.linhas.invalid) this.insumos.mostrar(({ invalid }) => invalid);
    await this.salvamento.salvar(() => this.registrar());
  }

  private async registrar(): Promise<void> {
    // Read once, so that the header and every row are written in the same mode.
    const lote = this.lote();
    const { data, operacao, tipo, motivoCorrecao } = this.movimentacao.ler();
    // The controls may still hold choices made before the person switched to counting; they are
    // not sent.
    const movimentacao = lote.contado
      ? { operacao: null, tipo: null, motivoCorrecao: null }
      : { operacao, tipo, motivoCorrecao };
    // What nobody has typed is no count: an order or a colleague may have changed it since it was read.
    const linhas = this.linhas().filter((linha) => !lote.contado || linha.controls.quantidadeFinal.dirty);
    // In a count, a row with 8 on hand and 10 typed sends 10 as `quantidadeFinal` and null as
    // `quantidade`; the difference is not worked out here. In a movement it is the other way
    // round, and a cost price goes along only for a purchase.
    const alteracoes = linhas.map((linha) => linha.ler(lote));
    const alteracao = { data, urlNotaFiscal: null, ...movimentacao, alteracoes };
    await intitularRecusa(
      'Não foi possível fazer alteração em lote',
      this.estoqueService.registrarEmLote(alteracao, this.chave),
    );
  }
}
