import {
  PhoneAuthProvider,
  RecaptchaVerifier,
  signInWithCredential,
  signInWithCustomToken,
  type Auth,
  type UserCredential,
} from 'firebase/auth';
import { ambiente, urlApi } from '../core/ambiente';
import type { Local } from '../core/business-document/local';
import type { Http } from '../core/data/http';

/** The page's window: a code that was sent outlives the screen that asked for it. */
export type JanelaDoCodigo = Window & {
  /** The check that a person, and not a program, asks for the code. */
  recaptchaVerifier?: RecaptchaVerifier;
  /** The back end's answer to the request; `sessao` names the code. */
  confirmationResult?: { sessao: string };
};

/** The element in which the check draws itself. */
const LUGAR_DO_CAPTCHA = 'recaptcha-container';

const { apiKey: key } = ambiente.firebase;

/** "(41) 99999-8888" as "+5541999998888". */
function numeroInternacional(celular: string): string {
  return `+55${celular.replace(/\D/g, '')}`;
}

export async function enviarSms(
  auth: Auth,
  http: Http,
  janela: JanelaDoCodigo,
  celular: string,
  novoCaptcha: boolean,
): Promise<undefined> {
  const captcha = prepararCaptcha(auth, janela, novoCaptcha);
  await captcha.render();
  const corpo = { key, numero: numeroInternacional(celular), recaptcha: await captcha.verify() };
  janela.confirmationResult = await http.post(`${urlApi}/login-celular/enviar`, corpo);
}

export async function confirmarSms(
  auth: Auth,
  http: Http,
  janela: JanelaDoCodigo | null,
  codigo: string,
): Promise<UserCredential> {
  const corpo = { key, sessao: janela?.confirmationResult?.sessao, codigo };
  const { token } = await http.post<{ token: string }>(`${urlApi}/login-celular/confirmar`, corpo);
  return signInWithCustomToken(auth, token);
}

/** The installed app asks the sign-in service itself, and gets the id that names the code. */
export function enviarSmsNoAplicativo(
  auth: Auth,
  _http: Http,
  janela: JanelaDoCodigo,
  celular: string,
  novoCaptcha: boolean,
): Promise<string> {
  const captcha = prepararCaptcha(auth, janela, novoCaptcha);
  return new PhoneAuthProvider(auth).verifyPhoneNumber(numeroInternacional(celular), captcha);
}

export function confirmarSmsNoAplicativo(auth: Auth, verificationId: string, codigo: string): Promise<UserCredential> {
  return signInWithCredential(auth, PhoneAuthProvider.credential(verificationId, codigo));
}

export async function enviarWhatsApp(http: Http, janela: JanelaDoCodigo, celular: string, local: Local): Promise<void> {
  const corpo = { numero: numeroInternacional(celular), url: local.nome, localId: local.id };
  janela.confirmationResult = await http.post(`${urlApi}/login-whatsApp/enviar`, corpo);
}

export async function confirmarWhatsApp(
  auth: Auth,
  http: Http,
  janela: JanelaDoCodigo | null,
  codigo: string,
): Promise<UserCredential> {
  const corpo = { sessao: janela?.confirmationResult?.sessao, codigo };
  const { token } = await http.post<{ token: string }>(`${urlApi}/login-whatsapp/confirmar`, corpo);
  return signInWithCustomToken(auth, token);
}

function prepararCaptcha(auth: Auth, janela: JanelaDoCodigo, novo: boolean): RecaptchaVerifier {
  // Away from the cloud there is nobody to ask.
  if (!ambiente.production) auth.settings.appVerificationDisabledForTesting = true;
  if (novo || !janela.recaptchaVerifier) {
    janela.recaptchaVerifier = new RecaptchaVerifier(auth, LUGAR_DO_CAPTCHA, { size: 'invisible' });
  }
  return janela.recaptchaVerifier;
}
