import {
  createWebChannelTransport,
  WebChannel,
  type WebChannelOptions,
} from '@firebase/webchannel-wrapper/webchannel-blob';
import { Subject } from 'rxjs';

/** Whenever a part of what the database sends has arrived. Its client tells of a long list only once it is complete. */
export const chegadas = new Subject<void>();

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
    const canal = abrir.call(this, url, { ...opcoes, internalChannelParams });
    canal.listen(WebChannel.EventType.MESSAGE, () => chegadas.next());
    return canal;
  };
}
