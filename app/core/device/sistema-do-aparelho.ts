/** Which kind of phone or tablet a browser runs on, as far as its store matters. */
export function sistemaDoAparelho(userAgent: string, pontosDeToque: number): 'android' | 'ios' | undefined {
  if (/android/i.test(userAgent)) return 'android';
  // Tablets of this maker call themselves desktop computers, which have no touch screen.
  const ios = /iphone|ipad|ipod/i.test(userAgent) || (/macintosh/i.test(userAgent) && pontosDeToque > 1);
  return ios ? 'ios' : undefined;
}
