import { Injectable } from '@angular/core';

/** Asks the person whether the app may know where the device is. */
@Injectable({ providedIn: 'root' })
export class PermissionService {
  /** True when the app may read the position; asks if the question has not been put yet. */
  async isGeolocalizacaoPermitida(): Promise<boolean> {
    const { state } = await navigator.permissions.query({ name: 'geolocation' });
    return state === 'prompt' ? this.solicitarPermissaoGeolocalizacao() : state === 'granted';
  }

  /** Asks for the exact position. Only a refusal is a no: a device that cannot tell its position now may do so later. */
  solicitarPermissaoGeolocalizacao(): Promise<boolean> {
    return new Promise((responder) =>
      navigator.geolocation.getCurrentPosition(
        () => responder(true),
        ({ code, PERMISSION_DENIED }) => responder(code !== PERMISSION_DENIED),
        { enableHighAccuracy: true, timeout: 20_000 },
      ),
    );
  }
}
