import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, take } from 'rxjs';
import { AcessoService } from './acesso.service';
import { AuthService } from '../auth.service';

/** Leaves a sign-in screen whose visitor gets in by other means: by the link that he came with, or in another tab. */
export function sairQuandoEntrarPorFora(fecharPedido: () => boolean | undefined): void {
  const authService = inject(AuthService);
  const acessoService = inject(AcessoService);
  const antes = authService.uid;
  authService.usuario$
    .pipe(
      filter(() => Boolean(authService.uid) && authService.uid !== antes && !authService.isAnonimo()),
      // The screen is covered while it signs somebody in itself, and then goes on by itself.
      filter(() => !document.body.inert),
      take(1),
      takeUntilDestroyed(),
    )
    .subscribe(() => void acessoService.deixarAcesso(fecharPedido()));
}
