/*
 * Draws the card of one unit: logo, name, phone, address and whether it takes orders. The shift is
 * watched live for the unit in the input, and the state and its notices are computed from it. When
 * no shift is open, the card also asks for the next opening time, which the notices look up in
 * CaixaService.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap, tap } from 'rxjs';
import { insistir } from '../../core/data/insistir';
import { enderecoEmLinhas } from '../../core/business-document/endereco-em-linhas';
import type { Local } from '../../core/business-document/local';
import { Logo } from '../../core/look/logo';
import { CaixaService } from '../../hours/caixa.service';
import { estadoDaLoja } from '../../hours/estado-da-loja';
import { avisosDaUnidade } from './avisos-da-unidade';

/** One of the businesses between which the visitor chooses, and whether it takes orders now. */
@Component({
  selector: 'cartao-unidade',
  imports: [Logo],
  template: `
    <img [logo]="local().imagem" alt="" width="56" height="56" />
    <span class="texto">
      <strong>{{ local().nome }}</strong>
      @if (local().telefone1; as telefone) {
        <small>{{ telefone }}</small>
      }
      @if (endereco(); as endereco) {
        <small>{{ endereco }}</small>
      }
      @if (estado(); as estado) {
        <span class="estado" [class.recebe]="!estado.naoRecebe">{{ avisos() }}</span>
      }
    </span>
  `,
  styleUrl: './unidade.scss',
})
export class Unidade {
  readonly local = input.required<Local>();

  private readonly caixaService = inject(CaixaService);
  /** Undefined while it is loading. */
  private readonly turno = toSignal(
    toObservable(this.local).pipe(
      switchMap(({ id }) =>
        this.caixaService.localAberto(id!).pipe(tap((turno) => !turno && this.perguntarAbertura())),
      ),
      // A shift that is over and none at all look alike to customers.
      switchMap(async (turno) => turno ?? null),
      insistir(),
    ),
  );
  protected readonly endereco = computed(() => {
    const { endereco } = this.local();
    // Without a street or a district there is no address line, even if the town is known.
    return endereco?.logradouro || endereco?.bairro ? enderecoEmLinhas(endereco).join('\n') : undefined;
  });
  protected readonly estado = computed(() => {
    const turno = this.turno();
    // Undefined means that the shift is still loading, and the template shows no state yet. Null
    // means that there is no shift and does give a state. A unit that has no retirar setting
    // counts as true.
    return turno === undefined ? undefined : estadoDaLoja(turno, this.local().config?.retirar ?? true);
  });
  protected readonly avisos = computed(() => {
    const proxima = this.caixaService.locaisProximoHrAbrir[this.local().id!];
    // The template reads this only inside its check of estado(), which is what the non-null
    // assertion relies on.
    return avisosDaUnidade(this.estado()!, proxima, this.caixaService.aceitaAgendar(this.local())).join('\n');
  });

  private perguntarAbertura(): void {
    // Runs from the tap above, before the missing shift reaches turno as null, so the question is
    // already out when the state appears.
    this.caixaService.proximoHorario(this.local().id);
  }
}
