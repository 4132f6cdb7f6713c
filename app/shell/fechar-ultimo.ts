import type { Overlays } from '../core/messages/overlays';

/**
 * Closes the picture, question or modal screen on top; false when there is none to close. The choice between the units
 * stays, and nobody has to make it before he may leave.
 */
export async function fecharUltimo({ controles }: Overlays): Promise<boolean> {
  const foto = document.querySelector<HTMLDialogElement>('dialog[open]');
  if (foto) {
    foto.close();
    return true;
  }
  if (!controles) return false;
  const { alertas, folhas, modais } = await controles;
  const pergunta = (await alertas.getTop()) ?? (await folhas.getTop());
  if (pergunta) {
    // One that was just answered still moves out. What is done about it needs the screen below.
    await pergunta.dismiss();
    return true;
  }
  const modal = await modais.getTop();
  if (!modal || modal.querySelector('escolher-local')) return false;
  // One that stays has been asked, and nothing beneath it may go in its place.
  await modal.dismiss();
  return true;
}
