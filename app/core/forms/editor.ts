import { inject, type Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { AbstractControl, FormGroup } from '@angular/forms';
import { filter, switchMap, type Observable } from 'rxjs';
import { avisarFalha } from '../data/avisar-falha';
import { MsgService } from '../messages/msg.service';
import { atualizarNaoEditados, editados } from './edicao';
import { Salvamento, type TextosAoSalvar } from './salvamento';

type Controles = Record<string, AbstractControl>;

/** Where an editor reads and writes. A service with these names serves as it is, if its records are like the form. */
interface Registros<C extends Controles> {
  buscarPorId(id: string): Observable<FormGroup<C>['value'] | undefined>;
  cadastrar(novo: ReturnType<FormGroup<C>['getRawValue']>): Promise<unknown>;
  atualizar(mudanca: FormGroup<C>['value'] & { id: string }): Promise<unknown>;
}

/**
 * The form of one record: a new one, or the stored one with that `id`. It follows what others change, keeps what the
 * person has typed, and writes only that.
 */
export class Editor<C extends Controles> {
  private readonly salvamento: Salvamento;
  private readonly msgService = inject(MsgService);

  constructor(
    private readonly form: FormGroup<C>,
    private readonly id: Signal<string | undefined>,
    private readonly registros: Registros<C>,
    private readonly textos: TextosAoSalvar = {},
    /** Whether something would be lost now, where not everything edited is the person's work. */
    mudou?: () => boolean,
  ) {
    this.salvamento = new Salvamento(form, textos, mudou);
    toObservable(id)
      .pipe(
        filter(Boolean),
        switchMap((atual) => registros.buscarPorId(atual)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((registro) => (registro ? atualizarNaoEditados(form, registro) : this.desistir()));
  }

  /** Answers whether it worked. */
  salvar(): Promise<boolean> {
    const id = this.id();
    return this.salvamento.salvar(() =>
      id ? this.registros.atualizar({ id, ...editados(this.form) }) : this.registros.cadastrar(this.form.getRawValue()),
    );
  }

  private desistir(): void {
    void this.salvamento.sair();
    this.msgService.exibirToast(this.textos.excluido ?? 'Este cadastro foi excluído.', this.textos.duracao);
  }
}
