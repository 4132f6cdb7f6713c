/*
 * Edits two things on one screen: the printing settings of the business, held in the form, and the
 * choice of printers on this device, held in EscolhaDeImpressoras. The stored settings feed the
 * form through configExibida, and whether fiscal receipts are issued decides if printers are
 * chosen as a whole or by task. Either kind of change makes alteracao true, which drives saving
 * and the warning on leaving. Saving writes to the business first and to the device last.
 */
import { Component, computed, DestroyRef, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { cartOutline, documentOutline, printOutline, restaurantOutline, trashOutline } from 'ionicons/icons';
import { ambiente } from '../../core/ambiente';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Aparelho } from '../../core/device/aparelho';
import { abrirLinkExterno } from '../../core/device/link-externo';
import { criarChave, exigir } from '../../core/forms/chave';
import { editar } from '../../core/forms/edicao';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { Salvamento } from '../../core/forms/salvamento';
import { seguirLocal } from '../../core/forms/seguir-local';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { PrintService } from '../print.service';
import { configExibida } from './config-exibida';
import { EscolhaDeImpressoras, type ImpressoraNaTela } from './escolha-de-impressoras';

addIcons({ cartOutline, documentOutline, printOutline, restaurantOutline, trashOutline });

/** How the business prints, and on which of its printers this device does. */
@Component({
  selector: 'page-impressao',
  imports: [IonButton, IonIcon, IonRange, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './impressao.page.html',
  styleUrl: './impressao.page.scss',
})
export class ImpressaoPage {
  private readonly localService = inject(LocalService);
  private readonly printService = inject(PrintService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);

  /**
   * The number of copies must lie between 1 and 10, so 0 and 11 make the form invalid.
   */
  protected readonly form = new FormGroup({
    on: criarChave(),
    imprimeAuto: criarChave(),
    imprimeIngredientes: criarChave(),
    imprimeDetalhes: criarChave(),
    imprimeTaxaGratis: criarChave(),
    qntImpressoes: new FormControl(1, {
      nonNullable: true,
      validators: [Validators.required, Validators.min(1), Validators.max(10)],
    }),
    nomeProdutoNegrito: criarChave(),
    trocoNegrito: criarChave(),
    exibeNumeroItensPorQntProduto: criarChave(),
    tamanhoFonte: new FormControl(10, { nonNullable: true }),
    layoutProduto: new FormControl(3, { nonNullable: true }),
  });
  /**
   * The arrow function puts off reading alteracao, a field that is initialised only further down.
   */
  private readonly salvamento = new Salvamento(
    this.form,
    {
      incompleto: 'Verifique todos os campos e tente novamente!',
      feito: 'Salvo com sucesso!',
      falha: 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte.',
    },
    () => this.alteracao(),
  );
  private readonly local = seguirLocal(this.form, ({ impressora }) => configExibida(impressora ?? null));
  protected readonly valores = valoresDe(this.form);

  protected readonly utilizaNotaFiscal = computed(() => Boolean(this.local()?.defNotaFiscal?.emiteNf));
  /**
   * Takes utilizaNotaFiscal as a signal, so the rows follow when the setting loads or changes.
   * That field must therefore be declared above this one.
   */
  protected readonly impressoras = new EscolhaDeImpressoras(
    toSignal(this.printService.listarImpressoras().pipe(avisarFalha())),
    this.utilizaNotaFiscal,
  );
  protected readonly alteracao = computed(() => {
    // The form's dirty flag is no signal. Reading the values here makes the result be computed
    // again whenever they change.
    this.valores();
    return this.form.dirty || this.impressoras.mudou();
  });
  /**
   * Saving does not clear the changes held for the printers, so alteracao can still be true
   * afterwards. This flag keeps the warning from showing then.
   */
  private salvou = false;

  protected readonly programa = inject(Aparelho).instalado ? '' : ambiente.programaDeImpressao;
  protected readonly abrirSite = abrirLinkExterno;
  /**
   * Each valor is what layoutProduto holds, and 3 is the one the form starts with.
   */
  protected readonly layouts = [
    { valor: 1, nome: '(qnt) nome do produto', linhas: ['preço'] },
    { valor: 2, nome: '(qnt) nome do produto', linhas: ['total do produto'] },
    { valor: 3, nome: 'nome do produto', linhas: ['(qnt) x preço : total do produto'] },
    { valor: 4, nome: '(qnt) nome do produto', linhas: ['preço', 'adicionais e opções', 'total do produto'] },
  ];

  constructor() {
    // Passes true only while at least one printer is listed. A list that is still loading counts
    // the same as an empty one.
    effect(() => exigir(Boolean(this.impressoras.linhas()?.length), [this.form.controls.tamanhoFonte]));
    inject(DestroyRef).onDestroy(() => {
      if (this.alteracao() && !this.salvou) {
        this.msgService.exibirToast('ATENÇÃO: As alterações NÃO foram salvas.');
      }
    });
  }

  protected escolherLayout(layout: number): void {
    // A plain setValue leaves a control pristine, and alteracao would not count a layout picked
    // that way.
    editar(this.form.controls.layoutProduto, layout);
  }

  protected async excluir(impressora: ImpressoraNaTela): Promise<void> {
    const texto = 'A ação não poderá ser desfeita. Deseja realmente excluir esta impressora?';
    if (!(await this.msgService.perguntar('Confirmar exclusão', texto))) return;
    await this.acaoService.executar(async () => {
      // Success is announced only if remover resolves to a truthy value.
      if (await this.printService.remover(impressora)) this.msgService.exibirToast('Excluiu com sucesso.');
    }, 'Falha ao excluir');
  }

  protected async imprimirTeste(): Promise<void> {
    // Takes the values on the screen, so a size or number of copies can be tried before it is
    // saved.
    const { tamanhoFonte, qntImpressoes } = this.form.getRawValue();
    // Where fiscal receipts are issued, escolhidas holds only printers with the orders task, so
    // one that prints receipts alone gets no test.
    await this.acaoService.executar(
      () => this.printService.imprimirTeste(this.impressoras.escolhidas(), tamanhoFonte, Number(qntImpressoes)),
      'Falha na impressão',
    );
  }

  protected async salvar(): Promise<void> {
    await this.salvamento.salvar(async () => {
      // The steps run one after another, and a rejection skips the rest: the device's choice stays
      // as it was and salvou stays false. What was already written is not undone.
      await this.localService.atualizarImpressoraConfig(this.localService.id, this.form.getRawValue());
      // Only printers whose kitchen setting was touched are written, one at a time.
      for (const impressora of this.impressoras.comCozinhaAlterada()) {
        await this.printService.salvarSimplesImpressoraBd(impressora);
      }
      this.guardarEscolha();
      this.salvou = true;
    });
  }

  /** Of this device. A list that the screen does not show would go on printing. */
  private guardarEscolha(): void {
    // Undefined means that the list has not loaded. An empty list is a real answer and goes on to
    // empty all three stored lists.
    const linhas = this.impressoras.linhas();
    // Nobody has seen the printers yet, let alone chosen others.
    if (!linhas) return;
    // With receipts, cozinha on orders and caixa on receipts are stored as an empty general list,
    // [cozinha] for orders and [caixa] for receipts. Without receipts, the chosen printers go to
    // the general list and the other two are emptied.
    const porTarefa = this.utilizaNotaFiscal();
    const escolhidas = this.impressoras.escolhidas();
    this.printService.salvarImpressorasEscolhidas(porTarefa ? [] : escolhidas);
    this.printService.salvarImpressorasPedidos(porTarefa ? escolhidas : []);
    this.printService.salvarImpressorasNotasFiscais(porTarefa ? linhas.filter(({ nf }) => nf) : []);
  }
}
