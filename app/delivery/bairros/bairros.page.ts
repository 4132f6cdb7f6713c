/*
 * Lets somebody pick a neighbourhood from the fee table or type one that is missing, and leaves
 * the screen with a `BairroEscolhido`. The fee rows and the business's data arrive as signals;
 * `taxas` narrows the rows to what is searched, and `serve` checks a row against the city of the
 * address. Staff and customers share one form, but `cadastrar` parts them: staff store a new row
 * with its fee, customers only confirm a name. Both ways end in `fechar`.
 */
import { Component, computed, inject, input, signal, viewChild, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { filter, map } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import type { Endereco } from '../../core/business-document/endereco';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { LinhasDaLista } from '../../core/lists/linhas-da-lista';
import { Lista } from '../../core/lists/lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { valoresDe } from '../../core/forms/valores-do-form';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { BairroEscolhido } from '../bairro-escolhido';
import { nomeDeLugar } from '../nome-de-lugar';
import { porBairro } from '../por-bairro';
import type { TaxaEntrega } from '../taxa-entrega';
import { TaxaService } from '../taxa.service';
import { ehDaCidade, procurarBairros } from './procurar-bairros';

/** Chooses the neighbourhood of a delivery from the fee table. The staff can add a missing one with its fee. */
@Component({
  selector: 'page-bairros',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    Campo,
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonLabel,
    IonToggle,
    LinhasDaLista,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './bairros.page.html',
  styleUrl: './bairros.page.scss',
})
export class BairrosPage implements OnInit {
  /** For the staff: opens the form of a new row with this name. */
  readonly bairro = input<string | null>();
  /** The address that the neighbourhood is for. */
  readonly endereco = input<Endereco>();

  private readonly taxaService = inject(TaxaService);
  private readonly authService = inject(AuthService);
  private readonly localService = inject(LocalService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly sair = inject(NavegacaoService).saidaDaTela();
  private readonly conteudo = viewChild.required(IonContent);

  protected readonly equipe = this.authService.isEquipe();
  protected readonly confirmar = this.authService.isCliente() ? 'Confirmar' : 'Cadastrar';
  protected readonly legenda = this.equipe ? 'Bairro do cliente não está na lista' : 'Meu bairro não está na lista';

  protected readonly form = new FormGroup({
    novoBairro: new FormControl('', { nonNullable: true, validators: Validators.required }),
    valor: new FormControl('', { nonNullable: true, validators: Validators.required }),
    gratis: new FormControl(false, { nonNullable: true }),
  });
  protected readonly valores = valoresDe(this.form);
  /** The form for a neighbourhood that is not in the list is shown. */
  protected readonly naoExiste = signal(false);

  /**
   * Undefined until the table has arrived, which is why `confirmarNome` falls back to an empty
   * list.
   */
  private readonly todas = toSignal(this.taxaService.buscarTodos().pipe(map(porBairro), avisarFalha()));
  protected readonly taxas = new Lista(this.todas, procurarBairros);
  protected readonly semBairro = computed(() => {
    if (this.equipe) return 'Nenhum bairro cadastrado';
    const aviso = 'Não está cadastrado. Adicione o seu bairro. Após finalizar o pedido, vamos avaliar a entrega';
    return this.naoExiste() ? `${aviso}.` : aviso;
  });
  private readonly local = toSignal(this.localService.local$.pipe(filter(Boolean)));
  /**
   * Staff can add a neighbourhood at any time. For customers it depends on the business's setting,
   * and is false until its data are there.
   */
  protected readonly aceitaOutros = computed(
    () => this.equipe || Boolean(this.local()?.config?.permitePedidoSemBairroOuKm),
  );

  constructor() {
    const { gratis, valor } = this.form.controls;
    // A disabled control is left out of validation, so customers can send the form without a fee
    // although `valor` is required.
    if (!this.equipe) valor.disable();
    // Free delivery lifts the requirement of a fee in the same way.
    gratis.valueChanges.subscribe((ligada) => (ligada ? valor.disable() : valor.enable()));
  }

  /**
   * Inputs have no value yet in the constructor, so the name handed over is read here. For
   * customers it is ignored.
   */
  ngOnInit(): void {
    const bairro = this.bairro();
    if (!this.equipe || !bairro) return;
    this.form.controls.novoBairro.setValue(bairro);
    this.naoExiste.set(true);
  }

  /** While customers type a name, the list suggests what they may mean. */
  protected sugerir(): void {
    this.taxas.busca.set(this.form.controls.novoBairro.value);
  }

  protected async escolherBairro(taxa: TaxaEntrega): Promise<void> {
    // The form is hidden even if the row is then refused for its city.
    this.naoExiste.set(false);
    if (!this.serve(taxa)) {
      this.msgService.exibirToast('Este bairro não corresponde a cidade do endereço. Tente novamente!');
      return;
    }
    const { bairro = '', valor } = taxa;
    const escolhido = { bairro, ...this.lugarDa(taxa) };
    // Staff get the row's fee with the result; customers get just the name and the place.
    await this.fechar(this.equipe ? { ...escolhido, gratis: false, valor } : { ...escolhido, naoExiste: false });
  }

  protected async exibirCadastro(): Promise<void> {
    const busca = this.taxas.busca();
    // What was searched in vain becomes the new name; without a search, the field keeps what it
    // holds.
    if (busca) this.form.controls.novoBairro.setValue(busca);
    this.naoExiste.set(true);
    await this.subir();
  }

  protected async cadastrar(): Promise<void> {
    this.form.markAllAsTouched();
    // Not awaited: checking and saving go on while the page scrolls.
    void this.subir();
    if (this.form.invalid) return;
    await this.acaoService.executar(
      () => (this.equipe ? this.cadastrarTaxa() : this.confirmarNome()),
      'Erro ao confirmar bairro',
      'Ocorreu um erro inesperado. Tente novamente ou entre em contato!',
    );
  }

  private async cadastrarTaxa(): Promise<void> {
    // `getRawValue` includes disabled controls; `value` would lack `valor` when delivery is free,
    // since the toggle disables it.
    const { novoBairro: bairro, valor, gratis } = this.form.getRawValue();
    const taxa = { bairro, valor: gratis ? 0 : valor };
    const cidade = this.cidadeDaTaxa();
    // The page closes only after the row is stored. If storing fails, the error goes up to
    // `executar` and the form stays open with what was typed.
    await this.taxaService.cadastrar({ ...taxa, ...cidade });
    await this.fechar({ ...taxa, ...this.lugarDa(cidade), gratis });
  }

  /** A name that is in the list after all counts as chosen from it. */
  private async confirmarNome(): Promise<void> {
    const { novoBairro: bairro } = this.form.getRawValue();
    const iguais = (this.todas() ?? []).filter((taxa) => nomeDeLugar(taxa.bairro) === nomeDeLugar(bairro));
    // Several cities may have a neighbourhood of the same name, so a row that fits the address
    // goes first. If none fits, the first one still goes to `escolherBairro`, which turns it down
    // with a message instead of passing the name off as unknown.
    const escolhida = iguais.find((taxa) => this.serve(taxa)) ?? iguais[0];
    await (escolhida ? this.escolherBairro(escolhida) : this.fechar({ bairro, naoExiste: true }));
  }

  private cidadeDaTaxa(): Pick<TaxaEntrega, 'outraCidade' | 'cidade'> {
    const cidade = this.endereco()?.cidade;
    const daEmpresa = this.local()?.endereco?.cidade;
    // Both cities must be known and differ. With an address in Curitiba and a business in Pinhais
    // the row gets `outraCidade: true` and 'Curitiba'; if either city is missing, it counts as the
    // business's own and `cidade` is null.
    const outraCidade = Boolean(cidade && daEmpresa && nomeDeLugar(cidade) !== nomeDeLugar(daEmpresa));
    return { outraCidade, cidade: outraCidade ? cidade : null };
  }

  private lugarDa({ outraCidade, cidade }: Pick<TaxaEntrega, 'outraCidade' | 'cidade'>) {
    const empresa = this.local()?.endereco;
    // A row of another city knows no state, so `uf` is left out rather than filled with that of
    // the business.
    return outraCidade ? { cidade } : { cidade: empresa?.cidade, uf: empresa?.uf };
  }

  private serve(taxa: TaxaEntrega): boolean {
    return ehDaCidade(taxa, this.endereco(), this.local()?.endereco?.cidade);
  }

  private async subir(): Promise<void> {
    await this.conteudo().scrollToTop(200);
  }

  private fechar(resultado: BairroEscolhido): Promise<void> {
    return this.sair(resultado);
  }
}
