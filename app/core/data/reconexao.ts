import { createWebChannelTransport, type WebChannelOptions } from '@firebase/webchannel-wrapper/webchannel-blob';

/** From one second to three, so that not everybody comes back to a server that was away in the same moment. */
const PAUSA = { baseRetryDelayMs: 1000, retryDelaySeedMs: 2000 };

/**
 * Lets the database client try again soon when its line has broken. Left to itself it waits for 5 to 15 seconds, in which
 * screens are silently out of date, and does not let anybody else decide that.
 */
export function reconectarLogo(): void {
  const transporte = Object.getPrototypeOf(createWebChannelTransport()) as ReturnType<typeof createWebChannelTransport>;
  const abrir = transporte.createWebChannel;
  transporte.createWebChannel = function (url: string, opcoes: WebChannelOptions) {
    const internalChannelParams = { ...opcoes.internalChannelParams, ...PAUSA };
    return abrir.call(this, url, { ...opcoes, internalChannelParams });
  };
}
