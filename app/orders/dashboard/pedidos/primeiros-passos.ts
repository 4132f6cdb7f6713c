/*
 * Tells a business what is still to be set up before its first order, and once nothing is missing,
 * where its customers can order. Five sources are combined into one signal, from which the list of
 * steps is computed; the template shows the steps, or the address if there are none and no order
 * has come in yet. While the sources load, and once there are orders and no steps, it shows
 * nothing.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronForwardOutline } from 'ionicons/icons';
import { combineLatest, filter, map, of, switchMap, type Observable } from 'rxjs';
import { ProdutoService } from '../../../catalog/produto.service';
import { LocalService } from '../../../core/business-document/local.service';
import { insistir } from '../../../core/data/insistir';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { TaxaService } from '../../../delivery/taxa.service';
import { FuncionamentoService } from '../../../hours/funcionamento.service';
import { PedidoService } from '../../pedido.service';
import { oQueFalta, type Passo, type Produtos } from './o-que-falta';

// The template asks for it as chevron-forward-outline, the form in dashes under which ionicons
// also registers the name.
addIcons({ chevronForwardOutline });

/** What a business still has to set up before customers can order, each with the way to it. */
@Component({
  selector: 'primeiros-passos',
  imports: [IonIcon],
  template: `
    @if (passos()?.length) {
      <p>Antes do primeiro pedido:</p>
      <ul>
        @for (passo of passos(); track passo.texto) {
          <li>
            <button type="button" (click)="abrir(passo)">
              {{ passo.texto }}
              <ion-icon aria-hidden="true" name="chevron-forward-outline" />
            </button>
          </li>
        }
      </ul>
    } @else if (atuais()?.pedidos?.length === 0) {
      <p>Os pedidos aparecem aqui assim que chegam. Divulgue o endereço em que os clientes pedem:</p>
      <p>
        <strong>{{ endereco() }}</strong>
      </p>
    }
  `,
  styles: `
    ul {
      display: grid;
      gap: 8px;
      padding: 0;
      margin: 12px 0;
      list-style: none;
    }

    button {
      display: flex;
      gap: 12px;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: 48px;
      padding: 12px 16px;
      font: inherit;
      text-align: start;
      color: var(--texto);
      background: var(--superficie);
      border-radius: var(--raio-cartao);
      box-shadow: var(--sombra);
    }

    ion-icon {
      flex: none;
    }
  `,
})
export class PrimeirosPassos {
  private readonly navegacao = inject(NavegacaoService);
  /**
   * Must stay above `atuais`, whose initialiser calls contarProdutos and so already needs this
   * service.
   */
  private readonly produtoService = inject(ProdutoService);

  /**
   * combineLatest gives nothing until all five have answered, so a single silent source keeps the
   * component blank. A business that is still null is held back by the filter.
   */
  protected readonly atuais = toSignal(
    combineLatest({
      local: inject(LocalService).local$.pipe(filter(Boolean)),
      produtos: this.contarProdutos(),
      dias: inject(FuncionamentoService).buscarTodos(),
      taxas: inject(TaxaService).buscarTodos(),
      pedidos: inject(PedidoService).buscarUltimo(),
    }).pipe(insistir()),
  );
  /**
   * Undefined while loading, which the template tells apart from an empty list: only the loaded
   * state can lead to the address.
   */
  protected readonly passos = computed(() => this.atuais() && oQueFalta(this.atuais()!));

  /**
   * The `!` holds because the template reads this only in the branch where `atuais` has a value,
   * and a computed does not run before it is read. Without a slug the bare host is shown.
   */
  protected readonly endereco = computed(() => {
    const { slug } = this.atuais()!.local;
    return slug ? `${location.host}/${slug}` : location.host;
  });

  /** Those that are for sale already, and else whether there are any. */
  private contarProdutos(): Observable<Produtos> {
    // Only when nothing is for sale are all products asked for: none active out of four gives
    // "desativados", none at all "nenhum". If the active ones change meanwhile, switchMap drops
    // that second query.
    return this.produtoService.buscarAtivos().pipe(
      switchMap((ativos) => {
        if (ativos.length) return of<Produtos>('à venda');
        return this.produtoService.buscarTodos().pipe(map(({ length }) => (length ? 'desativados' : 'nenhum')));
      }),
    );
  }

  protected abrir({ tela }: Passo): void {
    void this.navegacao.abrir(tela);
  }
}
