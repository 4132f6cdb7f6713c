/*
 * Describes the device in one shape for both worlds. In the native app the Capacitor plugins
 * answer; in a browser the user agent is matched against two ordered lists, and what cannot be
 * known is null.
 */
import { Capacitor } from '@capacitor/core';
import type { Dispositivo } from '../accounts/usuario';

/** The device in front of the person, as far as it says what it is. */
export async function lerDispositivo(): Promise<Dispositivo> {
  if (!Capacitor.isNativePlatform()) return dispositivoDoNavegador(navigator.userAgent);
  // Loaded on demand, so that a browser, which has returned above, never fetches the plugins.
  const [{ Device }, { App }] = await Promise.all([import('@capacitor/device'), import('@capacitor/app')]);
  const [aparelho, aplicativo] = await Promise.all([Device.getInfo(), App.getInfo()]);
  return {
    isApp: true,
    platform: aparelho.platform,
    versionApp: aplicativo.version,
    versionOS: aparelho.osVersion,
    browser: null,
    versionBrowser: null,
    marca: aparelho.manufacturer,
    model: aparelho.model,
  };
}

// Browsers name their relatives as well, so the most particular name comes first.
const SISTEMAS: [nome: string, marca: RegExp][] = [
  ['Android', /Android ([\d.]+)/],
  ['iOS', /(?:iPhone|iPad).*? OS ([\d_]+)/],
  ['Windows', /Windows NT ([\d.]+)/],
  ['macOS', /Mac OS X ([\d_.]+)/],
  ['ChromeOS', /CrOS \S+ ([\d.]+)/],
  ['Linux', /Linux()/],
];
/**
 * Edge sends "Chrome/120.0 Safari/537.36 Edg/120.0": with Chrome ahead of it in the list, it would
 * be reported as Chrome.
 */
const NAVEGADORES: [nome: string, marca: RegExp][] = [
  ['Edge', /Edg\w*\/([\d.]+)/],
  ['Opera', /OPR\/([\d.]+)/],
  ['Samsung Internet', /SamsungBrowser\/([\d.]+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  ['Safari', /Version\/([\d.]+).*Safari/],
];

export function dispositivoDoNavegador(userAgent: string): Dispositivo {
  const [platform, versionOS] = reconhecer(SISTEMAS, userAgent);
  const [browser, versionBrowser] = reconhecer(NAVEGADORES, userAgent);
  const daLoja = { versionApp: null, marca: null, model: null };
  return { isApp: false, platform, versionOS, browser, versionBrowser, ...daLoja };
}

function reconhecer(lista: typeof SISTEMAS, userAgent: string): [nome: string | null, versao: string | null] {
  for (const [nome, marca] of lista) {
    const achado = marca.exec(userAgent);
    // "iPhone OS 17_2" gives iOS and 17.2. The empty group of Linux captures '', which becomes
    // null: a known system without a version.
    if (achado) return [nome, achado[1]?.replaceAll('_', '.') || null];
  }
  return [null, null];
}
