/*
 * Collects the data still needed from a person who has signed in without being a customer, and has
 * them written as a customer document. What the sign-in knows fills the fields first, and what is
 * kept from WhatsApp fills the gaps. Sending passes through both forms and the age check, then the
 * document is written, and the welcome follows last. The other way out signs the person out and
 * leads to the e-mail page.
 */
import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { LocalService } from '../../../core/business-document/local.service';
import { Campo } from '../../../core/forms/campo';
import { EMAIL } from '../../../core/forms/padroes';
import { AcaoService } from '../../../core/messages/acao.service';
import { MsgService } from '../../../core/messages/msg.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { WppService } from '../../wpp.service';
import { aceitarCliente } from '../aceitar-cliente';
import { AcessoService } from '../acesso.service';
import { AuthService } from '../../auth.service';
import { CadastroService } from '../cadastro.service';
import { celularDaConta } from '../../celular-da-conta';
import { DadosDoCliente } from '../../dados-do-cliente/dados-do-cliente';
import { conferirForm, criarFormDoCliente, dadosDoForm } from '../../dados-do-cliente/form-do-cliente';
import { NascimentoDoCliente } from '../../dados-do-cliente/nascimento-do-cliente';
import { LogoDaEmpresa } from '../logo-da-empresa';
import type { TagCadastro } from '../../usuario';

/** Makes a customer of whoever has signed in for the first time. */
@Component({
  selector: 'page-cadastro',
  imports: [
    CabecalhoTela,
    Campo,
    DadosDoCliente,
    IonButton,
    IonContent,
    IonInput,
    LogoDaEmpresa,
    NascimentoDoCliente,
    ReactiveFormsModule,
  ],
  templateUrl: './cadastro.page.html',
  styleUrl: './cadastro.page.scss',
})
export class CadastroPage implements OnInit {
  private readonly authService = inject(AuthService);
  private readonly acessoService = inject(AcessoService);
  private readonly cadastroService = inject(CadastroService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly wppService = inject(WppService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly aceitar = aceitarCliente({
    titulo: 'Desculpe',
    texto: 'Você precisa ser maior de 18 anos para cadastrar no aplicativo.',
  });

  /** The person is on the way to placing an order. */
  readonly fecharPedido = input<boolean>();
  /** How the person signed in. */
  readonly tag = input<TagCadastro>();

  private readonly local = toSignal(inject(LocalService).local$);
  protected readonly config = computed(() => this.local()?.config);

  /** What the sign-in itself has proven. */
  protected readonly conta = {
    nome: this.authService.nome,
    email: this.authService.email,
    celular: celularDaConta(this.authService.phone),
  };
  /**
   * An address that came with the sign-in carries no rule here. Otherwise the pattern applies,
   * which Angular lets pass on an empty field, so the e-mail may be left out.
   */
  protected readonly form = new FormGroup({
    email: new FormControl(this.conta.email ?? null, this.conta.email ? [] : Validators.pattern(EMAIL)),
  });
  /**
   * The signal itself is handed over, not its value: the config can still be undefined while the
   * page is being created.
   */
  protected readonly cliente = criarFormDoCliente(this.config);

  ngOnInit(): void {
    const contato = this.wppService.getWhatsAppStorage();
    // The number from the sign-in goes before the one from WhatsApp. `||` also passes over an
    // empty string, and with neither source the field gets null.
    const celular = this.conta.celular || contato?.celular || null;
    this.cliente.patchValue({ nome: this.conta.nome || contato?.nome || null, celular });
    // A number filled in here no longer has to meet the rules for typed ones, whichever of the two
    // sources it came from. Without a number the rules stay, and the person has to type a valid
    // one.
    if (celular) this.cliente.controls.celular.clearValidators();
  }

  protected async continuar(): Promise<void> {
    if (!this.validar()) return;
    const { email } = this.form.value;
    // What was typed goes first, without blanks around it. A field holding two spaces trims to an
    // empty string, so the account's address is taken, or null if there is none. `salvar` leaves a
    // null out for a person the business knows already.
    const dados = { ...dadosDoForm(this.cliente.value), email: email?.trim() || this.conta.email || null };
    await this.acaoService.executar(
      async () => {
        // The welcome waits for the document. If writing fails it is not reached, and the person
        // can send the same form again, because `salvar` may be repeated.
        await this.cadastroService.salvar(dados, this.tag());
        await this.acessoService.darBoasVindas(this.fecharPedido());
      },
      'Erro ao cadastrar',
      'Tente novamente ou entre em contato conosco!',
    );
  }

  protected async abrirEmail(): Promise<void> {
    const pergunta = 'Deseja realmente criar a conta no app com outro e-mail?';
    if (!(await this.msgService.perguntar('Sair do e-mail atual', pergunta))) return;
    // Signing out comes first, so the e-mail page opens without the old account. This page is
    // removed afterwards, since `conta` was read once at its creation and would still show the
    // account just left.
    await this.authService.sair();
    await this.navegacao.abrir('EmailPage');
    await this.navegacao.remover('CadastroPage');
  }

  private validar(): boolean {
    this.form.markAllAsTouched();
    // The customer form is checked on the left of `||`, so it is checked even when the e-mail is
    // wrong too.
    if (!conferirForm(this.cliente) || this.form.invalid) {
      this.msgService.exibirToast('Para cadastrar, verifique todos os campos e tente novamente!');
      return false;
    }
    // The age condition is asked last, when both forms are already valid. A refusal here keeps
    // `continuar` from writing anything.
    return this.aceitar(this.cliente.value);
  }
}
