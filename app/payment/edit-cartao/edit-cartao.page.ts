/*
 * Takes a card in two steps, first its holder and then the card itself, and registers it with the
 * acquirer of the chosen type. Both forms are mirrored into signals, from which the type, the
 * acquirer, the brand and the completeness of each step are derived. `salvar` runs the checks in
 * order and stops at the first that fails; `registrar` then does the remote work. When a lost card
 * is typed in again, `ngOnInit` fills in what is still known of it.
 */
import { Component, computed, effect, inject, input, signal, viewChild, type OnInit } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import type { CheckboxCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { cardOutline, personOutline } from 'ionicons/icons';
import { catchError, distinctUntilChanged, from, map, of, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AcaoService } from '../../core/messages/acao.service';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../core/messages/msg.service';
import { textoDaRecusa } from '../../core/messages/texto-da-recusa';
import { Recusa } from '../../core/recusa';
import { relatarAoBugsnag } from '../../core/reporting/crash-reporters';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { ClienteService } from '../../customers/cliente.service';
import { NomeAdquirente } from '../../orders/record/pedido';
import { pagamentoDoCartao, type CartaoNovo, type TipoCartao } from '../cartao';
import { MercadoPagoService } from '../mercado-pago.service';
import { PagamentoOnlineService } from '../pagamento-online.service';
import { CartoesAceitos } from './cartoes-aceitos';
import { codigoDeSeguranca, nomeImpresso, numeroDoCartao, vencimento } from './digitar-cartao';
import { EnderecoDeCobranca } from './endereco-de-cobranca/endereco-de-cobranca';
import { criarFormDoCartao, criarFormDoTitular, exigirTitular, lerCartao, preencherComCartao } from './form-do-cartao';
import { FormMercadoPago } from './form-mercado-pago/form-mercado-pago';

// Registers the icons by name, so that the template can refer to them.
addIcons({ cardOutline, personOutline });

const CARTAO_RECUSADO = 'Não foi possível salvar o cartão';
const VERIFIQUE = 'Verifique os dados do cartão e tente novamente.';
/** As it stands in the field, with its spaces. */
const NUMERO_RECONHECIVEL = 13;

/** A customer registers a card for payments in the app. It closes with the stored `Cartao`, or without a result. */
@Component({
  selector: 'page-edit-cartao',
  imports: [
    CabecalhoTela,
    Campo,
    EnderecoDeCobranca,
    FormMercadoPago,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonItem,
    IonList,
    Mascara,
    ReactiveFormsModule,
  ],
  providers: [CartoesAceitos],
  templateUrl: './edit-cartao.page.html',
  styleUrl: './edit-cartao.page.scss',
})
export class EditCartaoPage implements OnInit {
  /** A saved card that the acquirer has lost, to be typed in again, and its security code. */
  readonly cartaoId = input<string | null>();
  readonly cvv = input<string | null>();

  private readonly authService = inject(AuthService);
  private readonly clienteService = inject(ClienteService);
  private readonly pagamentoOnlineService = inject(PagamentoOnlineService);
  private readonly mercadoPagoService = inject(MercadoPagoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  /**
   * The forms are initialised further down, so they are read inside a callback. Unsaved typing in
   * either of them counts as a change.
   */
  private readonly sair = perguntarAoSair(() => this.formDadosTitular.dirty || this.formDadosCartao.dirty);
  private readonly cobranca = viewChild(EnderecoDeCobranca);
  private readonly formMercadoPago = viewChild(FormMercadoPago);
  protected readonly aceitos = inject(CartoesAceitos);

  protected readonly mascaras = { codigoDeSeguranca, nomeImpresso, numeroDoCartao, vencimento };
  /**
   * Field initialisers run from top to bottom: `cliente` reads `authService`, which has to be
   * injected above this line.
   */
  protected readonly formDadosTitular = criarFormDoTitular(this.cliente);
  protected readonly formDadosCartao = criarFormDoCartao(this.cliente?.nome, null);
  private readonly titular = valoresDe(this.formDadosTitular);
  private readonly cartao = valoresDe(this.formDadosCartao);

  protected readonly etapa = signal<'dadosTitular' | 'dadosCartao'>('dadosTitular');
  protected readonly title = computed(() => (this.cartaoId() ? 'Informe os Dados do Cartão' : 'Novo Cartão'));
  private readonly tipoEscolhido = signal<TipoCartao | undefined>(undefined);
  /** Where there is only one type, nobody has to choose it. */
  protected readonly tipoCartao = computed(() => {
    const tipos = this.aceitos.tipos();
    // An explicit choice wins. With credit and debit on offer and nothing chosen the result is
    // undefined; with debit alone it is DEBITO.
    return this.tipoEscolhido() ?? (tipos.length === 1 ? tipos[0]!.value : undefined);
  });
  /** Until a type is chosen, the fields of the holder go by the credit card's. */
  private readonly adquirente = computed(() => this.aceitos.adquirente(this.tipoCartao() ?? 'CREDITO'));
  /**
   * Decides whether an issuer is read from the hidden form and whether a token is fetched before
   * the card is saved.
   */
  protected readonly isAdquirenteMercadoPago = computed(() => this.adquirente()?.nome === NomeAdquirente.mercadoPago);

  /** The brand of the number that is in the field now, in lower case. */
  protected readonly cardFlag = toSignal(
    this.formDadosCartao.controls.numero.valueChanges.pipe(
      distinctUntilChanged(),
      // An answer about an earlier number comes too late.
      switchMap((numero) => (numero.length >= NUMERO_RECONHECIVEL ? this.buscarBandeira(numero) : of(undefined))),
    ),
  );
  protected readonly cardFlagIcon = computed(() => this.pagamentoOnlineService.bandeira(this.cardFlag()));

  /**
   * The lengths are asked for even when the acquirer leaves these fields optional. A formatted CPF
   * such as 123.456.789-09 has exactly 14 characters. `valid` is no signal, so this is worked out
   * again when the values change.
   */
  protected readonly dadosTitularCompleto = computed(() => {
    const { nomeCompleto, email, documento, contato } = this.titular();
    const longos = nomeCompleto.length >= 5 && email.length >= 5 && documento.length >= 14 && contato.length >= 14;
    return longos && this.formDadosTitular.valid;
  });
  protected readonly dadosCartaoCompleto = computed(() => {
    const { numero, nomeCartao, vencimento: data, cvv } = this.cartao();
    const longos = numero.length > 18 && nomeCartao.length > 5 && data.length > 4 && cvv.length >= 3;
    return longos && this.formDadosCartao.valid;
  });
  /**
   * The keys must stay equal to the ids of the inputs in `FormMercadoPago`, which looks up each
   * field by its key. The card number goes there without its spaces.
   */
  protected readonly espelho = computed(() => {
    const { email, documento } = this.titular();
    const { numero, nomeCartao, vencimento: data, cvv } = this.cartao();
    return {
      cardNumber: numero.replace(/\D/g, ''),
      expirationDate: data,
      securityCode: cvv,
      cardholderName: nomeCartao,
      cardholderEmail: email,
      identificationNumber: documento,
    };
  });

  constructor() {
    // Runs again whenever the acquirer changes. As long as there is none, its name is undefined
    // and the holder's fields are required.
    effect(() => exigirTitular(this.formDadosTitular, this.adquirente()?.nome !== NomeAdquirente.cielo));
    const { numero } = this.formDadosCartao.controls;
    // `takeUntilDestroyed` without an argument needs an injection context, so this subscription
    // belongs in the constructor.
    numero.valueChanges.pipe(distinctUntilChanged(), takeUntilDestroyed()).subscribe(() => this.aceitarBandeira());
  }

  ngOnInit(): void {
    // Inputs have no value yet in the constructor. The code set here survives the filling in of
    // the lost card, because `preencherComCartao` does not touch that field.
    const cvv = this.cvv();
    if (cvv) this.formDadosCartao.patchValue({ cvv });
    void this.lerCartaoPerdido();
  }

  protected continuar(): void {
    // Untouched fields would otherwise not count as visited, and the customer might not see which
    // one is wrong.
    this.formDadosTitular.markAllAsTouched();
    if (this.formDadosTitular.valid) this.etapa.set('dadosCartao');
    else this.msgService.exibirAlert('Aviso', 'Verifique os dados do titular e tente novamente.');
  }

  protected anterior(): void {
    this.etapa.set('dadosTitular');
  }

  protected definirTipoCartao(tipo: TipoCartao, { target }: CheckboxCustomEvent): void {
    this.tipoEscolhido.set(tipo);
    // A brand refused for the previous type may be accepted for this one, so the old refusal is
    // lifted until the next save.
    this.aceitarBandeira();
    // A second tap on the chosen type does not take the choice back.
    target.checked = true;
  }

  protected async salvar(): Promise<void> {
    const tipo = this.tipoCartao();
    if (this.formDadosTitular.invalid) {
      // The type was chosen afterwards, and its acquirer wants to know more.
      this.anterior();
      // The form is still invalid, so this does not move on again: it marks the fields as touched
      // and shows the alert on the holder's step.
      this.continuar();
      return;
    }
    // The validation comes first so that the fields are marked even when no type is chosen. The
    // second test also narrows `tipo` for the code below.
    if (!this.validarFormCartao(tipo) || !tipo) {
      this.msgService.exibirAlert('Dados inválidos', 'Verifique os dados do cartão e tente novamente!');
      return;
    }
    // Undefined both when no address is chosen and when the address component is not on the
    // screen.
    const enderecoCobranca = this.cobranca()?.escolhido();
    if (!enderecoCobranca) {
      this.msgService.exibirAlert('Dados incompletos', 'Informe o endereço da cobrança e tente novamente!');
      return;
    }
    const lido = lerCartao(this.formDadosTitular, this.formDadosCartao, tipo, this.cardFlag());
    // This is the name printed on the card. "ANA SILVA" gives two parts and passes; "ANA " is
    // trimmed to one part and is turned down.
    if (lido.nome.trim().split(' ').length < 2) {
      this.msgService.exibirAlert('Aviso', 'Digite o nome completo!');
      return;
    }
    // A type is certain here, so this is that type's own acquirer and not the fallback to credit.
    // It is null if the acquirer has gone in the meantime.
    const adquirente = this.adquirente();
    if (!adquirente) {
      this.msgService.exibirAlert(CARTAO_RECUSADO, VERIFIQUE);
      return;
    }
    // Null is a valid outcome: the card is saved even if the script has not found the issuer.
    const emissorId = this.isAdquirenteMercadoPago() ? (this.formMercadoPago()?.emissorId ?? null) : null;
    await this.acaoService.executar(
      () => this.registrar({ ...lido, adquirenteId: adquirente.id, emissorId, enderecoCobranca }),
      'Não foi possível salvar',
      'Ocorreu um erro inesperado. Tente novamente ou entre em contato conosco!',
    );
  }

  private async registrar(cartao: CartaoNovo): Promise<void> {
    if (this.isAdquirenteMercadoPago()) {
      // `lerCartao` has already widened the year: "12/27" arrives as "12/2027" and splits into
      // "12" and "2027".
      const [mes, ano] = cartao.dataVencimento.split('/');
      // The token comes before anything is stored, so a card without one leaves neither document
      // nor payment method behind. An error thrown here bypasses the translation in the `catch`
      // below.
      const token = await this.mercadoPagoService.getCardToken(cartao, mes!, ano!);
      if (!token) {
        this.msgService.exibirAlert(CARTAO_RECUSADO, VERIFIQUE);
        return;
      }
      // Changes the argument itself, which `salvar` has built for this call alone. Both requests
      // below then carry the token.
      cartao.token = token.id;
    }
    try {
      await this.guardarDocumento(this.formDadosTitular.getRawValue().documento);
      await this.pagamentoOnlineService.salvarUsuario({ metodoPagamento: pagamentoDoCartao(cartao) });
      const { resultado } = await this.pagamentoOnlineService.salvarCartao({ cartao });
      // An answer without a card counts as a refusal. The page stays open with what was typed.
      if (!resultado?.cartao) {
        this.msgService.exibirAlert(CARTAO_RECUSADO, VERIFIQUE);
        return;
      }
      this.msgService.exibirToast('Salvo com sucesso!');
      await this.sair({ ...resultado.cartao });
    } catch (erro) {
      // A refusal with a readable text is thrown on as a `Recusa` with that text; other errors go
      // on unchanged to `acaoService`.
      const recusa = textoDaRecusa(erro);
      throw recusa ? new Recusa(VERIFIQUE, recusa) : erro;
    }
  }

  /** The business asks a customer for his CPF or CNPJ only once. */
  private async guardarDocumento(documento: string): Promise<void> {
    const digitos = documento.replace(/\D/g, '').length;
    // Eleven digits make a CPF and fourteen a CNPJ. With any other count, including an empty
    // field, nothing is stored.
    const campo = digitos === 11 ? 'cpf' : digitos === 14 ? 'cnpj' : undefined;
    if (!campo) return;
    const { usuario, uid } = this.authService;
    // Without an account the document is written on every save, over an earlier one of the same
    // kind. An account is written to only while it has neither CPF nor CNPJ.
    if (this.authService.isAnonimo()) {
      this.authService.salvarAnonimoLocalStorage({ ...this.authService.getDadosAnonimo(), [campo]: documento });
    } else if (uid && usuario && !usuario.cpf && !usuario.cnpj) {
      await this.clienteService.atualizarDocCliente(uid, documento);
    }
  }

  private validarFormCartao(tipo: TipoCartao | undefined): boolean {
    const bandeira = this.cardFlag();
    const { numero } = this.formDadosCartao.controls;
    // An unknown brand is let through, since the lookup may have failed or not answered yet. The
    // other errors are spread in because `setErrors` replaces the whole object.
    if (tipo && bandeira && !this.aceitos.aceita(tipo, bandeira))
      numero.setErrors({ ...numero.errors, bandeira: true });
    this.formDadosCartao.markAllAsTouched();
    return this.formDadosCartao.valid;
  }

  /** Another number or type is judged anew when the card is saved. */
  private aceitarBandeira(): void {
    const { numero } = this.formDadosCartao.controls;
    // No validator produces the `bandeira` error, so running them again removes it and keeps the
    // genuine ones. No event is emitted, as the value has not changed.
    if (numero.hasError('bandeira')) numero.updateValueAndValidity({ emitEvent: false });
  }

  private buscarBandeira(numero: string) {
    // The error is caught on the inner stream. If it reached the outer one, `cardFlag` would end
    // and later numbers would get no brand.
    return from(this.pagamentoOnlineService.buscarBandeiraCartao(numero)).pipe(
      map(({ bandeira }) => bandeira?.toLowerCase()),
      catchError((erro) => {
        relatarAoBugsnag(erro);
        return of(undefined);
      }),
    );
  }

  private async lerCartaoPerdido(): Promise<void> {
    const { uid } = this.authService;
    const id = this.cartaoId();
    // Without an id this is a new card, and without a user there is no stored card to look for.
    if (!id || !uid) return;
    try {
      const cartao = await this.clienteService.buscarCartaoUmaVez(uid, id);
      if (!cartao) return;
      // Set as if the customer had chosen it, so the acquirer and its rules for the holder follow
      // from the type of the lost card.
      this.tipoEscolhido.set(cartao.tipo);
      preencherComCartao(this.formDadosTitular, this.formDadosCartao, cartao);
    } catch (erro) {
      // Failing to read the old card is not fatal: it is reported, and the customer can type
      // everything in.
      relatarAoBugsnag(erro);
    }
  }

  /**
   * Evaluated on each access; the forms take their first values from it and do not follow later
   * changes. Anonymous data gets a null e-mail, so that field starts empty.
   */
  private get cliente() {
    return this.authService.isAnonimo()
      ? { ...this.authService.getDadosAnonimo(), email: null }
      : this.authService.usuario;
  }
}
