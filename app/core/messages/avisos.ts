import type { ToastController } from '@ionic/angular/toast-controller';

/** What may change the screen on top while a notice shows. */
const MUDANCAS = ['ionModalDidPresent', 'ionModalDidDismiss', 'ionNavDidChange', 'resize'];

/** Short notices, one at a time: two would lie on top of each other, and the older one may speak of another screen. */
export class Avisos {
  private ultimo?: HTMLIonToastElement;
  private lidoAte = 0;
  private andamento = '';

  constructor(private readonly toasts: ToastController) {}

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
    const aviso = await this.toasts.create({ message, duration, position: 'top', buttons });
    const anterior = this.ultimo;
    this.ultimo = aviso;
    await anterior?.dismiss();
    // A third one may have come meanwhile.
    if (this.ultimo !== aviso) return aviso.remove();
    seguirTitulo(aviso);
    await aviso.present();
  }
}

/**
 * Notices lie on the title of the open screen, between the buttons of its header: the one place that every screen has
 * and where nobody taps.
 */
function seguirTitulo(aviso: HTMLIonToastElement): void {
  // A screen that was closed is still there when it says so.
  const depois = () => setTimeout(colocarNoTitulo, 0, aviso);
  colocarNoTitulo(aviso);
  for (const mudanca of MUDANCAS) addEventListener(mudanca, depois, true);
  void aviso.onDidDismiss().then(() => {
    for (const mudanca of MUDANCAS) removeEventListener(mudanca, depois, true);
  });
}

function colocarNoTitulo({ style }: HTMLIonToastElement): void {
  const titulo = [...document.querySelectorAll('ion-title')].findLast((outro) => outro.getClientRects().length);
  if (!titulo) return;
  const { left, right } = titulo.getBoundingClientRect();
  style.top = `${(titulo.closest('ion-toolbar') ?? titulo).getBoundingClientRect().top}px`;
  style.setProperty('--start', `${left}px`);
  style.setProperty('--end', `${innerWidth - right}px`);
}
