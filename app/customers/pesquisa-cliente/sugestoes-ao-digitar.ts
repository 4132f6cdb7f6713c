/*
 * Shows matching customers next to an input while somebody types, and takes them away again. The
 * first keystroke creates the list and later ones reuse it; the signal `lista` holds the open
 * component, so the effect can keep handing it the current customers. A choice closes the list at
 * once and then goes to the host's `escolher`, while leaving the field closes it after a delay.
 */
import {
  DestroyRef,
  Directive,
  effect,
  inject,
  input,
  signal,
  ViewContainerRef,
  type ComponentRef,
} from '@angular/core';
import type { InputCustomEvent } from '@ionic/angular';
import type { Usuario } from '../../accounts/usuario';
import { PesquisaClientePage, type Chave } from './pesquisa-cliente.page';

/** A tap on a suggestion comes after the field was left. */
const TEMPO_DO_TOQUE_MS = 500;

export interface Sugestoes {
  clientes: () => Usuario[];
  /** Nobody is suggested while this is a registered customer. */
  atual: () => Chave | null | undefined;
  /** Looks at CPF and e-mail, too. */
  completo?: boolean;
  escolher: (cliente: Usuario) => unknown;
}

/** Suggests registered customers below the field in which somebody is typing: `<ion-input [sugestoes]="sugestoes">`. */
@Directive({
  selector: 'ion-input[sugestoes]',
  host: { '(ionInput)': 'sugerir($event)', '(ionBlur)': 'fecharDepoisDoToque()' },
})
export class SugestoesAoDigitar {
  readonly sugestoes = input.required<Sugestoes>();

  private readonly lugar = inject(ViewContainerRef);
  private readonly lista = signal<ComponentRef<PesquisaClientePage> | undefined>(undefined);
  private fechamento?: ReturnType<typeof setTimeout>;

  constructor() {
    // Runs again when a list opens and when the customers change, so those who load late still
    // reach a list that is already open.
    effect(() => this.lista()?.setInput('clientes', this.sugestoes().clientes()));
    inject(DestroyRef).onDestroy(() => clearTimeout(this.fechamento));
  }

  protected sugerir({ detail }: InputCustomEvent): void {
    // Whoever types again within the 500 ms keeps the list that leaving the field was about to
    // close.
    clearTimeout(this.fechamento);
    const { atual, completo } = this.sugestoes();
    const lista = this.lista() ?? this.abrir();
    lista.instance.procurarClientePorTermo(detail.value, atual(), completo);
  }

  protected fecharDepoisDoToque(): void {
    clearTimeout(this.fechamento);
    this.fechamento = setTimeout(() => this.fechar(), TEMPO_DO_TOQUE_MS);
  }

  private abrir(): ComponentRef<PesquisaClientePage> {
    const lista = this.lugar.createComponent(PesquisaClientePage);
    lista.instance.selecionado.subscribe((cliente) => {
      this.fechar();
      this.sugestoes().escolher(cliente);
    });
    this.lista.set(lista);
    return lista;
  }

  private fechar(): void {
    this.lugar.clear();
    // The signal has to be emptied along with the container: `sugerir` would otherwise go on using
    // a destroyed component and open no new one.
    this.lista.set(undefined);
  }
}
