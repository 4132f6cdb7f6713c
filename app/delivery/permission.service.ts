import { Injectable } from '@angular/core';

/** Asks the person whether the app may know where the device is. */
@Injectable({ providedIn: 'root' })
export class PermissionService {
  /** True when the app may read the position; asks if the question has not been put yet. */
  async isGeolocalizacaoPermitida(): Promise<boolean> {
    // The installed app on Android has nobody to tell it, so it asks.
    const permissao = await navigator.permissions?.query({ name: 'geolocation' });
    return !permissao || permissao.state === 'prompt'
      ? this.solicitarPermissaoGeolocalizacao()
      : permissao.state === 'granted';
  }

  /**
   * Asks whether the exact position may be read, and does not wait for it. Only a refusal is a no: a device that cannot
   * tell its position now may do so later.
   */
  solicitarPermissaoGeolocalizacao(): Promise<boolean> {
    return new Promise((responder) =>
      navigator.geolocation.getCurrentPosition(
        () => responder(true),
        ({ code, PERMISSION_DENIED }) => responder(code !== PERMISSION_DENIED),
        { enableHighAccuracy: true, maximumAge: Infinity, timeout: 1000 },
      ),
    );
  }
}
