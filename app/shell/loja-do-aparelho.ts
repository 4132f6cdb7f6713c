import type { Local } from '../core/business-document/local';

/** Where the business's app can be had for this device; undefined where it cannot. */
export function lojaDoAparelho(
  { linkAndroid, linkIos }: Pick<Local, 'linkAndroid' | 'linkIos'>,
  userAgent: string,
): { nome: string; selo: string; link: string } | undefined {
  if (linkAndroid && /Android/i.test(userAgent)) {
    return { nome: 'Google Play', selo: 'assets/imgs/googleplay.png', link: linkAndroid };
  }
  if (linkIos && /iPhone|iPad|iPod/i.test(userAgent)) {
    return { nome: 'App Store', selo: 'assets/imgs/appstore.png', link: linkIos };
  }
  return undefined;
}
