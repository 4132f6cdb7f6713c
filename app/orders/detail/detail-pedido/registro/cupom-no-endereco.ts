import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, of, switchMap } from 'rxjs';
import { DescontoService } from '../../../../customers/desconto.service';
import { porta } from '../../../../delivery/porta';
import { chaveDoCliente } from '../../../record/chave-do-cliente';
import type { Pedido } from '../../../record/pedido';

/**
 * Who else has had the coupon of an order at its address, where each customer has it only so often: others of his household, or he
 * himself with another phone. The staff knows its customers.
 */
@Component({
  selector: 'cupom-no-endereco',
  template: `
    @if (outros(); as nomes) {
      <span>O cupom também veio a este endereço</span><b>{{ nomes }}</b>
    }
  `,
  styles: ':host:empty { display: none; }',
})
export class CupomNoEndereco {
  readonly cupomId = input.required<string>();
  readonly pedido = input.required<Pedido>();

  private readonly descontoService = inject(DescontoService);
  private readonly porta = computed(() => porta(this.pedido().endereco_entrega ?? {}));
  private readonly usos = toSignal(
    toObservable(this.porta).pipe(
      switchMap((onde) => this.descontoService.buscarUsosNaPorta(this.cupomId(), onde)),
      // Not everybody may look into coupons.
      catchError(() => of([])),
    ),
  );
  protected readonly outros = computed(() => {
    const dele = chaveDoCliente(this.pedido().cliente);
    const outros = this.usos()?.filter(({ uid }) => uid !== dele);
    return [...new Set(outros?.map(({ nome }) => nome))].join(', ');
  });
}
