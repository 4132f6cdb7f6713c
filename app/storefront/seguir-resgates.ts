import { inject, type WritableSignal } from '@angular/core';
import { combineLatest } from 'rxjs';
import { AuthService } from '../accounts/auth.service';
import { CarrinhoService } from '../checkout/carrinho.service';
import { LocalService } from '../core/business-document/local.service';
import { FidelidadeService } from '../loyalty/fidelidade.service';

/** Keeps the signal true while there is a cart and the customer has earned more than it already takes. */
export function seguirResgates(podeResgatar: WritableSignal<boolean>): void {
  const fidelidadeService = inject(FidelidadeService);
  const { carrinho$ } = inject(CarrinhoService);
  combineLatest([carrinho$, inject(AuthService).usuario$, inject(LocalService).local$]).subscribe(
    ([carrinho, usuario]) =>
      podeResgatar.set(Boolean(carrinho) && fidelidadeService.podeResgatarProdutos(usuario, carrinho!.produtos)),
  );
}
