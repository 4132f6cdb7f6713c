/*
 * Shows the stored delivery rules as switches and a price form, and writes changes back. Computed
 * signals read the stored rule from `local$`, while linked signals hold switch positions, which
 * may run ahead of it. Distance prices wait in the form until `salvar`; the other rules are
 * written from their own handlers. When `local$` brings a changed rule, its switch follows.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { distinctUntilChanged, filter, map } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import type { AjustesDaEntrega } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { dinheiro, numero } from '../../core/dinheiro';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { BotaoCadastrar } from '../../core/lists/botao-cadastrar';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { temTaxaUnica } from '../taxa-unica';
import { ListaBairros } from './bairros/lista-bairros';
import { problemaDasFaixas } from './por-km/faixas';
import { FormTaxaPorKm } from './por-km/form-taxa-por-km';
import { CamposTaxaPorKm } from './por-km/taxa-por-km';
import { RegraComValor } from './regra-com-valor/regra-com-valor';

/** How the business prices deliveries, and which addresses it accepts. */
@Component({
  selector: 'page-taxas',
  imports: [
    EnderecoEscrito,
    BotaoCadastrar,
    BotaoSalvar,
    CabecalhoTela,
    CamposTaxaPorKm,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonToggle,
    ListaBairros,
    RegraComValor,
  ],
  templateUrl: './taxas.page.html',
})
export class TaxasPage {
  private readonly localService = inject(LocalService);
  private readonly authService = inject(AuthService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly form = new FormTaxaPorKm();
  protected readonly equipe = this.authService.isEquipe();
  /**
   * Undefined until the first business arrives. Handlers that read it with `!` count on it being
   * there.
   */
  protected readonly local = toSignal(this.localService.local$.pipe(filter(Boolean), avisarFalha()));
  protected readonly gratis = computed(() => Boolean(this.local()?.isTaxaGratis));
  private readonly cobraPorKm = computed(() => Boolean(this.local()?.taxaPorKm?.isTaxaPorKm));
  private readonly cobraUmaTaxa = computed(() => temTaxaUnica(this.local()));
  private readonly daGratisPorValor = computed(() => numero(this.local()?.taxaGratisPorValor) !== 0);
  /**
   * `dirty` is no signal, so it is read again at each form event, `markAsPristine` included.
   */
  private readonly alterado = toSignal(this.form.events.pipe(map(() => this.form.dirty)));

  // A rule that was switched on and has no amount yet stays on the screen, whatever else changes in the business.
  /** Position of the distance switch. The pricing follows it when the prices are saved. */
  protected readonly porKm = linkedSignal(this.cobraPorKm);
  /**
   * A linked signal goes back to its source only when the source's value changes. With no fee
   * stored, `cobraUmaTaxa` stays false through unrelated updates, so they do not reset a switch
   * turned on by hand.
   */
  protected readonly umaTaxa = linkedSignal(this.cobraUmaTaxa);
  protected readonly gratisPorValor = linkedSignal(this.daGratisPorValor);
  /**
   * With the switch on and distance pricing not stored yet, saving is offered even for an
   * untouched form. Once it is stored, the form has to be dirty; with the switch off, saving is
   * not offered.
   */
  protected readonly mostrarSalvar = computed(() => this.porKm() && (this.alterado() || !this.cobraPorKm()));

  constructor() {
    // Compares the two members by content, so that a change elsewhere in the business does not
    // refill the form over what is being typed. `takeUntilDestroyed()` without an argument needs
    // the injection context of the constructor.
    this.localService.local$
      .pipe(
        filter(Boolean),
        map(({ taxaPorKm, isTaxaGratis }) => ({ taxaPorKm, isTaxaGratis })),
        distinctUntilChanged((antes, agora) => JSON.stringify(antes) === JSON.stringify(agora)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe(({ taxaPorKm, isTaxaGratis }) => this.form.preencher(taxaPorKm, isTaxaGratis));
  }

  /**
   * Moves the signal first, then asks or stores, and puts both toggle and signal back on refusal.
   * Switching on stores nothing here: `salvar` does that. If a single fee is stored and the
   * distance is switched on and off again without saving, the single fee's switch comes back on.
   */
  protected async alterarTipoTaxa({ target }: ToggleCustomEvent): Promise<void> {
    this.porKm.set(target.checked);
    const aceita = target.checked ? await this.ligarPorKm() : await this.desligarPorKm();
    if (!aceita) {
      target.checked = !target.checked;
      this.porKm.set(target.checked);
    }
    // The one fee for all was never taken back.
    if (!this.porKm()) this.umaTaxa.set(this.cobraUmaTaxa());
  }

  /** Free delivery for every address. The back end puts the fees aside, and brings them back. */
  protected async atualizarTaxa({ target }: ToggleCustomEvent): Promise<void> {
    const gratis = target.checked;
    const atualizou = await this.acaoService.executar(
      () => this.localService.atualizarTaxaGratis(this.local()!, gratis, this.porKm()),
      { aviso: 'Falha ao atualizar as taxas de entrega.' },
    );
    // `gratis` follows the stored business, which did not change, so the toggle has to be put back
    // by hand.
    if (!atualizou) {
      target.checked = !gratis;
      return;
    }
    const estado = gratis ? 'é grátis' : 'não é grátis';
    this.msgService.exibirAlert('Atualizado', `A taxa de entrega para todos os endereços agora ${estado}.`);
  }

  /**
   * Switched on without an amount, it stores nothing and waits for one. An amount that reads as
   * zero is refused unless it is exactly '0,00', which stores a fee of 0. Switching off stores
   * null.
   */
  protected readonly atualizarValorFixo = async (ligada: boolean, valor: string): Promise<void> => {
    if (ligada && !valor) return;
    if (ligada && numero(valor) === 0 && valor !== '0,00') {
      this.msgService.exibirToast('Digite um valor correto.');
      return;
    }
    const regra = ligada
      ? `vai ter o valor de ${dinheiro(valor)} para qualquer endereço`
      : 'não vai ter valor igual para qualquer endereço';
    await this.gravar({ valorTaxaQualquer: ligada ? numero(valor) : null }, `A taxa de entrega ${regra}.`);
  };

  /**
   * Unlike the single fee, zero counts here as no amount yet, even as '0,00'. The text is stored
   * as typed, and `daGratisPorValor` reads it through `numero`.
   */
  protected readonly atualizarGratisPorValor = async (ligada: boolean, valor: string): Promise<void> => {
    if (ligada && !numero(valor)) return;
    const regra = ligada
      ? `vai ser grátis para pedidos acima de ${dinheiro(valor)}.`
      : 'com regra por total do pedido não vai ser grátis';
    await this.gravar({ taxaGratisPorValor: ligada ? valor : null }, `A taxa de entrega ${regra}`);
  };

  protected async alteraBloqueioPedido(evento: ToggleCustomEvent): Promise<void> {
    // Follows the switch on the screen, which may differ from the stored pricing until the prices
    // are saved.
    const quem = this.porKm() ? 'Clientes acima do limite máximo de quilômetros' : 'Clientes sem bairro cadastrado';
    await this.acaoService.alternar(evento, (aceita) =>
      this.gravar(
        { 'config.permitePedidoSemBairroOuKm': aceita },
        `${quem}, ${aceita ? 'poderão' : 'não poderão'} fazer pedidos.`,
      ),
    );
  }

  protected async editarEndereco(): Promise<void> {
    if (this.mostrarSalvar()) {
      this.msgService.exibirToast('Salve os dados antes de alterar o endereço.');
      return;
    }
    // The editor gets a copy, so replacing members there leaves the address held by `local` as it
    // is.
    await this.navegacao.abrir('EditEnderecoPage', { isEnderecoLocal: true, endereco: { ...this.local()!.endereco } });
  }

  protected async cadastrarBairro(): Promise<void> {
    await this.navegacao.abrir('EditTaxasEntregaPage');
  }

  /** Stores the prices by distance, which from then on are the ones that count. */
  protected async salvar(): Promise<void> {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos.');
      return;
    }
    const taxaPorKm = this.form.ler(true);
    const problema = problemaDasFaixas(taxaPorKm);
    if (problema) {
      this.msgService.exibirAlert('Atenção', problema);
      return;
    }
    const salvou = await this.acaoService.executar(async () => {
      const { id, config } = this.local()!;
      // Goes along only when distance pricing starts; later saves send the prices alone. The map
      // setting is touched only if it is explicitly false, not if it is absent.
      const comecar: AjustesDaEntrega = {
        // One fee for all would go before the distance.
        valorTaxaQualquer: null,
        // Customers' addresses have to be found on the map from now on.
        ...(config?.cadastroEndereco?.googleMaps === false && { 'config.cadastroEndereco.googleMaps': true }),
      };
      await this.localService.atualizarEntrega(id!, { taxaPorKm, ...(!this.cobraPorKm() && comecar) });
      // Comes after the write, so a failed one leaves the form dirty and saving still on offer.
      this.form.markAsPristine();
    }, 'Falha ao salvar');
    if (salvou && (await this.perguntarSeVolta())) await this.navegacao.voltar();
  }

  private perguntarSeVolta(): Promise<boolean> {
    const texto = 'Suas configurações de taxas de entrega por KM foram salvas com sucesso.';
    return this.msgService.perguntar('Sucesso', texto, { nao: 'Continuar', sim: 'Voltar' });
  }

  /** False when the business does not want to complete its address, without which nothing can be measured. */
  private async ligarPorKm(): Promise<boolean> {
    // Changes the screen alone; the stored fee is cleared by `salvar`.
    this.umaTaxa.set(false);
    const { endereco } = this.local()!;
    if (endereco?.latitude && endereco.longitude) return true;
    const completar = await this.msgService.perguntar(
      'Aviso',
      'É necessário que você revise o endereço de cálculo da taxa para poder utilizar este recurso.\n\n\nDeseja fazer isso agora?',
    );
    if (completar) await this.navegacao.abrir('EditEnderecoPage', { isEnderecoLocal: true });
    return completar;
  }

  private async desligarPorKm(): Promise<boolean> {
    // Distance pricing was never stored, so there is nothing to write and the switch may simply go
    // off.
    if (!this.cobraPorKm()) return true;
    this.form.markAllAsTouched();
    // Switching off also stores the prices in the form, so they must be valid. False makes
    // `alterarTipoTaxa` turn the switch back on, as does a failed write.
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos e tente novamente.');
      return false;
    }
    return this.acaoService.executar(async () => {
      await this.gravar({ taxaPorKm: this.form.ler(false) }, 'Agora você cobra taxas de entrega por bairro.');
      this.form.markAsPristine();
    }, 'Falha ao salvar');
  }

  /**
   * The message appears only after the write has succeeded. A failure passes on to the caller:
   * `desligarPorKm` hands it to `executar`, `alteraBloqueioPedido` to `alternar`.
   */
  private async gravar(ajustes: AjustesDaEntrega, mensagem: string): Promise<void> {
    await this.localService.atualizarEntrega(this.local()!.id!, ajustes);
    this.msgService.exibirAlert('Atualizado', mensagem);
  }
}
