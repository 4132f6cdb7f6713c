import { Injectable } from '@angular/core';
import { ambiente } from '../ambiente';

/**
 * What the first screen shows comes along with the app's files, so that nobody waits for the database. The cloud sends
 * nothing of that kind.
 */
@Injectable({ providedIn: 'root' })
export class PrimeirosDocumentos {
  /** In the form that the database client reads; empty when they did not come. */
  pacote = Promise.resolve('');

  /** The staff sees other screens than the menu, whose lists must not begin with a part of theirs. */
  pedir(daEquipe: boolean): void {
    if (ambiente.production) return;
    const visita = new URLSearchParams({ caminho: location.pathname, salvo: localStorage.getItem('local') ?? '' });
    if (daEquipe) visita.set('equipe', '1');
    this.pacote = fetch(`primeiros-documentos?${visita}`).then(
      (resposta) => (resposta.ok ? resposta.text() : ''),
      () => '',
    );
  }
}
