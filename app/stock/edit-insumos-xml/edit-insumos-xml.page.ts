/*
 * Takes the items of one invoice into the stock, one form line per item. Lines linked to an
 * existing stock item go in together as one purchase; the others each become a new stock item. The
 * service is asked by the invoice's key which places are already registered, on opening, before
 * each attempt and after a failed one, and those lines are concluded. A retry therefore carries on
 * with the rest.
 */
import { Component, computed, DestroyRef, effect, inject, input, signal, type OnInit } from '@angular/core';
import { FormArray } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { caretDownSharp } from 'ionicons/icons';
import { chaveUnica } from '../../core/chave-unica';
import type { Formato } from '../../core/forms/mascaras';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CampoQuantidade } from '../campo-quantidade';
import { CamposDoInsumo, sugerirCategoria } from '../campos-do-insumo';
import { proximoCodigo } from '../codigo-insumo';
import { paraOEstoque } from '../data-do-estoque';
import { AVISO_DO_ESTOQUE_MS } from '../aviso-do-estoque';
import { EstoqueService } from '../estoque.service';
import type { Insumo } from '../insumo';
import { lerCategorias, lerInsumos } from '../ler-do-estoque';
import { OperacaoMovimentacao, TipoMovimentacao } from '../movimentacao';
import type { ItemNotaCompra, ItensDaNota } from '../nota-de-compra';
import { textoQuantidade } from '../quantidade-estoque';
import { intitularRecusa } from '../recusa-do-estoque';
import { LinhaDaNota } from './linha-da-nota';

addIcons({ caretDownSharp });

const FALHA = 'Não foi possível importar o XML';

/** Brings what an invoice lists into the stock: each item adds to a stock item, or becomes a new one. */
@Component({
  selector: 'page-edit-insumos-xml',
  imports: [CampoQuantidade, CamposDoInsumo, IonCheckbox, IonIcon, PARTES_DO_EDITOR],
  templateUrl: './edit-insumos-xml.page.html',
  styleUrl: './edit-insumos-xml.page.scss',
})
export class EditInsumosXmlPage implements OnInit {
  readonly produtos = input.required<ItemNotaCompra[]>();
  readonly arquivo = input.required<File>();
  readonly dataNotaFiscal = input.required<string>();
  readonly chave = input<string>();

  private readonly estoqueService = inject(EstoqueService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly categorias = lerCategorias();
  /**
   * Also supplies the codes for the suggestions, the names behind the ids, and the items that
   * linked lines refer to.
   */
  private readonly lidos = lerInsumos();
  /** The newest first, by their codes. */
  protected readonly insumos = computed(() => this.lidos.dados()?.toSorted((a, b) => b.codigo.localeCompare(a.codigo)));

  /**
   * The same line objects stand in this signal and in the form array: the signal lets effects and
   * computed values follow them, the array lets Salvamento treat them as one form.
   */
  protected readonly linhas = signal<LinhaDaNota[]>([]);
  private readonly form = new FormArray<LinhaDaNota>([]);
  private readonly salvamento = new Salvamento(this.form, {
    incompleto: 'Verifique todos os campos',
    feito: 'Nota fiscal registrada com sucesso',
    duracao: AVISO_DO_ESTOQUE_MS,
    tituloDaFalha: 'Ocorreu um erro inesperado!',
    falha: 'Tente novamente mais tarde ou contate o suporte.',
  });
  /** An invoice without a key of its own is known to this screen only. */
  private readonly chaveAvulsa = chaveUnica();
  /**
   * Kept once the upload has succeeded, so another attempt does not upload the file again.
   */
  private urlNotaFiscal?: string;

  protected readonly nomeDoInsumo: Formato = {
    mask: /.*/,
    // The control holds the id while the field shows the name. Until the stock items are read, or
    // for an id not among them, it shows nothing.
    exibir: (id) => this.insumos()?.find((insumo) => insumo.id === id)?.nome ?? '',
  };
  protected readonly textoQuantidade = textoQuantidade;

  constructor() {
    // Runs again when the stock items arrive or the lines are set, whichever comes last.
    effect(() => this.sugerirCodigos());
    effect(() => {
      for (const { controls } of this.linhas()) sugerirCategoria(controls.categoriaId, this.categorias.dados());
    });
  }

  ngOnInit(): void {
    // The position in the invoice, counted from 0, becomes the line's lugar. The service reports
    // registered items by that number, so the order of produtos must be the same whenever this
    // invoice is imported.
    this.linhas.set(this.produtos().map((produto, lugar) => new LinhaDaNota(produto, lugar)));
    for (const linha of this.linhas()) this.form.push(linha);
    void this.categorias.ler();
    void this.lidos.ler();
    // Runs beside the two readings, so the screen can be used before the answer is there.
    void this.estoqueService.ouNada(this.conferirNota());
  }

  protected textoPreco(preco: number): string {
    // Three decimals in Brazilian notation: 2.5 becomes 2,500 and 1234.5 becomes 1.234,500.
    return preco.toLocaleString('pt-BR', { minimumFractionDigits: 3, maximumFractionDigits: 3 });
  }

  protected async escolherInsumo({ controls }: LinhaDaNota): Promise<void> {
    const insumos = this.insumos() ?? [];
    const escolhido = await this.navegacao.abrirModal<'EscolherInsumoPage', Insumo>('EscolherInsumoPage', { insumos });
    // Closing the list without a choice leaves an earlier link in place.
    if (escolhido) controls.insumo.setValue(escolhido.id);
  }

  protected async salvar(): Promise<void> {
    const salvou = await this.salvamento.salvar(() => intitularRecusa(FALHA, this.registrar()));
    // What got no answer may have come in all the same, and then can no longer be changed.
    if (!salvou) await this.estoqueService.ouNada(this.buscarPendentes());
  }

  /** Also those that will be linked get one: it is theirs when they become a new stock item after all. */
  private sugerirCodigos(): void {
    const codigos = this.insumos()?.map(({ codigo }) => codigo);
    // Without the existing codes a suggestion could collide with one of them, so none is made
    // until they are read.
    if (!codigos) return;
    for (const { controls, lugar } of this.linhas()) {
      // The line's place keeps suggestions apart: with 00012 as the highest code, place 0 gets
      // 00013 and place 2 gets 00015. A code the person has typed stays.
      if (controls.codigo.pristine) controls.codigo.setValue(proximoCodigo(codigos, lugar));
    }
  }

  /** Whoever imports an invoice again learns it before he has chosen anything. */
  private async conferirNota(): Promise<void> {
    // The screen may have been left during the request. The check on destroyRef then prevents a
    // message and a second departure.
    if ((await this.buscarPendentes()).length || this.destroyRef.destroyed) return;
    this.msgService.exibirAlert(FALHA, 'Esta nota fiscal já foi registrada. Confira o histórico de insumos.');
    await this.salvamento.sair();
  }

  /** What has not come into the stock yet, by an earlier try or another device. */
  private async buscarPendentes(): Promise<LinhaDaNota[]> {
    const registrados = await this.estoqueService.buscarItensDaNota(this.chaveDaNota);
    // Lines are concluded here and never reopened, so calling this repeatedly does no harm.
    for (const linha of this.linhas()) if (registrados.includes(linha.lugar)) linha.concluir();
    return this.linhas().filter((linha) => !linha.registrada());
  }

  private async registrar(): Promise<void> {
    // Asked afresh on each attempt, because an earlier one may have got through in part. If
    // nothing is pending, the saving counts as successful without sending anything.
    const pendentes = await this.buscarPendentes();
    if (!pendentes.length) return;
    this.urlNotaFiscal ??= await this.estoqueService.fazerUploadNotaFiscal(this.arquivo());
    const vinculadas = pendentes.filter((linha) => linha.vinculada());
    // The linked lines go first and as a whole. If that request fails, the error ends the method
    // before a new stock item is created, and both groups remain for the next attempt.
    if (vinculadas.length) await this.darEntrada(vinculadas, this.urlNotaFiscal);
    const novas = pendentes.filter((linha) => !linha.vinculada());
    await this.cadastrar(novas, this.urlNotaFiscal);
  }

  private async darEntrada(linhas: LinhaDaNota[], urlNotaFiscal: string): Promise<void> {
    const porId = new Map(this.insumos()?.map((insumo) => [insumo.id, insumo]));
    // The assertion relies on a linked line holding the id of an item from this list, which is
    // where escolherInsumo takes its choices from.
    const alteracoes = linhas.map((linha) => linha.comoAlteracao(porId.get(linha.controls.insumo.value)!));
    // Lines with a quantity of zero are missing from alteracoes but still counted in notaFiscal,
    // which is built from all the lines given. Otherwise they would stay pending.
    await this.estoqueService.registrarEmLote({
      data: this.data,
      operacao: OperacaoMovimentacao.ENTRADA,
      tipo: TipoMovimentacao.COMPRA,
      motivoCorrecao: null,
      urlNotaFiscal,
      // Where the invoice counts nothing, nothing moves.
      alteracoes: alteracoes.filter(({ quantidade }) => quantidade),
      notaFiscal: this.itensDaNota(linhas),
    });
    // Only after the service has accepted the batch; a failure leaves all these lines pending.
    for (const linha of linhas) linha.concluir();
  }

  /** All of them are tried, so that one refusal does not hold up the others. */
  private async cadastrar(linhas: LinhaDaNota[], urlNotaFiscal: string): Promise<void> {
    // Each line is concluded as soon as its own request succeeds. If the second of three is
    // refused, the first and third are done and the next attempt sends the second alone.
    const cadastros = await Promise.allSettled(
      linhas.map(async (linha) => {
        const { precoCusto } = linha.produto;
        // Every request names just its own line, so the service does not take the others for
        // registered. These values are spread last and win over equally named ones from the line.
        const compra = { data: this.data, precoCusto, urlNotaFiscal, notaFiscal: this.itensDaNota([linha]) };
        await this.estoqueService.cadastrarInsumo({ ...linha.comoInsumo(), ...compra });
        linha.concluir();
      }),
    );
    // The first refusal in the order of the lines is thrown, not the earliest in time, and it
    // makes the saving fail as a whole. With no lines there is nothing to find and the method ends
    // quietly.
    const falha = cadastros.find((cadastro) => cadastro.status === 'rejected');
    if (falha) throw falha.reason;
  }

  private itensDaNota(linhas: LinhaDaNota[]): ItensDaNota {
    // Lines at places 0 and 2 give itens of 0 and 2, the numbers that buscarPendentes later
    // compares with lugar.
    return { chave: this.chaveDaNota, itens: linhas.map(({ lugar }) => lugar) };
  }

  private get chaveDaNota(): string {
    return this.chave() ?? this.chaveAvulsa;
  }

  private get data(): string {
    // The movement is dated by the invoice, not by the moment of the import, and so stays the same
    // on a retry.
    return paraOEstoque(new Date(this.dataNotaFiscal()));
  }
}
