/** What may change the screen on top while a notice shows. */
const MUDANCAS = ['ionModalDidPresent', 'ionModalDidDismiss', 'ionNavDidChange', 'resize'];

/**
 * Notices lie on the title of the open screen, between the buttons of its header: the one place that every screen has
 * and where nobody taps.
 */
export function colocarNoTitulo(aviso: HTMLIonToastElement): void {
  const colocar = () => {
    const titulo = [...document.querySelectorAll('ion-title')].findLast((outro) => outro.getClientRects().length);
    if (!titulo) return;
    const { left, right } = titulo.getBoundingClientRect();
    aviso.style.top = `${(titulo.closest('ion-toolbar') ?? titulo).getBoundingClientRect().top}px`;
    aviso.style.setProperty('--start', `${left}px`);
    aviso.style.setProperty('--end', `${innerWidth - right}px`);
  };
  // A screen that was closed is still there when it says so.
  const depois = () => setTimeout(colocar);
  colocar();
  for (const mudanca of MUDANCAS) addEventListener(mudanca, depois, true);
  void aviso.onDidDismiss().then(() => {
    for (const mudanca of MUDANCAS) removeEventListener(mudanca, depois, true);
  });
}
