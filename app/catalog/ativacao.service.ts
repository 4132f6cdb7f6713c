/*
 * Runs a write supplied by the caller and tells the user how it went. The service knows nothing of
 * products or categories: it gets a name for the messages and a callback that stores the change.
 * Both directions end in `executar`, and the question about the duration comes before it.
 */
import { Injectable } from '@angular/core';
import { AcaoService } from '../core/messages/acao.service';
import { MsgService } from '../core/messages/msg.service';
import type { MotivoDesativado } from './categoria';

/** Takes products and categories off the menu and brings them back. */
@Injectable({ providedIn: 'root' })
export class AtivacaoService {
  constructor(
    private readonly msgService: MsgService,
    private readonly acaoService: AcaoService,
  ) {}

  /** Answers whether it worked. */
  ativar(nome: string, gravar: () => Promise<void>): Promise<boolean> {
    return this.executar(gravar, `${nome} ativado com sucesso!`);
  }

  desativar(nome: string, gravar: () => Promise<void>): Promise<boolean> {
    return this.executar(gravar, `${nome} desativado com sucesso!`);
  }

  /** Asks for how long. */
  async perguntarEDesativar(
    nome: string,
    gravar: (motivo: MotivoDesativado) => Promise<void>,
    aviso?: string,
  ): Promise<void> {
    // The keys of the options are the `MotivoDesativado` values that reach `gravar`; the texts
    // beside them are just labels.
    const motivo = await this.msgService.perguntarComo<MotivoDesativado>(
      'Como deseja desativar?',
      aviso,
      { temporario: 'Temporário (até fechar o caixa)', permanente: 'Permanente' },
      { subtitulo: nome, nao: 'Fechar', sim: 'Ok', exigir: 'Escolha uma opção!' },
    );
    // Without an answer nothing is written and no message appears.
    if (motivo) await this.desativar(nome, () => gravar(motivo));
  }

  /**
   * `gravar` is handed over uncalled, so that the write starts under the error handling of
   * `AcaoService`. The success toast depends on its answer.
   */
  private async executar(gravar: () => Promise<void>, feito: string): Promise<boolean> {
    const falha = 'Ocorreu um erro inesperado. Tente novamente!';
    const gravou = await this.acaoService.executar(gravar, 'Erro ao atualizar', falha);
    if (gravou) this.msgService.exibirToast(feito);
    return gravou;
  }
}
