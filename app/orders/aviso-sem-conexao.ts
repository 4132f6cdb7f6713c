import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { LocalService } from '../core/business-document/local.service';
import { vigiarConexao } from '../core/data/conexao';
import { insistir } from '../core/data/insistir';
import { LoadingService } from '../core/messages/loading.service';

/** Says that what the screen shows of the orders may be old, and gets the connection back as soon as it can be had. */
@Component({
  selector: 'aviso-sem-conexao',
  template: `
    @if (!conectado()) {
      <p class="sem-conexao" role="alert">Sem conexão. {{ consequencia() }}</p>
    }
  `,
  styleUrl: './aviso.scss',
})
export class AvisoSemConexao {
  readonly consequencia = input.required<string>();

  private readonly localService = inject(LocalService);
  private readonly loadingService = inject(LoadingService);
  protected readonly conectado = toSignal(
    this.localService.id$.pipe(
      switchMap((id) => vigiarConexao(this.localService.docPorId(id), this.loadingService.terminou)),
      insistir(),
    ),
    { initialValue: true },
  );
}
