import { initializeApp } from 'firebase/app';
import { getMessaging } from 'firebase/messaging/sw';
import { ambiente } from '../../core/ambiente';

declare const self: ServiceWorkerGlobalScope;

interface Mensagem {
  fcmMessageId?: string;
  notification?: { title: string; body?: string; image?: string };
}

self.addEventListener('push', (evento) => {
  // The messaging client below would show the same notice again.
  evento.stopImmediatePropagation();
  const { fcmMessageId, notification } = (evento.data?.json() ?? {}) as Mensagem;
  if (fcmMessageId && notification) evento.waitUntil(mostrar(notification));
});

self.addEventListener('notificationclick', (evento) => {
  evento.notification.close();
  evento.waitUntil(abrirAplicativo());
});

// It renews the device's token when the browser changes it.
if (ambiente.firebase.messagingSenderId && 'PushManager' in self) getMessaging(initializeApp(ambiente.firebase));

function mostrar({ title, body, image }: NonNullable<Mensagem['notification']>): Promise<void> {
  const icon = `${self.registration.scope}assets/imgs/logo.png`;
  // Browsers show the picture where they can; the type does not list it.
  const opcoes: NotificationOptions & { image?: string } = { body, icon, image };
  return self.registration.showNotification(title, opcoes);
}

async function abrirAplicativo(): Promise<void> {
  const [janela] = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  await (janela ? janela.focus() : self.clients.openWindow(self.registration.scope));
}
