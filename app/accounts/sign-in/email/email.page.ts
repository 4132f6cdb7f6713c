/*
 * Lets a person sign in with e-mail and password, or sign up with the same two fields plus the
 * customer data. `cadastrando` picks the mode, and with it which forms count and which way
 * `confirmar` takes. Signing up makes the account first, then the customer document, then the
 * welcome; signing in hands over to the access service, which decides what comes next. Failures
 * from both ways end in one place, where they become a message.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { LocalService } from '../../../core/business-document/local.service';
import { NetworkService } from '../../../core/device/network.service';
import { Campo } from '../../../core/forms/campo';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { WppService } from '../../wpp.service';
import { aceitarCliente } from '../aceitar-cliente';
import { AcessoService } from '../acesso.service';
import { AuthService } from '../../auth.service';
import { CadastroService } from '../cadastro.service';
import { DadosDoCliente } from '../../dados-do-cliente/dados-do-cliente';
import { conferirForm, criarFormDoCliente, dadosDoForm } from '../../dados-do-cliente/form-do-cliente';
import { NascimentoDoCliente } from '../../dados-do-cliente/nascimento-do-cliente';
import { sairQuandoEntrarPorFora } from '../entrada-por-fora';
import { LogoDaEmpresa } from '../logo-da-empresa';
import { MostrarSenha } from '../../mostrar-senha';
import { OutrosAcessos } from '../outros-acessos';
import { avisoDaFalha } from './falha-de-acesso';

/** Sign-in and sign-up by e-mail and password. */
@Component({
  selector: 'page-email',
  imports: [
    CabecalhoTela,
    Campo,
    DadosDoCliente,
    IonButton,
    IonContent,
    IonInput,
    LogoDaEmpresa,
    MostrarSenha,
    NascimentoDoCliente,
    NgTemplateOutlet,
    OutrosAcessos,
    ReactiveFormsModule,
  ],
  templateUrl: './email.page.html',
  styleUrl: './email.page.scss',
})
export class EmailPage implements OnInit {
  private readonly acessoService = inject(AcessoService);
  private readonly authService = inject(AuthService);
  private readonly cadastroService = inject(CadastroService);
  private readonly networkService = inject(NetworkService);
  private readonly loadingService = inject(LoadingService);
  private readonly msgService = inject(MsgService);
  private readonly wppService = inject(WppService);
  private readonly localService = inject(LocalService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly aceitar = aceitarCliente({
    titulo: 'Não foi possível cadastrar',
    texto: 'Você precisa ser maior de 18 anos para realizar o seu cadastro em nossa plataforma.',
  });

  /** The person is on the way to placing an order. */
  readonly fecharPedido = input<boolean>();
  readonly criarConta = input<boolean>();

  /**
   * Starts from the input and can still be switched by the person. A new value of `criarConta`
   * would set it again.
   */
  protected readonly cadastrando = linkedSignal(() => Boolean(this.criarConta()));

  /**
   * These rules hold for signing in as well as signing up, so a password of five characters is
   * turned down before the auth service is asked.
   */
  protected readonly conta = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    senha: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(6)] }),
  });
  /**
   * Passed as a function so that the config is read when the form needs it, not fixed at the
   * moment the page is created.
   */
  protected readonly cliente = criarFormDoCliente(() => this.localService.config);

  constructor() {
    sairQuandoEntrarPorFora(this.fecharPedido);
  }

  ngOnInit(): void {
    // The empty object stands in when nothing is kept from WhatsApp, since destructuring null or
    // undefined would throw. Both fields then get null.
    const { nome, celular } = this.wppService.getWhatsAppStorage() ?? {};
    this.cliente.patchValue({ nome: nome || null, celular: celular || null });
  }

  protected trocarModo(): void {
    // Only the mode changes. Both forms belong to the page and keep what was typed when the person
    // switches back and forth.
    this.cadastrando.update((cadastrando) => !cadastrando);
  }

  protected async confirmar(): Promise<void> {
    // The connection is checked first, so without one the fields are neither marked nor validated.
    // The age condition inside `validar` comes after both.
    if (!this.networkService.exigirConexao() || !this.validar()) return;
    try {
      // The loading indicator spans the whole way, including the write and the step to the next
      // screen, and errors from any part of it reach the `catch`.
      await this.loadingService.durante(() => (this.cadastrando() ? this.cadastrar() : this.login()));
    } catch (erro) {
      this.avisar(erro);
    }
  }

  protected async esqueciSenha(): Promise<void> {
    // Hands over the address as typed so far, even if it is empty or not yet valid.
    await this.navegacao.abrirModal('EsqueciSenhaPage', { email: this.conta.value.email });
  }

  private validar(): boolean {
    this.conta.markAllAsTouched();
    // When signing in, the customer form is not checked at all, so its empty fields do not stand
    // in the way. When signing up it is checked before the result of the account form is looked
    // at, so mistakes in both are found in one go.
    const clienteValido = !this.cadastrando() || conferirForm(this.cliente);
    if (!clienteValido || this.conta.invalid) {
      this.msgService.exibirToast('Verifique todos os campos e tente novamente!');
      return false;
    }
    // Signing in skips the age condition. Signing up asks it last, when both forms are valid.
    return !this.cadastrando() || this.aceitar(this.cliente.value);
  }

  private async cadastrar(): Promise<void> {
    // The steps build on one another: the account has to exist before its document can be written.
    // If the write fails, the account stays signed in; the next press finds the same address,
    // skips making the account and repeats the write. The typed address is put in lower case for
    // that comparison, so capitals do not make it look like another one.
    const { email, senha } = this.conta.getRawValue();
    // A second try, after the account was made and its document could not be written.
    if (this.authService.email !== email.toLowerCase()) await this.authService.cadastrar(email, senha);
    // The address comes from the account and not from the field, so the document holds it as the
    // auth service knows it.
    await this.cadastroService.salvar({ ...dadosDoForm(this.cliente.value), email: this.authService.email }, 'email');
    await this.acessoService.darBoasVindas(this.fecharPedido());
  }

  private async login(): Promise<void> {
    const { email, senha } = this.conta.getRawValue();
    await this.authService.login(email, senha);
    // Reached after a successful sign-in. The tag 'email' tells the access service which way the
    // person came in.
    await this.acessoService.seguirDepoisDoAcesso(this.fecharPedido(), 'email');
  }

  private avisar(erro: unknown): void {
    // The failure is sorted once, and the two results are used independently: `inesperada` decides
    // whether it is reported, and a title decides between an alert and a brief toast.
    const { titulo, texto, inesperada } = avisoDaFalha(erro);
    if (inesperada) relatarAoBugsnag(erro);
    if (titulo) this.msgService.exibirAlert(titulo, texto);
    else this.msgService.exibirToast(texto);
  }
}
