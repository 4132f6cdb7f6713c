import type { Local } from '../core/business-document/local';
import type { sistemaDoAparelho } from '../core/device/sistema-do-aparelho';

/** Where the business's app can be had for this device; undefined where it cannot. */
export function lojaDoAparelho(
  { linkAndroid, linkIos }: Pick<Local, 'linkAndroid' | 'linkIos'>,
  sistema: ReturnType<typeof sistemaDoAparelho>,
): { nome: string; selo: string; link: string } | undefined {
  if (linkAndroid && sistema === 'android') {
    return { nome: 'Google Play', selo: 'assets/imgs/googleplay.png', link: linkAndroid };
  }
  if (linkIos && sistema === 'ios') {
    return { nome: 'App Store', selo: 'assets/imgs/appstore.png', link: linkIos };
  }
  return undefined;
}
