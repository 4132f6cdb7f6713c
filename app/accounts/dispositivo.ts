/*
 * Describes the device in one shape for both cases: a browser is read from its user agent, the
 * installed app through Capacitor's plugins, which are loaded on that path alone.
 */
import { aparelhoDoNavegador } from '../core/device/aparelho-do-navegador';
import type { Dispositivo } from './usuario';

/** The device in front of the person, as far as it says what it is. */
export async function lerDispositivo(instalado: boolean): Promise<Dispositivo> {
  if (!instalado) {
    const navegador = Object.entries(aparelhoDoNavegador(navigator.userAgent));
    const sabido = Object.fromEntries(navegador.map(([nome, valor]) => [nome, valor === '' ? null : valor]));
    // The nulls come first, so that whatever the browser did tell replaces them; its blank texts
    // have become null already.
    return { versionApp: null, marca: null, model: null, ...sabido } as Dispositivo;
  }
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
