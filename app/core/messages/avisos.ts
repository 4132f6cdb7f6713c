import type { ToastController } from '@ionic/angular/toast-controller';

/** What may change the screen on top while a notice shows. */
const MUDANCAS = ['ionModalDidPresent', 'ionModalDidDismiss', 'ionNavDidChange', 'resize'];

/** A button that floats higher than this above the others stands in nobody's way. */
const MARGEM_PX = 48;

/** Short notices, one at a time: two would lie on top of each other, and the older one may speak of another screen. */
export class Avisos {
  private ultimo?: HTMLIonToastElement;
  private lidoAte = 0;
  private andamento = '';

  constructor(private readonly toasts: ToastController) {
    // Choices come up where notices lie, for people who have read them and go on.
    addEventListener('ionActionSheetWillPresent', () => this.fechar());
  }

  async exibir(texto: string, duracao: number): Promise<void> {
    this.lidoAte = Date.now() + duracao;
    await this.mostrar(texto, duracao);
  }

  /** Waits until the other notices have been read. By then only the last word still counts. */
  async exibirAndamento(texto: string, duracao: number): Promise<void> {
    this.andamento = texto;
    for (let espera; (espera = this.lidoAte - Date.now()) > 0;) {
      await new Promise((seguir) => setTimeout(seguir, espera));
    }
    if (this.andamento === texto) await this.mostrar(texto, duracao);
  }

  fechar(): void {
    void this.ultimo?.dismiss();
  }

  private async mostrar(message: string, duration: number): Promise<void> {
    const buttons = [{ text: 'Ok', role: 'cancel' }];
    const aviso = await this.toasts.create({ message, duration, position: 'bottom', buttons });
    // Escape closes what was opened last, and a notice would keep it from the screen.
    aviso.overlayIndex = 0;
    const anterior = this.ultimo;
    this.ultimo = aviso;
    await anterior?.dismiss();
    // A third one may have come meanwhile.
    if (this.ultimo !== aviso) return aviso.remove();
    ficarAcimaDosBotoes(aviso);
    await aviso.present();
  }
}

/** What a notice leaves free at the lower edge: the screen's main buttons. */
const BOTOES = 'ion-footer, cabecalho-tela footer, ion-fab-button';

/** Notices lie at the bottom of the window, above the buttons that the open screen has there. */
function ficarAcimaDosBotoes(aviso: HTMLIonToastElement): void {
  // A screen that was closed is still there when it says so.
  const depois = () => setTimeout(colocar, 0, aviso);
  colocar(aviso);
  for (const mudanca of MUDANCAS) addEventListener(mudanca, depois, true);
  void aviso.onDidDismiss().then(() => {
    for (const mudanca of MUDANCAS) removeEventListener(mudanca, depois, true);
  });
}

function colocar({ style }: HTMLIonToastElement): void {
  const tela = [...document.querySelectorAll('.ion-page')].findLast((outra) => outra.getClientRects().length);
  const lugares = Array.from(tela?.querySelectorAll(BOTOES) ?? [], (botao) => botao.getBoundingClientRect());
  // From the lowest one up: a round button floats above the others.
  lugares.sort((um, outro) => outro.bottom - um.bottom);
  let acima = innerHeight;
  for (const { height, top, bottom } of lugares) if (height && bottom > acima - MARGEM_PX) acima = Math.min(acima, top);
  style.top = `${acima - innerHeight}px`;
}
