import { EnvironmentInjector, Injectable, runInInjectionContext, signal } from '@angular/core';
import { quandoHouverTempo } from '../core/quando-houver-tempo';

/** Whether the customer can take a product as a reward, for all the lists that mark such products. */
@Injectable({ providedIn: 'root' })
export class ResgatesService {
  readonly podeResgatarProdutos = signal(false);

  constructor(injetor: EnvironmentInjector) {
    // The cart and the loyalty programme come after the menu itself.
    quandoHouverTempo(async () => {
      const { seguirResgates } = await import('./seguir-resgates');
      runInInjectionContext(injetor, () => seguirResgates(this.podeResgatarProdutos));
    });
  }
}
