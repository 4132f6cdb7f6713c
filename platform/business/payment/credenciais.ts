import { GUARDADO } from '../../../app/core/guardado';
import type { Adquirente } from '../../../app/payment/adquirente';
import type { Business } from '../business';
import { chaveDoSegredo } from '../settings/segredos';

/** An acquirer serves nobody whom it does not know. Whoever has mistyped his credentials is told so beside them. */
export function credenciais({ adquirente, duties, memory }: Business): void {
  duties.complete<Adquirente>('adquirentes', (change) => {
    const { nome, clientId, clientSecret } = change.after;
    const guardado = chaveDoSegredo(change.path, 'clientSecret');
    const segredo = clientSecret === GUARDADO ? memory.get<string>(guardado) : clientSecret;
    change.set({ recusada: !adquirente.conhece(nome, { clientId, clientSecret: segredo }) });
  });
}
