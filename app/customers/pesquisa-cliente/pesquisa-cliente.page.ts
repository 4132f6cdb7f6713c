import { Component, computed, input, output, signal } from '@angular/core';
import type { Usuario } from '../../accounts/usuario';
import { sugerirClientes } from '../procurar-clientes';

/** What a registered customer is known by. */
export type Chave = Pick<Usuario, 'uid' | 'id'>;

/** Registered customers who may be meant, shown below the field in which somebody is typing. */
@Component({
  selector: 'page-pesquisa-cliente',
  template: `
    @for (cliente of encontrados(); track cliente.uid || cliente.id) {
      <button type="button" (click)="escolher(cliente)">
        <b>{{ cliente.nome }}</b>
        <span>{{ cliente.email }} {{ cliente.celular }}</span>
      </button>
    }
  `,
  styleUrl: '../../core/lists/sugestoes.scss',
})
export class PesquisaClientePage {
  readonly clientes = input<Usuario[]>([]);
  readonly selecionado = output<Usuario>();

  private readonly busca = signal<[termo?: string | null, completo?: boolean]>([]);
  /** Also those who arrive while somebody waits for them. */
  protected readonly encontrados = computed(() => sugerirClientes(this.clientes(), ...this.busca()));

  /** Nobody is suggested while a registered customer is chosen already. `completo` looks at CPF and e-mail, too. */
  procurarClientePorTermo(termo: string | null | undefined, atual?: Chave | null, completo = false): void {
    const escolhido = Boolean(atual?.uid || atual?.id);
    this.busca.set(escolhido ? [] : [termo, completo]);
  }

  protected escolher(cliente: Usuario): void {
    this.selecionado.emit(cliente);
  }
}
