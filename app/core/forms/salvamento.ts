import { inject } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { AcaoService } from '../messages/acao.service';
import { MsgService } from '../messages/msg.service';
import { NavegacaoService } from '../screens/navegacao.service';

/**
 * The one way to save a form: what is missing shows, the values are stored, the screen is left, and the person is told.
 * Made together with the screen.
 */
export class Salvamento {
  /** Leaves the screen, however it was opened. */
  readonly sair = inject(NavegacaoService).saidaDaTela();

  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  constructor(private readonly form: AbstractControl) {}

  /** A modal screen hands back what `gravar` answers. */
  async salvar(gravar: () => Promise<unknown>): Promise<void> {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos.');
      return;
    }
    await this.acaoService.executar(async () => {
      await this.sair(await gravar());
      this.msgService.exibirToast('Salvo com sucesso.');
    }, 'Falha ao salvar');
  }
}
