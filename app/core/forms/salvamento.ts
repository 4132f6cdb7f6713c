import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { AcaoService, type Falha } from '../messages/acao.service';
import { MsgService } from '../messages/msg.service';
import { perguntarAoSair } from './perguntar-ao-sair';

/** Where a screen has words of its own. */
export interface TextosAoSalvar {
  incompleto?: string;
  /** Said when the record that is open has been deleted. */
  excluido?: string;
  /** A function where only the answer to the saving decides the words; empty where the saving itself has told it. */
  feito?: string | (() => string);
  /** How long that is said, in milliseconds. */
  duracao?: number;
  tituloDaFalha?: Falha;
  falha?: string;
}

const ERRADO = ':is(ion-input, ion-select, ion-textarea).ng-invalid';
/** A part whose fields are made only when it is seen. */
const PARTE_ERRADA = 'section.ng-invalid';

/**
 * The one way to save a screen: what is missing shows, the values are stored, the screen is left, and the person is
 * told. Made together with the screen; one that only puts rows in order has no form.
 */
export class Salvamento {
  /** Leaves the screen, however it was opened, and asks nothing. */
  readonly sair: (resultado?: unknown) => Promise<void>;

  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly injector = inject(Injector);

  constructor(
    private readonly form?: AbstractControl,
    private readonly textos: TextosAoSalvar = {},
    /** Whether something would be lost now; a form knows it by itself. */
    mudou = () => Boolean(form?.dirty),
  ) {
    this.sair = perguntarAoSair(mudou);
  }

  /** Answers whether it worked. A modal screen hands back what `gravar` answers. */
  async salvar(gravar: () => Promise<unknown>): Promise<boolean> {
    if (!this.conferir()) return false;
    const { feito, duracao, tituloDaFalha, falha } = this.textos;
    const salvou = await this.acaoService.executar(
      async () => this.sair(await gravar()),
      tituloDaFalha ?? 'Falha ao salvar',
      falha,
    );
    const texto = (typeof feito === 'function' ? feito() : feito) ?? 'Salvo com sucesso.';
    if (salvou && texto) this.msgService.exibirToast(texto, duracao);
    return salvou;
  }

  /** Whether everything is filled in; else the person is told and led to what is missing. */
  conferir(): boolean {
    this.form?.markAllAsTouched();
    if (!this.form?.invalid) return true;
    this.msgService.exibirToast(this.textos.incompleto ?? 'Verifique todos os campos.');
    this.levarAoErrado();
    return false;
  }

  /** In a long form it may be out of sight. */
  levarAoErrado(): void {
    const levar = () => {
      const errado = this.tela.querySelector(ERRADO) ?? this.tela.querySelector(PARTE_ERRADA);
      errado?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    };
    // A search may have hidden it until now. Its fields get their height in the frame after they are made.
    afterNextRender(() => requestAnimationFrame(levar), { injector: this.injector });
  }
}
