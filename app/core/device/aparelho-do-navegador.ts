/** The device on which a customer ordered: a phone with the installed app, or a browser. */
export type AparelhoDoCliente =
  | { isApp: true; platform: string; marca: string; model: string; versionOS: string; versionApp: string }
  | { isApp: false; platform: string; versionOS: string; browser: string; versionBrowser: string };

const NAVEGADORES: [nome: string, versao: RegExp][] = [
  ['Edge', /Edg(?:e|A|iOS)?\/([\d.]+)/],
  ['Opera', /OPR\/([\d.]+)/],
  ['Samsung Internet', /SamsungBrowser\/([\d.]+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  ['Safari', /Version\/([\d.]+).*Safari/],
];

const SISTEMAS: [nome: string, versao: RegExp][] = [
  ['Android', /Android ([\d.]+)/],
  ['iOS', /(?:iPhone|CPU) OS ([\d_]+)/],
  ['Windows', /Windows NT ([\d.]+)/],
  ['Mac', /Mac OS X ([\d_.]+)/],
  ['Linux', /Linux ?([\d.]*)/],
];

/** What a browser tells about itself and the system that it runs on. */
export function aparelhoDoNavegador(userAgent: string): AparelhoDoCliente {
  const [browser, versionBrowser] = achar(NAVEGADORES, userAgent);
  const [platform, versionOS] = achar(SISTEMAS, userAgent);
  return { isApp: false, platform, versionOS: versionOS.replaceAll('_', '.'), browser, versionBrowser };
}

function achar(conhecidos: [string, RegExp][], texto: string): [nome: string, versao: string] {
  for (const [nome, padrao] of conhecidos) {
    const versao = padrao.exec(texto)?.[1];
    if (versao !== undefined) return [nome, versao];
  }
  return ['', ''];
}
