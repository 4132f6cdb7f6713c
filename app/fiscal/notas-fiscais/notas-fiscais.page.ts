/*
 * Loads the receipts between the bounds of the chosen month, and offers search, totals, exports
 * and a menu of actions for each one. `mes` drives the data: a change starts a new query, whose
 * result feeds the list, the count and sum of authorized receipts, and the two reports. The
 * actions go out through `ContatoFiscal`, `NotaFiscalService` and `PrintService`, and none of them
 * edits the loaded receipts here. Exports and cancelling have to pass `SenhaAdmService` first.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  closeOutline,
  codeSlashOutline,
  documentOutline,
  documentTextOutline,
  gridOutline,
  openOutline,
  printOutline,
  refreshOutline,
  syncOutline,
  trashOutline,
} from 'ionicons/icons';
import { startWith, switchMap, timer } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { dinheiro } from '../../core/dinheiro';
import { abrirPdf, salvarPlanilha } from '../../core/export/exportar';
import { EscolhaMes } from '../../core/forms/escolha-mes';
import { Lista } from '../../core/lists/lista';
import { MenuDaLinha, type EntradaDoMenu } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataHora } from '../../core/time/data-hora';
import { diaEm } from '../../core/time/fuso';
import { MESES } from '../../core/time/meses';
import { limitesDe, periodoDe } from '../../core/time/periodos';
import { TipoImpressao } from '../../printing/impressao';
import { PrintService } from '../../printing/print.service';
import { ContatoFiscal } from '../contato-fiscal.service';
import { podeReenviar, StatusNotaFiscal, type NotaFiscal, type TipoNotaFiscal } from '../nota-fiscal';
import { NotaFiscalService } from '../nota-fiscal.service';
import { foiAutorizada, planilhaDasNotas, relatorioDasNotas, somar } from '../exportar-notas';
import { procurarNotas } from './procurar-notas';
import { situacaoDaNota } from '../situacao-da-nota';

// Runs once, when the module is loaded. Icons are found by their dashed names, so `trashOutline`
// serves 'trash-outline'.
addIcons({
  closeOutline,
  codeSlashOutline,
  documentOutline,
  documentTextOutline,
  gridOutline,
  openOutline,
  printOutline,
  refreshOutline,
  syncOutline,
  trashOutline,
});

/** Whoever leafs through the months looks at the last one. */
const PAUSA_MS = 700;

/** The fiscal receipts of a month. */
@Component({
  selector: 'page-notas-fiscais',
  imports: [EscolhaMes, IonButton, IonIcon, PARTES_DA_LISTA],
  templateUrl: './notas-fiscais.page.html',
  styleUrl: './notas-fiscais.page.scss',
})
export class NotasFiscaisPage {
  private readonly notaFiscalService = inject(NotaFiscalService);
  private readonly contatoFiscal = inject(ContatoFiscal);
  private readonly localService = inject(LocalService);
  private readonly printService = inject(PrintService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Year and month as text: '2030-03-05' is cut to '2030-03'. `escolhido` and the query below both
   * rely on this form.
   */
  protected readonly mes = signal(diaEm(new Date()).slice(0, 7));
  /** Undefined until those of the month have arrived. */
  private readonly todas = toSignal(
    toObservable(this.mes).pipe(
      switchMap((mes, vez) => {
        // The first day of the chosen month goes in as the reference day, so 'mesAtual' means that
        // month and not the present one.
        const { inicio, termino } = limitesDe(periodoDe('mesAtual', `${mes}-01`));
        const listar = () => this.notaFiscalService.listar(inicio, termino);
        // `vez` counts the months from 0, so the first one loads without a pause. For later ones
        // `switchMap` drops a timer or query that another choice has overtaken. Starting with
        // undefined clears the former month at once, so its receipts do not stand under the new
        // one.
        return timer(vez ? PAUSA_MS : 0).pipe(switchMap(listar), startWith(undefined));
      }),
      avisarFalha(),
    ),
  );
  protected readonly notas = new Lista(this.todas, procurarNotas);

  /**
   * Taken from the whole month and not from the rows that a search leaves, so typing does not
   * change the count or the total. While the month is loading both are 0.
   */
  private readonly autorizadas = computed(() => this.todas()?.filter(foiAutorizada) ?? []);
  protected readonly quantidadeEmitidas = computed(() => this.autorizadas().length);
  /**
   * The sum is in cents, and only the result is turned into reais: 3210 becomes 32.1. Adding
   * fractions of reais would gather rounding errors.
   */
  protected readonly totalEmitidas = computed(() => somar(this.autorizadas(), ({ total }) => total) / 100);

  /**
   * Read once, when the page is created; a later change of role does not reach it.
   */
  protected readonly gerencia = inject(AuthService).isGerencia();
  protected readonly podeExportar = computed(() => this.gerencia && this.notas.visiveis().some(foiAutorizada));
  protected readonly exibeContingencia = toSignal(
    this.notaFiscalService.existeAlgumaContingencia().pipe(avisarFalha()),
  );

  private readonly local = toSignal(this.localService.local$);
  protected readonly tipos = computed<TipoNotaFiscal[]>(() => {
    // Read only to make this depend on the business document. The two flags are plain properties,
    // which signals cannot track, so without this line the types would stay as they were first
    // computed.
    this.local();
    const { nfceHabilitada, nfeHabilitada } = this.notaFiscalService;
    return [...(nfceHabilitada ? ['NFC-e' as const] : []), ...(nfeHabilitada ? ['NF-e' as const] : [])];
  });

  /**
   * A template reaches only members of its class, so the imported functions are repeated here.
   */
  protected readonly dinheiro = dinheiro;
  protected readonly dataHora = dataHora;
  protected readonly situacaoDaNota = situacaoDaNota;
  protected readonly foiAutorizada = foiAutorizada;

  protected async abrirEditor(tipo: TipoNotaFiscal): Promise<void> {
    await this.navegacao.abrir('EditNotaFiscalPage', { tipo });
  }

  protected async abrirOpcoes(nota: NotaFiscal): Promise<void> {
    // Nothing more can be done with a cancelled receipt, so no menu opens.
    if (nota.status === StatusNotaFiscal.cancelado) return;
    await this.menuDaLinha.abrirCom({ titulo: 'Escolha uma opção' }, ...this.opcoes(nota));
  }

  protected abrirDanfe({ caminhoDanfe }: NotaFiscal): void {
    if (caminhoDanfe) abrirLinkExterno(caminhoDanfe);
  }

  protected async sincronizarTodas(): Promise<void> {
    const texto = 'Deseja realmente sincronizar as notas em contingência?';
    if (!(await this.msgService.perguntar('Sincronizar', texto))) return;
    await this.pedir(() => this.notaFiscalService.sincronizarContingencia(), 'Não foi possível sincronizar');
  }

  protected downloadXML(): Promise<unknown> {
    const { mes, ano } = this.escolhido();
    // The work is passed on as a function, so the download does not start before `comSenhaAdm`
    // calls it.
    return this.exportar(async () => {
      const baixar = () => this.notaFiscalService.downloadXML(mes, ano);
      const falha = "Não foi possível baixar os XML' das notas, tente novamente mais tarde";
      const andamento = 'Começando o download. Isso pode levar alguns minutos.';
      // The toast follows only a truthy result. The texts for a failure and for the wait are
      // handed to `executar`.
      if (await this.acaoService.executar(baixar, 'Ocorreu um erro inesperado!', falha, andamento)) {
        this.msgService.exibirToast('Download gerado com sucesso.');
      }
    });
  }

  protected exportarExcel(): Promise<unknown> {
    const { mes, ano } = this.escolhido();
    const nome = `NotasFiscais-${MESES[mes]}-${ano}-Varu.xlsx`;
    // Exports the whole loaded month, whatever is typed in the search; a month that is still
    // loading counts as empty.
    const salvar = () => salvarPlanilha(nome, planilhaDasNotas(this.todas() ?? []));
    return this.exportar(() => this.acaoService.executar(salvar, 'Falha ao exportar'));
  }

  protected gerarPDF(): Promise<unknown> {
    const { mes, ano } = this.escolhido();
    // Without a business document, or without settings for receipts in it, the report gets an
    // empty object.
    const def = this.localService.local?.defNotaFiscal ?? {};
    const relatorio = () => relatorioDasNotas(this.todas() ?? [], def, MESES[mes]!, ano);
    const abrir = () => abrirPdf(`NotasFiscais-${MESES[mes]}-${ano}.pdf`, relatorio());
    return this.exportar(() => this.acaoService.executar(abrir, 'Falha ao exportar'));
  }

  /**
   * Each export goes through here, so all three ask for the same permission.
   */
  private exportar(fazer: () => Promise<unknown>): Promise<boolean> {
    return this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.exportarNotasFiscais, fazer);
  }

  /** The month counted from 0, as the back end does. */
  private escolhido(): { mes: number; ano: number } {
    // '2030-03' gives 2030 and 3, and so `mes` 2. `MESES` is indexed with the same number, so the
    // shift by one must stay in this one place.
    const [ano, mes] = this.mes().split('-').map(Number) as [number, number];
    return { mes: mes - 1, ano };
  }

  /**
   * The status decides. What was not issued can be sent or deleted, and this includes drafts,
   * failures and receipts without a status. An authorized one can be opened, printed or cancelled.
   * One that is on its way matches neither case and gets no entries.
   */
  private opcoes(nota: NotaFiscal): EntradaDoMenu[] {
    // Adds the ending to the icon, so 'trash' becomes 'trash-outline'. An icon used for the first
    // time must also be registered with `addIcons` above.
    const opcao = (texto: string, icone: string, fazer: () => unknown) => ({
      texto,
      icone: `${icone}-outline`,
      // The async wrapper gives a promise even where `fazer` returns nothing, as with
      // `abrirDanfe`.
      abrir: async () => fazer(),
    });
    if (podeReenviar(nota)) {
      return [
        opcao('Emitir', 'document', () => this.emitir(nota)),
        { ...opcao('Excluir', 'trash', () => this.excluir(nota)), destrutiva: true },
      ];
    }
    if (!foiAutorizada(nota)) return [];
    // Issued in contingency and not yet made effective: only then is there something to
    // synchronize. A missing `contingenciaEfetiva` counts as not effective.
    const pendente = nota.contingencia && !nota.contingenciaEfetiva;
    return [
      ...(pendente ? [opcao('Sincronizar com o servidor', 'refresh', () => this.sincronizar(nota))] : []),
      opcao('Abrir', 'open', () => this.abrirDanfe(nota)),
      opcao('Imprimir', 'print', () => this.imprimirDanfe(nota)),
      opcao('Cancelar', 'close', () => this.cancelar(nota)),
    ];
  }

  private async emitir({ id, pedidoId }: NotaFiscal): Promise<void> {
    // A receipt of an order is requested by the id of that order, one written by hand by its own
    // id, which must then be set.
    await this.contatoFiscal.emitir(() =>
      pedidoId ? this.notaFiscalService.emitir(pedidoId) : this.notaFiscalService.emitirSemPedido(id!),
    );
  }

  private async imprimirDanfe({ id }: NotaFiscal): Promise<void> {
    // Passed as a callback, for `imprimir` to call. `void` drops the promise, because nobody waits
    // for the screen.
    const configurar = () => void this.navegacao.abrir('ImpressaoPage');
    await this.printService.imprimir(null, configurar, true, TipoImpressao.nfce, id);
  }

  private async sincronizar(nota: NotaFiscal): Promise<void> {
    const texto = `Deseja realmente sincronizar a NFC-e de referência ${nota.referencia}?`;
    if (!(await this.msgService.perguntar('Sincronizar nota em contingência', texto))) return;
    await this.pedir(() => this.notaFiscalService.sincronizarNf(nota), 'Não foi possível sincronizar');
  }

  private async cancelar(nota: NotaFiscal): Promise<void> {
    // Permission comes before the question, so whoever is refused is not asked to confirm
    // anything.
    if (!(await this.senhaAdmService.permitir(AcaoSenhaAdm.cancelarNotaFiscal))) return;
    const texto = 'Deseja realmente cancelar a nota fiscal?';
    const sim = await this.msgService.perguntar('CUIDADO', texto, { subtitulo: 'Cancelar NFC-e' });
    if (sim) await this.contatoFiscal.cancelar(nota);
  }

  private async excluir({ id, referencia }: NotaFiscal): Promise<void> {
    const subtitulo = `Excluir NFC-e de referência ${referencia ?? ''}`;
    if (!(await this.msgService.perguntar('CUIDADO', 'Deseja realmente EXCLUIR a nota fiscal?', { subtitulo }))) return;
    // Deletes by the receipt's own id, even if it belongs to an order.
    const excluir = () => this.notaFiscalService.excluir(id!);
    const falha = 'Ocorreu um erro inesperado. Tente novamente!';
    if (await this.acaoService.executar(excluir, 'Não foi possível excluir a NFC-e', falha)) {
      this.msgService.exibirToast('Excluído com sucesso!');
    }
  }

  /**
   * Takes the same arguments as `ContatoFiscal.pedir`, so a change there shows up here as a type
   * error. No answer, or one without a message, shows no toast.
   */
  private async pedir(...pedido: Parameters<ContatoFiscal['pedir']>): Promise<void> {
    const resposta = await this.contatoFiscal.pedir(...pedido);
    if (resposta?.msg) this.msgService.exibirToast(resposta.msg);
  }
}
