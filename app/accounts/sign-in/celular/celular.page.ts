/*
 * Signs a person in with a six-digit code that arrives by SMS or WhatsApp. Sending checks the
 * number, asks for the code under the loading indicator, and then switches the page to entering it
 * and starts the countdown. The sixth digit or the button confirms it and leads on to wherever the
 * access service decides. `metodo` ties the two halves together: confirming, sending again and the
 * messages all follow the channel last chosen. Failures are sorted by cause, and an expired or
 * invalid session leads straight to another sending.
 */
import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
  type OnInit,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { chatboxOutline, logoWhatsapp, mailOutline } from 'ionicons/icons';
import { filter } from 'rxjs';
import type { MetodoLogin } from '../../../core/business-document/config-local';
import { LocalService } from '../../../core/business-document/local.service';
import { Campo } from '../../../core/forms/campo';
import { Mascara } from '../../../core/forms/mascara';
import { LoadingService } from '../../../core/messages/loading.service';
import { MsgService } from '../../../core/messages/msg.service';
import { relatarAoBugsnag } from '../../../core/reporting/crash-reporters';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { WppService } from '../../wpp.service';
import { AcessoService } from '../acesso.service';
import { AuthService } from '../../auth.service';
import { sairQuandoEntrarPorFora } from '../entrada-por-fora';
import { LogoDaEmpresa } from '../logo-da-empresa';
import { OutrosAcessos } from '../outros-acessos';
import { Contagem } from './contagem';
import { causaDaFalha, quandoTentar } from './falha-do-codigo';

addIcons({ chatboxOutline, logoWhatsapp, mailOutline });

type Metodo = 'SMS' | 'WhatsApp';

/** A sending that fails without a known cause is repeated at once. */
const ENVIOS = 3;
const TAMANHO_DO_CODIGO = 6;
const ERRO_INESPERADO = 'Ocorreu um erro inesperado';

/** Sign-in by a code sent to the phone. */
@Component({
  selector: 'page-celular',
  imports: [
    CabecalhoTela,
    Campo,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    LogoDaEmpresa,
    Mascara,
    OutrosAcessos,
    ReactiveFormsModule,
  ],
  templateUrl: './celular.page.html',
  styleUrl: './celular.page.scss',
})
export class CelularPage implements OnInit {
  private readonly acessoService = inject(AcessoService);
  private readonly authService = inject(AuthService);
  private readonly loadingService = inject(LoadingService);
  private readonly msgService = inject(MsgService);
  private readonly wppService = inject(WppService);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * Can be read once the view is rendered. That holds for `prepararCaptcha`, which runs when a
   * sending is asked for and not while the page is being created.
   */
  private readonly lugarDoCaptcha = viewChild.required<ElementRef<HTMLElement>>('lugarDoCaptcha');

  /** The person is on the way to placing an order. */
  readonly fecharPedido = input<boolean>();
  readonly exibirEmail = input<boolean>();
  readonly criarConta = input<boolean>();

  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * Undefined until the business document has arrived, or when it names no sign-in methods.
   * `oferece` then answers false for whatever it is asked.
   */
  private readonly metodos = computed(() => this.local()?.config?.login);

  protected readonly metodo = signal<Metodo>('SMS');
  protected readonly codigoEnviado = signal(false);
  protected readonly contagem = new Contagem();
  /** Names the code that the installed app asked for. */
  private verificationId?: string;
  /**
   * The sixth digit and the button can both start a confirmation. This flag drops the second while
   * the first is still running.
   */
  private confirmando = false;

  /**
   * Fifteen characters are a mobile number with its mask: '(41) 99999-8888' just passes, and one
   * digit fewer fails. The code has no rule of its own here, because its length is checked where
   * it is used.
   */
  protected readonly form = new FormGroup({
    celular: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(15)] }),
    codigo: new FormControl('', { nonNullable: true }),
  });

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, so the subscription is
   * made here and not in `ngOnInit`. The countdown is stopped on leaving because its interval
   * would otherwise run on after the page is gone.
   */
  constructor() {
    inject(DestroyRef).onDestroy(() => this.contagem.parar());
    sairQuandoEntrarPorFora(this.fecharPedido);
    // The last digit is enough.
    this.form.controls.codigo.valueChanges
      .pipe(
        filter((codigo) => codigo.length === TAMANHO_DO_CODIGO),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.confirmar());
  }

  ngOnInit(): void {
    this.form.patchValue({ celular: this.wppService.getWhatsAppStorage()?.celular });
    // A code that an earlier screen asked for is no longer of interest.
    this.authService.windowRef = null;
  }

  protected oferece(metodo: MetodoLogin): boolean {
    return Boolean(this.metodos()?.includes(metodo));
  }

  protected async abrirEmail(): Promise<void> {
    await this.navegacao.abrir('EmailPage', { fecharPedido: this.fecharPedido(), criarConta: this.criarConta() });
  }

  /**
   * `metodo` is set before anything can fail, so that the failure message names the right channel.
   * `deNovo` marks a repeated request and has an effect for SMS alone. Failures of the sending are
   * handled here and do not reach the caller.
   */
  protected async enviar(metodo: Metodo, deNovo = false): Promise<void> {
    this.metodo.set(metodo);
    const { celular } = this.form.controls;
    celular.markAsTouched();
    if (celular.invalid) {
      this.msgService.exibirToast(metodo === 'SMS' ? 'Informe o número de celular.' : 'Informe o número do WhatsApp.');
      return;
    }
    try {
      await this.loadingService.durante(() => this.tentarEnviar(metodo, celular.value, deNovo));
      // These steps are reached after a successful sending, so a failed first one leaves the
      // person at the number. The reset gives the code an empty string, not null, because the
      // control is `nonNullable`; the subscription reads its length, finds 0 and confirms nothing.
      this.form.controls.codigo.reset();
      this.codigoEnviado.set(true);
      this.contagem.iniciar();
    } catch (erro) {
      this.avisarFalhaDoEnvio(erro);
    }
  }

  protected async trocarNumero(): Promise<void> {
    const pergunta = 'Deseja realmente criar a conta no app com outro número de celular?';
    if (!(await this.msgService.perguntar('Sair do celular atual', pergunta))) return;
    // Goes back a step before the form is emptied, and forgets the requested code along with the
    // number.
    this.voltarAoNumero();
    this.form.reset();
  }

  protected async avancar(): Promise<void> {
    // Serves a person who presses the button after a wrong code, when the six digits are still in
    // the field and no change of value starts the confirmation.
    if (this.form.value.codigo?.length === TAMANHO_DO_CODIGO) await this.confirmar();
    else this.msgService.exibirToast('Digite o código de 6 dígitos e tente novamente!');
  }

  private async confirmar(): Promise<void> {
    if (this.confirmando) return;
    this.confirmando = true;
    try {
      await this.loadingService.durante(() => this.entrar());
    } catch (erro) {
      // Awaited inside the `try` statement, so `confirmando` stays set while a replacement code is
      // being sent. `finally` frees it whatever the outcome, otherwise no later code could be
      // confirmed.
      await this.avisarFalhaDoCodigo(erro);
    } finally {
      this.confirmando = false;
    }
  }

  private async entrar(): Promise<void> {
    const { codigo } = this.form.getRawValue();
    // The id from the SMS request goes along here. For WhatsApp the code alone is handed over.
    if (this.metodo() === 'SMS') await this.authService.loginPorCelular(codigo, this.verificationId);
    else await this.authService.loginPorWhatsApp(codigo);
    await this.acessoService.seguirDepoisDoAcesso(this.fecharPedido(), 'celular');
  }

  /**
   * Repeats a sending whose failure has no known cause. With `ENVIOS` at 3, such failures on the
   * first and second try lead to another, and the third is thrown to `enviar`. A known cause, such
   * as too many attempts, is thrown on the first try, as repeating would not help.
   */
  private async tentarEnviar(metodo: Metodo, celular: string, deNovo: boolean): Promise<void> {
    for (let envio = 1; ; envio++) {
      try {
        // The `await` matters: without it a rejected promise would leave the loop past the
        // `catch`, and WhatsApp sendings would not be repeated.
        if (metodo === 'WhatsApp') return await this.authService.verificarWhatsApp(celular);
        // Stands inside the loop, so that a repeated SMS request gets a fresh element too.
        this.prepararCaptcha();
        this.verificationId = await this.authService.verificarCelular(celular, deNovo);
        return;
      } catch (erro) {
        if (causaDaFalha(erro) || envio === ENVIOS) throw erro;
      }
    }
  }

  /** Each check that a person asks for the code wants an element that no other has used. */
  private prepararCaptcha(): void {
    // The old check is torn down while its element is still in the page; after that the new
    // element takes its place.
    this.authService.destruirCaptcha();
    const lugar = document.createElement('div');
    lugar.id = 'recaptcha-container';
    this.lugarDoCaptcha().nativeElement.replaceChildren(lugar);
  }

  private avisarFalhaDoEnvio(erro: unknown): void {
    const metodo = this.metodo();
    relatarAoBugsnag(erro, { celular: `erro ao enviar código ${metodo === 'SMS' ? 'SMS' : 'por WhatsApp'}` });
    // Any other cause leaves the page at its present step, so a person who already has a code can
    // still enter it.
    if (causaDaFalha(erro) !== 'muitasTentativas') {
      this.msgService.exibirAlert(ERRO_INESPERADO, 'Não foi possível verificar o número. Tente novamente.');
      return;
    }
    // Too many requests send the person back to the number, where another one can be entered. The
    // message for WhatsApp can name a time, because `quandoTentar` reads the wait from the back
    // end's answer.
    this.voltarAoNumero();
    const texto =
      metodo === 'SMS'
        ? 'Muitas solicitações de SMS para o mesmo número. Tente novamente em alguns minutos!'
        : `Muitas solicitações de mensagens para o mesmo número. Tente novamente ${quandoTentar(erro, new Date())}!`;
    this.msgService.exibirAlert(ERRO_INESPERADO, texto);
  }

  /**
   * A wrong code leaves everything in place for another try. An expired code or invalid session
   * cannot be mended by typing, so a new code is sent without asking.
   */
  private async avisarFalhaDoCodigo(erro: unknown): Promise<void> {
    switch (causaDaFalha(erro)) {
      case 'codigoErrado':
        this.msgService.exibirToast('Código invalido. Tente novamente.');
        return;
      case 'expirou':
        return this.enviarOutro('expirou');
      case 'sessaoInvalida':
        return this.enviarOutro('inválida');
      default:
        // The browser has closed the database in which the sign-in is kept. Only a fresh page opens it again.
        if (erro instanceof Error && erro.name === 'InvalidStateError') location.reload();
        // `location.reload()` does not halt the script, so these lines also run when a reload has
        // been requested.
        relatarAoBugsnag(erro, { celular: 'erro ao confirmar número' });
        this.msgService.exibirAlert(ERRO_INESPERADO, 'Não foi possível acessar. Tente novamente.');
    }
  }

  private async enviarOutro(causa: string): Promise<void> {
    // `causa` completes the sentence, as in 'Confirmação SMS expirou. Tente novamente.'
    this.msgService.exibirToast(`Confirmação ${this.metodo()} ${causa}. Tente novamente.`);
    await this.enviar(this.metodo(), true);
  }

  /**
   * Clears what belongs to the requested code in both places, here and in the auth service, so
   * that a later confirmation cannot use an old request.
   */
  private voltarAoNumero(): void {
    this.codigoEnviado.set(false);
    this.verificationId = undefined;
    this.authService.windowRef = null;
  }
}
