/*
 * Registers two routes for each way of sending a code: one sends it and returns a session, the
 * other takes that session with the code and returns a custom token. Both run through `recusando`,
 * which turns the errors of the phone codes into refusals that the app can read.
 */
import { PhoneCodeError } from '../../auth/phone-codes';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { readBody, Refusal } from '../frame/api';

const MEIOS = [
  { kind: 'SMS', enviar: '/login-celular/enviar', confirmar: '/login-celular/confirmar' },
  { kind: 'WhatsApp', enviar: '/login-whatsApp/enviar', confirmar: '/login-whatsapp/confirmar' },
] as const;

/** The code that a browser asks for, and its exchange for a sign-in. */
export function loginPorCodigo({ api, phoneCodes, tokens }: Business): void {
  for (const { kind, enviar, confirmar } of MEIOS) {
    api.post(enviar, async (c) => {
      const { numero } = await readBody(c, { numero: 'text' });
      return c.json({ sessao: recusando(() => phoneCodes.send(kind, numero, addressOf(c))) });
    });

    api.post(confirmar, async (c) => {
      const { sessao, codigo } = await readBody(c, { sessao: 'text', codigo: 'text' });
      return c.json({ token: tokens.custom(recusando(() => phoneCodes.confirm(sessao, codigo))) });
    });
  }
}

/** The app tells the causes apart by `data.error.message`. */
function recusando<Resultado>(fazer: () => Resultado): Resultado {
  // This catches only what `fazer` throws at once; the rejection of a promise would pass it by.
  try {
    return fazer();
  } catch (erro) {
    // Anything but a phone code error goes on unchanged, so a failure of the server is not
    // reported as a wrong code.
    if (!(erro instanceof PhoneCodeError)) throw erro;
    const { message, wait: time } = erro;
    throw new Refusal(400, 'Não foi possível confirmar o celular.', { data: { error: { message }, time } });
  }
}
