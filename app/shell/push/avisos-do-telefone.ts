import { Capacitor } from '@capacitor/core';
import { LocalNotifications } from '@capacitor/local-notifications';
import { PushNotifications } from '@capacitor/push-notifications';
import { relatarAoBugsnag } from '../../core/reporting/crash-reporters';
import type { DadosPush } from './destino-do-push';

export interface PushRecebido extends DadosPush {
  title?: string;
  body?: string;
}

/** Android keeps the id of a notice in 31 bits. */
const MAIOR_ID = 2 ** 31;

/** Follows the notices of the phone's own system. */
export async function ouvirTelefone(
  receberToken: (token: string) => void,
  abrir: (push: DadosPush) => void,
): Promise<void> {
  await LocalNotifications.requestPermissions().catch(relatarAoBugsnag);
  await PushNotifications.addListener('registration', ({ value }) => receberToken(value));
  await PushNotifications.addListener('registrationError', relatarAoBugsnag);
  // The phone shows a push only while the app is closed. On iOS nothing is shown in the open app.
  await PushNotifications.addListener('pushNotificationReceived', ({ title, body, data }) => {
    if (Capacitor.getPlatform() === 'ios') return;
    exibirLocal({ ...(data as DadosPush), title, body }).catch(relatarAoBugsnag);
  });
  // The system keeps the tap that started the app until somebody listens.
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    abrir(notification.data as DadosPush),
  );
  await LocalNotifications.addListener('localNotificationActionPerformed', ({ notification }) =>
    abrir(notification.extra as DadosPush),
  );
  await PushNotifications.requestPermissions().catch(relatarAoBugsnag);
  await PushNotifications.register();
}

/** Shows a push that came while the app was open. */
export async function exibirLocal({ title = '', body = '', ...dados }: PushRecebido): Promise<void> {
  const { localId, tipo, pedido_id, avaliacaoId, msgEmpresaId, chatId, cupomId } = dados;
  const aviso = {
    id: Math.floor(Math.random() * MAIOR_ID),
    title,
    body,
    smallIcon: 'fcm_push_icon',
    largeIcon: 'ic_launcher',
    iconColor: '#ffffff',
    extra: { localId, tipo, pedido_id, avaliacaoId, msgEmpresaId, chatId, cupomId },
  };
  await LocalNotifications.schedule({ notifications: [aviso] });
}
